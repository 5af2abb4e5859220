namespace Dravo.Client;

/// <summary>Places and marches for sample pictures of players who have none.</summary>
internal static class SampleLand
{
    /// <summary>Opens a screen with something that a search finds, or with a made-up place while the map is closed.</summary>
    public static void Open(string type, CASTLE_TYPE castle, string kind, string name, string screen)
    {
        MainActorController player = GlobalManager.main_actor!.GetMainActorController()!;
        if (Roads.IsClosed("WorldMapUI"))
            UIMgr.instance.ShowUI(screen, JsonTree.Create("castle_info", JsonTree.Create("uid", player.uid, "castle_type", (int)castle, "resource_type", kind, "name", name, "lvl", 1)));
        else
            GlobalManager.main_actor!.GetCastleController()!.SearchCastle([type], player.level / 10 * 10, static reply => UISearch.ShowCastleUI(reply.GetSubJsonTreeList("info")[0]));
    }

    public static JsonTree March(ATTACK_STATE state) => JsonTree.Create(
        "uid", "sample", "type", (int)RELATION_TYPE.SINGLE_PLAYER, "state", (int)state, "t_castle_type", (int)CASTLE_TYPE.RESOURCE, "t_resource_type", "wood",
        "t_name", "s_land_field_wood", "total_sec", 300, "arrive_time", GlobalManager.serverUTCTime.AddMinutes(4));
}
