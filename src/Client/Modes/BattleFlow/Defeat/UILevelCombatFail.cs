/*
 * Shows a lost battle's end in two steps, the result first and the rest half a second later. The
 * static entry points pack the mode and its extras into one JsonTree, which OnShow keeps in m_type
 * and m_info before it hides the contents and starts a timed sequence. When the delay ends,
 * UpdateUI reveals the board and the ways and fills them by mode. The same two fields later tell
 * OnRetry which battle to start again, so they must stay as OnShow left them.
 */
namespace Dravo.Client;

/// <summary>The end of a lost battle: what the team is worth, another try, and the ways to grow stronger.</summary>
[Screen("LevelCombatFailUI")]
public sealed partial class UILevelCombatFail : XUI
{
    private const string ScreenName = "LevelCombatFailUI";
    private const string Mainline = "mainline";
    private const float ContentTime = 0.5f;

    private SceneObject m_result = null!;
    private string m_type = "";
    /// <summary>
    /// The whole tree of the latest OnShow. Only some entry points add "level_id", "yingzhan" or
    /// "resouce", so readers must expect them to be absent.
    /// </summary>
    private JsonTree m_info = JsonTree.Empty;

    public UILevelCombatFail() => modal = MODAL_TYPE.MODAL;

    public static void ShowCombatLevelFail(string type) => Show(JsonTree.Create("type", type));

    public static void ShowCombatLevelFail(string type, string level_id) => Show(JsonTree.Create("type", type, "level_id", level_id));

    /// <param name="yingzhan">The player's castle was attacked.</param>
    /// <param name="resouce">What was taken from it, by resource.</param>
    public static void ShowCombatLevelFailYingZhan(string type, bool yingzhan, JsonTree resouce) =>
        Show(JsonTree.Create("type", type, "yingzhan", yingzhan, "resouce", resouce));

    [Sample]
    private static void OpenSample() => ShowCombatLevelFail("mainline", "1101");

    public override void OnStart()
    {
        base.OnStart();
        xButton("Back").SetListener(ReturnCity);
        SceneObject retry = xSubObject("Retry")!;
        retry.SetListener(OnRetry);
        retry.SetActive(false);
        BindLinks();
        topFrame!.SetListener(OnClickScreen);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_result = xSubObject("Result")!;
        m_result.SetActive(false);
        m_type = e.ps.GetString("type");
        m_info = e.ps;
        ShowContents(false);
        StartAnimation();
    }

    /// <summary>
    /// Fills the screen at once, without cancelling the delayed action of StartAnimation. UpdateUI
    /// may therefore run twice for one defeat and must bear it.
    /// </summary>
    [Message] public void ShowContent() => UpdateUI();

    private static void Show(JsonTree ps) => UIMgr.instance.ShowUI(ScreenName, ps);

    private void StartAnimation()
    {
        TimeSequence sequence = Object.CheckAddComponent<TimeSequence>();
        // The component stays on the object between shows, so steps queued for an earlier defeat
        // are dropped before new ones are added.
        sequence.Clear();
        UIMgr.StampEffect(m_result, null);
        sequence.AddDelayedAction(ContentTime, null, (_, _) => UpdateUI());
        sequence.Begin();
    }

    /// <summary>Until they are filled, nobody shall read half of them or press what moves away.</summary>
    private void ShowContents(bool on)
    {
        foreach (string part in (ReadOnlySpan<string>)["Board", "Ways"]) xSubObject(part)!.SetActive(on);
    }

    private void UpdateUI()
    {
        try
        {
            // This goes first inside the try: if a later step throws, the error is only logged and
            // the player still has the ways out.
            ShowContents(true);
            m_way.Offer();
            // Must come before ShowForMode, where ShowLoss switches the area on again for a
            // plundered castle.
            xSubObject("fail_area")!.SetActive(false);
            xSubObject("DescLbl")!.SetActive(false);
            xSubObject("GoToRune")!.GetWidget<SpriteWidget>("icon")!.SetSpriteName(AreRunesOpen ? "rune_fire" : "lock");
            ShowForMode();
            bool hasStatistics = ConfigManager.misc.SupportCombatStat && m_type != "endless";
            SceneObject statistics = xSubObject("CombatStat")!;
            statistics.SetActive(hasStatistics);
            statistics.SetListener(UICombatStat.Show);
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    /// <summary>Everything is set each time: the screen still has what it showed of another mode.</summary>
    private void ShowForMode()
    {
        bool isMainline = m_type == Mainline;
        SceneObject power = xSubObject("CombatPower")!;
        power.SetActive(isMainline || m_type is "twm" or "friend_combat");
        // Campaign defeats show the campaign team's power; "twm" and "friend_combat" both show
        // that of the attack team kept by the twm controller.
        if (power.ActiveSelf) power.GetWidget<Label>("Value")!.SetInt(isMainline ? PowerInCampaign() : PowerInArena());
        xSubObject("Retry")!.SetActive(isMainline);
        if (m_type == "castle_combat" && m_info.GetBool("yingzhan")) ShowLoss();
    }

    private static int PowerInCampaign() => GlobalManager.main_actor!.GetMainlineController()!.GetTeamCombatPower();

    private static int PowerInArena() =>
        HeroController.GetTeamCombatPower(GlobalManager.main_actor!.GetTwmController()!.GetAttackTeamHeros());

    private void ShowLoss()
    {
        xSubObject("fail_area")!.SetActive(true);
        // Without "resouce" the list is empty and the area shows no rows. An id such as "gold"
        // would take the sprite "icon_gold".
        List<ID_Count> lost = JsonTree.ToID_CountArray(m_info.GetSubJsonTree("resouce") ?? JsonTree.Empty);
        xSubObject("fail_list")!.GetComponentInChildren<XList>()!.Fill(lost, static (row, amount) =>
        {
            row.GetWidget<SpriteWidget>("icon")!.SetSpriteName("icon_" + amount.id);
            row.GetWidget<Label>("count")!.SetInt(amount.count);
        });
    }
}
