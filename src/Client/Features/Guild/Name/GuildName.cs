namespace Dravo.Client;

/// <summary>The guild's name, as the map knows it.</summary>
public static class GuildName
{
    public static void ChangeUnionNameRequest(this CastleController _, string union_name, Action<JsonTree> cb) =>
        Server.Ask("union/changeUnionName", JsonTree.Create("union_name", union_name), reply => cb(reply));
}
