namespace Dravo.Client;

/// <summary>Remembers which screens were opened, for the way back.</summary>
public static class UIOpenRecordMgr
{
    public static void BackToLastUI() { }
}
