using System.Diagnostics;
using Dravo.Rules;

namespace Dravo.Engine;

/// <summary>
/// All clocks of the program: scaled game time, unscaled time, real time since the start, and the device's date.
/// A test gives it a hand-driven clock and moves time itself. Times are doubles, since a game may run for months: only distances fit in floats.
/// </summary>
public sealed class GameClock
{
    /// <summary>A frame that took longer counts as this long, so that a pause of the machine is no leap in the game.</summary>
    public const float LongestFrame = 1f / 3;

    private const int UsualFrameRate = 60;

    private readonly Func<double>? _realSeconds;
    private readonly long _start = Stopwatch.GetTimestamp();
    private double _steppedSeconds;
    private double _time;
    private double _unscaledTime;

    /// <param name="isManual">Real time and date move only with <see cref="Advance"/>.</param>
    /// <param name="age">For a hand-driven clock: how long it seems to have been running. The date is that of a fresh one.</param>
    public GameClock(bool isManual = false, TimeSpan age = default)
    {
        _realSeconds = isManual ? () => _steppedSeconds : null;
        _time = _unscaledTime = _steppedSeconds = age.TotalSeconds;
        FrameCount = (int)(age.TotalSeconds * UsualFrameRate);
        ManualStart -= age;
    }

    public bool IsManual => _realSeconds is not null;

    public int FrameCount { get; private set; }

    /// <summary>Game time: scaled, 0 at the start.</summary>
    public double Time => _time;

    public float DeltaTime { get; private set; }

    public double UnscaledTime => _unscaledTime;

    public float UnscaledDeltaTime { get; private set; }

    /// <summary>Seconds since the start, right also within a frame.</summary>
    public double RealTime => _realSeconds?.Invoke() ?? Stopwatch.GetElapsedTime(_start).TotalSeconds;

    public float TimeScale { get; set; } = 1;

    public float FixedDeltaTime { get; set; } = 0.02f;

    /// <summary>Frames a second to aim for; -1 for no limit, so that the start waits for nothing but its work.</summary>
    public int TargetFrameRate { get; set; } = -1;

    /// <summary>The device's date at <see cref="RealTime"/> 0 for a hand-driven clock; else the real date is used.</summary>
    public DateTime ManualStart { get; set; } = new(2026, 1, 5, 12, 0, 0, DateTimeKind.Utc);

    public DateTime UtcNow => _realSeconds is null ? DateTime.UtcNow : ManualStart.AddSeconds(_steppedSeconds);

    public TimeSpan UtcOffset => OffsetAt(UtcNow);

    public TimeSpan ManualOffset { get; set; }

    public DateTimeOffset LocalNow => ToLocal(UtcNow);

    /// <summary>As the device's clock shows a moment, by the summer time of that day. Only for what a player reads.</summary>
    public DateTimeOffset ToLocal(DateTime moment) => moment.In(OffsetAt(moment));

    private TimeSpan OffsetAt(DateTime moment) => _realSeconds is null ? TimeZoneInfo.Local.GetUtcOffset(moment.In(TimeSpan.Zero)) : ManualOffset;

    internal void Advance(float seconds)
    {
        FrameCount++;
        _steppedSeconds += seconds;
        UnscaledDeltaTime = Math.Clamp(seconds, 0, LongestFrame);
        DeltaTime = UnscaledDeltaTime * TimeScale;
        _unscaledTime += UnscaledDeltaTime;
        _time += DeltaTime;
    }
}
