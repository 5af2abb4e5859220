/*
 * Builds one recording out of the layers of a sound. Mix renders each layer once, or through
 * AddCopies once per repetition, and collects the buffers with their place, level and pan. Only
 * then is the total length known, so Join creates the recording, adds the parts and gives their
 * buffers back. All steps draw from the same random numbers, so a changed order of draws changes
 * the sound.
 */
namespace Dravo.Engine.Sound.Synthesis;

/// <summary>Renders layers with their repetitions and places them side by side and one after the other.</summary>
public sealed class LayerMixer(LayerRenderer renderer)
{
    private readonly record struct Placed(BriefMemory Samples, int Start, float Level, float Pan);

    /// <param name="variation">How far pitch and level may stray: 0.05 is up to 5 %.</param>
    public Recording Mix(IEnumerable<LayerDescription> layers, Note note, float variation, SteadyRandom random)
    {
        List<Placed> parts = new List<Placed>();
        foreach (LayerDescription layer in layers)
        {
            float pitch = random.Factor(variation);
            // Level strays about twice as far as pitch: a variation of 0.05 gives factors from
            // 0.91 to 1.1.
            float level = layer.Level * random.Factor(variation * 2) * note.Strength;
            if (layer.Repeat == null)
            {
                BriefMemory samples = renderer.Render(layer, note, pitch, random);
                parts.Add(new Placed(samples, Recording.ToSamples(layer.Start), level, layer.Pan));
            }
            else
            {
                AddCopies(parts, layer, note, pitch, level, random);
            }
        }
        return Join(parts);
    }

    private void AddCopies(
        List<Placed> parts, LayerDescription layer, Note note, float pitch, float level, SteadyRandom random)
    {
        Repetition repeat = layer.Repeat!;
        // A tune sets the number of copies by its length and Count is not read; without one, Count
        // zeros keep all copies at the same note.
        int[] tune = repeat.Tune ?? new int[repeat.Count];
        for (int copy = 0; copy < tune.Length; copy++)
        {
            // The first copy stays on time. With Every 0.2 and Loose 0.1 later ones stray by up to
            // 0.02 seconds.
            double shift = copy == 0 ? 0 : random.Next() * repeat.Loose * repeat.Every;
            double start = Math.Max(0, layer.Start + copy * repeat.Every + shift);
            // Tune counts semitones: 12 doubles the pitch, 0 leaves it.
            float copyPitch = pitch * MathF.Pow(2, tune[copy] / 12f) * random.Factor(repeat.Variation);
            float copyLevel = level * random.Factor(repeat.Variation * 2);
            float pan = layer.Pan + random.Next() * repeat.Spread;
            BriefMemory samples = renderer.Render(layer, note, copyPitch, random);
            parts.Add(new Placed(samples, Recording.ToSamples(start), copyLevel, pan));
            // These changes add up from copy to copy: a Level of 0.5 gives 1, 0.5, 0.25.
            pitch *= repeat.Pitch;
            level *= repeat.Level;
        }
    }

    private static Recording Join(List<Placed> parts)
    {
        // The part that ends last sets the length. There must be at least one part, as Max throws
        // on an empty list.
        Recording recording = new Recording(parts.Max(part => part.Start + part.Samples.As<float>().Length));
        foreach (Placed part in parts)
        {
            recording.Add(part.Samples.As<float>(), part.Start, part.Level, part.Pan);
            part.Samples.Dispose();
        }
        return recording;
    }
}
