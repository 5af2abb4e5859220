namespace Dravo.Desktop.Sound;

/// <summary>What is heard of a clip one time.</summary>
public interface ITake
{
    /// <summary>In samples, left and right in turn.</summary>
    int Length { get; }

    /// <summary>How much memory it holds.</summary>
    long Bytes { get; }

    /// <returns>What follows from this sample on, or some of it; nothing while it is being read.</returns>
    ReadOnlySpan<short> From(int place);
}

/// <summary>A sound, which is in memory as a whole.</summary>
internal sealed class ShortTake(short[] samples) : ITake
{
    public int Length => samples.Length;

    public long Bytes => samples.Length * sizeof(short);

    public ReadOnlySpan<short> From(int place) => samples.AsSpan(place);
}
