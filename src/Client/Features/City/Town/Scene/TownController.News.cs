namespace Dravo.Client;

/// <summary>Which buildings have grown since the player looked at them last, kept on this device.</summary>
public sealed partial class TownController
{
    private readonly Dictionary<int, string> m_seenKeys = [];

    public bool HasNews(int buildIndex)
    {
        if (!World.Current.Device.Store.Has(SeenKey(buildIndex))) LookAt(buildIndex);
        return LevelOf(buildIndex) > World.Current.Device.Store.GetInt(SeenKey(buildIndex));
    }

    public void LookAt(int buildIndex) => World.Current.Device.Store.SetInt(SeenKey(buildIndex), LevelOf(buildIndex));

    private string SeenKey(int buildIndex) =>
        m_seenKeys.TryGetValue(buildIndex, out string? key) ? key : m_seenKeys[buildIndex] = $"{Object.GetMainActorController()!.uid}town_seen_{buildIndex}";
}
