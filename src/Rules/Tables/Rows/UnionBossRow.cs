namespace Dravo.Rules;

/// <summary>A boss of the guild.</summary>
[Table("union_boss")]
public sealed class UnionBossRow : BossRow;
