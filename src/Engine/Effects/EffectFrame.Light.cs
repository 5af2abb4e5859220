using System.Runtime.InteropServices;

namespace Dravo.Engine.Effects;

public sealed partial class EffectFrame
{
    private const int Cells = 64;
    private const float CellSize = 1.5f;

    /// <summary>Light within one cell that still has a colour. What is added beyond it only turns white.</summary>
    private const float MostLight = 3;

    /// <summary>A wide glow is as strong as a small one, only wider.</summary>
    private const float LargestPart = 1;

    private readonly float[] _light = new float[Cells * Cells];

    /// <summary>Dims light where many effects burn at one place, so that a brawl doesn't end in a white spot.</summary>
    public void TameLight()
    {
        Array.Clear(_light);
        Span<Sprite> sprites = CollectionsMarshal.AsSpan(Sprites);
        foreach (ref readonly Sprite sprite in sprites)
            if (sprite.IsLight) _light[CellOf(sprite)] += StrengthOf(sprite);
        foreach (ref Sprite sprite in sprites)
        {
            if (!sprite.IsLight || _light[CellOf(sprite)] is not (> MostLight and var light)) continue;
            float share = MostLight / light;
            sprite = sprite with { StartColour = Fade(sprite.StartColour, share), EndColour = Fade(sprite.EndColour, share) };
        }
    }

    private static int CellOf(in Sprite sprite)
    {
        Vector3 centre = (sprite.StartLeft + sprite.EndRight) / 2;
        return ((int)MathF.Floor(centre.X / CellSize) & (Cells - 1)) * Cells + ((int)MathF.Floor(centre.Z / CellSize) & (Cells - 1));
    }

    private static float StrengthOf(in Sprite sprite) =>
        MathF.Min(LargestPart, Vector3.Distance(sprite.StartLeft, sprite.StartRight) * Vector3.Distance(sprite.StartLeft, sprite.EndLeft))
        * (sprite.StartColour.W + sprite.EndColour.W) / 2;
}
