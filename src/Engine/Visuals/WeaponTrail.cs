using Dravo.Engine.Effects;
using Dravo.Engine.Figures;

namespace Dravo.Engine;

/// <summary>A band behind a moving object, from where the object has been to where it is, as wide as it reaches up.</summary>
public sealed class WeaponTrail : Renderer
{
    private readonly List<Section> _sections = [];

    public readonly record struct Section(Vector3 Root, Vector3 Tip, double Time);

    /// <summary>Seconds until a piece of the band is gone; 0 or less switches it off.</summary>
    [Layout] public float Lifetime { get; set; } = 0.25f;

    /// <summary>From the object along its up axis.</summary>
    [Layout] public float Height { get; set; } = 1;

    [Layout] public Vector4 Colour { get; set; } = new(1, 0.9f, 0.6f, 0.8f);

    /// <summary>The band that is drawn, oldest section first.</summary>
    public IReadOnlyList<Section> Band { get; private set; } = [];

    public override Bounds Bounds => new(Object.Position, new Vector3(Height * 2));

    /// <summary>Records where the object is at a time.</summary>
    public void Advance(double time) =>
        _sections.Add(new Section(Object.Position, Object.Position + Object.Up * Height * Object.WorldScale.Y, time));

    public void Clear() => _sections.Clear();

    /// <summary>Makes the band of a time; sections closer together than the step are joined.</summary>
    public void Rebuild(double time, float step)
    {
        _sections.RemoveAll(section => section.Time < time - Lifetime);
        List<Section> band = new List<Section>(_sections.Count);
        for (int i = 0; i < _sections.Count; i++)
            if (i == _sections.Count - 1 || band.Count == 0 || _sections[i].Time - band[^1].Time >= step) band.Add(_sections[i]);
        Band = band;
    }

    protected internal override void Draw(in EffectView view, EffectFrame frame)
    {
        for (int i = 1; i < Band.Count; i++)
        {
            Section before = Band[i - 1], now = Band[i];
            frame.Sprites.Add(new Sprite(
                SpriteShape.Plain, Handedness.Flip(before.Tip), Handedness.Flip(before.Root), Handedness.Flip(now.Root), Handedness.Flip(now.Tip),
                Faded(i - 1), Faded(i), IsLight: false));
        }
    }

    private Vector4 Faded(int section) => Colour with { W = Colour.W * section / Math.Max(1, Band.Count - 1) };
}
