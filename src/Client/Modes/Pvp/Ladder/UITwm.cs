/*
 * Shows the player's team, up to three opponents and the top three of the ladder. Show syncs with
 * the server before it opens the screen, so the controller has current values when OnShow draws.
 * UpdateUI draws everything again and is reached from OnShow, from a slow sync, after a change of
 * team and as a message from TwmController. Team and opponents come from the controller; the top
 * three are asked for anew at each redraw.
 */
namespace Dravo.Client;

/// <summary>The Ladder Arena: the own team, who can be challenged, and the best three.</summary>
[Screen("TwmUI")]
public sealed class UITwm : XUI
{
    /// <summary>
    /// The layout must have panels named "opponent1" to "opponent3", and "Top1" to "Top3" for the
    /// best.
    /// </summary>
    private const int ShownOpponents = 3;
    private const int ShownTop = 3;

    private SceneObject m_master = null!;
    private TwmController m_twmCtrl = null!;

    public UITwm()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
        modal = MODAL_TYPE.MODAL_WITH_BLUR;
    }

    /// <summary>One publisher shows no places below the best.</summary>
    public static bool HidesPlaces => UserPlatformMgr.instance.publisherName == "brenlo";

    /// <summary>
    /// Opens the screen only when the sync was answered, so use this instead of opening "TwmUI"
    /// directly.
    /// </summary>
    [Sample]
    public static void Show() => Server.Ask("/twm/syncData", null, static () => UIMgr.instance.ShowUI("TwmUI"));

    public override void OnStart()
    {
        base.OnStart();
        xButton("rule").SetListener(UITwmRule.ShowTwmRule);
        xButton("rankBtn").SetListener(UITwmRank.Show);
        xButton("report").SetListener(static () => UIBattleReport.Show("arena"));
        xButton("shop").SetListener(static () => UIShop.ShowShop("honor", ""));
        xButton("closeBtn").SetListener(static () => GlobalManager.instance.currentState?.ReturnToLastUI());
        xButton("match").SetListener(MatchActor);
        xButton("adjust_defense_team").SetListener(AdjustTeam);
        // Hidden once, here; UpdateTwmInfo still writes its labels, which then can't be seen.
        if (HidesPlaces) xSubObject("info_area")!.SetActive(false);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_master = GlobalManager.main_actor!;
        m_twmCtrl = m_master.GetTwmController()!;
        // The listener can be called while the screen isn't active, so it checks that before it
        // draws.
        m_master.GetSyncController()?.SetSlowSyncListener(this, _ => { if (IsActive()) UpdateUI(); });
        UpdateUI();
    }

    /// <summary>
    /// The top three come last because they need a request; the other parts are drawn at once from
    /// values at hand.
    /// </summary>
    [Message]
    public void UpdateUI() => Guard.Run(this, static ui =>
    {
        ui.UpdateTwmInfo();
        ui.UpdateChallengInfo();
        ui.UpdateOpponentInfo();
        ui.UpdateTopThree();
    });

    [Message]
    public void UpdateTopThree() => Ask("twm/getTopRankInfo", null, reply =>
    {
        List<JsonTree> top = reply.GetSubJsonTreeList("rank");
        // Counts from 1 to match the panel names, hence top[i - 1]. With two players in the list,
        // "Top3" gets null, which takes the place of an earlier entry.
        for (int i = 1; i <= ShownTop; i++)
            xSubObject($"Top{i}")!.GetComponent<XTopThreeRank>()!.SetWideget(i <= top.Count ? top[i - 1] : null, "twm");
    });

    private void UpdateTwmInfo()
    {
        Object.GetWidget<XHeroViewList>("defense_team")!.hero_list = m_twmCtrl.GetAttackTeamHeros();
        xLabel("my_combat_power")!.SetInt(m_twmCtrl.defense_team_cp);
        Object.GetWidget<Label>("info_area/rank/val")!.SetInt(m_twmCtrl.rank);
        Object.GetWidget<Label>("info_area/twm_bonus_honor")!.Text = WidgetEx.Times(m_twmCtrl.bonus_add_honor);
        // Shows the challenges left against the maximum.
        xLabel("times")!.Text = WidgetEx.Share(m_twmCtrl.challenge_times, m_twmCtrl.max_challenge_times);
    }

    /// <summary>Nobody has to wait between two fights.</summary>
    private void UpdateChallengInfo() => xSubObject("in_cd")!.SetActive(false);

    private void UpdateOpponentInfo()
    {
        List<JsonTree> opponents = m_twmCtrl.GetMatchedActorList();
        for (int i = 1; i <= ShownOpponents; i++)
        {
            SceneObject panel = xSubObject($"opponent{i}")!;
            // With two opponents the panels 1 and 2 are shown and 3 is hidden. The panel is
            // switched before the next line asks for its state; a hidden one is skipped, as the
            // list has no entry for it.
            panel.SetActive(i <= opponents.Count);
            if (panel.ActiveSelf) panel.GetComponent<XTwmOpponentPanel>()!.opponent = opponents[i - 1];
        }
        xSubObject("nobody")!.SetActive(opponents.Count == 0);
    }

    private void MatchActor()
    {
        // New opponents change only their own panels, so the rest isn't drawn again. The wrapper
        // is made before the request and its bool carries nothing.
        Action<bool> redraw = WhileShown<bool>(_ => UpdateOpponentInfo());
        m_twmCtrl.MatchOpponents(() => redraw(true));
    }

    /// <summary>
    /// The editor closes only in the callback of UpdateTeamConfig. As that isn't called for an
    /// empty team, the editor then stays open and the player can go on choosing.
    /// </summary>
    private void AdjustTeam() => UIAdjustTeam.ShowAdjustTeamUI(m_twmCtrl.team, _ => m_twmCtrl.UpdateTeamConfig(UIAdjustTeam.GetTeam(), () =>
    {
        UIAdjustTeam.CloseUI();
        UpdateUI();
    }), null);
}
