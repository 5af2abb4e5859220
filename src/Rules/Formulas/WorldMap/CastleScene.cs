namespace Dravo.Rules;

/// <summary>Where the battles for a target on the map are fought.</summary>
public static class CastleScene
{
    public static string Of(GameTables tables, CASTLE_TYPE target) => tables.Misc.Tree.GetString(target switch
    {
        CASTLE_TYPE.PLAYER => "castle_battle_player_scene_name",
        CASTLE_TYPE.RESOURCE => "castle_battle_resource_scene_name",
        CASTLE_TYPE.CAVE_MONSTER => "castle_battle_monster_scene_name",
        CASTLE_TYPE.UNION_MINE => "castle_battle_union_mine_scene_name",
        CASTLE_TYPE.UNION_BOSS => "castle_battle_union_boss_scene_name",
        _ => "castle_battle_scene_name",
    });
}
