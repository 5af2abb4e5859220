/*
 * Shows a hero's way to his next star and sends his breaches to the server one at a time. Breach
 * sends a request, its reply draws the lower part again through UpdateBottom, and in an automatic
 * run GoOn sends the next one after a pause. Two flags steer this: goCb says that the run is
 * wanted, m_isAsking that a request is out. The run ends when the player stops it, a request
 * fails, the next step is not ready, the star is reached or the screen closes.
 */
namespace Dravo.Client;

/// <summary>A hero awakens, one breach by a click or many in a row, until the star is reached or something is missing.</summary>
[Screen("HeroAwakeUI")]
public sealed partial class UIHeroAwake : XUI
{
    private const float Breath = 0.4f;

    private AwakeController m_awakeCtrl = null!;
    private HeroRecord m_hero = JsonTree.Empty;
    private XGrowth m_growth = null!;

    /// <summary>An automatic run is wanted.</summary>
    private bool goCb;
    /// <summary>
    /// Set when a breach is sent and cleared by its reply. After a breach that brings a star
    /// neither callback runs, so it stays set until OnShow clears it.
    /// </summary>
    private bool m_isAsking;
    /// <summary>
    /// While this screen is active, AwakeController ignores changes of items, heroes and tasks for
    /// the red points. This flag makes OnClose catch up with one check.
    /// </summary>
    private bool needCheckRed;

    public UIHeroAwake() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string heroId) => UIMgr.instance.ShowUI("HeroAwakeUI", JsonTree.Create("heroId", heroId));

    [Sample]
    private static void OpenSample() => Show("101");

    public override void OnStart()
    {
        base.OnStart();
        m_growth = xWidget<XGrowth>("growth")!;
        xButton("more").SetListener(() =>
        {
            goCb = !goCb;
            if (goCb) m_growth.IfPossible(Breach);
            // The run stands only if a request is really out. If IfPossible did not start Breach,
            // goCb falls back and the button offers the run again. If a single breach was already
            // out, its reply carries the run on.
            goCb &= m_isAsking;
            ShowButtons();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not { } actor || actor.GetHeroController()!.GetHeroByID(e.ps.GetString("heroId"))?.As<HeroRecord>() is not { } hero) return;
        (m_awakeCtrl, m_hero) = (actor.GetAwakeController()!, hero);
        (goCb, m_isAsking, needCheckRed) = (false, false, false);
        XModelPreviewer model = xWidget<XModelPreviewer>("heroModel")!;
        model.prefixAnimName = "Win";
        model.PreviewHero(hero, 1);
        XHeroNameLabel name = xWidget<XHeroNameLabel>("heroName")!;
        (name.hero, name.showQuality) = (hero, false);
        // Set only here and not in UpdateBottom, because a breach that brings a new star closes
        // the screen.
        xLabel("before")!.SetInt(HeroController.GetHeroStar(hero));
        UpdateBottom();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        goCb = false;
        if (needCheckRed && !GlobalManager.isQuitting) m_awakeCtrl.CheckAwakeRed();
    }

    private void UpdateBottom()
    {
        // Once the hero has all stars this row is empty and the limit is 0, which hides the
        // progress and keeps the division below from running.
        JsonTree row = AwakeController.GetTargetAwakeCfg(m_hero);
        (int breach, int limit) = (m_hero.AwakeBreach, row.GetInt("train_limit"));
        xLabel("tip")!.SetTextKey(row.GetString("desc"));
        foreach (string part in (string[])["next", "way"]) xSubObject(part)!.SetActive(limit > 0);
        if (limit > 0)
        {
            xLabel("after")!.SetInt(HeroController.GetHeroStar(m_hero) + 1);
            // Without the cast, integer division would leave the slider at 0 until the end; a
            // breach of 30 with a limit of 120 gives 0.25.
            xWidget<Slider>("slider")!.Value = (float)breach / limit;
            xLabel("progress")!.Text = WidgetEx.Share(breach, limit);
        }
        m_growth.Show(AwakeController.NextStep(m_hero), Breach);
        ShowButtons();
        ShowTask();
    }

    private void ShowButtons()
    {
        // Only the single breach is locked during a request or a run; "more" stays usable so that
        // the run can be stopped.
        xButton("take")!.IsInteractable = !m_isAsking && !goCb;
        Object.GetWidget<Label>("more/Text")!.SetTextKey(goCb ? "s_awake_stop" : "s_awake_all");
    }

    private void Breach()
    {
        if (m_isAsking) return;
        (m_isAsking, needCheckRed) = (true, true); // a new star closes the screen before anything else is called
        ShowButtons();
        // Read before the request, because the reply may already have moved the hero on to another
        // row.
        int added = AwakeController.GetTargetAwakeCfg(m_hero).GetInt("train_add");
        AwakeController.BreachHero(m_hero.Id, () =>
        {
            // Cleared before anything is drawn, since ShowButtons reads it, and also when the
            // screen was closed in the meantime.
            m_isAsking = false;
            if (!IsActive()) return;
            UIFlowTip.FlowTip(Vector3.Zero, Localization.Get("s_breach_success_tip", added), "flow_tip", "", 0);
            UpdateBottom();
            if (goCb) DelayCall(Breath, _ => GoOn());
        }, () =>
        {
            (m_isAsking, goCb) = (false, false);
            if (IsActive()) ShowButtons();
        });
    }

    private void GoOn()
    {
        // The player may have stopped the run or closed the screen during the pause.
        if (!goCb || !IsActive()) return;
        if (AwakeController.NextStep(m_hero).IsReady) Breach();
        else goCb = false;
        ShowButtons();
    }
}
