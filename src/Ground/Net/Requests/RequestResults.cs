namespace Dravo.Client;

/// <summary>Gets the outcome of a request: "ok", a server error code or "s_error_cancal", and the reply's body.</summary>
public delegate void RequestHandler(string url, JsonTree req, string error, JsonTree? res);

/// <summary>What <see cref="RequestManager.RequestAsync"/> yields.</summary>
public sealed class ReqResult(string error, JsonTree? res)
{
    public string error = error;
    public JsonTree? res = res;
}

/// <summary>The end of an HTTP post: "ok" and the reply's text, or what went wrong.</summary>
public sealed class PostResult(string error, string text)
{
    public string error = error;
    public string text = text;
}

/// <summary>The end of an HTTP GET.</summary>
public sealed class GetResult(string error, string text)
{
    public string error = error;
    public string text = text;
}
