/*
 * Leads from the list of zones to a single zone, or to the bracket later in the week. Two panels
 * share the screen, zoneWidget and scorePanel, and which one is active is the state that OnShow,
 * Return and OpenZone go by. OnStart gathers the controllers, sets the listeners and calls
 * ShowZones, so the list is active before OnShow first looks. From there a zone's button calls
 * OpenZone, which picks the next view by the day.
 */
namespace Dravo.Client;

/// <summary>The Grand Cup's own door: the zones, then the chosen one with sign-up or score matches.</summary>
[Screen("WorldRankMatchUI")]
public sealed partial class UIWorldRankMatch : XUI
{
    private const int Wednesday = 3;

    private WorldRankMatchController m_matchCtrl = null!;
    private PropController m_propCtrl = null!;
    private HeroController m_heroCtrl = null!;
    private SceneObject zoneWidget = null!;
    private SceneObject scorePanel = null!;
    /// <summary>
    /// The zone opened last. The button listeners from OnStart read it at the click, so they
    /// needn't be set again for each zone.
    /// </summary>
    private int showMatchID;
    private int m_week;
    private bool m_enrolled;

    public UIWorldRankMatch()
    {
        isNeedGoBack = true;
        uiType = UI_TYPE.FULL_SCREEN;
        modal = MODAL_TYPE.MODAL_WITH_BLUR;
    }

    private static DateTimeOffset Now => GlobalManager.serverLocalTime;

    public override void OnStart()
    {
        base.OnStart();
        SceneObject actor = GlobalManager.main_actor!;
        m_matchCtrl = actor.GetWorldRankMatchController()!;
        m_propCtrl = actor.GetPropController()!;
        m_heroCtrl = actor.GetHeroController()!;
        (zoneWidget, scorePanel) = (xSubObject("Zone")!, xSubObject("Integral")!);
        xButton("hallOfFameBtn").SetListener(static () => UIMgr.instance.ShowUI("HallOfFameUI"));
        xButton("lastRankBtn").SetListener(UIWorldRankMain.ShowLastHistory);
        xButton("rewardBtn").SetListener(() => UIScoreMatchReward.Show(showMatchID));
        xButton("rankBtn").SetListener(() => UIRankIntegral.Show(showMatchID.ToString(CultureInfo.InvariantCulture)));
        xButton("combatBtn").SetListener(m_matchCtrl.StartScoreBattle);
        xButton("entrollBtn").SetListener(SignUp);
        xButton("reportBtn").SetListener(m_matchCtrl.ShowScoreBattleReports);
        ShowZones();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Draws the active panel afresh, as the day or the sign-up may have changed meanwhile. If
        // OpenZone falls back to the list, the next line finds zoneWidget active and fills it once
        // more.
        if (scorePanel.ActiveSelf) OpenZone(showMatchID);
        if (zoneWidget.ActiveSelf) ShowZones();
    }

    public override void OnEscape() => Return();

    [Message] public void UpdateIntegralTeam() => ShowTeams(isOpen: true);

    private void Return()
    {
        if (scorePanel.ActiveSelf) ShowZones();
        else GlobalManager.instance.currentState?.ReturnToLastUI();
    }

    private void ShowZones()
    {
        xButton("ReturnBtn").SetListener(Return);
        zoneWidget.SetActive(true);
        scorePanel.SetActive(false);
        List<string> zones = ConfigManager.tables.Table<WorldRankMatchRow>().GetKeys();
        Object.GetWidget<XList>("Zone/btn")!.Fill(zones, FillZone);
        ShowTimeOfZones();
    }

    private void FillZone(Widget button, string zone)
    {
        button.Object.Name = zone;
        int id = int.Parse(zone, CultureInfo.InvariantCulture);
        button.IsSelected = m_matchCtrl.zone == id;
        button.Object.FindSubObjectRecursive("signed")!.SetActive(m_matchCtrl.zone == id);
        string name = WorldRankMatchController.NameOfZone(zone);
        button.GetWidget<Label>("Label")!.Text = IsOfLevel(id) ? $"[00FF00]{name}[-]" : name;
        button.Object.SetListener(() => OpenZone(id));
    }

    /// <summary>
    /// Both ends count: with a range of 52 to 69, level 69 fits and 70 doesn't. A range without
    /// exactly two entries fits nobody.
    /// </summary>
    private bool IsOfLevel(int zone) =>
        WorldRankMatchController.GetCfgByID(zone).LevelRange is [var low, var high] && m_propCtrl.GetInt("level") is var level && level >= low && level <= high;

    /// <summary>
    /// Up to Wednesday the zone opens on this screen, with score matches on day 3 itself. From day
    /// 4 an open panel is out of date and gives way to the list, while a click in the list, where
    /// scorePanel is inactive, goes to the bracket.
    /// </summary>
    public void OpenZone(int zone)
    {
        int day = CupWeek.DayOf(Now);
        if (day <= Wednesday) ShowZone(zone, isScoreMatch: day == Wednesday);
        else if (scorePanel.ActiveSelf) ShowZones();
        else UIWorldRankMain.ShowPromotion(zone);
    }

    private void ShowTimeOfZones()
    {
        (string text, DateTimeOffset end) = m_matchCtrl.PhaseAt(Now);
        xLabel("Zone/timeLbl")!.SetTextKey(text);
        Object.GetWidget<XCountdown>("Zone/countdown")!.StartCountdown(end.UtcDateTime, XCountdown.MODE.D_H_M_S, ShowTimeOfZones);
    }
}
