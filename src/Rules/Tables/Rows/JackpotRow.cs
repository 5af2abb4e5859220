namespace Dravo.Rules;

/// <summary>A prize of the lucky pot.</summary>
[Table("jackpot")]
public sealed class JackpotRow : TableRow
{
    public string Name => Tree.GetString("name");
    public float WinProb => Tree.GetFloat("win_prob");
    [Refers<ItemGroupRow>, Needed] public string Box => Tree.GetString("box");
}
