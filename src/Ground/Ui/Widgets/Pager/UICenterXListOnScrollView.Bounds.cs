namespace Dravo.Client;

/// <summary>Keeping the content inside the view.</summary>
public sealed partial class UICenterXListOnScrollView
{
    private const float Strength = 8;

    /// <summary>Centre x and y, width and height of what a panel would show at a clip offset.</summary>
    public Vector4 GetFinalClipRegion(Panel panel, Vector2 clipOffset)
    {
        Vector2 center = panel.Clips ? panel.ClipCenter + clipOffset : Vector2.Zero;
        return new Vector4(center, panel.ViewSize.X, panel.ViewSize.Y);
    }

    public Vector3 CalculateConstrainOffset(Panel panel, Vector2 min, Vector2 max, Vector2 clipOffset)
    {
        Vector4 clip = GetFinalClipRegion(mScrollView!.Panel, clipOffset);
        Vector2 center = new(clip.X, clip.Y), half = new Vector2(clip.Z, clip.W) / 2 - panel.ClipSoftness;
        return new Vector3(
            Constrain(min.X, max.X, center.X - half.X, center.X + half.X), Constrain(min.Y, max.Y, center.Y - half.Y, center.Y + half.Y), 0);
    }

    public bool RestrictWithinBounds(ScrollView sc, Vector2 clipOffset)
    {
        (Vector2 min, Vector2 max) = sc.Bounds;
        Vector3 offset = CalculateConstrainOffset(sc.Panel, min, max, clipOffset);
        if (offset.LengthSquared() <= 0.1f) return false;
        Vector3 place = sc.Object.LocalPosition + offset;
        PanelSpring.Begin(sc.Panel, new Vector3(MathF.Round(place.X), MathF.Round(place.Y), place.Z), Strength);
        return true;
    }

    /// <summary>Content that is smaller than the view stays inside; larger content covers it.</summary>
    private static float Constrain(float min, float max, float low, float high)
    {
        bool isLarger = max - min > high - low;
        if (isLarger ? min > low : min < low) return low - min;
        if (isLarger ? max < high : max > high) return high - max;
        return 0;
    }
}
