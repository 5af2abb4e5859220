namespace Dravo.Client;

/// <summary>The sign that the game waits for the server.</summary>
public static class UINetworkLoading
{
    public static void Show() { }

    public static void Hide() { }
}
