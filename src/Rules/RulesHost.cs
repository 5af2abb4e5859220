namespace Dravo.Rules;

/// <summary>What the rules need of the program around them: a place for errors, and the time. Set once at start.</summary>
public static class RulesHost
{
    public static Action<string> LogError { get; set; } = Console.Error.WriteLine;

    public static TimeProvider Clock { get; set; } = TimeProvider.System;

    /// <summary>Begins a row of chance that nobody has chosen.</summary>
    public static Func<uint> NewSeed { get; set; } = static () => unchecked((uint)UtcNow.Ticks);

    internal static DateTime UtcNow => Clock.GetUtcNow().UtcDateTime;
}
