using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>How one sprite is painted. Sizes are design pixels.</summary>
/// <param name="Paint">Gets the pen and the box of the sprite, which starts at 0, 0.</param>
public sealed record SpriteRecipe(string Name, float Width, float Height, Action<Pen, Box> Paint)
{
    /// <summary>Room around the box for outline, shadow and glow.</summary>
    public float Margin { get; init; }

    /// <summary>Width of the left and right part that keeps its shape when the sprite is stretched.</summary>
    public float BorderX { get; init; }

    /// <summary>Height of the upper and lower part that keeps its shape when the sprite is stretched.</summary>
    public float BorderY { get; init; }

    /// <summary>The middle is empty or always covered, so it is not drawn: large windows cost less.</summary>
    public bool IsHollow { get; init; }

    internal SpriteRecipe Doubled() => new($"{Name}.x2", Width * 2, Height * 2, (pen, _) =>
        pen.Within(SKMatrix.CreateScale(2, 2), () => Paint(pen, new Box(0, 0, Width, Height))))
    { Margin = Margin * 2 };
}

/// <summary>Collects what shall be baked together.</summary>
public sealed class RecipeBook
{
    private readonly Dictionary<string, SpriteRecipe> _recipes = [];

    public IReadOnlyCollection<SpriteRecipe> Recipes => _recipes.Values;

    /// <summary>A sprite that is always drawn whole.</summary>
    public void Add(string name, float width, float height, float margin, Action<Pen, Box> paint)
    {
        Add(new SpriteRecipe(name, width, height, paint) { Margin = margin });
    }

    /// <summary>A sprite that stretches between its borders (a nine-slice).</summary>
    public void AddStretchable(string name, float width, float height, float margin, float border, Action<Pen, Box> paint)
    {
        Add(new SpriteRecipe(name, width, height, paint) { Margin = margin, BorderX = border, BorderY = border });
    }

    /// <summary>A stretchable sprite without a middle, like a frame.</summary>
    public void AddFrame(string name, float width, float height, float margin, float border, Action<Pen, Box> paint)
    {
        Add(new SpriteRecipe(name, width, height, paint) { Margin = margin, BorderX = border, BorderY = border, IsHollow = true });
    }

    private void Add(SpriteRecipe recipe)
    {
        if (!_recipes.TryAdd(recipe.Name, recipe))
        {
            throw new ContentException($"There are two sprites called '{recipe.Name}'.");
        }
    }
}
