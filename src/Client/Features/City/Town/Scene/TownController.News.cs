namespace Dravo.Client;

/// <summary>Which buildings have grown since the player looked at them last, kept on this device.</summary>
public sealed partial class TownController
{
    public bool HasNews(int buildIndex)
    {
        if (!World.Current.Device.Store.Has(SeenKey(buildIndex))) LookAt(buildIndex);
        return LevelOf(buildIndex) > World.Current.Device.Store.GetInt(SeenKey(buildIndex));
    }

    public void LookAt(int buildIndex) => World.Current.Device.Store.SetInt(SeenKey(buildIndex), LevelOf(buildIndex));

    private string SeenKey(int buildIndex) => $"{Object.GetMainActorController()!.uid}town_seen_{buildIndex}";
}
