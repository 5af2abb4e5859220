/*
 * Reads and changes the one team that the campaign uses, kept by the formation controller under
 * Mode at index 0. Nothing is cached here: each access to team asks that controller again and
 * gives null if there is none. The lists of heroes go through TeamHeros, which turns the team's
 * uids into records by the lookup it is handed.
 */
namespace Dravo.Client;

/// <summary>The team that fights in the campaign.</summary>
public sealed partial class MainlineController
{
    internal const string Mode = "mainline";

    /// <summary>Records by uid.</summary>
    public JsonTree? team => Formations?.GetHeroTeam(Mode, 0);

    private ModeFormationController? Formations => Object.GetModeFormationController();

    private FriendController? Friends => Object.GetFriendController();

    /// <summary>
    /// An empty team is never sent, and cb isn't called for it.
    /// </summary>
    public void UpdateTeam(JsonTree? team, Action<JsonTree> cb)
    {
        if (JsonTree.IsNullOrEmpty(team)) UIMgr.instance.ShowMessage("s_at_last_select_a_hero");
        else Formations?.UpdateModeFormation(Mode, 0, team, new XUIEventCallback(this, cb));
    }

    /// <summary>Also heroes that friends have lent, front row first.</summary>
    public List<JsonTree> GetOwnTeamHeros() => TeamHeros(uid => m_heroCtrl.IsOwnHeroByUID(uid) ? m_heroCtrl.GetHeroByUID(uid) : Friends?.GetFriendHero(uid));

    /// <summary>
    /// Lent heroes are left out, so GetTeamCombatPower doesn't count them either.
    /// </summary>
    public List<JsonTree> GetTeamHeros() => TeamHeros(uid => m_heroCtrl.IsOwnHeroByUID(uid) ? m_heroCtrl.GetHeroByUID(uid) : null);

    public int GetTeamCombatPower() => HeroController.GetTeamCombatPower(GetTeamHeros());

    /// <summary>An owned hero without a place in the team; the guide points at him.</summary>
    public string GetTeamNotUseHeroID()
    {
        // Without a team nobody is in use, so the first owned hero is found. The result is his id,
        // not the uid by which the team is keyed.
        JsonTree used = team ?? JsonTree.Empty;
        return m_heroCtrl.GetOwnHeros(static _ => true).Find(hero => !used.ContainsKey(hero.As<HeroRecord>().Uid))?.GetString("id") ?? "";
    }

    public bool IsInTeam(HeroRecord hero) => team?.ContainsKey(hero.Uid) ?? false;

    private List<JsonTree> TeamHeros(Func<string, JsonTree?> find)
    {
        // OfType drops the uids for which the lookup found nobody, so the list may be shorter than
        // the team.
        List<JsonTree> heroes = [.. (team?.GetKeysArray() ?? []).Select(find).OfType<JsonTree>()];
        FormationController.SortHeros(heroes);
        return heroes;
    }
}
