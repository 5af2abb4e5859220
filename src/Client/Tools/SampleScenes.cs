namespace Dravo.Client;

/// <summary>What pictures of the game's screens begin with.</summary>
public static class SampleScenes
{
    /// <summary>A player who has been here for a while: all heroes at level 42, items and coins.</summary>
    public static IEnumerator RichPlayer()
    {
        yield return SamplePlayer.Enter();
        yield return SamplePlayer.Command("activateAllHeros");
        yield return SamplePlayer.Command("setHeroLevel", "level", 42);
        foreach (string item in (string[])["5004", "5005", "5006", "5016", "5060"])
            yield return SamplePlayer.Command("addItem", "id", item, "count", 12);
    }

    /// <summary>The city with the hub over it.</summary>
    public static IEnumerator City() => CityMgr.instance.EnterCityAsync(new JsonTree());
}
