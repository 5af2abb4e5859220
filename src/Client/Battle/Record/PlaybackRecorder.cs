namespace Dravo.Client;

/// <summary>
/// Writes down what one can see of a battle, each action with the step in which it happened. A replay computes nothing: it
/// shows these actions again. The battle reports everything; only a battle that asked for it is recorded.
/// </summary>
public sealed partial class PlaybackRecorder : XSmartBehaviour
{
    private static PlaybackRecorder? s_instance;

    public static PlaybackRecorder instance => s_instance ?? throw new InvalidOperationException("the client is not running");

    protected override void OnCreated() => s_instance = this;

    private const int Format = 2;

    /// <summary>The last blow is to be seen before the result is.</summary>
    private const int StepsBeforeResult = 15;

    private readonly List<JsonTree> m_seqList = [];
    private readonly Dictionary<string, string> m_uidToKey = [];
    private JsonTree m_keyToUid = new();
    private JsonTree? m_record;

    public bool isNeedRecord =>
        GlobalManager.instance.currentBattleState is { isStartOK: true, isNeedRecord: true, IsPlayBackState: false };

    public void RecordAction(string recordType, JsonTree jt)
    {
        if (!isNeedRecord) return;
        int tick = GlobalManager.instance.currentBattleState!.tickCount;
        jt["record_type"] = recordType;
        jt["tick"] = recordType == "result" ? tick + StepsBeforeResult : tick;
        m_seqList.Add(Encode(jt));
    }

    /// <summary>The running battle's record, empty when it did not ask for one. It is made once: what is recorded after the first call is not in it.</summary>
    public JsonTree GetPlaybackData() =>
        m_record ??= GlobalManager.instance.currentBattleState is { isNeedRecord: true } battle ? Build(battle) : new JsonTree();

    public void Clear()
    {
        m_seqList.Clear();
        m_uidToKey.Clear();
        m_keyToUid = new JsonTree();
        m_record = null;
        m_tracks.Clear();
        m_health.Clear();
    }

    /// <summary>Fighters are named "1", "2", … in the order in which they first show up.</summary>
    public string UIDToKey(string uid)
    {
        if (m_uidToKey.TryGetValue(uid, out string? key)) return key;
        key = (m_uidToKey.Count + 1).ToString(CultureInfo.InvariantCulture);
        m_uidToKey[uid] = key;
        m_keyToUid[key] = uid;
        return key;
    }

    private JsonTree Build(BattleState battle)
    {
        JsonTree? a = WithCarriedStates(battle.A_Init_PKData, battle.CarriedStates);
        JsonTree? b = WithCarriedStates(battle.B_Init_PKData, battle.CarriedStates);
        JsonTree record = JsonTree.Create(
            "v", Format,
            "stat", CombatStatMgr.instance.GetCombatStat(),
            "battle_index", battle.BattleNo - 1,
            "scene_name", battle.SceneName,
            "bgm_name", battle.BgmName,
            "combat_name", battle.BattleName,
            "need_record", false,
            "show_b_hp_number", battle.show_b_hp_number,
            "camera", battle.CameraConfig,
            "a_player", a,
            "b_player", b,
            "result", battle.Result,
            "a_tcp", TeamPower(a),
            "b_tcp", TeamPower(b));
        if (m_seqList.Count == 0) return record;
        JsonTree tracks = WriteTracks(); // may name a fighter that did nothing
        string actions = JsonTree.Create("seq", m_seqList, "uids", m_keyToUid, "tracks", tracks).ToString();
        record["seq"] = JsonTree.Create("data", XUtil.Compress(actions), "c", "zlib");
        return record;
    }

    /// <summary>A later battle of a series begins with hurt and dead heroes. The replay knows it from their own records.</summary>
    private static JsonTree? WithCarriedStates(JsonTree? side, JsonTree states)
    {
        if (side?.GetSubJsonTree("team") is not { } team || states.IsEmpty()) return side;
        JsonTree heros = Copy(team);
        foreach ((string uid, object? state) in states)
        {
            if (team[uid] is not JsonTree hero) continue;
            JsonTree carried = Copy(hero);
            carried["state"] = state;
            heros[uid] = carried;
        }
        JsonTree copy = Copy(side);
        copy["team"] = heros;
        return copy;
    }

    private static JsonTree Copy(JsonTree tree)
    {
        JsonTree copy = new JsonTree { prototype = tree.prototype };
        foreach ((string key, object? value) in tree) copy[key] = value;
        return copy;
    }

    private static int TeamPower(JsonTree? side)
    {
        int power = 0;
        foreach ((string _, object? hero) in side?.GetSubJsonTree("team") ?? JsonTree.Empty)
            power += (hero as JsonTree)?.GetInt("t_cp") ?? 0;
        return power;
    }
}

public static class RecordRoot
{
    extension(GlobalManager root)
    {
        public PlaybackRecorder playbackRecorder => PlaybackRecorder.instance;
    }
}
