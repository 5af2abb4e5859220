/*
 * Adds reverberation to a stereo recording, sample by sample. Apply sends a slightly delayed dry
 * copy through one diffuser per side, and Next feeds the result into eight delay lines that also
 * feed each other. What the lines, their filters and their places hold is carried from one sample
 * to the next and is not cleared between calls of Apply.
 */
using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Effects;

/// <summary>Reverberation: eight echoes of unequal length feed each other until no single one can be heard.</summary>
public sealed class Room(RoomDescription description)
{
    private const float DelayBeforeRoom = 0.004f;

    private static readonly int[] s_lengths = [601, 797, 1031, 1249, 1523, 1801, 2111, 2467];

    private readonly Diffuser _diffuseLeft = new(113, 199, 337, 491);
    private readonly Diffuser _diffuseRight = new(131, 181, 367, 463);
    private readonly float[][] _lines = s_lengths.Select(length => new float[length]).ToArray();
    private readonly float[] _losses = s_lengths.Select(length => LossFor(length, description.Size)).ToArray();
    private readonly float[] _dull = new float[s_lengths.Length];
    private readonly int[] _places = new int[s_lengths.Length];

    /// <summary>Adds the room to a recording that has silence left at its end for the reverberation.</summary>
    public void Apply(Recording recording)
    {
        int delay = Recording.ToSamples(DelayBeforeRoom);
        using Recording dry = recording.Copy();
        // The room listens to the copy, because the loop overwrites the recording and would
        // otherwise hear its own echoes.
        Span<float> dryLeft = dry.Left, dryRight = dry.Right, left = recording.Left, right = recording.Right;
        for (int i = delay; i < left.Length; i++)
        {
            (float wetLeft, float wetRight) = Next(_diffuseLeft.Next(dryLeft[i - delay]), _diffuseRight.Next(dryRight[i - delay]));
            left[i] += wetLeft * description.Mix;
            right[i] += wetRight * description.Mix;
        }
    }

    private (float Left, float Right) Next(float left, float right)
    {
        Span<float> outputs = stackalloc float[s_lengths.Length];
        float sum = 0;
        for (int l = 0; l < s_lengths.Length; l++)
        {
            float value = _lines[l][_places[l]];
            // With a damping of 0 the value passes unchanged; the nearer it is to 1, the duller
            // each round becomes.
            _dull[l] += (value - _dull[l]) * (1 - description.Damping);
            outputs[l] = _dull[l] * _losses[l];
            sum += outputs[l];
        }
        // Taking 2/8 of the sum from every line mixes them without changing their total energy, so
        // only losses and damping let the echoes die.
        float shared = sum * 2 / s_lengths.Length;
        for (int l = 0; l < s_lengths.Length; l++)
        {
            _lines[l][_places[l]] = outputs[l] - shared + (l % 2 == 0 ? left : right);
            _places[l] = _places[l] + 1 == s_lengths[l] ? 0 : _places[l] + 1;
        }
        float wetLeft = outputs[0] - outputs[2] + outputs[4] - outputs[6];
        float wetRight = outputs[1] - outputs[3] + outputs[5] - outputs[7];
        return (wetLeft * 0.5f, wetRight * 0.5f);
    }

    private static float LossFor(int length, float seconds)
    {
        // Every line falls to a thousandth, or -60 dB, in the same time: a longer one loses more
        // per round.
        return MathF.Pow(0.001f, length / (seconds * Recording.SampleRate));
    }
}
