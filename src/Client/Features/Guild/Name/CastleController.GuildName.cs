namespace Dravo.Client;

/// <summary>The guild's name, as the map knows it.</summary>
public sealed partial class CastleController
{
    public void ChangeUnionNameRequest(string union_name, Action<JsonTree> cb) => Server.Ask("union/changeUnionName", JsonTree.Create("union_name", union_name), reply => cb(reply));
}
