namespace Dravo.Client;

/// <summary>
/// The teams that the player lines up once for each mode and keeps. The server owns them under "mode_form", by mode, then
/// by team number from 0; here they are read, checked and changed by request.
/// </summary>
[ActorComponent(31)]
public sealed partial class ModeFormationController : XActorBehaviour
{
    private JsonTree Player => Object.GetPropController()!.__GetJsonTree();

    private HeroController Heroes => Object.GetHeroController()!;

    /// <summary>The formation itself, to be read and never changed; none until one was saved.</summary>
    public JsonTree? GetModeFormation(string mode) => Player.GetSubJsonTree("mode_form." + mode);

    /// <summary>All teams with heroes as a battle needs them.</summary>
    public JsonTree? GetCompleteModeFormation(string mode)
    {
        if (GetModeFormation(mode) is not { } formation) return null;
        JsonTree complete = new JsonTree();
        foreach ((string number, object? value) in formation)
        {
            JsonTree team = new JsonTree();
            if (HeroesOf(value) is { } heroes) team.SetSubJsonTree("heroes", BattleHelper.ConvertToCompleteTeam(Owned(heroes), Player));
            complete[number] = team;
        }
        return complete;
    }

    /// <summary>A team's heroes for a battle, front row first.</summary>
    public List<JsonTree> GetHeroList(string mode, int index) =>
        HeroController.ConvertToHeroList(Player, GetModeFormation(mode)?.GetSubJsonTree($"{index}.heroes"));

    /// <summary>The same by uid.</summary>
    public JsonTree GetHeroTeam(string mode, int index)
    {
        JsonTree team = new JsonTree();
        foreach (HeroRecord hero in GetHeroList(mode, index)) team[hero.Uid] = hero;
        return team;
    }

    /// <summary>How many teams have anybody in them.</summary>
    public int GetTeamCount(string mode) => Teams(GetModeFormation(mode)).Count(static team => !JsonTree.IsNullOrEmpty(team.Heroes));

    /// <summary>Owned heroes that fight in no other team of the mode.</summary>
    public List<JsonTree> GetAvailableHeroes(string mode, int cur_index)
    {
        string own = cur_index.ToString(CultureInfo.InvariantCulture);
        HashSet<string> taken = new HashSet<string>();
        foreach ((string number, JsonTree? heroes) in Teams(GetModeFormation(mode)))
            if (number != own && heroes is not null) taken.UnionWith(heroes.Keys);
        return [.. Heroes.Where(hero => !taken.Contains(hero.As<HeroRecord>().Uid))];
    }

    public int GetFormationCombatPower(string mode) => GetFormationCombatPower(GetCompleteModeFormation(mode));

    public static int GetFormationCombatPower(JsonTree? formation) =>
        Teams(formation).Sum(static team => team.Heroes is { } heroes ? HeroController.GetTeamCombatPower(heroes) : 0);

    /// <summary>Whether a mode may start with these teams: "ok", or the key of a text that says what is missing.</summary>
    public string IsValidFormation(string mode, int check_team_count)
    {
        JsonTree? formation = GetModeFormation(mode);
        if (JsonTree.IsNullOrEmpty(formation)) return "s_at_last_select_a_hero";
        HashSet<string> seen = new HashSet<string>();
        int examined = 0;
        foreach (var (_, heroes) in Teams(formation))
        {
            if (JsonTree.IsNullOrEmpty(heroes) || !heroes.Keys.TrueForAll(seen.Add)) return "s_team_need_all_set";
            if (++examined == check_team_count) break;
        }
        return "ok";
    }

    public JsonTree GetModeFormationHeroState(string mode) => GetModeFormationHeroState(GetModeFormation(mode));

    /// <summary>What the server remembers of heroes that have fought in this mode, by uid.</summary>
    public static JsonTree GetModeFormationHeroState(JsonTree? formation)
    {
        if (formation is null) return JsonTree.Empty;
        JsonTree states = new JsonTree();
        foreach (var (_, heroes) in Teams(formation))
            foreach ((string uid, object? hero) in heroes ?? JsonTree.Empty)
                if ((hero as JsonTree)?.GetSubJsonTree("state") is { } state) states[uid] = state;
        return states;
    }

    public static List<JsonTree> ConvertToCompleteHeroList(JsonTree formation, int index) =>
        HeroController.ConvertToHeroList(formation.GetSubJsonTree($"{index}.heroes"));

    private JsonTree Owned(JsonTree heroes)
    {
        JsonTree owned = new JsonTree();
        foreach ((string uid, object? hero) in heroes)
            if (Heroes.IsOwnHeroByUID(uid)) owned[uid] = hero;
        return owned;
    }

    private static IEnumerable<(string Number, JsonTree? Heroes)> Teams(JsonTree? formation) =>
        (formation ?? JsonTree.Empty).Select(static team => (team.Key, HeroesOf(team.Value)));

    private static JsonTree? HeroesOf(object? team) => (team as JsonTree)?.GetSubJsonTree("heroes");
}

public static partial class SceneObjectComponentEx
{
    public static ModeFormationController? GetModeFormationController(this SceneObject o) => o.GetComponent<ModeFormationController>();
}
