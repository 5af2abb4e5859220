/*
 * Shows one tip window at the object under the current touch, or at an object the caller names.
 * The static methods pack anchor, content, type and at most one extra value into a JsonTree, and
 * Show hands it to UIMgr; OnShow then reads the same keys to fill title and description and to
 * place the frame. A key renamed on one side must be renamed on the other.
 */
using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>The pop-up that explains what is being pressed. It stands beside that, towards the middle of the screen.</summary>
[Screen("TipUI")]
public sealed partial class UITip : XUI
{
    private const string ScreenName = "TipUI";

    public UITip()
    {
        uiType = UI_TYPE.TOP;
        m_clickThrough = true;
    }

    public static void ShowItemTip(JsonTree item, bool showCanOnEquipHeroList = false) =>
        Show(PressedObject, "item", item, "showCanOnEquipHeroList", showCanOnEquipHeroList);

    public static void ShowHeroTip(JsonTree hero, int level) => Show(PressedObject, "hero", hero, "level", level);

    /// <summary>
    /// The skill is wrapped with its flag in another tree, which OnShow has to unwrap; the empty
    /// key means no extra value.
    /// </summary>
    public static void ShowSkillTip(JsonTree skill, bool isArtifactSkill) =>
        Show(PressedObject, "skill", JsonTree.Create("skill", skill, "isArtifactSkill", isArtifactSkill), "", null);

    public static void ShowSoulEquipTip(JsonTree sEquip, int starLevel) => Show(PressedObject, "soulEquip", sEquip, "starLevel", starLevel);

    /// <summary>Shows an item's tip at an object that is held.</summary>
    public static void dealyTips(SceneObject go, JsonTree item) => Show(go, "item", item, "", null);

    public static void Close()
    {
        if (UIMgr.instance.IsUIActive(ScreenName)) UIMgr.instance.CloseUI(ScreenName);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        JsonTree shown = e.ps.GetSubJsonTree("object") ?? JsonTree.Empty;
        // The type is checked as well, so that other content with a "skill" entry of its own is
        // not mistaken for the wrapper.
        JsonTree content = shown.GetSubJsonTree("skill") is { } skill && e.ps.GetString("type") == "skill" ? skill : shown;
        xLabel("title")!.SetTextKey(content.GetString("name2", content.GetString("name")));
        xLabel("desc")!.SetTextKey(content.GetString("desc"));
        // Without a living anchor the tip still opens, but is not moved.
        if (e.ps.GetSceneObject("pos_object") is { IsDestroyed: false } anchor && anchor.GetComponent<Widget>() is { } widget)
            UIMgr.SetWidgetPosNearRef(topFrame!.GetComponent<Widget>()!, widget);
    }

    private static SceneObject? PressedObject => Touch.Current?.Pressed;

    /// <summary>Only while something is held: a late answer must not leave a tip behind.</summary>
    private static void Show(SceneObject? anchor, string type, JsonTree content, string key, object? value)
    {
        if (!anchor.IsAlive()) return;
        JsonTree ps = JsonTree.Create("pos_object", anchor, "object", content, "type", type);
        if (key.Length > 0) ps.SetObject(key, value);
        UIMgr.instance.ShowUI(ScreenName, ps);
    }
}
