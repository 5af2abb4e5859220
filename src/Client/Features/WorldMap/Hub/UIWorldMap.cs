/*
 * Keeps the land picture, the list of marches and the red points of the hub's buttons current.
 * OnStart fetches the controllers, binds the buttons and starts the repeated look, so it has to
 * run before anything is drawn. OnShow draws at once from what is already held, while LookAround
 * asks the server; each reply draws the land again. March messages end in ShowTasks, and changes
 * of guide nodes or gifts in CheckGuidePoint.
 */
namespace Dravo.Client;

/// <summary>The land outside the gates: what is under way there, and the ways to all that can be found.</summary>
[Screen("WorldMapUI")]
public sealed partial class UIWorldMap : XUI
{
    private const string GuildGifts = "union_gift_mail_count";

    /// <summary>After so many seconds others may have taken a mine or joined a rally.</summary>
    public const float Glance = 30;

    /// <summary>
    /// Has to hold the nodes of s_guildNodes and s_points, or a point would not follow when only
    /// its own node changes.
    /// </summary>
    private static readonly string[] s_listenedNodes =
        ["actor.jijie", "actor.mine", "actor.achievement", "actor.daily", "actor.union", "castle_report", "actor.hero"];

    /// <summary>
    /// These share the point of the one "union" button, while each node in s_points has a button of
    /// its own.
    /// </summary>
    private static readonly string[] s_guildNodes = ["actor.jijie", "actor.mine", "actor.union"];

    private static readonly (string Button, string Node)[] s_points =
        [("Achievement", "actor.achievement"), ("Daily", "actor.daily"), ("report", "castle_report"), ("Hero", "actor.hero")];

    private PropController m_psCtrl = null!;
    private CastleController m_castleCtrl = null!;
    private GuideController m_guideCtrl = null!;

    public UIWorldMap()
    {
        isNeedGoBack = true;
        uiType = UI_TYPE.FULL_SCREEN;
    }

    private bool HasGuildNews => Array.Exists(s_guildNodes, m_guideCtrl.IsNeedHandle);

    public static void Show() => UIMgr.instance.ShowUI("WorldMapUI", new JsonTree());

    public static void ShowAndMove(int posx, int posy) => ShowAndGoto(posx, posy);

    /// <summary>The map has no tiles to move to, so this only opens it.</summary>
    public static void ShowAndGoto(int tx, int ty)
    {
        if (!UIMgr.instance.IsUIActive("WorldMapUI")) Show();
    }

    public override void OnStart()
    {
        base.OnStart();
        SceneObject actor = GlobalManager.main_actor!;
        (m_psCtrl, m_castleCtrl, m_guideCtrl) = (actor.GetPropController()!, actor.GetCastleController()!, actor.GetGuideController()!);
        Bind("report", static () => Roads.Open("castle_reports"));
        Bind("search", UISearch.Show);
        Bind("Daily", static () => Roads.Open("DailyTaskUI"));
        Bind("Achievement", static () => Roads.Open("AchievementUI"));
        Bind("Hero", static () => Roads.Open("HeroListUI"));
        Bind("Item", static () => Roads.Open("PacketUI"));
        Bind("castle", static () => Roads.Open("Castle"));
        // Decided at the press: two gifts and no guild news open the mailbox, but two gifts with
        // "actor.mine" raised open the guild's marches.
        Bind("union", () => Roads.Open(m_psCtrl.GetInt(GuildGifts) > 0 && !HasGuildNews ? "MailBoxUI" : "guild_marches"));
        Bind("ranks", static () => Roads.Open("castle_ranks"));
        BindFeature("Endless", "EndlessForestUI");
        BindFeature("WorldBoss", "WorldBossUI");
        BindFeature("babel", "BabelUI");
        m_psCtrl.SetPropertyChangeEventListener(GuildGifts, this, _ => CheckGuidePoint());
        // Each guild has its own guests, and each level its boss.
        m_psCtrl.SetPropertyChangeEventListener(["guild.gid", "level"], this, () =>
        {
            LookAround();
            // Without a guild, LookAround empties the bosses and mines on the spot and sends no
            // guild requests, so this call takes them off the picture without waiting for a reply.
            ShowLand();
        });
        Repeat(Glance, LookAgain);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UISystemBar.ShowSystemBar();
        LookAround();
        ShowLand();
        // The guide listeners are set in UpdateUI rather than in OnStart, so the points depend on
        // this callback.
        m_castleCtrl.InitCastle(UpdateUI);
        CastleController.LookForRallies();
    }

    public override void OnForeground()
    {
        base.OnForeground();
        ShowLand();
    }

    public override void ScreenSizeChanged()
    {
        base.ScreenSizeChanged();
        // ShowLand reads the controllers that OnStart fetches, so a change of size before then
        // must not draw.
        if (isStarted) ShowLand();
    }

    public void UpdateUI()
    {
        m_castleCtrl.SyncAllMyRelations(null);
        SetGuidePointListener();
        CheckGuidePoint();
    }

    [Message] public void SyncAllRelationData() => ShowTasks();

    [Message] public void SyncRelation() => ShowTasks();

    [Message] public void UpdateAllMyRelation2() => ShowTasks();

    /// <summary>A place was looked at or left.</summary>
    [Message]
    public void OnEvent()
    {
        UpdateUI();
        CheckGuidePoint();
    }

    public void SetGuidePointListener()
    {
        foreach (string node in s_listenedNodes) m_guideCtrl.SetEventListener(node, this, _ => CheckGuidePoint());
    }

    /// <summary>
    /// Works out each point afresh from the present state, which is why the listeners can ignore
    /// what they are given.
    /// </summary>
    public void CheckGuidePoint()
    {
        xSubObject("union")!.ShowGuidePoint(m_psCtrl.GetInt(GuildGifts) > 0 || HasGuildNews);
        foreach ((string button, string node) in s_points) xSubObject(button)!.ShowGuidePoint(m_guideCtrl.IsNeedHandle(node));
    }

    /// <summary>
    /// Has no ShowLand of its own, since the replies to LookAround draw the land.
    /// </summary>
    private void LookAgain()
    {
        m_castleCtrl.SyncAllMyRelations(null);
        LookAround();
        CastleController.LookForRallies();
    }

    private void ShowTasks()
    {
        TimeTaskListView list = xWidget<TimeTaskListView>("task_list_view")!;
        list.UpdateUI();
        // Count is read only after the list has been updated, or the hint would match the marches
        // of the time before.
        xSubObject("nothing_out")!.SetActive(list.Count == 0);
        ShowLand();
    }

    private void Bind(string button, Action act) => xSubObject(button)!.SetListener(act);

    /// <summary>
    /// The feature's name is also the name of its button, so the two must stay equal.
    /// </summary>
    private void BindFeature(string feature, string screen) => Bind(feature, () => Enter(feature, screen));

    private static void Enter(string feature, string screen)
    {
        FeatureController features = GlobalManager.main_actor!.GetFeatureController()!;
        // Asked at each press, so a feature that opens while the map is shown needs no new
        // binding.
        if (features.IsFeatureOpen(feature)) Roads.Open(screen);
        else UIMgr.instance.ShowMessage(features.GetFeatureOpenStr(feature));
    }
}
