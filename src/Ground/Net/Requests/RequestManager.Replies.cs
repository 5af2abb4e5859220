namespace Dravo.Client;

/// <summary>Reads replies and keeps the server's clock.</summary>
public sealed partial class RequestManager
{
    private const int NoZone = int.MaxValue;

    private static WireKey Key => new(ResourceManager.serverConfig.GetString("cipher_key"), ResourceManager.serverConfig.GetString("cipher_iv"));

    /// <param name="mayBeEmpty">Only a message that nobody waits for may come back empty; else that is a broken reply.</param>
    public string TryDecipherAndUnCompress(string data, bool mayBeEmpty, out JsonTree resp)
    {
        resp = new JsonTree();
        if (data.Length == 0) return mayBeEmpty ? "ok" : "empty reply";
        string error = WireFormat.DecodeReply(data, Key, out resp);
        if (error != "ok") Log.Warning($"a reply can't be read: {error}");
        return error;
    }

    public void __sync_server_time(JsonTree res)
    {
        TimeMgr? clock = TimeMgr.instance;
        if (clock is null) return;
        if (res.HaveProperty("__st") && res.GetTime("__st", DateTime.MinValue) is var time && time != DateTime.MinValue) clock.SyncServerTime(time);
        int zone = res.GetInt("__zone", NoZone);
        if (zone == NoZone) return;
        clock.utcOffsetServer = zone;
        clock.utcOffsetToCome = (res.GetTime("__turn", DateTime.MaxValue), res.GetInt("__next_zone"));
    }
}
