namespace Dravo.Client;

/// <summary>The dialog that holds a battle still.</summary>
public static class UIBattlePause
{
    public static void Show() { }
}
