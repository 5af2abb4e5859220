namespace Dravo.Engine;

/// <summary>Materials by path, as content/materials/ describes them.</summary>
public static class MaterialLibrary
{
    private sealed record Description
    {
        public string Shader { get; init; } = "Figure";

        public Dictionary<string, Gradient> Colours { get; init; } = [];

        public Dictionary<string, float> Numbers { get; init; } = [];
    }

    /// <summary>A new material each time; none for a path without a description, or with a wrong one.</summary>
    public static Material? Load(string path)
    {
        string file = ContentFolder.At("materials", path + ".json");
        if (!File.Exists(file)) return null;
        Description description = JsonFile.Read<Description>(file, Log.Error);
        if (description.Colours.Count + description.Numbers.Count == 0) return null;
        Material made = new Material(description.Shader) { Name = Path.GetFileName(path) };
        foreach ((string name, Gradient colour) in description.Colours) made.SetColour(name, colour.At(0));
        foreach ((string name, float number) in description.Numbers) made.SetFloat(name, number);
        return made;
    }
}
