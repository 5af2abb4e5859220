using Dravo.Engine.Net;

namespace Dravo.Client;

/// <summary>GET and POST to the game server's node or to any web address. Every outcome is an error text, "ok" on success.</summary>
public sealed class HttpController : XSmartBehaviour
{
    private const string UidKey = "url_uid";
    private const int HighestUid = 999;

    public static MsgStat sent { get; } = new();

    public static MsgStat received { get; } = new();

    /// <summary>Every address gets a number by which the servers share the load.</summary>
    public bool append_balance_uid_to_url { get; set; } = true;

    public static string GetRequestError(HttpOperation request)
    {
        if (request.End == HttpEnd.Finished) return request.IsSuccess ? "ok" : request.StatusMessage;
        return request.Exception?.Message ?? "newwork unknown error";
    }

    /// <summary>Posts a text as the form field "data" and yields a <see cref="PostResult"/>.</summary>
    public IEnumerator PostAsync(string url, string body, int timesPatience = 1)
    {
        sent.AddMsg(body.Length);
        return PostFields(url, [new("data", body)], timesPatience);
    }

    /// <summary>Posts each member that has a value as a field of its own.</summary>
    public IEnumerator PostAsync(string url, JsonTree body)
    {
        List<KeyValuePair<string, string>> fields = [];
        foreach ((string name, object? value) in body)
        {
            if (value is null) GlobalManager.LogError($"PostAsync value null {url},{name}");
            else fields.Add(new(name, body.GetString(name)));
        }
        sent.AddMsg(fields.Sum(static field => field.Value.Length));
        return PostFields(url, fields, 1);
    }

    public IEnumerator GetAsync(string url)
    {
        HttpOperation request = Engine.Net.Http.Get(__TranslateUrl(url));
        yield return request;
        string error = GetRequestError(request);
        yield return new GetResult(error, error == "ok" ? request.Text : "");
    }

    /// <param name="handler">Gets the full address, the error and the text.</param>
    public void Get(string url, Action<string, string, string>? handler) => StartRoutine(__Get(url, handler));

    /// <param name="handler">Gets the address as given, the body, the error and the text.</param>
    public void Post(string url, string body, Action<string, string, string, string?>? handler, JsonTree? headers = null) =>
        StartRoutine(__Post(url, body, handler));

    public string __TranslateUrl(string url)
    {
        string full = url.Trim();
        if (!full.StartsWith("http", StringComparison.Ordinal))
        {
            string node = ResourceManager.serverUrl;
            if (node.Length == 0)
            {
                Log.Info("serverUrl not config");
                return full;
            }
            full = (node.EndsWith('/') ? node : node + "/") + (full.StartsWith('/') ? full[1..] : full);
        }
        return append_balance_uid_to_url ? $"{full}{(full.Contains('?') ? '&' : '?')}uid={BalanceUid()}" : full;
    }

    /// <summary>Chosen once for each installation.</summary>
    private static int BalanceUid()
    {
        KeyValueStore store = World.Current.Device.Store;
        int uid = store.GetInt(UidKey);
        if (uid != 0) return uid;
        uid = XUtil.RangedInt(1, HighestUid);
        store.SetInt(UidKey, uid);
        return uid;
    }

    private IEnumerator PostFields(string url, List<KeyValuePair<string, string>> fields, int timesPatience)
    {
        HttpOperation request = Engine.Net.Http.PostForm(__TranslateUrl(url), fields, timesPatience);
        yield return request;
        string error = GetRequestError(request);
        string text = error == "ok" ? request.Text : "";
        if (error == "ok") received.AddMsg(text.Length);
        yield return new PostResult(error, text);
    }

    private IEnumerator __Get(string url, Action<string, string, string>? handler)
    {
        string full = __TranslateUrl(url);
        HttpOperation request = Engine.Net.Http.Get(full);
        yield return request;
        string error = GetRequestError(request);
        handler?.Invoke(full, error, error == "ok" ? request.Text : "");
    }

    private IEnumerator __Post(string url, string body, Action<string, string, string, string?>? handler)
    {
        HttpOperation request = Engine.Net.Http.PostForm(__TranslateUrl(url), [new("data", body)]);
        yield return request;
        string error = GetRequestError(request);
        handler?.Invoke(url, body, error, error == "ok" ? request.Text : null);
    }
}
