using System.Diagnostics;

namespace Dravo.Tests.Support;

/// <summary>Waits for what a server does by itself. A busy machine takes its time.</summary>
internal static class Soon
{
    private static readonly TimeSpan s_patience = TimeSpan.FromMinutes(2);

    /// <param name="what">What one waits for, told when it hasn't come.</param>
    public static async Task Until(Func<Task<bool>> holds, string what)
    {
        for (Stopwatch waited = Stopwatch.StartNew(); !await holds();)
        {
            Assert.True(waited.Elapsed < s_patience, $"{what} has not come within {s_patience.TotalSeconds} s");
            await Task.Delay(20);
        }
    }

    public static Task Until(Func<bool> holds, string what) => Until(() => Task.FromResult(holds()), what);
}
