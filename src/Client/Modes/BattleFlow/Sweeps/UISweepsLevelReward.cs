/*
 * Plays back the result of a round of sweeps, for a mainline level or a blood battle. Both public
 * Show methods write the type into the server's reply and open the screen; OnShow resets the
 * totals, and UpdateUI plans the cards on a TimeSequence and starts it. Each planned step calls
 * into the other half of the class, which fills the card and adds to the totals. The last step
 * reveals the close button, and from then on a click on the screen no longer hurries the sequence.
 */
namespace Dravo.Client;

/// <summary>What sweeps have brought: one card after the other, while the totals count up.</summary>
[Screen("SweepsLevelRewardUI")]
public sealed partial class UISweepsLevelReward : XUI
{
    public enum SWEEP_TYPE { MAINLINE = 1, BLOODBATTLE = 2 }

    /// <summary>
    /// Seconds before speed is applied: each card, and each item on earlier cards, pushes back what
    /// follows.
    /// </summary>
    private const float CardStep = 0.6f;
    private const float ItemStep = 0.1f;
    private const float CountTime = 0.5f;

    private MainlineController? m_mainlineCtrl;
    /// <summary>
    /// One entry per sweep as the server sent it; the similarly named rewards below is the sum by
    /// item id of what has been shown so far.
    /// </summary>
    private JsonTree m_rewards = JsonTree.Empty;
    private JsonTree m_extraItems = JsonTree.Empty;
    private ScrollView? m_sc;
    private SceneObject m_closeBtn = null!;
    private int curEXP;
    private int m_cur_score;
    private int m_cur_money;
    private JsonTree rewards = new();
    /// <summary>
    /// Multiplies times, so a larger value makes everything slower.
    /// </summary>
    private float speed;
    private SWEEP_TYPE m_type;
    private readonly MeantPress m_again = new();

    public UISweepsLevelReward() => holdsNews = true;

    /// <param name="cfg">The server's reply, with "again" for another round.</param>
    public static void ShowMainLine(JsonTree cfg) => Show(cfg, SWEEP_TYPE.MAINLINE);

    public static void ShowBloodBattle(JsonTree cfg) => Show(cfg, SWEEP_TYPE.BLOODBATTLE);

    /// <summary>Of a march. A level's would sweep once more for stamina, and only the page before tells how much.</summary>
    [Sample]
    private static void OpenSample() => ShowBloodBattle(JsonTree.Create(
        "rewards", JsonTree.Create("1", JsonTree.Create("base_b_score", 60, "base_money", 510), "2", JsonTree.Create("base_b_score", 80, "base_money", 620))));

    public override void OnStart()
    {
        base.OnStart();
        m_mainlineCtrl = GlobalManager.main_actor?.GetMainlineController();
        speed = ConfigManager.misc.TenSweepSpeed;
        xButton("returnBtn").SetListener(CloseUI);
        topFrame!.SetListener(Hurry); // also where "OK" will be
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_rewards = e.ps.GetSubJsonTree("rewards") ?? JsonTree.Empty;
        m_extraItems = e.ps.GetSubJsonTree("extra_items") ?? JsonTree.Empty;
        m_type = e.ps.GetEnum<SWEEP_TYPE>("type");
        JsonTree again = e.ps.GetSubJsonTree("again") ?? JsonTree.Empty;
        // Set on each showing, because the listener holds the "again" of this reply.
        xButton("againBtn").SetListener(() =>
        {
            // Whoever goes on clicking there only hurries what he has paid for.
            if (m_again.IsMeant()) SweepAgain(again);
            else Hurry();
        });
        xSubObject("TotalTitle")!.SetActive(false);
        xWidget<XList>("TotalRewardList")!.Clear();
        m_closeBtn = xSubObject("Close")!;
        // Hidden until the sequence ends; OnClickScreen takes its visibility as the sign that all
        // is shown.
        m_closeBtn.SetActive(false);
        m_sc = Object.GetComponentInChildren<ScrollView>();
        m_sc?.ResetPosition();
        (curEXP, m_cur_score, m_cur_money, rewards) = (0, 0, 0, new JsonTree());
        UpdateUI();
    }

    /// <summary>First everything at once, then away.</summary>
    public override void OnClickScreen()
    {
        if (m_closeBtn.ActiveSelf) base.OnClickScreen();
        else Hurry();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // The level page is told to refresh, but not while the game is quitting.
        if (!GlobalManager.isQuitting) UIMgr.instance.OnEvent("LevelInfoUI", "UpdateUI", null);
    }

    private static void Show(JsonTree cfg, SWEEP_TYPE type)
    {
        // The reply itself is changed: the type travels in it to OnShow.
        cfg.SetInt("type", (int)type);
        UIMgr.instance.ShowUI("SweepsLevelRewardUI", cfg);
    }

    private void Hurry() => Object.GetComponent<TimeSequence>()?.Hurry();

    private void SweepAgain(JsonTree again) => m_mainlineCtrl?.SweepsLevel(again, again.GetBool("multi"), reply =>
    {
        // The request is put into the new reply, so that the next showing can offer another round
        // with it.
        reply.SetSubJsonTree("again", again);
        ShowMainLine(reply);
        UIMgr.instance.OnEvent("LevelInfoUI", "UpdaeByAgainSweep", null);
    });

    private void UpdateUI()
    {
        // With any other type nothing is planned, and the close button stays hidden.
        if (m_type is not (SWEEP_TYPE.MAINLINE or SWEEP_TYPE.BLOODBATTLE)) return;
        bool isMainline = m_type == SWEEP_TYPE.MAINLINE;
        xSubObject("Function")!.SetActive(isMainline);
        xSubObject("TotalEXP")!.SetActive(isMainline);
        xSubObject("TotalScore")!.SetActive(!isMainline);
        xSubObject("ExtraItems")!.SetActive(false);
        xSubObject("FinishTips")!.SetActive(false);
        xWidget<XList>("RewardList")!.Clear();
        TimeSequence sequence = Object.CheckAddComponent<TimeSequence>();
        // Cleared before planning, so that steps left from an earlier showing don't add their
        // cards to this one.
        sequence.Clear();
        Plan(sequence, isMainline);
        sequence.Begin();
    }

    /// <summary>A sweep with many items stays a little longer.</summary>
    private void Plan(TimeSequence sequence, bool isMainline)
    {
        int number = 0, items = 0;
        foreach ((string key, object? value) in m_rewards)
        {
            JsonTree reward = (JsonTree)value!;
            // A copy for the closure: number goes on rising, and by the time the card is added it
            // would hold the final count.
            int index = number;
            // Delays count from the start of the sequence, from the cards and items before this
            // one. At speed 1, with 3 items on the first card, the first comes at 0 and the second
            // at 0.6 + 0.3 = 0.9 seconds.
            sequence.AddDelayedAction(Delay(number, items), null, (_, _) => AddCard(key, index, reward));
            items += reward.GetSubJsonTree("drop_items")?.Count ?? 0;
            number++;
        }
        // A blood battle has no extra items and no closing line, so its last step only reveals the
        // close button.
        if (!isMainline)
        {
            sequence.AddDelayedAction(Delay(number, items), null, (_, _) => m_closeBtn.SetActive(true));
            return;
        }
        sequence.AddDelayedAction(Delay(number, items), null, (_, _) => ShowExtraItems());
        // The extra items add to the wait: after 2 cards with 3 items, at speed 1, they appear at
        // 1.5 seconds, and with 2 of them Finish follows at 1.7.
        sequence.AddDelayedAction(Delay(number, items + JsonTree.GetIDCountObjCount(m_extraItems)), null, (_, _) => Finish());
    }

    private float Delay(int cards, int items) => (cards * CardStep + items * ItemStep) * speed;

    private void ShowExtraItems()
    {
        SceneObject extra = xSubObject("ExtraItems")!;
        // Made active before the view scrolls to it and its list is filled.
        extra.SetActive(true);
        m_sc?.SetExtraSceneObjectOnViewBy(extra, false);
        FillItems(extra.GetComponentInChildren<XList>()!, m_extraItems);
        // Added only now, so that the totals don't run ahead of what is on screen.
        AddToTotal(m_extraItems);
    }

    private void Finish()
    {
        SceneObject tips = xSubObject("FinishTips")!;
        tips.SetActive(true);
        m_sc?.SetSceneObjectOnView(tips, false);
        UIMgr.ShowUIWidgetScaleAnimation(tips, speed * 1.2f, speed * 0.35f);
        m_closeBtn.SetActive(true);
    }
}
