namespace Dravo.Tests.Support;

/// <summary>Waits for what a server does by itself. A busy machine takes its time.</summary>
internal static class Soon
{
    private const double Longest = 120;

    /// <param name="what">What one waits for, told when it hasn't come.</param>
    public static async Task Until(Func<Task<bool>> holds, string what)
    {
        for (FairTime waited = new FairTime(); !await holds();)
        {
            Assert.True(waited.Seconds < Longest, $"{what} has not come within {Longest} s");
            await Task.Delay(20);
        }
    }

    public static Task Until(Func<bool> holds, string what) => Until(() => Task.FromResult(holds()), what);

    /// <summary>For what a player waits for himself: no longer than his client does.</summary>
    public static async Task Answered(Task work)
    {
        for (FairTime waited = new FairTime(); await Task.WhenAny(work, Task.Delay(20)) != work;)
            Assert.True(waited.Seconds < Patience.Usual.TotalSeconds, "somebody waits for an answer");
        await work;
    }
}
