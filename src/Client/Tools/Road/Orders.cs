namespace Dravo.Client;

/// <summary>Requests of a player without a window: each waits for its answer, and the record has changed then.</summary>
public static class Orders
{
    private const float Frame = 1 / 30f;

    /// <summary>What each kind of request has brought and cost in coins.</summary>
    public static SortedDictionary<string, int> Coins { get; } = new(StringComparer.Ordinal);

    private static int Purse => GlobalManager.main_actor!.GetPropController()!.GetInt("money");

    /// <returns>"ok", or why not.</returns>
    public static string Ask(string url, JsonTree body, JsonTree? reply = null)
    {
        string? answer = null;
        int before = Purse;
        GlobalManager.requestMgr.Request(url, body, (_, _, error, answered) =>
        {
            reply?.Merge(answered ?? JsonTree.Empty);
            answer = error;
        }, isHandleError: true);
        while (answer is null)
        {
            World.Current.Step(Frame);
            Thread.Yield();
        }
        if (Purse != before) Coins[url.TrimStart('/')] = Coins.GetValueOrDefault(url.TrimStart('/')) + Purse - before;
        return answer;
    }

    /// <returns>Whether it was granted.</returns>
    public static bool Ask(string url, params object?[] body) => Ask(url, JsonTree.Create(body)) == "ok";

    /// <summary>A request that must be granted.</summary>
    public static void Need(string url, JsonTree body)
    {
        if (Ask(url, body) is var error && error != "ok") throw new InvalidOperationException($"{url} {body}: {error}");
    }
}
