namespace Dravo.Server.Neighbours;

/// <summary>Names of the rankings that every role is in. Features have boards of their own beside them.</summary>
internal static class Boards
{
    public const string Level = "level";
    public const string Power = "cp";

    /// <summary>The six best heroes, who fight in an arena.</summary>
    public const string TeamPower = "team_cp";

    private const string HeroPower = "hero_cp.";

    /// <summary>The board of everybody's copy of one hero.</summary>
    public static string OfHero(string id) => HeroPower + id;

    public static string? HeroOf(string board) => board.StartsWith(HeroPower, StringComparison.Ordinal) ? board[HeroPower.Length..] : null;
}

/// <summary>A role's score on a board.</summary>
internal readonly record struct Standing(string Uid, int Score);
