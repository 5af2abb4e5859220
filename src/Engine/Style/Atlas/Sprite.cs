namespace Dravo.Engine.Style;

/// <summary>A baked picture: where it lies in its page and how it stretches.</summary>
/// <param name="Page">Number of the texture.</param>
/// <param name="U">Left edge in the page, 0 to 1; <paramref name="V"/> is the top.</param>
/// <param name="PerPixel">Size of one design pixel in the page, 0 to 1; V differs from U if the page is not square.</param>
public sealed record Sprite(int Page, float U, float V, (float U, float V) PerPixel, SpriteRecipe Recipe)
{
    public float Width => Recipe.Width;

    public float Height => Recipe.Height;

    public float Margin => Recipe.Margin;
}
