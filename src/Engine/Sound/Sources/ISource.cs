namespace Dravo.Engine.Sound.Sources;

/// <summary>Makes raw sound. Everything else only shapes it.</summary>
public interface ISource
{
    /// <param name="pitch">Hertz for each sample.</param>
    void Fill(Span<float> samples, ReadOnlySpan<float> pitch);
}
