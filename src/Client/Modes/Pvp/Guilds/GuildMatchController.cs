/*
 * Talks to the server about the Guild League and keeps the last answers for the screens. Season
 * and rooms are stored before the callback runs, so a callback can read them from the properties.
 * startBattle remembers the room and the report and passes this controller to the battle as its
 * sink. The onOneBattleOver and onAllBattleOver methods then report with those remembered ids, so
 * they only make sense after startBattle was answered.
 */
namespace Dravo.Client;

/// <summary>The Guild League: season, rooms, and the match that a leader starts for his guild.</summary>
[ActorComponent(32)]
public sealed class GuildMatchController : XActorBehaviour, IBattleSink
{
    /// <summary>
    /// The ids and both sides of the current match. The next startBattle overwrites them.
    /// </summary>
    private string m_room_uid = "";
    private string m_report_uid = "";
    private JsonTree m_a_player = new();
    private JsonTree m_b_player = new();

    public JsonTree SeasonInfo { get; private set; } = new();

    /// <summary>Null until they were asked for.</summary>
    public List<JsonTree>? RoomList { get; private set; }

    public void getSeasonBasicInfo(Action? cb) => __req("getSeasonBasicInfo", new JsonTree(), reply =>
    {
        // An answer without a season gives an empty tree, so readers needn't check for null.
        SeasonInfo = reply.GetSubJsonTree("s") ?? new JsonTree();
        cb?.Invoke();
    });

    public void listRooms(Action? cb) => __req("listRooms", new JsonTree(), reply =>
    {
        RoomList = reply.GetSubJsonTreeList("rooms");
        cb?.Invoke();
    });

    public void getRoomDetail(string room_uid, Action<JsonTree> cb) => __req("getRoomDetail", JsonTree.Create("room_uid", room_uid), reply =>
    {
        // The callback isn't called when the answer has no room, unlike in getRoomDetailByGid.
        if (reply.GetSubJsonTree("room") is { } room) cb(room);
    });

    /// <param name="cb">Gets null when the guild is in no room.</param>
    public void getRoomDetailByGid(string gid, Action<JsonTree?> cb) =>
        __req("getRoomDetailByGid", JsonTree.Create("gid", gid), reply => cb(reply.GetSubJsonTree("room")));

    public void setTeam(string room_uid, JsonTree f, XUIEventCallback cb) =>
        __req("setTeam", JsonTree.Create("room_uid", room_uid, "f", f), cb.Callback);

    public void startBattle(string room_uid, Action? cb)
    {
        // Kept before the request is sent, since the answer isn't read for it and onAllBattleOver
        // needs it.
        m_room_uid = room_uid;
        __req("startBattle", JsonTree.Create("room_uid", room_uid), reply =>
        {
            m_report_uid = reply.GetString("report_uid");
            m_a_player = reply.GetSubJsonTree("a_player") ?? new JsonTree();
            m_b_player = reply.GetSubJsonTree("b_player") ?? new JsonTree();
            // The ids must be stored by now, as the battle reports back through this object.
            Object.GetComponent<BattleController>()!.StartBattle(new BattleReq(m_a_player, m_b_player, "s_guild_match", this, "XingKongZhan", m_report_uid) { Begun = reply });
            cb?.Invoke();
        });
    }

    public void startOneBattle(Action? cb) => __req("startOneBattle", new JsonTree(), _ => cb?.Invoke());

    /// <summary>
    /// The result goes out twice: on its own and inside the full report.
    /// </summary>
    public void endOneBattle(string report_uid, JsonTree report, Action<JsonTree> cb) =>
        __req("endOneBattle", BattleHelper.Report(JsonTree.Create("report_uid", report_uid, "result", report.GetString("result"), "report", report)), reply => cb(reply));

    public void onOneBattleOver(BattleResult r, Action<JsonTree> cb) => endOneBattle(m_report_uid, r.record, cb);

    public void onAllBattleOver(string result, Action<JsonTree> cb) =>
        __req("endBattle", JsonTree.Create("room_uid", m_room_uid, "result", result, "report_uid", m_report_uid), reply => cb(reply));

    /// <summary>
    /// The method name is the last part of the server path, so the strings passed here must match
    /// the server's names.
    /// </summary>
    private static void __req(string method, JsonTree body, Action<JsonTree> cb) => Server.Ask("/guild_match/" + method, body, cb);
}

public static partial class SceneObjectComponentEx
{
    public static GuildMatchController? GetGuildMatchController(this SceneObject o) => o.GetComponent<GuildMatchController>();
}
