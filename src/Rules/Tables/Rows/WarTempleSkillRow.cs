/*
 * Reads a drill's texts, talent and effect, and lists its levels by id.
 */
namespace Dravo.Rules;

/// <summary>A drill of the drill hall.</summary>
[Table("war_temple_skill")]
public sealed class WarTempleSkillRow : TableRow
{
    public string Name => Tree.GetString("name");
    public string Desc => Tree.GetString("desc");
    public string LevelupDesc => Tree.GetString("levelup_desc");
    public string Icon => Tree.GetString("icon");
    public int Talent => Tree.GetInt("talent");
    [Refers<EffectRow>] public string EffectId => Tree.GetString("effect_id");
    /// <summary>
    /// The rows named here refer back to drills in pre_id, so a drill that gets another id has to
    /// change there too.
    /// </summary>
    [Refers<WarTempleSkillUpgradeRow>] public List<string> UpgradeIds => Tree.GetStringList("upgrade_ids");
}
