namespace Dravo.Engine;

/// <summary>The names of the 32 layers, which cameras and ray casts filter by.</summary>
public static class Layers
{
    public const int Count = 32;

    private static readonly string[] s_names =
        ["Default", "XObject", "Terrain", "Trigger", "Corpse", "Box", "RTT", "UI", "3DUI"];

    /// <summary>The layer's number, or -1 for a name that there isn't.</summary>
    public static int Number(string name) => Array.IndexOf(s_names, name);

    public static string Name(int layer) => layer >= 0 && layer < s_names.Length ? s_names[layer] : "";

    public static uint Mask(params ReadOnlySpan<string> names)
    {
        uint mask = 0;
        foreach (string name in names)
            if (Number(name) is >= 0 and var layer) mask |= 1u << layer;
        return mask;
    }
}
