namespace Dravo.Server;

/// <summary>
/// Ends a request with an error code that the player sees. Everything the request has changed so far is taken back.
/// </summary>
public sealed class Refusal(string code) : Exception(code)
{
    public string Code => Message;

    public static void When(bool refused, string code)
    {
        if (refused) throw new Refusal(code);
    }

    public static void Unless(bool allowed, string code) => When(!allowed, code);
}
