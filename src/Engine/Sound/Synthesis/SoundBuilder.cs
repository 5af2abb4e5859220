/*
 * Mixes the layers of a description into a dry recording, then lays echo and room over it. Render
 * ends by folding the ringing into the loop or trimming the end. Build sets the loudness only
 * after that, on the samples that will be heard, and the caller has to dispose the result.
 */
using Dravo.Engine.Sound.Effects;

namespace Dravo.Engine.Sound.Synthesis;

/// <summary>Turns a description into finished samples. It holds no state, so many may be built at once.</summary>
public sealed class SoundBuilder(LayerMixer mixer)
{
    /// <summary>Small loudspeakers cannot play less; it would only cost volume.</summary>
    private const float LowestHertz = 35;

    public Recording Build(string name, SoundDescription description, Family family, int take)
    {
        Recording recording = Render(name, description, take);
        double loudness = family.Loudness + description.Louder;
        Finisher.Finish(recording, loudness, description.Loop > 0 ? Loudness.OfWhole : Loudness.OfMoment);
        return recording;
    }

    private Recording Render(string name, SoundDescription description, int take)
    {
        SteadyRandom random = new SteadyRandom(name, take);
        using Recording dry = mixer.Mix(description.Layers, Note.Plain, description.Variation, random);
        // Add drops whatever reaches beyond the end of its target, so the room for the ringing
        // must exist before the effects run.
        Recording recording = new Recording(dry.Length + Recording.ToSamples(TailOf(description)));
        recording.Add(dry, 0, 1, 0);
        if (description.Echo != null)
        {
            new Echo(description.Echo).Apply(recording);
        }
        if (description.Room != null)
        {
            new Room(description.Room).Apply(recording);
        }
        Finisher.RemoveRumble(recording, LowestHertz);
        if (description.Loop > 0)
        {
            // Sample i is added to i % length: a loop of 2 s has 88200 samples, so sample 90000
            // lands on 1800.
            recording.FoldInto(Recording.ToSamples(description.Loop));
        }
        else
        {
            Finisher.TrimEnd(recording);
        }
        return recording;
    }

    private static double TailOf(SoundDescription description)
    {
        double echo = description.Echo == null ? 0 : Echo.TailOf(description.Echo);
        return echo + (description.Room?.Size ?? 0);
    }
}
