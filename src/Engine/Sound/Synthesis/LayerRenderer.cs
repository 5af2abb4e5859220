/*
 * Renders a single layer of a note into a buffer that the caller must dispose. Render works out
 * how long the source sounds and how long a body rings on, and reserves room for both. The source
 * fills only the first stretch, where drive and volume shape it; body, vowels and filters then run
 * over the whole buffer, tail included. The fade comes last, because each earlier step may still
 * leave sound at the end.
 */
using Dravo.Engine.Sound.Effects;
using Dravo.Engine.Sound.Sources;

namespace Dravo.Engine.Sound.Synthesis;

/// <summary>Turns one layer into samples: source, drive, volume, body, vowels, filters.</summary>
public sealed class LayerRenderer(IReadOnlyDictionary<string, RingingMaterial> materials)
{
    private const float ClickFreeEnd = 0.004f;

    /// <param name="pitchFactor">Makes repetitions and takes differ a little.</param>
    /// <returns>Samples, which whoever asked for them gives back: a piece of music has a gigabyte of them.</returns>
    public BriefMemory Render(LayerDescription layer, Note note, float pitchFactor, SteadyRandom random)
    {
        float factor = note.Frequency * pitchFactor;
        ISource source = SourceFactory.Create(layer, random);
        ResonantBody? body = layer.Body == null ? null : CreateBody(layer.Body, factor);
        // A strike has a fixed length, so it needs neither a length nor a decay in its
        // description.
        int sounding = Recording.ToSamples(source is Strike ? Strike.Seconds : SoundingSeconds(layer, note));
        int ringing = Recording.ToSamples(body?.RingSeconds ?? 0);
        BriefMemory rendered = BriefMemory.For<float>(sounding + ringing);
        Span<float> samples = rendered.As<float>(), dry = samples[..sounding];
        using (BriefMemory pitch = Movement.PitchOf(layer, factor, sounding)) source.Fill(dry, pitch.As<float>());
        // Drive comes before volume because tanh bends loud samples more than quiet ones; the
        // other way round the tone would change as the sound fades.
        if (source is not Strike)
        {
            Drive(dry, layer.Drive);
            Movement.ApplyVolume(dry, layer);
        }
        body?.Apply(samples);
        if (layer.Vowels != "")
        {
            new Mouth(layer.Vowels, layer.Throat).Apply(samples);
        }
        foreach (FilterDescription filter in layer.Filters)
        {
            ApplyFilter(samples, filter, note);
        }
        FadeEnd(samples);
        return rendered;
    }

    /// <summary>
    /// The sound ends at its release or when its decay is over, whichever comes first. Held for 0.5
    /// seconds with a release of 0.2, an attack of 0.01 and a decay of 0.3, it lasts 0.31 seconds
    /// and not 0.7.
    /// </summary>
    private static double SoundingSeconds(LayerDescription layer, Note note)
    {
        double held = layer.Length > 0 ? layer.Length : note.Seconds;
        if (held == 0 && layer.Decay == 0)
        {
            throw new ContentException($"A layer '{layer.Source}' needs a length or a decay.");
        }
        // MaxValue means that this side sets no end; the check above rules out that both are
        // missing.
        double untilReleased = held > 0 ? held + layer.Release : double.MaxValue;
        double untilFaded = layer.Decay > 0 ? layer.Attack + layer.Decay : double.MaxValue;
        return Math.Min(untilReleased, untilFaded);
    }

    private ResonantBody CreateBody(BodyDescription body, float factor)
    {
        // A body keeps one pitch while it rings, so only the start of its curve counts, as a
        // multiple of the note's frequency.
        return materials.TryGetValue(body.Material, out RingingMaterial? material)
            ? new ResonantBody(material, body.Pitch.At(0) * factor, body.Ring)
            : throw new UnknownNameException("material", body.Material, materials.Keys);
    }

    private static void Drive(Span<float> samples, float drive)
    {
        // Without this exit a drive of 0 would still colour the sound, since tanh turns 1 into
        // 0.76.
        if (drive == 0)
        {
            return;
        }
        for (int i = 0; i < samples.Length; i++)
        {
            samples[i] = MathF.Tanh(samples[i] * (1 + drive));
        }
    }

    private static void ApplyFilter(Span<float> samples, FilterDescription description, Note note)
    {
        const int block = 32;
        Filter filter = new Filter(Filter.Parse(description.Kind), description.Sharpness);
        // When the filter follows, its curve holds multiples of the note's frequency, otherwise
        // hertz. A low filter at 2 on a note of 440 Hz and strength 0.5 lands at 880 * 0.725 = 638
        // Hz.
        float factor = description.Follow ? note.Frequency : 1;
        if (description.Kind == "low")
        {
            factor *= 0.45f + 0.55f * note.Strength; // a soft note is not only quieter but also duller
        }
        for (int i = 0; i < samples.Length; i++)
        {
            // The filter is retuned once per block to save work; the first sample starts a block,
            // so it is tuned before it is used.
            if (i % block == 0)
            {
                filter.MoveTo(description.At.GlideAt(i / (double)Recording.SampleRate) * factor);
            }
            samples[i] = filter.Next(samples[i]);
        }
    }

    private static void FadeEnd(Span<float> samples)
    {
        int length = Math.Min(samples.Length, Recording.ToSamples(ClickFreeEnd));
        for (int i = 0; i < length; i++)
        {
            // Counts back from the end, so the very last sample becomes 0 and the sound stops
            // without a jump.
            samples[samples.Length - 1 - i] *= i / (float)length;
        }
    }
}
