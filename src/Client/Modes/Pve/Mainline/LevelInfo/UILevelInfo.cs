/*
 * Shows one level of the campaign and lets the player start its fight or change his team. OnShow
 * fetches the controllers and hands the event's parameters to SetLevelInfo; LevelScreen sends the
 * same trees as a message when the window is already open. SetLevelInfo replaces area, dungeon and
 * level together, and UpdateUI redraws from them. Changes of items, stamina or day redraw only the
 * level and sweep parts, through UpdaeByAgainSweep.
 */
namespace Dravo.Client;

/// <summary>What waits in a level, before the player decides to fight, to sweep or to change his team.</summary>
[Screen("LevelInfoUI")]
public sealed partial class UILevelInfo : XUI
{
    internal const string GuidedDungeon = "11";

    /// <summary>
    /// These three start as Empty and not as null, so LevelID can be read before a level has been
    /// set; the methods then only test its length.
    /// </summary>
    private JsonTree m_area = JsonTree.Empty;
    private JsonTree m_dungeon = JsonTree.Empty;
    private JsonTree m_level = JsonTree.Empty;
    private ItemController m_itemCtrl = null!;
    private MainlineController m_mainlineCtrl = null!;
    private PropController m_propCtrl = null!;
    private HeroController m_heroCtrl = null!;
    private FriendController? m_friendCtrl;
    private SceneObject m_bossVb = null!;

    private string LevelID => m_level.GetString("id");

    internal LevelsRow Row => ConfigManager.tables.Need<LevelsRow>(LevelID);

    private bool IsBossLevel => MainlineController.TypeOf(m_level) == MAINLINE_LEVEL_TYPE.Boss;

    /// <summary>
    /// EnterMainlineLevel keeps this tree until the battle is reported, and its IDs method reads
    /// exactly these three keys, so the names must match.
    /// </summary>
    private JsonTree Request => JsonTree.Create("area_id", m_area.GetString("id"), "dungeon_id", m_dungeon.GetString("id"), "level_id", LevelID);

    [Sample]
    private static void OpenSample()
    {
        MainlineController campaign = GlobalManager.main_actor!.GetMainlineController()!;
        JsonTree area = campaign.GetAreaList()[0]!, dungeon = campaign.GetDungeonList(area)[0]!;
        UIMgr.instance.ShowUI("LevelInfoUI", JsonTree.Create("area", area, "dungeon", dungeon, "level", campaign.GetLevel(dungeon, dungeon.GetStringList("level_ids")[0])));
    }

    public override void OnStart()
    {
        base.OnStart();
        m_bossVb = xSubObject("BossVb")!;
        xButton("ChangeTeam").SetListener(ChangeTeam);
        xButton("Combat").SetListener(Fight);
        xButton("ruleBtn").SetListener(() => UIItemDropRate.Show(LevelID));
        // This is registered before OnShow has fetched the controllers, so the handler must cope
        // with a change that comes before a level is set.
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["items", "stamina"], this, UpdaeByAgainSweep);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Without a main actor the parameters are not read either, and the screen keeps the level
        // it had.
        if (GlobalManager.main_actor is not { } actor) return;
        m_itemCtrl = actor.GetItemController()!;
        m_mainlineCtrl = actor.GetMainlineController()!;
        m_propCtrl = actor.GetPropController()!;
        m_heroCtrl = actor.GetHeroController()!;
        m_friendCtrl = actor.GetFriendController();
        SetLevelInfo(e.ps);
    }

    public override void OnNewDay() => UpdaeByAgainSweep();

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // The hint belongs to the button of this screen.
        if (!GlobalManager.isQuitting) UIMgr.instance.CloseUI("GuideClickUI");
    }

    /// <param name="shown">The area, the dungeon and the level.</param>
    [Message]
    public void SetLevelInfo(JsonTree shown)
    {
        m_area = shown.GetSubJsonTree("area") ?? JsonTree.Empty;
        m_dungeon = shown.GetSubJsonTree("dungeon") ?? JsonTree.Empty;
        m_level = shown.GetSubJsonTree("level") ?? JsonTree.Empty;
        // Parameters without a level still replace the trees, but nothing is redrawn, because the
        // title, stars and rows are all looked up by the level's id.
        if (LevelID.Length > 0) UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        xLabel("Title/lbl")!.Text = MainlineController.GetLevelName(LevelID);
        xLabel("Title/name")!.SetTextKey(m_level.GetString("name"));
        xWidget<XStarLevel>("level_stars")!.SetStarLevel(m_level.GetInt("star_level"));
        UpdateLevelInfo();
        UpdateSweepsInfo();
        UpdateMyTeam();
        UpdataDropItem();
        ShowHint();
    }

    [Message]
    public void UpdaeByAgainSweep()
    {
        // OnShow sets the controllers before the level, so once OnShow has filled in an id they
        // are there for the two updates below.
        if (LevelID.Length == 0) return;
        UpdateLevelInfo();
        UpdateSweepsInfo();
    }

    private void Fight()
    {
        // Without a level or a team the button does nothing. Stamina, remaining tries and a closed
        // level are tested in EnterMainlineLevel, which shows the reason as a message.
        if (LevelID.Length > 0 && !JsonTree.IsNullOrEmpty(m_mainlineCtrl.team)) m_mainlineCtrl.EnterMainlineLevel(Request);
    }

    /// <summary>A new player is shown where to begin, unless a lesson does so already.</summary>
    private void ShowHint()
    {
        // The dungeon is read from the level's own record, not from m_dungeon. All three
        // conditions must hold: the level lies in dungeon 11, it is not yet won, and the guide is
        // idle.
        if (m_level.GetString("dungeon_id") != GuidedDungeon || m_mainlineCtrl.IsLevelPass(m_level) || GuideManager.instance.state != GuideManager.STATE.IDLE) return;
        GuideHand.instance.ShowNextClick("LevelInfoUI");
    }
}
