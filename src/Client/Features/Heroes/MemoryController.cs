namespace Dravo.Client;

/// <summary>The steps by which heroes rise in quality.</summary>
public sealed partial class MemoryController : XSmartBehaviour
{
    /// <summary>The number of a hero's step, from 1; it also picks the hero's frame.</summary>
    public static int GetQualitySN(JsonTree hero)
    {
        (int quality, int sub) = (hero.GetInt("quality"), hero.GetInt("sub_quality"));
        int steps = 0;
        foreach ((_, object? value) in ConfigManager.GetConfig("memory") ?? JsonTree.Empty)
        {
            if (value is not JsonTree row) continue;
            int of = row.GetInt("quality");
            if (of < quality || (of == quality && row.GetInt("sub_quality") <= sub)) steps++;
        }
        return steps;
    }
}
