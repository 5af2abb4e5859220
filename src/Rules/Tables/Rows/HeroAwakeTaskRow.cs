/*
 * Describes a task from the table "hero_awake_task", tied to one hero and one star count; Type
 * tells which kind it is, and the level columns give its target.
 */
namespace Dravo.Rules;

/// <summary>What a hero asks for before the awakening.</summary>
[Table("hero_awake_task")]
public sealed class HeroAwakeTaskRow : TableRow
{
    [Refers<ObjectRow>] public string HeroId => Tree.GetString("hero_id");
    public int Star => Tree.GetInt("star");
    public string Type => Tree.GetString("type");
    [Refers<LevelsRow>] public string MainlineLevelId => Tree.GetString("mainline_level_id");
    public int NeedLevel => Tree.GetInt("need_level");
}
