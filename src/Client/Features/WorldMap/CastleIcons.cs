namespace Dravo.Client;

/// <summary>One picture for each kind of place, wherever it is shown.</summary>
public static class CastleIcons
{
    /// <summary>Of a place as the server describes it.</summary>
    public static string Of(JsonTree castle) => Of((CASTLE_TYPE)castle.GetInt("castle_type"), castle.GetString("resource_type"), castle.GetInt("quality_type"), 80, "chengbao_1");

    /// <summary>Of what a march is heading for; a player is shown by his face.</summary>
    public static string OfTarget(MarchRecord relation)
    {
        bool isMine = relation.AUid == GlobalManager.main_actor!.GetPropController()!.GetString("uid");
        string face = relation.Tree.GetString(isMine ? "t_head_id" : "a_head_id");
        string head = face.Length == 0 ? "head_icon_2" : ConfigManager.tables.Row<ActorIconRow>(face)?.Res ?? "head_icon_2";
        return Of((CASTLE_TYPE)relation.TCastleType, relation.TResourceType, relation.TQualityType, relation.TLevel, head);
    }

    /// <summary>Of a place for which its type and its row are enough.</summary>
    public static string OfPlace(CASTLE_TYPE type, int row) => Of(type, "", row, 80, "chengbao_1");

    private static string Of(CASTLE_TYPE type, string kind, int row, int level, string player) => MapPlace.Of(type)?.Icon(kind, row, level, player) ?? "";
}
