namespace Dravo.Client;

/// <summary>What pictures of the game's screens begin with.</summary>
public static class SampleScenes
{
    private static readonly (string What, int Count)[] s_riches =
        [("money", 84210), ("diamond", 1965), ("wood", 12600), ("water", 8450), ("crystal", 3120), ("exp", 900)];

    /// <summary>A player who has been here for a while: all heroes at level 42, items and coins.</summary>
    public static IEnumerator RichPlayer()
    {
        yield return SamplePlayer.Enter();
        yield return SamplePlayer.Command("activateAllHeros");
        yield return SamplePlayer.SetLevel(42);
        foreach (string item in (string[])["5004", "5005", "5006", "5016", "5060"])
            yield return SamplePlayer.Command("addItem", "id", item, "count", 12);
        // The server knows nothing of these riches: they are only there to be seen.
        PropController purse = GlobalManager.main_actor!.GetPropController()!;
        foreach ((string what, int count) in s_riches) purse.SetInt(what, count, fireEvent: true);
    }

    /// <summary>The city with the hub over it.</summary>
    public static IEnumerator City() => CityMgr.instance.EnterCityAsync(new JsonTree());
}
