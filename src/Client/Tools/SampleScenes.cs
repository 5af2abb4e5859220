namespace Dravo.Client;

/// <summary>What pictures of the game's screens begin with.</summary>
public static class SampleScenes
{
    /// <summary>A player who has been here for a while, at level 42. He knows all heroes, so that pictures can show any of them.</summary>
    public static IEnumerator RichPlayer()
    {
        yield return SamplePlayer.Enter(SamplePlayer.Middle);
        yield return SamplePlayer.Command("activateAllHeros");
        yield return SamplePlayer.SetLevel(42);
    }

    /// <summary>The city with the hub over it.</summary>
    public static IEnumerator City() => CityMgr.instance.EnterCityAsync(new JsonTree());
}
