namespace Dravo.Rules;

/// <summary>Where the battles for a target on the map are fought.</summary>
public static class CastleScene
{
    private static readonly Dictionary<CASTLE_TYPE, string> s_scenes = new()
    {
        [CASTLE_TYPE.PLAYER] = "castle_battle_player_scene_name",
        [CASTLE_TYPE.RESOURCE] = "castle_battle_resource_scene_name",
        [CASTLE_TYPE.CAVE_MONSTER] = "castle_battle_monster_scene_name",
        [CASTLE_TYPE.UNION_MINE] = "castle_battle_union_mine_scene_name",
        [CASTLE_TYPE.UNION_BOSS] = "castle_battle_union_boss_scene_name",
    };

    /// <summary>Whether battles are meant to be fought there.</summary>
    public static bool IsKnown(CASTLE_TYPE target) => s_scenes.ContainsKey(target);

    public static string Of(GameTables tables, CASTLE_TYPE target) => tables.Misc.Tree.GetString(s_scenes.GetValueOrDefault(target, "castle_battle_scene_name"));
}
