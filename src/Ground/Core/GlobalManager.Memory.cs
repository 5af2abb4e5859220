namespace Dravo.Client;

public sealed partial class GlobalManager
{
    private const int SmallMemory = 512;
    private const float LongestInterval = 480;

    /// <summary>Seconds that unused resources are kept: the more memory the machine has, the longer.</summary>
    public static float defaultCacheClearInterval { get; set; } = 120;

    public static float CacheClearInterval(int memoryMegabytes) =>
        Math.Min(LongestInterval, 60 + Math.Max(0, memoryMegabytes - SmallMemory) / (float)SmallMemory * 60);

    private static void SetCacheClearInterval()
    {
        defaultCacheClearInterval = CacheClearInterval(World.Current.Device.MemoryMegabytes);
        Log.Info(" def cache clear interval " + defaultCacheClearInterval);
    }
}
