namespace Dravo.Client;

/// <summary>The player's side: his team and his sweeps.</summary>
public sealed partial class UILevelInfo
{
    private const int SweepsNeedStars = 3;
    private const int FullTeam = 6;

    private void UpdateSweepsInfo()
    {
        SceneObject sweeps = xSubObject("SweepsInfo")!;
        sweeps.SetActive(m_level.GetInt("star_level") >= SweepsNeedStars);
        xSubObject("SweepsHint")!.SetActive(!sweeps.ActiveSelf);
        if (!sweeps.ActiveSelf) return;
        string ticket = m_mainlineCtrl.sweepsTicketItemID;
        xWidget<XViewBox>("SweepsItem")!.SetItem(ticket);
        xLabel("SweepsItemCount")!.Text = WidgetEx.Times(m_itemCtrl.GetItemCount(ticket));
        int count = IsBossLevel ? m_mainlineCtrl.GetBossLevelRemainingTimes(m_level) : m_mainlineCtrl.multiSweepsTimes;
        xButton("Sweeps").SetListener(() => Sweep(multi: false));
        xSubObject("MultiSweeps")!.SetActive(true);
        xButton("MultiSweeps").SetListener(() => Sweep(multi: true))!.SetText(count > 0 ? Localization.Get("s_multi_sweeps", count) : Localization.Get("s_reset"));
    }

    private void Sweep(bool multi)
    {
        if (LevelID.Length == 0) return;
        JsonTree request = Request;
        m_mainlineCtrl.SweepsLevel(request, multi, reply =>
        {
            if (this.IsAlive()) UpdaeByAgainSweep();
            request.SetBool("multi", multi);
            reply.SetSubJsonTree("again", request);
            UISweepsLevelReward.ShowMainLine(reply);
        });
    }

    /// <summary>Enemies with as much power are beaten easily; below this share of it a fight becomes hard.</summary>
    internal const float Outmatched = 0.75f;

    private void ShowPowers(List<JsonTree> team)
    {
        int own = HeroController.GetTeamCombatPower(team), foes = Grudge.PowerOfFoes(ConfigManager.tables.Need<LevelsRow>(LevelID), FoesLevel, team);
        xLabel("power_value")!.SetInt(foes);
        Label label = xLabel("my_total_combat_power")!;
        label.SetInt(own);
        label.Style = own >= foes ? "good" : own < foes * Outmatched ? "bad" : "number";
    }

    /// <summary>So much stronger than the weakest who fights is somebody at home who is missed.</summary>
    private const float Missed = 1.2f;

    /// <summary>Whether somebody who waits at home would be of use: on an empty chair, or in another's place.</summary>
    private bool IsSomebodyMissed => (m_mainlineCtrl.team?.Count < FullTeam && m_heroCtrl.GetOwnHeros(hero => !m_mainlineCtrl.IsInTeam(hero) && IsWelcome(hero)).Count > 0)
        || Outdone(hero => m_mainlineCtrl.IsInTeam(hero)) is not null;

    /// <summary>Who had better make room for somebody at home: whoever was left there for a boss is wanted again after him.</summary>
    internal JsonTree? Outdone(Func<JsonTree, bool> isInTeam)
    {
        List<JsonTree> heroes = m_heroCtrl.GetOwnHeros(IsWelcome);
        JsonTree? weakest = heroes.Where(isInTeam).MinBy(HeroController.GetCombatPower), best = heroes.Where(hero => !isInTeam(hero)).MaxBy(HeroController.GetCombatPower);
        return weakest is not null && best is not null && HeroController.GetCombatPower(best) > HeroController.GetCombatPower(weakest) * Missed ? weakest : null;
    }

    /// <summary>Whether others would fight better here.</summary>
    internal bool IsTeamToChange => IsSomebodyMissed || (m_mainlineCtrl.team?.Count > 1 && m_heroCtrl.GetOwnHeros(hero => m_mainlineCtrl.IsInTeam(hero) && !IsWelcome(hero)).Count > 0);

    /// <summary>Whom a foe here is after does better at home.</summary>
    internal bool IsWelcome(JsonTree hero) => Grudge.In(ConfigManager.tables.Need<LevelsRow>(LevelID))?.IsAbout(hero) != true;

    private void UpdateMyTeam()
    {
        List<JsonTree> heroes = m_mainlineCtrl.GetOwnTeamHeros();
        XHeroViewList row = xWidget<XHeroViewList>("my_team")!;
        row.reverseShow = false;
        row.hero_list = heroes;
        ShowPowers(heroes);
        ShowTrouble();
        if (xSubObject("ChangeTeam") is { ActiveInHierarchy: true } change) change.ShowGuidePoint(IsSomebodyMissed);
    }

    private void ChangeTeam()
    {
        JsonTree team = new JsonTree();
        foreach (string uid in m_mainlineCtrl.team?.Keys ?? [])
            if ((m_heroCtrl.IsOwnHeroByUID(uid) ? m_heroCtrl.GetHeroByUID(uid) : m_friendCtrl?.GetFriendHero(uid))?.As<HeroRecord>() is { } hero) team[uid] = hero;
        UIAdjustTeam.ShowAdjustTeamUI(team, null, _ =>
        {
            if (!UIAdjustTeam.GetTeam().IsEmpty()) UIMgr.instance.CloseUI("AdjustTeamUI");
            m_mainlineCtrl.UpdateTeam(UIAdjustTeam.GetTeam(), _ => UpdateMyTeam());
        }, null, null);
    }
}
