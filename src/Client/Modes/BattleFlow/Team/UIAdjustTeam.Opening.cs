namespace Dravo.Client;

/// <summary>The ways to open it.</summary>
public sealed partial class UIAdjustTeam
{
    /// <param name="cur_team">Only its uids count; those of heroes that the player doesn't own are left out.</param>
    /// <param name="herosState">By uid: who is away, hurt or taken. With it the list shows health and rage.</param>
    /// <param name="avail_hero_list">Who may be chosen; none for all that the player owns.</param>
    public static void ShowAdjustTeamUI(JsonTree cur_team, JsonTree? herosState, Action<JsonTree>? okCB, Action<JsonTree>? goNextCB, List<JsonTree>? avail_hero_list)
    {
        HeroController heroes = GlobalManager.main_actor!.GetHeroController()!;
        JsonTree team = new JsonTree();
        foreach (string uid in cur_team.Keys)
            if (heroes.IsOwnHeroByUID(uid)) team[uid] = heroes.GetHeroByUID(uid);
        Open("team", team, "herosState", herosState, "avail_hero_list", avail_hero_list, "teamCountLimit", TEAM_HERO_COUNT_MAX, "okCB", okCB, "goNextCB", goNextCB);
    }

    /// <param name="cur_team">A mode's only team.</param>
    public static void ShowAdjustTeamUI(JsonTree cur_team, Action<JsonTree>? okCB, Action<JsonTree>? goNextCB) =>
        ShowAdjustTeamUI(OrCampaignTeam(cur_team), null, okCB, goNextCB, null);

    /// <summary>Who has lined up nobody for a mode yet begins with those who fight in the campaign.</summary>
    public static JsonTree OrCampaignTeam(JsonTree team) => team.IsEmpty() ? GlobalManager.main_actor!.GetMainlineController()!.team ?? team : team;

    public static void ShowAdjustTeamUIByHeroList(JsonTree team, JsonTree param, List<JsonTree> hero_list, Action<JsonTree>? okCB, Action<JsonTree>? goNextCB)
    {
        s_teamParam = param.GetString("team_param");
        ShowAdjustTeamUI(team, null, okCB, goNextCB, hero_list);
    }

    /// <summary>Edits the given tree itself.</summary>
    /// <param name="back">Where the player stood before, and stands again when he saves nothing.</param>
    public static void ShowAdjustTeamByChangeTeam(JsonTree team, JsonTree? herosState, List<JsonTree>? heroList, string team_param, Action<JsonTree> saveCB, Action? back = null)
    {
        s_teamParam = team_param;
        Open("team", team, "herosState", herosState, "saveCB", saveCB, "avail_hero_list", heroList, "back", back);
    }

    /// <inheritdoc cref="ShowAdjustTeamByChangeTeam"/>
    public static void ShowAdjustTeamByCreateFormation(JsonTree team, JsonTree? herosState, List<JsonTree>? heroList, string team_param, Action<JsonTree> saveCB, Action? back = null) =>
        ShowAdjustTeamByChangeTeam(team, herosState, heroList, team_param, saveCB, back);

    public static void ShowAdjustTeamBySkillPreview(List<string> heroIds, Action<JsonTree>? goNextCB)
    {
        HeroController heroes = GlobalManager.main_actor!.GetHeroController()!;
        JsonTree team = new JsonTree();
        foreach (string id in heroIds)
            if (heroes.IsOwnHero(id) && heroes.GetHeroByID(id)?.As<HeroRecord>() is { } hero) team[hero.Uid] = hero;
        Open("team", team, "herosState", new JsonTree(), "goNextCB", goNextCB);
    }

    private static void Open(params ReadOnlySpan<object?> parameters) => UIMgr.instance.ShowUI(ScreenName, JsonTree.Create(parameters));
}
