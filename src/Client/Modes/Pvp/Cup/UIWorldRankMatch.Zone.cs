/*
 * Fills the panel of a single zone, either for sign-up or for score matches, and carries out the
 * sign-up. ShowZone stores the zone and the sign-up state in showMatchID and m_enrolled first,
 * because IsQualified and IsIn, which choose the texts, buttons and teams, read them. SignUp
 * changes the same panel in place once the server has answered. The sign-up count and the score
 * are asked for separately and written when their replies come.
 */
namespace Dravo.Client;

/// <summary>One zone: the sign-up at the beginning of the week, the score matches on Wednesday.</summary>
public sealed partial class UIWorldRankMatch
{
    private const int Teams = 3;

    /// <summary>After the sign-up only that zone counts, whatever level the player reaches.</summary>
    private bool IsQualified => m_enrolled ? m_matchCtrl.zone == 0 || m_matchCtrl.zone == showMatchID : IsOfLevel(showMatchID);

    /// <summary>
    /// True when signed up for the zone on show. IsQualified lets a zone of 0 pass while m_enrolled
    /// is set, since SignUp sets that flag itself and the zone property may still read 0 then. With
    /// a sign-up in zone 2, zone 3 fails here even if the level suits it.
    /// </summary>
    private bool IsIn => m_enrolled && IsQualified;

    private void ShowZone(int zone, bool isScoreMatch)
    {
        zoneWidget.SetActive(false);
        scorePanel.SetActive(true);
        (showMatchID, m_week) = (zone, CupWeek.DayOf(Now));
        ShowTimeOfZone();
        xLabel("Integral/title")!.Text = WorldRankMatchController.NameOfZone(zone.ToString(CultureInfo.InvariantCulture));
        m_enrolled = m_matchCtrl.zone != 0;
        CountSignUps();
        // Whoever has signed up elsewhere isn't told that he hasn't.
        xLabel("descLabel")!.Text = isScoreMatch && (IsIn || !m_enrolled) ? ScoreText().TrimEnd() : SignUpText();
        xSubObject("entrollWidget")!.SetActive(!isScoreMatch);
        xSubObject("rankBtn")!.SetActive(isScoreMatch);
        xSubObject("combatWidget")!.SetActive(isScoreMatch && IsIn);
        if (isScoreMatch)
        {
            ShowMatches();
            return;
        }
        xLabel("needMoney")!.SetPrice("money", WorldRankMatchController.GetCfgByID(zone).NeedMoney);
        xButton("entrollBtn")!.IsInteractable = IsQualified && !m_enrolled;
        ShowTeams(IsQualified);
    }

    private void ShowMatches()
    {
        ShowTeams(IsIn);
        if (!IsIn) return;
        xButton("combatBtn")!.IsInteractable = true;
        xLabel("combatTimes")!.Text = WidgetEx.Share(m_matchCtrl.score_match_times, ConfigManager.misc.ScoreMatchMaxTimes);
        Action<JsonTree> show = WhileShown<JsonTree>(reply =>
            xLabel("Integral/combatWidget/score")!.Text = Localization.Get("s_world_rank_match_integral", reply.GetString("score")));
        m_matchCtrl.GetScore(reply => show(reply));
    }

    private string SignUpText() => IsQualified
        ? Localization.Get("s_world_rank_match_enroll",
            Localization.Get(m_enrolled ? "s_world_rank_match_already_enroll" : "s_world_rank_match_ready_enroll"))
        : Localization.Get("s_world_rank_match_does_meet");

    private string ScoreText() => Localization.Get("s_world_rank_match_integral_desc",
        Localization.Get(IsIn ? "s_world_rank_match_enter_integral" : "s_world_rank_match_no_enroll"),
        IsIn ? Localization.Get("s_world_rank_match_integral_entroll") : "");

    private void CountSignUps()
    {
        Action<JsonTree> show = WhileShown<JsonTree>(reply =>
            xLabel("entrollCount")!.Text = Localization.Get("s_zone_entroll_count", reply.GetInt("count")));
        m_matchCtrl.GetZoneSignUpCount(showMatchID, reply => show(reply));
    }

    private void SignUp()
    {
        // Asks the property anew rather than m_enrolled, which is only as fresh as the last
        // drawing.
        if (m_matchCtrl.zone != 0)
        {
            UIMgr.instance.ShowMessage("s_zone_already_enroll");
            return;
        }
        // The panel may have been open since Tuesday, so the day is checked again at the click.
        if (CupWeek.DayOf(Now) >= Wednesday)
        {
            UIMgr.instance.ShowMessage("s_zone_cannot_signup");
            return;
        }
        m_matchCtrl.ZoneSignUp(() =>
        {
            UIMgr.instance.ShowMessage("s_zone_entroll_success");
            // The success message appears in any case, but the widgets are touched only while the
            // screen is still active.
            if (!IsActive()) return;
            xButton("entrollBtn")!.IsInteractable = false;
            // Must precede SignUpText, which would otherwise still choose the text for a player
            // who has yet to sign up.
            m_enrolled = true;
            CountSignUps();
            xLabel("descLabel")!.Text = SignUpText();
            ShowTeams(isOpen: true);
        });
    }

    private void ShowTeams(bool isOpen)
    {
        for (int i = 0; i < Teams; i++)
        {
            SceneObject panel = Object.FindSubObjectRecursive($"team{i}")!;
            // A closed panel gets an empty list. Uids for which no hero is found drop out at
            // OfType.
            List<JsonTree> heroes = isOpen
                ? [.. m_matchCtrl.GetTeam(i).Keys.Select(m_heroCtrl.GetHeroByUID).OfType<JsonTree>().OrderBy(HeroController.GetHeroLineUpType)]
                : [];
            panel.GetWidget<XHeroViewList>("defense_team")!.hero_list = heroes;
            panel.GetWidget<Label>("XLabel")!.SetInt(HeroController.GetTeamCombatPower(heroes));
            Button adjust = panel.GetWidget<Button>("adjust_defense_team")!;
            adjust.IsInteractable = isOpen;
            // Declared inside the loop so that each listener keeps its own number; a captured i
            // would read 3 in all of them.
            string number = i.ToString(CultureInfo.InvariantCulture);
            adjust.SetListener(() => UIAdjustTeam.SetNextWorldRankMatchTeam(number));
        }
    }

    /// <summary>
    /// Restarts itself when a phase ends and, once Wednesday is over, hides the widgets and stops.
    /// PhaseAt already gives a real moment, so the end isn't converted again.
    /// </summary>
    private void ShowTimeOfZone()
    {
        bool isWednesday = CupWeek.DayOf(Now) == Wednesday;
        xSubObject("Integral/timeLbl")!.SetActive(isWednesday);
        xSubObject("Integral/countdown")!.SetActive(isWednesday);
        if (!isWednesday) return;
        (string text, DateTimeOffset end) = m_matchCtrl.PhaseAt(Now);
        xLabel("Integral/timeLbl")!.SetTextKey(text);
        Object.GetWidget<XCountdown>("Integral/countdown")!.StartCountdown(end.UtcDateTime, XCountdown.MODE.D_H_M_S, ShowTimeOfZone);
    }
}
