namespace Dravo.Client;

public enum NET_STATE { IDLE = 0, CONNECT = 1, NET_ERROR = 2 }

/// <summary>
/// The one road to the game server: first in, first out, one request at a time unless it says otherwise. What has to be
/// sent again goes first. Replies have been merged into the player's properties before a handler hears of them.
/// </summary>
public sealed partial class RequestManager : Component
{
    /// <summary>Message ids are only unique on one device, and the server gives whoever asks again the same answer.</summary>
    private static readonly string s_sender = Convert.ToHexStringLower(System.Security.Cryptography.RandomNumberGenerator.GetBytes(16));

    private readonly Queue<JsonTree> m_requestQueue = new();
    private readonly Stack<JsonTree> m_retryRequstStack = new();

    /// <summary>What the player waits for, queued or on its way. Until the last of them is answered, a second click would pay twice.</summary>
    private readonly HashSet<string> m_needShowLoadingRequests = [];
    private readonly ChangesInOrder m_changes = new();
    private int m_onTheirWay;
    private int m_answers;
    private int m_rtt;

    public NET_STATE m_netState { get; private set; }

    /// <summary>Milliseconds that the last post took.</summary>
    public int rtt => m_rtt;

    /// <summary>The player waits for an answer.</summary>
    public bool isAwaited => m_needShowLoadingRequests.Count > 0 || m_requestQueue.Count > 0;

    /// <summary>The player must see that the game waits, and click nothing meanwhile.</summary>
    internal bool isSignNeeded => m_needShowLoadingRequests.Count > 0 && !IsHeldByBox;

    /// <summary>Nobody waits for an answer, not even the client for one of which the player knows nothing.</summary>
    public bool isQuiet => m_onTheirWay == 0 && !isAwaited && m_retryRequstStack.Count == 0;

    public void Request(string url, JsonTree req, RequestHandler? handler, bool showLoading = true, bool isHandleError = false,
        bool isHandleNetError = true, bool compress_msg = true, bool msg_block = true) =>
        Request(NewRecord(url, req, handler, showLoading, isHandleError, isHandleNetError, compress_msg, msg_block));

    public void Request(JsonTree record)
    {
        NoteLoading(record);
        m_requestQueue.Enqueue(record);
    }

    public void RetryRequest(string url, JsonTree req, RequestHandler? handler, bool showLoading = true, bool isHandleError = false,
        bool isHandleNetError = true, bool compress_msg = true, bool msg_block = true) =>
        RetryRequest(NewRecord(url, req, handler, showLoading, isHandleError, isHandleNetError, compress_msg, msg_block));

    /// <summary>Sends a record before everything else that waits. It keeps its message id, so the server does it only once.</summary>
    public void RetryRequest(JsonTree record)
    {
        NoteLoading(record);
        m_retryRequstStack.Push(record);
    }

    /// <summary>For routines that wait: yields one <see cref="ReqResult"/>, also for errors and cancelled requests.</summary>
    public IEnumerator RequestAsync(string url, JsonTree req, bool showLoading = true, bool msg_block = true)
    {
        ReqResult? result = null;
        JsonTree record = NewRecord(url, req, (_, _, error, res) => result = new ReqResult(error, res),
            showLoading, isHandleError: true, isHandleNetError: true, compress: true, msg_block);
        record.SetObject("waiter", (Action)(() => result ??= new ReqResult(Cancelled, null)));
        Request(record);
        while (result is null) yield return WaitFixedStep.Instance;
        yield return result;
    }

    public void UpdateLoadingRequest(string msg_uid, bool add)
    {
        if (add)
        {
            m_needShowLoadingRequests.Add(msg_uid);
            // The indicator switches input off, and an open retry box is what the queue waits for.
            if (!IsHeldByBox) UINetworkLoading.Show();
        }
        else if (m_needShowLoadingRequests.Remove(msg_uid) && m_needShowLoadingRequests.Count == 0)
        {
            UINetworkLoading.Hide();
        }
    }

    public void ClearLoadingList()
    {
        m_needShowLoadingRequests.Clear();
        UINetworkLoading.Hide();
    }

    protected override void OnStarted()
    {
        m_netState = NET_STATE.IDLE;
        StartRoutine(RequestSendMainLoop());
    }

    private static JsonTree NewRecord(string url, JsonTree req, RequestHandler? handler, bool showLoading, bool isHandleError,
        bool isHandleNetError, bool compress, bool block)
    {
        JsonTree record = new JsonTree();
        record.SetString("url", url);
        record.SetObject("req", req);
        record.SetObject("handler", handler);
        record.SetBool("showLoading", showLoading);
        record.SetBool("isHandleError", isHandleError);
        record.SetBool("isHandleNetError", isHandleNetError);
        record.SetBool("up_compress", compress);
        record.SetBool("block", block);
        record.SetString("msg_uid", LocalUIDGenerator.NextUID());
        if (GlobalManager.main_actor.IsAlive()) record.SetObject("player", GlobalManager.main_actor);
        return record;
    }

    /// <summary>Whoever made the request has left. Sent or answered now, it would change the next player's castle.</summary>
    private static bool IsOfEarlierPlayer(JsonTree record) =>
        record.GetObject("player") is SceneObject player && (player != GlobalManager.main_actor || player.IsDestroyed);

    private void NoteLoading(JsonTree record)
    {
        if (record.GetBool("showLoading")) UpdateLoadingRequest(record.GetString("msg_uid"), true);
    }

    private IEnumerator RequestSendMainLoop()
    {
        while (true)
        {
            if (!m_retryRequstStack.TryPop(out JsonTree? record) && !m_requestQueue.TryDequeue(out record))
            {
                yield return WaitFixedStep.Instance;
                continue;
            }
            if (IsOfEarlierPlayer(record))
            {
                UpdateLoadingRequest(record.GetString("msg_uid"), false);
                Cancel(record);
                continue;
            }
            bool block = record.GetBool("block", true);
            Routine request = StartRoutine(__Request(record));
            if (block) yield return request;
            else yield return WaitFixedStep.Instance;
        }
    }

    private IEnumerator __Request(JsonTree record)
    {
        bool isOver = false;
        m_netState = NET_STATE.CONNECT;
        string url = record.GetString("url");
        JsonTree req = record.GetSubJsonTree("req") ?? new JsonTree();
        string msg_uid = record.GetString("msg_uid");
        Stamp(req, msg_uid);
        NoteLoading(record);

        double sentAt = World.Current.Clock.RealTime;
        m_onTheirWay++;
        record.SetInt("answers", m_answers);
        AsyncRoutine<PostResult> post = GlobalManager.instance.StartRoutine<PostResult>(Post(url, req));
        if (!post.isOver) yield return post.routineHandle;
        m_onTheirWay--;
        m_rtt = (int)Math.Round((World.Current.Clock.RealTime - sentAt) * 1000);
        UpdateLoadingRequest(msg_uid, false);

        Answer(record, url, req, post.Value ?? new PostResult(post.Error ?? "no answer", ""), () =>
        {
            isOver = true;
            m_netState = NET_STATE.IDLE;
        });
        while (!isOver) yield return WaitFixedStep.Instance;
    }

    /// <summary>Without a server there is no key to encode with either.</summary>
    private static IEnumerator Post(string url, JsonTree req) => Key.Key.Length > 0
        ? GlobalManager.instance.http.PostAsync(url, WireFormat.EncodeRequest(req, Key), IsBattleReport(req) ? Patience.TimesForBattle : 1)
        : new[] { new PostResult("no server", "") }.GetEnumerator();

    private static bool IsBattleReport(JsonTree req) => req.ContainsKey("orders");

    /// <summary>A request that is sent again gets the session and node of now.</summary>
    private static void Stamp(JsonTree req, string msg_uid)
    {
        PropController global = GlobalManager.instance.globalProperties;
        string session = global.GetString("session_id");
        req.SetString("session_id", session);
        if (session.Length == 0) req.SetString("sender", s_sender);
        req.SetString("node_id", global.GetString("node_id"));
        req.SetString("msg_uid", msg_uid);
        req.SetObject("packs", ResourceManager.GetHashesInUse());
        req.SetBool("is_fighting", GlobalManager.instance.currentState is { isBattle: true });
        if (GlobalManager.main_actor?.GetPropController() is { } actor) req.SetString("actor_uid", actor.GetString("uid"));
    }

    private void Answer(JsonTree record, string url, JsonTree req, PostResult post, Action over)
    {
        if (IsOfEarlierPlayer(record))
        {
            over();
            Cancel(record);
            return;
        }
        RequestHandler? handler = record.GetObject("handler") as RequestHandler;
        JsonTree reply = new();
        string error = post.error == "ok" ? TryDecipherAndUnCompress(post.text, handler is null, out reply) : post.error;
        if (error != "ok")
        {
            m_netState = NET_STATE.NET_ERROR;
            HandleNetworkError(record, url, error, over);
            return;
        }
        __sync_server_time(reply);
        string code = reply.GetString("errorCode", "ok");
        if (code != "ok")
        {
            m_netState = NET_STATE.NET_ERROR;
            HandleServerLogicalError(record, reply, url, req, over);
            return;
        }
        over();
        m_answers++;
        Moments.Answered(url);
        SendUnheardAgain();
        JsonTree? body = reply.GetSubJsonTree("body");
        try
        {
            if (body is not null && GlobalManager.main_actor?.GetPropController() is { } player) m_changes.Merge(player, body, m_onTheirWay > 0);
            handler?.Invoke(url, req, "ok", body);
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}
