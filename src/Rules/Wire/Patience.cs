namespace Dravo.Rules;

/// <summary>How long client and server wait for each other.</summary>
public static class Patience
{
    /// <summary>
    /// Before the server answers a battle's report, a program fights the battle again; and once more should it fail. So its player waits
    /// that many times as long as for any other answer.
    /// </summary>
    public const int TimesForBattle = 3;

    /// <summary>So many of its latest answers to a player the server can give again, whatever they are about.</summary>
    public const int AnswersKept = 20;

    /// <summary>For an answer of the server, and for a program that fights a battle.</summary>
    public static readonly TimeSpan Usual = TimeSpan.FromSeconds(25);
}
