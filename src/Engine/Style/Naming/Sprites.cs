namespace Dravo.Engine.Style;

/// <summary>
/// Finds sprites by the names that tables, templates and code use. The file content/style/sprites.json says which piece,
/// icon or person a name stands for; names of those themselves work, too. A name that nobody knows gets a stand-in.
/// </summary>
public sealed class Sprites(SpriteAtlas atlas)
{
    private readonly SpriteNames _names = SpriteNames.Read(ContentFolder.At("style", "sprites.json"));
    private readonly Dictionary<(string Name, FrameShape? Mask, bool HasFoot), Sprite> _found = [];

    /// <returns>Null for an empty name, which draws nothing.</returns>
    public Sprite? Find(string? name) => Find(name, null);

    /// <param name="mask">Cuts the picture to the inside of such a frame; people get a ground behind them.</param>
    /// <param name="hasFoot">Leaves a dark strip free below it, for numbers.</param>
    public Sprite? Find(string? name, FrameShape? mask, bool hasFoot = false)
    {
        if (string.IsNullOrEmpty(name))
        {
            return null;
        }
        if (!_found.TryGetValue((name, mask, hasFoot), out Sprite? sprite))
        {
            sprite = Resolve(name) ?? AddStandIn(name);
            sprite = mask is { } shape ? atlas.Add(MaskedPicture.Of(sprite.Recipe, name, shape, hasFoot)) : sprite;
            _found.Add((name, mask, hasFoot), sprite);
        }
        return sprite;
    }

    public bool Exists(string name) => Resolve(name) != null;

    /// <summary>The pictures of a frame animation: all names that begin alike, in their order.</summary>
    public IReadOnlyList<string> FindAll(string prefix)
    {
        return [.. _names.All.Concat(atlas.Names).Where(name => name.StartsWith(prefix, StringComparison.Ordinal)).Distinct().Order(StringComparer.Ordinal)];
    }

    private Sprite? Resolve(string name)
    {
        string target = _names.Find(name) ?? name;
        if (atlas.TryFind(target) is { } sprite)
        {
            return sprite;
        }
        return SpriteExpression.Read(target, atlas) is { } recipe ? atlas.Add(recipe) : null;
    }

    private Sprite AddStandIn(string name)
    {
        string standIn = $"missing.{name}";
        if (atlas.TryFind(standIn) is { } known) // with another mask
        {
            return known;
        }
        Log.Warning($"there is no sprite '{name}'");
        return atlas.Add(new SpriteRecipe(standIn, 64, 64, (pen, box) => StandIn.Paint(pen, box, name)));
    }
}
