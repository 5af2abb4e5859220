namespace Dravo.Client;

/// <summary>The ways to the guild. Who has none yet comes to the list of those he could join.</summary>
internal static class GuildRoads
{
    private const string Feature = "GuildMainUI";

    [Road("guild", Feature = Feature)]
    private static void Open()
    {
        if (GlobalManager.main_actor!.GetMainActorController()!.gid.Length == 0) UIGuildList.Show();
        else UIGuildMain.Show();
    }

    [Road("unionMine", Feature = Feature)]
    private static void OpenMine() => Open();
}
