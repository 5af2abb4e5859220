namespace Dravo.Rules;

/// <summary>The day by which the game counts: tries, quests and gifts are there anew when it begins.</summary>
public static class GameDay
{
    /// <summary>The hour at which it begins, of the server's own time.</summary>
    public const int StartHour = 6;
}
