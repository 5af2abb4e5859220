namespace Dravo.Engine.Style;

/// <summary>
/// A picture of the atlas. Keep it as long as you like: its pixels may move or be painted again at another scale,
/// the sprite stays the same. It costs nothing until it is drawn for the first time.
/// </summary>
public sealed class Sprite(SpriteRecipe recipe)
{
    public SpriteRecipe Recipe => recipe;

    public string Name => recipe.Name;

    public float Width => recipe.Width;

    public float Height => recipe.Height;

    public float Margin => recipe.Margin;

    /// <summary>Corners keep their shape when the sprite gets larger.</summary>
    public bool IsStretchable => recipe.BorderX > 0;

    /// <summary>The same picture with twice as many pixels each way; none while nobody has shown it so large.</summary>
    internal Sprite? Larger { get; set; }

    /// <summary>Where its pixels are; none while nobody has drawn it.</summary>
    internal SpritePlace? Place { get; set; }
}

/// <param name="Page">Number of the texture.</param>
/// <param name="U">Left edge in the page, 0 to 1; <paramref name="V"/> is the top.</param>
/// <param name="PerPixelU">Width of one design pixel in the page, 0 to 1; V differs if the page is not square.</param>
internal sealed record SpritePlace(int Page, float U, float V, float PerPixelU, float PerPixelV);
