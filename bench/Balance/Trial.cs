using Dravo.Client;
using Dravo.Engine;
using Dravo.Rules;

namespace Dravo.Bench.Balance;

/// <summary>A battle against monsters that a player of its level should win: who waits there, and how long he may take.</summary>
/// <param name="Guards">How strong they are, if the spawn only says who they are.</param>
/// <param name="Group">What it is counted with: a dungeon's common levels, its boss, ten floors of a tower.</param>
/// <param name="CanFreeze">Whether everybody else stands still during an ultimate, as in the campaign.</param>
/// <param name="Ahead">How many levels below the guests' somebody comes there first.</param>
/// <param name="IsOfThree">Whether two teams more have to fight on that floor.</param>
internal sealed record Trial(string Group, string Spawn, int Level, int Limit, bool IsBoss, JsonTree? Guards = null, bool CanFreeze = false,
    int Ahead = 0, bool IsOfThree = false)
{
    /// <summary>The Host and the friends he meets first, with the level in which each of them fights for the first time.</summary>
    private static readonly (string Hero, int From)[] s_friends = [("139", 1101), ("100", 1101), ("135", 1103), ("118", 1105), ("126", 1201), ("131", 1301)];
    private const int LastWithFriends = 2308;
    private const float NewHero = 10; // levels' worth of points that everybody begins with

    private static readonly JsonTree s_planned = JsonTree.Parse(File.ReadAllBytes(ContentFolder.At("..", "tools", "economy", "guide", "players.json")))!;

    public static IEnumerable<Trial> All() => [.. Campaign(), .. Tower(), .. Land()];

    /// <summary>The waves of the Pie Watch, as if each were a battle of its own.</summary>
    public static IEnumerable<Trial> Watch() => ConfigManager.tables.Rows<EndlessMonsterRow>()
        .Select(static row => new Trial("watch", row.SpawnId, row.Level, 90, row.Boss, Ahead: 10)); // as WatchOfNeighbours has it

    /// <summary>What the monsters have of a planned hero's strength.</summary>
    public float Share => Factor("attack") / (s_planned.GetFloat($"{Level}.attack") + NewHero);

    /// <summary>Their health, compared with their strength: it decides how long the battle takes.</summary>
    public float Health => Factor("max_hp") / Factor("attack");

    /// <summary>Fights once, with another team for each seed.</summary>
    /// <param name="strength">The heroes' share of what the plan expects of them.</param>
    /// <param name="monsters">What the monsters have, compared with the tables.</param>
    /// <param name="health">The same for their health alone.</param>
    public (bool IsWon, float Seconds) Fight(int seed, float strength, float monsters = 1, float health = 1)
    {
        JsonTree factors = Times(s_planned.GetSubJsonTree($"{Level}")!, strength);
        SpawnRow wave = ConfigManager.tables.Need<SpawnRow>(Spawn);
        return Fight(seed, Side("a", Level, Team(seed).Select(hero => (hero, Level, factors))), Times(Guards ?? wave.MonsterFactor!, monsters, health));
    }

    /// <summary>Fights once with these heroes, who have what the plan expects at their levels.</summary>
    public bool IsWonBy(int seed, int level, IEnumerable<(string Hero, int Level)> team) =>
        Fight(seed, Side("a", level, team.Select(static one => (one.Hero, one.Level, s_planned.GetSubJsonTree($"{one.Level}")!))),
            Guards ?? ConfigManager.tables.Need<SpawnRow>(Spawn).MonsterFactor!).IsWon;

    /// <summary>Those whom everybody has when he comes here.</summary>
    public IEnumerable<string> Given() =>
        s_friends.Where(friend => !int.TryParse(Spawn, out int level) || friend.From <= level).Select(static friend => friend.Hero);

    private (bool IsWon, float Seconds) Fight(int seed, JsonTree heroes, JsonTree guards)
    {
        JsonTree others = Side("b", Level, ConfigManager.tables.Need<SpawnRow>(Spawn).Heros.Select(foe => (foe, Level, guards)));
        FieldBattleState battle = HeadlessBattle.Start(HeadlessBattle.Between(heroes, others, seed, Limit), CanFreeze);
        battle.RunToEnd();
        World.Current.Step(BattleTime.NominalFrame);
        return (battle.Result == "success", battle.useBattleTimeF);
    }

    private static IEnumerable<Trial> Campaign()
    {
        const int boss = 2;
        foreach (LevelsRow row in ConfigManager.tables.Rows<LevelsRow>())
        {
            bool isBoss = row.Type == boss;
            yield return new Trial($"campaign-{row.DungeonId}{(isBoss ? "-boss" : "")}", row.SpawnId, row.Level, row.MaxBattleTime, isBoss, CanFreeze: true);
        }
    }

    private static IEnumerable<Trial> Tower()
    {
        const int stage = 10;
        foreach (BabelRow row in ConfigManager.tables.Rows<BabelRow>())
        {
            int floor = int.Parse(row.Id);
            bool isBoss = floor % stage == 0;
            string group = $"tower-{(floor + stage - 1) / stage * stage}{(isBoss ? "-boss" : "")}";
            foreach (string formation in (string[])["formation", "formation_2", "formation_3"])
                if (row.Tree.GetString(formation) is { Length: > 0 } spawn)
                    yield return new Trial(group, spawn, row.Level, 300, isBoss, IsOfThree: row.Formation3.Length > 0);
        }
    }

    /// <summary>Fields and caves outside the gate. Who guards them comes from the tower's common floors.</summary>
    private static IEnumerable<Trial> Land()
    {
        const int first = 16, stage = 20, limit = 120;
        for (int level = first; level <= 100; level++)
            foreach (string place in (string[])["field", "cave"])
                yield return new Trial($"{place}s-{(level + stage - 1) / stage * stage}", $"tower_{(level % 10 == 0 ? level - 1 : level)}", level, limit, false, ConfigManager.tables.Need<LandRow>($"{level}").Tree.GetSubJsonTree($"{place}_guards"));
    }

    /// <summary>In the first two lands only the friends whom everybody meets there; later one hero of each class, whoever that is.</summary>
    private IEnumerable<string> Team(int seed) => int.TryParse(Spawn, out int level) && level <= LastWithFriends
        ? Given()
        : new RandomTeams((uint)(seed + Level * 1000)).Mixed();

    private float Factor(string property) => ConfigManager.tables.Need<SpawnRow>(Spawn).Tree.GetFloat($"monster_factor.{property}") + NewHero;

    private static JsonTree Times(JsonTree factors, float share, float health = 1)
    {
        JsonTree changed = new JsonTree();
        foreach (string property in factors.Keys)
            changed.SetFloat(property, (factors.GetFloat(property) + NewHero) * share * (property == "max_hp" ? health : 1) - NewHero);
        return changed;
    }

    private static JsonTree Side(string name, int level, IEnumerable<(string Id, int Level, JsonTree Factors)> fighters)
    {
        JsonTree team = new JsonTree();
        foreach ((string id, int own, JsonTree factors) in fighters)
        {
            JsonTree fighter = JsonTree.Create("id", id, "uid", $"{name}{team.Count}", "level", own, "monster_factor", factors);
            ObjectBuilder.instance.CalMonsterProp(fighter);
            team[fighter.GetString("uid")] = fighter;
        }
        return JsonTree.Create("uid", name, "name", name, "level", level, "team", team);
    }
}
