namespace Dravo.Client;

/// <summary>What openers read when they are called back.</summary>
public sealed partial class UIAdjustTeam
{
    /// <summary>An empty entry for each uid, as requests want it.</summary>
    public static JsonTree GetTeam()
    {
        JsonTree team = new JsonTree();
        foreach (string uid in s_team.Keys) team[uid] = new JsonTree();
        return team;
    }

    public static List<string> GetTeamIds() => [.. Members.Select(static hero => hero.As<HeroRecord>().Id)];

    /// <summary>Front row first.</summary>
    public static List<JsonTree> GetTeamHeros()
    {
        List<JsonTree> heroes = [.. Members];
        FormationController.SortHeros(heroes);
        return heroes;
    }

    /// <summary>Puts a saved team in the place of the edited one.</summary>
    /// <param name="goCB">Not called when the team is too large.</param>
    public static void SetTeam(List<JsonTree> hero_list, Action<JsonTree>? goCB)
    {
        s_team.Clear();
        foreach (HeroRecord hero in hero_list) s_team[hero.Uid] = hero;
        if (s_team.Count > TEAM_HERO_COUNT_MAX) ShowTeamMaxTip(TEAM_HERO_COUNT_MAX);
        else goCB?.Invoke(JsonTree.Empty);
    }

    public static bool IsInTeam(HeroRecord hero) => s_team.ContainsKey(hero.Uid);

    public static bool IsInTeamByID(string id) => Members.Any(hero => hero.As<HeroRecord>().Id == id);

    public static int GetOwnHeroCount() =>
        GlobalManager.main_actor?.GetHeroController() is { } heroes ? s_team.Keys.Count(heroes.IsOwnHeroByUID) : 0;

    public static int GetTeamCombatPower() => HeroController.GetTeamCombatPower(GetTeamHeros());

    public static new void CloseUI() => UIMgr.instance.CloseUI(ScreenName);

    private static IEnumerable<JsonTree> Members => s_team.Values.OfType<JsonTree>();

    private static void ShowTeamMaxTip(int limit) =>
        UIMgr.instance.ShowMessage(Localization.Get("s_team_max_tip_2", limit));
}
