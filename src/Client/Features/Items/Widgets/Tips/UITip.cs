/*
 * Shows a tip beside an object and fills it according to its kind. The public Show methods pack
 * the content, its kind and the anchor into one tree and open the screen with it; OnShow keeps
 * that tree in m_context, from which the rest is read. UpdateUI switches to the frame of that
 * kind, has Fill write it and places it beside the anchor. A tip shown again runs through the same
 * steps with a new context.
 */
namespace Dravo.Client;

/// <summary>
/// Explains what is being pressed: an item, a hero, a skill or a word. Opened when the press begins, closed when it ends. Each
/// kind has a frame of its own in the template.
/// </summary>
[Screen("TipUI")]
public sealed partial class UITip : XUI
{
    private const string ScreenName = "TipUI";
    private const string Group = "tip";

    /// <summary>
    /// Each name is at once the "type" in the context, the name of the frame under topFrame and a
    /// case in Fill, where those without one of their own take the default. A new kind must agree
    /// in all of them.
    /// </summary>
    private static readonly string[] s_kinds =
        ["item", "hero", "skill", "soulEquip", "lbl", "collegeSkill", "artifact", "player", "talent", "e_type"];

    private JsonTree m_context = JsonTree.Empty;

    public UITip()
    {
        uiType = UI_TYPE.TOP;
        m_clickThrough = true;
    }

    /// <summary>What is held may go, and then nobody lets go of it.</summary>
    protected override bool HasSubject => m_context.GetSceneObject("pos_object") is { IsDestroyed: false, ActiveInHierarchy: true };

    /// <summary>
    /// The flag lies beside the item in the context, where DescribeItem reads it.
    /// </summary>
    public static void ShowItemTip(ItemRow item, bool showCanOnEquipHeroList = false) => Show("item", item, "showCanOnEquipHeroList", showCanOnEquipHeroList);

    /// <summary>At an object that need not be the pressed one.</summary>
    public static void dealyTips(SceneObject pos_object, ItemRow item, bool showCanOnEquipHeroList = false) =>
        Show(pos_object, "item", item, "showCanOnEquipHeroList", showCanOnEquipHeroList);

    public static void ShowHeroTip(HeroRecord hero, int level) => Show("hero", hero, "level", level);

    /// <summary>
    /// Here the flag is wrapped together with the skill inside "object", and Fill takes the two
    /// apart again.
    /// </summary>
    public static void ShowSkillTip(SkillRecord skill, bool isArtifactSkill) =>
        Show("skill", JsonTree.Create("skill", skill, "isArtifactSkill", isArtifactSkill));

    public static void ShowSoulEquipTip(JsonTree soulEquip, int starLevel) => Show("soulEquip", soulEquip, "starLevel", starLevel);

    public static void ShowTextTip(string text) => Show("lbl", text);

    public static void ShowETypeTip(string text) => Show("e_type", text);

    public static void ShowTalent(JsonTree jt) => Show("talent", jt);

    public static void ShowCollegeSkillTip(CollegeSkillRow skill) => Show("collegeSkill", skill);

    public static void ShowPlayerTip(JsonTree player) => Show("player", player);

    /// <summary>
    /// Can be called when no tip is open; it then does nothing.
    /// </summary>
    public static void Close()
    {
        if (UIMgr.instance.IsUIActive(ScreenName)) UIMgr.instance.CloseUI(ScreenName);
    }

    /// <summary>
    /// Anchored to the UI root, since nothing is held when a sample opens. The empty key adds no
    /// extra value.
    /// </summary>
    [Sample]
    private static void OpenSample() => Show(UIMgr.uiRoot, "item", ConfigManager.tables.Row<ItemRow>("5004")!, "", null);

    public override void OnStart()
    {
        base.OnStart();
        foreach (string kind in s_kinds) AddSwitchUI(Group, kind);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_context = e.ps;
        UpdateUI();
    }

    /// <summary>
    /// The anchor is what the current touch holds; without a touch it is null and no tip opens.
    /// </summary>
    private static void Show(string type, object content, string key = "", object? value = null) => Show(Touch.Current?.Held, type, content, key, value);

    /// <summary>Only while something is held: a late answer must not leave a tip behind.</summary>
    private static void Show(SceneObject? anchor, string type, object content, string key, object? value)
    {
        // Covers both no anchor and one that is already gone.
        if (!anchor.IsAlive()) return;
        JsonTree ps = JsonTree.Create("pos_object", anchor, "object", content, "type", type);
        if (key.Length > 0) ps.SetObject(key, value);
        UIMgr.instance.ShowUI(ScreenName, ps);
    }

    private void UpdateUI()
    {
        // Checked again, because the anchor may have been destroyed between the request and the
        // showing.
        if (m_context.GetSceneObject("pos_object") is not { IsDestroyed: false } anchor)
        {
            Close();
            return;
        }
        string kind = m_context.GetString("type");
        SwitchUI(Group, kind, true);
        // A kind without a frame in the template leaves the tip unfilled.
        if (topFrame!.Find(kind) is not { } frame) return;
        // The frame starts at the anchor; PlaceBeside comes after Fill, once the content and any
        // shift made by ListWearers are in place.
        frame.Position = anchor.Position;
        Fill(kind, frame);
        UIMgr.PlaceBeside(anchor, frame);
        // It may cover what the mouse goes on to.
        foreach (TouchArea area in frame.GetComponentsInChildren<TouchArea>()) area.Enabled = false;
    }

    private void Fill(string kind, SceneObject frame)
    {
        // For the text kinds "object" is a plain string, not a tree, so their case reads it from
        // m_context instead.
        JsonTree content = m_context.GetSubJsonTree("object") ?? JsonTree.Empty;
        switch (kind)
        {
            case "item": ShowItem(frame, content); break;
            case "hero": ShowHero(frame, content); break;
            case "skill": ShowSkill(frame, content.GetSubJsonTree("skill") ?? JsonTree.Empty, content.GetBool("isArtifactSkill")); break;
            case "lbl" or "e_type": frame.GetWidget<Label>("text")!.Text = m_context.GetString("object"); break;
            case "talent": frame.GetWidget<Label>("desc")!.Text = content.GetString("text"); break;
            case "collegeSkill": ShowCollegeSkill(frame, content.As<CollegeSkillRow>()); break;
            case "player": ShowPlayer(frame, content); break;
            // Of the listed kinds, soulEquip and artifact end here, with just a name and a
            // description.
            default:
                frame.GetWidget<Label>("name")!.SetTextKey(content.GetString("name"));
                frame.GetWidget<Label>("desc")!.SetTextKey(content.GetString("desc"));
                break;
        }
    }
}
