using System.Globalization;

namespace Dravo.Server.Players;

/// <summary>
/// A player as screens and battles of others read him: who he is, and the teams he lines up in a mode. It holds copies, so
/// it may go into a reply or into any record.
/// </summary>
internal static class PlayerCard
{
    /// <summary>Uids of heroes begin with it, so that nobody ever meets a hero of his own uid on the other side.</summary>
    private const string Other = "o-";

    /// <summary>The card of any role; a mode without saved teams has the six strongest heroes.</summary>
    public static JsonTree Of(GameWorld world, string uid, string mode) => Of(world, uid, record => Teams(record, mode));

    /// <summary>The same with one team, heroes by uid, wherever it stands.</summary>
    public static JsonTree OfTeam(GameWorld world, string uid, JsonTree team) => Of(world, uid, _ => [team]);

    /// <summary>A player as he fights himself: his heroes have the uids that he knows.</summary>
    public static JsonTree Own(GameWorld world, string uid, string mode) => Of(world, uid, record => Teams(record, mode), prefix: "");

    /// <summary>The same with one team, heroes by uid; a hero's "state" comes along.</summary>
    public static JsonTree Own(GameWorld world, string uid, JsonTree team) => Of(world, uid, _ => [team], prefix: "");

    /// <summary>Power of all teams of a card.</summary>
    public static int PowerOf(JsonTree card) => card.GetSubJsonTreeList("formation").Sum(static team => team.GetInt("t_cp"));

    private static JsonTree Of(GameWorld world, string uid, Func<JsonTree, List<JsonTree>> choose, string prefix = Other)
    {
        Role role = world.Roles.Find(uid) ?? throw new Refusal("s_player_gone");
        JsonTree record = world.Records.Get(uid).Tree;
        JsonTree card = Describe(role, record);
        JsonTree formation = new JsonTree();
        JsonTree states = new JsonTree();
        foreach (JsonTree team in choose(record))
        {
            JsonTree fighters = LineUp(record, team, states, prefix);
            formation[formation.Count.ToString(CultureInfo.InvariantCulture)] =
                Trees.Of(("heroes", fighters), ("actor_info", Describe(role, record)), ("t_cp", Sum(fighters)));
        }
        card["formation"] = formation;
        card["hero_state"] = states;
        card["t_cp"] = formation.GetInt("0.t_cp");
        return card;
    }

    /// <summary>The uid by which the owner knows a hero of a card.</summary>
    public static string OwnUid(string hero) => hero.StartsWith(Other, StringComparison.Ordinal) ? hero[Other.Length..] : hero;

    /// <summary>Power of the first team that a role lines up in a mode.</summary>
    public static int TeamPower(JsonTree record, string mode) =>
        Teams(record, mode).FirstOrDefault() is { } team ? Members(record, team).Sum(hero => hero.As<HeroRecord>().TCp) : 0;

    /// <summary>Power of the six strongest heroes. Opponents are found by it, so that nobody meets weaker ones by lining up a weak team.</summary>
    public static int BestPower(JsonTree record) => Members(record, Strongest(record)).Sum(hero => hero.As<HeroRecord>().TCp);

    private static JsonTree Describe(Role role, JsonTree record) => Trees.Of(
        ("uid", role.Uid), ("name", role.Name), ("level", role.Level), ("head_id", role.HeadId),
        ("nobility", record.GetInt("arena.nobility")), ("title", record.GetString("title.activated")));

    /// <summary>The teams with at least one hero, in the order of their numbers.</summary>
    private static List<JsonTree> Teams(JsonTree record, string mode)
    {
        JsonTree? saved = record.GetSubJsonTree($"mode_form.{mode}");
        List<JsonTree> teams = (saved?.Keys ?? []).OrderBy(number => int.Parse(number, CultureInfo.InvariantCulture))
            .Select(number => saved!.GetSubJsonTree($"{number}.heroes"))
            .OfType<JsonTree>().Where(team => Members(record, team).Any()).ToList();
        return teams.Count > 0 ? teams : [Strongest(record)];
    }

    private static IEnumerable<JsonTree> Members(JsonTree record, JsonTree team) =>
        team.Keys.Select(uid => record.GetSubJsonTree($"hero.{uid}")).OfType<JsonTree>();

    /// <summary>The team of the six strongest heroes.</summary>
    public static JsonTree Strongest(JsonTree record)
    {
        JsonTree team = new JsonTree();
        foreach (HeroRecord hero in record.GetSubJsonTreeList("hero").OrderByDescending(hero => hero.As<HeroRecord>().TCp).Take(Formations.LargestTeam))
            team[hero.Uid] = new JsonTree();
        return team;
    }

    /// <summary>A hero as others meet him: a Host goes by his player's name. The parts in it belong to the hero.</summary>
    public static JsonTree Fighter(JsonTree record, HeroRecord hero)
    {
        JsonTree fighter = BattleHero.Of(hero);
        if (hero.Id == record.GetString("master_hero")) fighter["name2"] = record.GetString("name");
        return fighter;
    }

    private static JsonTree LineUp(JsonTree record, JsonTree team, JsonTree states, string prefix)
    {
        JsonTree fighters = new JsonTree();
        foreach (HeroRecord hero in Members(record, team))
        {
            JsonTree fighter = Fighter(record, hero).CopyTrees();
            string uid = prefix + hero.Uid;
            fighter["uid"] = uid;
            fighters[uid] = fighter;
            if (team.GetSubJsonTree($"{hero.Uid}.state") is { } state) states[uid] = state.CopyTrees();
        }
        return fighters;
    }

    private static int Sum(JsonTree fighters) => fighters.Values.OfType<JsonTree>().Sum(hero => hero.As<HeroRecord>().TCp);
}
