using System.Globalization;

namespace Dravo.Server.Features;

/// <summary>Monsters that guard a place, as teams of a side in a battle.</summary>
internal static class MonsterTeam
{
    /// <summary>Floors from one boss of the Chair Tower to the next.</summary>
    private const int Stage = 10;

    /// <summary>A side of monsters; their kinds are those of the Chair Tower's common floors. Its bosses stay in the tower.</summary>
    /// <param name="floors">The floor that each team comes from.</param>
    public static JsonTree Side(GameWorld world, string uid, string name, int level, JsonTree factors, IEnumerable<int> floors) =>
        Side(world, uid, name, level, floors.Select(floor => Math.Clamp(floor, 1, world.Tables.Table<BabelRow>().Count))
            .Select(floor => (world.Tables.Need<SpawnRow>($"tower_{(floor % Stage == 0 ? floor - 1 : floor)}"), factors)));

    /// <summary>A side of monsters as rows of table "spawn" describe them, each a team.</summary>
    public static JsonTree Spawned(GameWorld world, string uid, int level, params IEnumerable<string> spawns) =>
        Side(world, uid, "", level, spawns.Select(id => world.Tables.Need<SpawnRow>(id)).Select(static spawn => (spawn, spawn.MonsterFactor ?? JsonTree.Empty)));

    private static JsonTree Side(GameWorld world, string uid, string name, int level, IEnumerable<(SpawnRow Spawn, JsonTree Factors)> teams)
    {
        JsonTree info = Trees.Of(("uid", uid), ("name", name), ("level", level), ("head_id", ""));
        JsonTree formation = new JsonTree();
        foreach ((int number, (SpawnRow spawn, JsonTree factors)) in teams.Index()) formation[number.ToString(CultureInfo.InvariantCulture)] = Team(world, $"{uid}-{number}", level, factors, spawn, info);
        return Trees.Of(("uid", uid), ("name", name), ("level", level), ("actor_info", info), ("formation", formation), ("hero_state", new JsonTree()));
    }

    private static JsonTree Team(GameWorld world, string uid, int level, JsonTree factors, SpawnRow spawn, JsonTree info)
    {
        JsonTree team = new JsonTree();
        foreach ((int number, string id) in spawn.Heros.Index())
        {
            HeroRecord monster = Trees.Of(("id", id), ("uid", $"m{number}-{uid}"), ("level", level), ("quality", 0), ("monster_factor", factors));
            MonsterNumbers.Complete(monster, world.Tables);
            monster.Tree.prototype = null;
            team[monster.Uid] = monster;
        }
        return Trees.Of(("heroes", team), ("actor_info", info), ("t_cp", team.Values.OfType<JsonTree>().Sum(static monster => monster.As<HeroRecord>().TCp)));
    }
}
