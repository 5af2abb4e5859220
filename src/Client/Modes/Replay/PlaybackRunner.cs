namespace Dravo.Client;

/// <summary>
/// Plays a record's actions, each in the step in which it happened. It computes no battle: blows, healing and deaths are shown
/// as they were.
/// </summary>
public sealed partial class PlaybackRunner : XSmartBehaviour
{
    private static PlaybackRunner? s_instance;

    public static PlaybackRunner instance => s_instance ?? throw new InvalidOperationException("the client is not running");

    protected override void OnCreated() => s_instance = this;

    private static readonly string s_tickKey = PlaybackRecorder.encodeKey("tick")!;

    private readonly Dictionary<string, FootTrack> m_tracks = [];
    private List<JsonTree>? m_playbackSeqList;
    private JsonTree m_uidMapping = new();
    private JsonTree? m_source;
    private int m_currentPlayIndex;
    private int m_lastTick;

    private static BattleState? Battle => GlobalManager.instance.currentBattleState;

    /// <summary>Unpacks a record's "seq" and begins before its first action. A damaged one throws and changes nothing.</summary>
    public void Init(JsonTree? seq)
    {
        if (seq is null) return;
        if (seq != m_source) Unpack(seq);
        m_currentPlayIndex = 0;
        foreach (FootTrack track in m_tracks.Values) track.Rewind();
    }

    /// <summary>Plays what is due by the battle's step.</summary>
    public void DoAction()
    {
        if (m_playbackSeqList is null)
        {
            Log.Info("has not playback seq");
            return;
        }
        int now = Battle?.tickCount ?? 0;
        while (m_currentPlayIndex < m_playbackSeqList.Count)
        {
            JsonTree waiting = m_playbackSeqList[m_currentPlayIndex];
            if (now < waiting.GetInt(s_tickKey)) return;
            m_currentPlayIndex++;
            // One that fails costs itself and not the rest of the battle.
            Guard.Run((this, waiting), static play => play.Item1.Play(PlaybackRecorder.Decode(play.waiting)));
        }
    }

    /// <summary>Puts everybody where he was at the end of a step. Whoever had gone by then goes.</summary>
    public void PlaceFighters(int tick)
    {
        foreach ((string uid, FootTrack track) in m_tracks)
        {
            if (track.LastTick + 1 < tick || GetHero(uid) is not { IsDestroyed: false } fighter) continue;
            if (track.At(tick) is { } pose) pose.Put(fighter);
            else if (track.LastTick < tick && track.LastTick < m_lastTick) ObjectBuilder.instance.DestroyXObject(fighter);
        }
    }

    public string keyToUID(string key) =>
        m_uidMapping.TryGetValue(key, out object? uid) && uid is not null ? Convert.ToString(uid, CultureInfo.InvariantCulture)! : key;

    public SceneObject? GetHero(string uidKey) => uidKey.Length > 0 ? Battle?.GetHeroByUID(keyToUID(uidKey)) : null;

    public List<SceneObject?> GetHeroList(List<string> keys) => keys.ConvertAll(GetHero);

    public static SceneObject? GetMaster(string id) => id == "a" ? Battle?.GetAPlayer : Battle?.GetBPlayer;

    public static Vector3 ListToVector(List<float>? l) => l is { Count: >= 3 } ? new Vector3(l[0], l[1], l[2]) : Vector3.Zero;

    /// <summary>The reverse of what the recorder makes of parameters.</summary>
    public JsonTree? PropStringToObject(JsonTree? ps)
    {
        if (ps is null) return null;
        JsonTree made = new JsonTree();
        foreach ((string key, object? value) in ps)
        {
            if (key is "target" or "sender" || key.Contains("object")) made[key] = GetHero(ps.GetString(key));
            else if (key == "targets") made[key] = GetHeroList(ps.GetStringList(key)).OfType<SceneObject>().ToList();
            else if (!key.Contains("pos") && !key.Contains("forward")) made[key] = value;
            else if (value is IEnumerable and not string && ps.GetFloatList(key) is { Count: 3 } place) made[key] = ListToVector(place);
        }
        return made;
    }

    private void Unpack(JsonTree seq)
    {
        JsonTree unpacked = JsonTree.Parse(XUtil.Decompress(seq.GetString("data"))) ?? throw new InvalidDataException("the actions are no document");
        List<JsonTree> actions = unpacked.GetSubJsonTreeList("seq");
        if (actions.Count == 0) throw new InvalidDataException("nothing happens in it"); // nor would it ever end
        Dictionary<string, FootTrack> tracks = new Dictionary<string, FootTrack>();
        JsonTree written = unpacked.GetSubJsonTree("tracks") ?? JsonTree.Empty;
        foreach (string key in written.Keys) tracks[key] = FootTrack.Read(written.GetIntList(key));

        m_uidMapping = unpacked.GetSubJsonTree("uids") ?? new JsonTree();
        m_playbackSeqList = actions;
        m_tracks.Clear();
        foreach ((string key, FootTrack track) in tracks) m_tracks[keyToUID(key)] = track;
        m_lastTick = tracks.Values.Select(static track => track.LastTick).DefaultIfEmpty().Max();
        m_source = seq;
    }
}

public static class ReplayRoot
{
    extension(GlobalManager)
    {
        public static PlaybackRunner playbackRunner => PlaybackRunner.instance;
    }
}
