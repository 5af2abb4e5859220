namespace Dravo.Rules;

/// <summary>The first day of a month's sign-in rewards.</summary>
[Table("signin")]
public sealed class SigninRow : TableRow
{
    [Refers<SigninListRow>] public int BeginId => Tree.GetInt("begin_id");
}
