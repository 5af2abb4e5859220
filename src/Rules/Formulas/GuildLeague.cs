namespace Dravo.Rules;

/// <summary>What guilds agree on before a match of their league.</summary>
public static class GuildLeague
{
    /// <summary>So many teams of each guild fight.</summary>
    public const int TeamsOfParty = 5;
}
