/*
 * Describes a campaign level from the table "levels": its place in the campaign, what it costs,
 * the fight and the rewards. It is mostly a hub of ids, leading to the area, dungeon, spawn,
 * cameras and items in their own tables. Quests, lessons and awakening tasks refer to it in turn,
 * so changing a level's id affects those rows too.
 */
namespace Dravo.Rules;

/// <summary>A level of the campaign.</summary>
[Table("levels")]
public sealed class LevelsRow : TableRow
{
    [Refers<MainlineAreaRow>] public string AreaId => Tree.GetString("area_id");
    [Refers<DungeonsRow>] public string DungeonId => Tree.GetString("dungeon_id");
    public int Type => Tree.GetInt("type");
    public int Level => Tree.GetInt("level");
    [Price] public int NeedStamina => Tree.GetInt("need_stamina");
    public int FreeTimes => Tree.GetInt("free_times");
    /// <summary>
    /// Needed, since without a limit in the table the getter's default would set the length of the
    /// battle.
    /// </summary>
    [Needed] public int MaxBattleTime => Tree.GetInt("max_battle_time");
    public int Money => Tree.GetInt("money");
    public int ActorExp => Tree.GetInt("actor_exp");
    public int HeroExp => Tree.GetInt("hero_exp");
    public string Name => Tree.GetString("name");
    public string Desc => Tree.GetString("desc");
    [Refers<SpawnRow>] public string SpawnId => Tree.GetString("spawn_id");
    public string Map => Tree.GetString("map");
    [Refers<SceneCameraRow>] public List<string> Camera => Tree.GetStringList("camera");
    public string Icon => Tree.GetString("icon");
    public int Border => Tree.GetInt("border", 1);
    /// <summary>
    /// Groups of three with one item id each, unlike the pairs of FirstPassItems.
    /// </summary>
    [Refers<ItemRow>(Every = 3)] public List<string> CommonDrop => Tree.GetStringList("common_drop");
    public int DropDraws => Tree.GetInt("drop_draws");
    /// <summary>
    /// Bare item ids with no count or weight, so step through it one by one.
    /// </summary>
    [Refers<ItemRow>] public List<string> DropItemIds => Tree.GetStringList("drop_item_ids");
    [Refers<ItemRow>] public string HeroStone => Tree.GetString("hero_stone");
    [Refers<ItemRow>(Every = 2)] public List<string> FirstPassItems => Tree.GetStringList("first_pass_items");
    public int FirstPassDiamonds => Tree.GetInt("first_pass_diamonds");
    public string FirstPassHero => Tree.GetString("first_pass_hero");
}
