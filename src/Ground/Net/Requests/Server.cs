namespace Dravo.Client;

/// <summary>How a request differs from one that the player waits for.</summary>
[Flags]
public enum AskOptions
{
    None = 0,

    /// <summary>No loading indicator: the player did not ask for it.</summary>
    Silent = 1,

    /// <summary>Later requests do not wait for the answer.</summary>
    Beside = 2,

    /// <summary>A lost connection is no reason to ask the player for another try.</summary>
    Once = 4,
}

/// <summary>
/// Asks the game server. Before <c>done</c> runs, what the answer changed is in the player's record. An error is told to the
/// player and ends the matter, unless <c>failed</c> takes its code. What only fills a screen is asked with the screen's own Ask.
/// </summary>
public static class Server
{
    /// <summary>Only tells the server something: even an empty answer is good, so paid matters pass a <c>done</c>.</summary>
    public static void Ask(string path, JsonTree? body = null, AskOptions options = AskOptions.None) => Send(path, body, null, false, options);

    public static void Ask(string path, JsonTree? body, Action done, Action<string>? failed = null, AskOptions options = AskOptions.None) =>
        Ask(path, body, _ => done(), failed, options);

    public static void Ask(string path, JsonTree? body, Action<JsonTree> done, Action<string>? failed = null, AskOptions options = AskOptions.None) =>
        Send(path, body, (_, _, error, reply) =>
        {
            if (error == "ok") done(reply ?? new JsonTree());
            else failed?.Invoke(error);
        }, failed is not null, options);

    private static void Send(string path, JsonTree? body, RequestHandler? handler, bool takesErrors, AskOptions options) =>
        GlobalManager.requestMgr.Request(path, body ?? new JsonTree(), handler, showLoading: !options.HasFlag(AskOptions.Silent),
            isHandleError: takesErrors, isHandleNetError: !options.HasFlag(AskOptions.Once), msg_block: !options.HasFlag(AskOptions.Beside));
}
