namespace Dravo.Engine.Sound;

/// <summary>Where each piece of music stopped: one that is asked for again soon goes on instead of beginning anew.</summary>
public sealed class MusicMarks
{
    private static readonly TimeSpan s_remembered = TimeSpan.FromMinutes(1);

    private readonly Dictionary<string, (float Seconds, TimeSpan Since)> _marks = [];

    public void Set(string piece, float seconds, TimeSpan now) => _marks[piece] = (seconds, now);

    /// <returns>From which second the piece is to be heard.</returns>
    public float Find(string piece, TimeSpan now) =>
        _marks.TryGetValue(piece, out (float Seconds, TimeSpan Since) mark) && now - mark.Since <= s_remembered ? mark.Seconds : 0;
}
