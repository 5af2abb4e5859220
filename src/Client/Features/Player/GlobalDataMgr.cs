/*
 * Holds shared records in one tree, m_data, laid out as type, then uid, then record. The start-up
 * routines fill it through Load and InitData, which fire no per-type event; later UpdateProp
 * merges the changes that SyncController receives and fires one event per changed type.
 * GetDataVersionInfo tells that sync which versions are held. GlobalDataStartUp has to run before
 * ActorDataStartUp, because any stored type makes it skip its request.
 */
namespace Dravo.Client;

/// <summary>
/// Records that belong to no single player, above all the list of nations. Loaded once, then kept fresh by the slow sync;
/// they survive a log-out.
/// </summary>
public sealed class GlobalDataMgr : XSmartBehaviour
{
    private const string ListPath = "globalDataMgr/getAllDataList";

    private JsonTree m_data = new();
    /// <summary>
    /// Set by the first InitData and not reset by OnStart, so "set_nation_name" goes out once per
    /// instance.
    /// </summary>
    private bool setNationName;

    public static GlobalDataMgr instance { get; private set; } = null!;

    protected override void OnCreated() => instance = this;

    public override void OnStart()
    {
        // The zero count makes the next GlobalDataStartUp ask the server again.
        m_data = new JsonTree();
        NationMgr.instance.Forget();
    }

    /// <summary>Loads the lists that everybody shares, unless they are here.</summary>
    public IEnumerator GlobalDataStartUp() =>
        m_data.Count > 0 ? Enumerable.Empty<object?>().GetEnumerator() : Load(JsonTree.Create("data_type", "global"));

    public IEnumerator ActorDataStartUp() => Load(JsonTree.Create(
        "data_type", "actor", "owner_uid", GlobalManager.main_actor?.GetPropController()?.GetString("uid")));

    public void InitData(JsonTree? dataList)
    {
        if (dataList is not null)
        {
            foreach ((string type, object? _) in dataList)
            {
                // A record without a uid is skipped, and a type without a usable record gets no
                // entry, so it doesn't count as loaded.
                foreach (JsonTree record in dataList.GetSubJsonTreeList(type))
                    if (record.GetString("uid") is { Length: > 0 } uid) Records(type).SetSubJsonTree(uid, record);
            }
        }
        if (setNationName) return;
        setNationName = true;
        GlobalManager.instance.eventService.FireEvent("set_nation_name", JsonTree.Empty);
    }

    /// <summary>Merges an update: an object extends or adds a record, anything else removes it.</summary>
    public void UpdateProp(JsonTree dataInfo)
    {
        foreach ((string type, object? entries) in dataInfo)
        {
            if (entries is not JsonTree changed) continue;
            bool isChanged = false;
            // The |= doesn't short-circuit: the remaining entries are still applied after one has
            // reported a change.
            foreach ((string uid, object? value) in changed) isChanged |= UpdateRecord(type, uid, value as JsonTree);
            if (isChanged) FireEvent(type);
        }
    }

    public JsonTree? GetData(string type) => m_data.GetSubJsonTree(type);

    public int GetDataCount(string type, string ownerUID) => GetData(type)?.Count ?? 0;

    public void DeleteData(string type, string objectUID) { }

    /// <summary>What we hold, so that the server sends only what is newer.</summary>
    public JsonTree GetDataVersionInfo()
    {
        JsonTree info = new JsonTree();
        foreach ((string type, object? records) in m_data)
        {
            JsonTree versions = new JsonTree();
            // Builds type, uid, version: record "7" at version 3 becomes "7": 3 under its type.
            foreach ((string uid, object? record) in (JsonTree)records!) versions.SetInt(uid, ((JsonTree)record!).GetInt("version"));
            info.SetSubJsonTree(type, versions);
        }
        return info;
    }

    public void FireEvent(string type) => GlobalManager.instance.eventService.FireEvent("globalDataMgr." + type, JsonTree.Empty);

    public void SetEventListener(string type, CsCallbackFunc cb) =>
        GlobalManager.instance.eventService.SetEventListener("globalDataMgr." + type, this, cb, once: false);

    private IEnumerator Load(JsonTree request)
    {
        AsyncRoutine<ReqResult> answer = this.StartRoutine<ReqResult>(GlobalManager.requestMgr.RequestAsync(ListPath, request, msg_block: false));
        if (!answer.isOver) yield return answer.routineHandle;
        // After an error m_data stays as it was, so an empty one can be loaded by a later call.
        if (answer.Value is { error: "ok" } result) InitData(result.res?.GetSubJsonTree("data"));
    }

    private bool UpdateRecord(string type, string uid, JsonTree? value)
    {
        // Reports a change even if the uid wasn't held.
        if (value is null)
        {
            GetData(type)?.Remove(uid);
            return true;
        }
        if (value.Count == 0) return false;
        if (GetData(type)?.GetSubJsonTree(uid) is { } held) held.Replace(value);
        else Records(type).SetSubJsonTree(uid, value);
        return true;
    }

    private JsonTree Records(string type)
    {
        // Only writers come here. Readers use GetData, which adds no empty type that would raise
        // m_data.Count.
        if (m_data.GetSubJsonTree(type) is { } records) return records;
        m_data.SetSubJsonTree(type, records = new JsonTree());
        return records;
    }
}
