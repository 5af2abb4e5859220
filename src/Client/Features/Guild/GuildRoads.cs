namespace Dravo.Client;

/// <summary>The ways to the guild. Who has none yet comes to the list of those he could join.</summary>
internal static class GuildRoads
{
    private const string Feature = "GuildMainUI";

    [Road("guild", Feature = Feature)]
    private static void Open() => Open(null);

    [Road("unionMine", Feature = Feature)]
    private static void OpenMine() => Open(JsonTree.Create("sub_ui", "BtnMine"));

    private static void Open(JsonTree? page)
    {
        if (GlobalManager.main_actor!.GetMainActorController()!.gid.Length == 0) Roads.Open("GuildListUI");
        else Roads.Open("GuildMainUI", page);
    }
}
