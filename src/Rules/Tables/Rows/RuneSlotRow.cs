/*
 * Reads four whole-number columns of a slot; a number written as a text, such as "5", passes
 * MissedIn too.
 */
namespace Dravo.Rules;

/// <summary>A place for a rune.</summary>
[Table("rune_slot")]
public sealed class RuneSlotRow : TableRow
{
    public int Slot => Tree.GetInt("slot");
    public int OpenLevel => Tree.GetInt("open_level");
    public int NeedCategory => Tree.GetInt("need_category");
    public int Page => Tree.GetInt("page");
}
