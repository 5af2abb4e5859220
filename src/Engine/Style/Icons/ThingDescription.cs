namespace Dravo.Engine.Style;

/// <summary>One shape of a thing, on a grid of 64.</summary>
/// <param name="Paint">Name of a material.</param>
/// <param name="Flat">Lies on the shape below and has no outline of its own.</param>
/// <param name="Width">Makes the path a line of this width.</param>
public sealed record ThingLayer(string Paint, string Path, bool Flat = false, float Width = 0);

/// <summary>The content of a file in icons/: layers from back to front, or another thing in other materials.</summary>
public sealed record ThingDescription
{
    public ThingLayer[] Layers { get; init; } = [];

    /// <summary>Takes the layers of this thing.</summary>
    public string? Like { get; init; }

    /// <summary>Replaces materials, for example "red" by "blue" in all three tones.</summary>
    public Dictionary<string, string> Swap { get; init; } = [];

    public static Dictionary<string, ThingLayer[]> ReadAll(string folder)
    {
        SortedDictionary<string, ThingDescription> things = JsonFile.ReadFolder<ThingDescription>(folder);
        return things.ToDictionary(thing => thing.Key, thing => thing.Value.FindLayers(thing.Key, things));
    }

    private ThingLayer[] FindLayers(string id, IReadOnlyDictionary<string, ThingDescription> things)
    {
        if (Like == null)
        {
            return Layers;
        }
        if (!things.TryGetValue(Like, out ThingDescription? original))
        {
            throw new ContentException($"{id}: there is no thing '{Like}'.");
        }
        return Array.ConvertAll(original.Layers, layer => layer with { Paint = Replace(layer.Paint) });
    }

    private string Replace(string paint)
    {
        string[] words = paint.Split('_');
        words[0] = Swap.GetValueOrDefault(words[0], words[0]);
        return string.Join('_', words);
    }
}
