/*
 * Reads a halo's name and effect, and links it to its steps in the aureole_star table.
 */
namespace Dravo.Rules;

/// <summary>A halo that heroes wear.</summary>
[Table("aureole")]
public sealed class AureoleRow : TableRow
{
    public string Name => Tree.GetString("name");
    [Refers<AureoleStarRow>] public List<string> StarLevelIds => Tree.GetStringList("star_level_ids");
    public string FxId => Tree.GetString("fx_id");
}
