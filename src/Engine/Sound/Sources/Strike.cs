using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Sources;

/// <summary>The push of a mallet: half a wave as short as the pitch says. Silent by itself, it makes a body ring.</summary>
public sealed class Strike : ISource
{
    /// <summary>A push is over at once; the body goes on alone.</summary>
    public const double Seconds = 0.01;

    private const float Push = 15.7f; // lets a body ring at about full volume

    public void Fill(Span<float> samples, ReadOnlySpan<float> pitch)
    {
        int length = Math.Clamp((int)(Recording.SampleRate / (pitch[0] * 2)), 2, samples.Length);
        for (int i = 0; i < length; i++)
        {
            samples[i] = MathF.Sin(MathF.PI * (i + 0.5f) / length) * Push / length;
        }
    }
}
