/*
 * Shows the team with its power against the foes and offers sweeps of a level won with enough
 * stars. UpdateMyTeam redraws the heroes, the powers and the hint to change the team; it runs
 * again once a new team from ChangeTeam has been accepted. Sweep sends the request and hands the
 * reply, with the request inside it, to the reward screen.
 */
namespace Dravo.Client;

/// <summary>The player's side: his team and his sweeps.</summary>
public sealed partial class UILevelInfo
{
    private const int SweepsNeedStars = 3;

    private void UpdateSweepsInfo()
    {
        SceneObject sweeps = xSubObject("SweepsInfo")!;
        sweeps.SetActive(m_level.GetInt("star_level") >= SweepsNeedStars);
        xSubObject("SweepsHint")!.SetActive(!sweeps.ActiveSelf);
        // The hint and the sweep controls exclude each other; below three stars the rest stays
        // hidden and needs no filling.
        if (!sweeps.ActiveSelf) return;
        string ticket = m_mainlineCtrl.sweepsTicketItemID;
        xWidget<XViewBox>("SweepsItem")!.SetItem(ticket);
        xLabel("SweepsItemCount")!.Text = WidgetEx.Times(m_itemCtrl.GetItemCount(ticket));
        // Boss levels are limited by their remaining tries, the others by multiSweepsTimes; the
        // number appears in the button's text.
        int count = IsBossLevel ? m_mainlineCtrl.GetBossLevelRemainingTimes(m_level) : m_mainlineCtrl.multiSweepsTimes;
        xButton("Sweeps").SetListener(() => Sweep(multi: false));
        xSubObject("MultiSweeps")!.SetActive(true);
        xButton("MultiSweeps").SetListener(() => Sweep(multi: true))!.SetText(count > 0 ? Localization.Get("s_multi_sweeps", count) : Localization.Get("s_reset"));
    }

    private void Sweep(bool multi)
    {
        if (LevelID.Length == 0) return;
        // Kept in a variable because the reply needs the very same request again, even if another
        // level has been chosen by then.
        JsonTree request = Request;
        m_mainlineCtrl.SweepsLevel(request, multi, reply =>
        {
            // The screen may be gone when the reply comes, so the refresh is conditional; the
            // rewards are shown in either case.
            if (this.IsAlive()) UpdaeByAgainSweep();
            request.SetBool("multi", multi);
            // Carries the request along under "again", with "multi" set, so that the reward screen
            // has what a repeat takes.
            reply.SetSubJsonTree("again", request);
            UISweepsLevelReward.ShowMainLine(reply);
        });
    }

    /// <summary>Enemies with as much power are beaten easily; below this share of it a fight becomes hard.</summary>
    private const float Outmatched = 0.75f;

    private void ShowPowers(List<JsonTree> team)
    {
        // The foes' power depends on the team too, since a foe with a grudge against one of its
        // heroes counts twice; both numbers must be reckoned anew after a change.
        int own = HeroController.GetTeamCombatPower(team), foes = Grudge.PowerOfFoes(Row, FoesLevel, team);
        xLabel("power_value")!.SetInt(foes);
        Label label = xLabel("my_total_combat_power")!;
        label.SetInt(own);
        // Against 1000, an own power of 1000 is good, 750 still a plain number and 749 bad. While
        // the guide leads into the fight, the bad style is held back.
        label.Style = own >= foes ? "good" : own < foes * Outmatched && !GuideHand.instance.LeadsIntoFight ? "bad" : "number";
    }

    /// <summary>Whether others would fight better here.</summary>
    private bool IsTeamToChange => new TeamAdvice(Row).NextChange(m_mainlineCtrl.team ?? JsonTree.Empty) is not null;

    private void UpdateMyTeam()
    {
        List<JsonTree> heroes = m_mainlineCtrl.GetOwnTeamHeros();
        XHeroViewList row = xWidget<XHeroViewList>("my_team")!;
        row.reverseShow = false;
        row.hero_list = heroes;
        ShowPowers(heroes);
        ShowTrouble();
        // Advice is worked out just for a visible button, as IsTeamToChange searches for a better
        // team on each call.
        if (xSubObject("ChangeTeam") is { ActiveInHierarchy: true } change) change.ShowGuidePoint(IsTeamToChange);
    }

    private void ChangeTeam()
    {
        JsonTree team = new JsonTree();
        // The team may contain a friend's hero, so a uid that is not the player's own is looked up
        // among friends; one found nowhere is left out.
        foreach (string uid in m_mainlineCtrl.team?.Keys ?? [])
            if ((m_heroCtrl.IsOwnHeroByUID(uid) ? m_heroCtrl.GetHeroByUID(uid) : m_friendCtrl?.GetFriendHero(uid))?.As<HeroRecord>() is { } hero) team[uid] = hero;
        UIAdjustTeam.ShowAdjustTeamUI(team, null, _ =>
        {
            // An empty choice leaves the team screen open.
            if (!UIAdjustTeam.GetTeam().IsEmpty()) UIMgr.instance.CloseUI("AdjustTeamUI");
            m_mainlineCtrl.UpdateTeam(UIAdjustTeam.GetTeam(), _ => UpdateMyTeam());
        }, null, null);
    }
}
