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

    /// <param name="told">Hears of things with mistakes, which are left out; without it the first one is an error.</param>
    public static Dictionary<string, ThingLayer[]> ReadAll(string folder, Action<string>? told = null)
    {
        SortedDictionary<string, ThingDescription> things = JsonFile.ReadFolder<ThingDescription>(folder, told);
        Dictionary<string, ThingLayer[]> all = new Dictionary<string, ThingLayer[]>();
        foreach ((string id, ThingDescription thing) in things)
        {
            if (thing.Like is null)
            {
                all.Add(id, thing.Layers);
            }
            else if (things.TryGetValue(thing.Like, out ThingDescription? original))
            {
                all.Add(id, Array.ConvertAll(original.Layers, layer => layer with { Paint = thing.Replace(layer.Paint) }));
            }
            else
            {
                ContentException mistake = JsonFile.Locate(new UnknownNameException("thing", thing.Like), Path.Combine(folder, $"{id}.json"));
                if (told is null) throw mistake;
                told(mistake.Message);
            }
        }
        return all;
    }

    private string Replace(string paint)
    {
        string[] words = paint.Split('_');
        words[0] = Swap.GetValueOrDefault(words[0], words[0]);
        return string.Join('_', words);
    }
}
