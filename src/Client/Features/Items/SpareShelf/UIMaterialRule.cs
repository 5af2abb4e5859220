namespace Dravo.Client;

/// <summary>How the Spare Shelf works.</summary>
[Screen("MaterialRuleUI")]
public sealed class UIMaterialRule : XUI
{
    public static void Show() => UIMgr.instance.ShowUI("MaterialRuleUI");
}
