using Dravo.Engine;

namespace Dravo.Desktop.Sound;

/// <summary>A piece of music. The whole takes 12 MB, so it lies on disk in stretches of some seconds, and only what is heard next is in memory.</summary>
/// <param name="description">All that it is composed from.</param>
/// <param name="compose">Takes a processor for seconds, so it is done once on a machine.</param>
public sealed class Piece(BuiltThings kept, string description, Func<short[]> compose) : ITake
{
    private const int Stretch = 5 * Samples.PerSecond;

    /// <summary>Two stretches, since somebody may begin near the end of the first.</summary>
    private readonly short[] _part = new short[2 * Stretch];

    private int _start;
    private int _end;
    private Task _reading = Task.CompletedTask;

    /// <summary>Until the disk has it.</summary>
    private short[]? _composed;

    public int Length { get; private set; }

    public long Bytes => (_part.Length + (_composed?.Length ?? 0)) * sizeof(short);

    /// <summary>Whoever drops it has it again at once. The first stretch is written last.</summary>
    public bool IsOnDisk => _composed is null || kept.Has(KindOf(0), description);

    public ReadOnlySpan<short> From(int place)
    {
        if (!_reading.IsCompletedSuccessfully) return [];
        if (place >= _start && place < _end) return _part.AsSpan(place - _start, _end - place);
        ReadAside(place);
        return [];
    }

    /// <summary>Composes it if the disk hasn't got it.</summary>
    public void Read(int place)
    {
        if (IsOnDisk) _composed = null;
        _start = _end = place / Stretch * Stretch;
        do ReadStretch();
        while (_end < Length && _end - _start < _part.Length);
    }

    private static string KindOf(int start) => $"music-{start / Stretch}";

    /// <summary>By itself, because its closure makes garbage as soon as it is called.</summary>
    private void ReadAside(int place) => _reading = Task.Run(() =>
    {
        try
        {
            Read(place);
        }
        catch (Exception mistake)
        {
            Log.Error($"the music ends here: {mistake.Message}");
            throw;
        }
    });

    private void ReadStretch()
    {
        if (_composed is null && kept.Read(KindOf(_end), description, Add)) return;
        _composed ??= Compose();
        Length = _composed.Length;
        ReadOnlySpan<short> stretch = StretchOf(_composed, _end);
        stretch.CopyTo(_part.AsSpan(_end - _start));
        _end += stretch.Length;
    }

    private void Add(BuiltThings.Reader file)
    {
        Length = file.Read<int>()[0];
        _end += Samples.Read(file, _part.AsSpan(_end - _start));
    }

    private short[] Compose()
    {
        short[] whole = compose();
        for (int at = (whole.Length - 1) / Stretch * Stretch; at >= 0; at -= Stretch)
        {
            int start = at;
            kept.Keep(KindOf(start), description, file =>
            {
                file.Write<int>([whole.Length]);
                Samples.Write(file, StretchOf(whole, start));
            });
        }
        return whole;
    }

    private static ReadOnlySpan<short> StretchOf(short[] whole, int start) => whole.AsSpan(start, Math.Min(Stretch, whole.Length - start));
}
