namespace Dravo.Client;

/// <summary>The pop-up that explains what is being pressed.</summary>
[Screen("TipUI")]
public sealed partial class UITip : XUI
{
    public UITip()
    {
        uiType = UI_TYPE.TOP;
        m_clickThrough = true;
    }

    /// <summary>Shows an item's tip at an object that is held.</summary>
    public static void dealyTips(SceneObject go, JsonTree item) =>
        UIMgr.instance.ShowUI("TipUI", JsonTree.Create("type", "item", "item", item, "target", go));

    public static void Close()
    {
        if (UIMgr.instance.FindUI("TipUI") is not null) UIMgr.instance.CloseUI("TipUI");
    }
}
