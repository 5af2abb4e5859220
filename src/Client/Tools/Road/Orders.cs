namespace Dravo.Client;

/// <summary>Requests of a player without a window: each waits for its answer, and the record has changed then.</summary>
public static class Orders
{
    private const float Frame = 1 / 30f;
    private const int Impatient = 10;

    /// <summary>What each kind of request has brought and cost in coins.</summary>
    public static SortedDictionary<string, int> Coins { get; } = new(StringComparer.Ordinal);

    public static JsonTree Record => GlobalManager.main_actor!.GetPropController()!.__GetJsonTree();

    private static int Purse => Record.GetInt("money");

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
        for (int looks = 0; answer is null; looks++)
        {
            World.Current.Step(Frame);
            if (looks < Impatient) Thread.Yield();
            else Task.Delay(1).Wait(); // on a busy machine the server needs the processor more
        }
        if (Purse != before) Coins[url.TrimStart('/')] = Coins.GetValueOrDefault(url.TrimStart('/')) + Purse - before;
        return answer;
    }

    /// <returns>Whether it was granted.</returns>
    public static bool Ask(string url, params object?[] body) => Ask(url, JsonTree.Create(body)) == "ok";

    /// <returns>The answer, or null when it was refused.</returns>
    public static JsonTree? Answer(string url, params object?[] body)
    {
        JsonTree reply = new JsonTree();
        return Ask(url, JsonTree.Create(body), reply) == "ok" ? reply : null;
    }

    /// <summary>A request that must be granted.</summary>
    public static void Need(string url, JsonTree body)
    {
        if (Ask(url, body) is var error && error != "ok") throw new InvalidOperationException($"{url} {body}: {error}");
    }

    /// <summary>The server's clock goes on, for everybody in its world.</summary>
    public static void Wait(TimeSpan time)
    {
        Ask("test/execCmd", "name", "modify_time", "seconds", (int)time.TotalSeconds);
        Ask("property_cd/sync");
    }
}
