using System.Diagnostics;
using static SDL.SDL3;

namespace Dravo.Desktop.Window;

/// <summary>When it is time for the next picture. Where a screen is followed, it decides; without a graphics card nothing else holds the game back.</summary>
internal sealed class PictureClock
{
    /// <summary>A little faster than asked for, so that the screen's own beat leads.</summary>
    private const double Lead = 1.03;

    private long _due;
    private long _last = Stopwatch.GetTimestamp();

    /// <param name="perSecond">0 or less for no limit.</param>
    public void Wait(int perSecond)
    {
        long now = Stopwatch.GetTimestamp();
        if (perSecond > 0 && _due > now) SDL_DelayNS((ulong)((_due - now) * (1e9 / Stopwatch.Frequency)));
        _due = perSecond > 0 ? Math.Max(now, _due) + (long)(Stopwatch.Frequency / (perSecond * Lead)) : 0;
    }

    /// <returns>Seconds since the last one.</returns>
    public float Next()
    {
        long before = _last;
        _last = Stopwatch.GetTimestamp();
        return (float)Stopwatch.GetElapsedTime(before, _last).TotalSeconds;
    }
}
