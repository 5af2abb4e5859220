namespace Dravo.Client;

/// <summary>Serves callers until the screen manager opens screens itself; its own method of this name then wins.</summary>
internal static class ShowUIStandIn
{
    public static void ShowUI(this UIMgr manager, string name, JsonTree ps, bool isRestore = false) => manager.ShowMessage(name);
}
