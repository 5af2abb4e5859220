namespace Dravo.Server.Features;

/// <summary>A match that somebody has begun himself while all others wait for its end.</summary>
internal static class PlayedMatch
{
    /// <summary>He may have begun it just before its day was over: for so long it counts, and the cup and the league go on later.</summary>
    public static readonly TimeSpan Longest = TimeSpan.FromMinutes(30);
}
