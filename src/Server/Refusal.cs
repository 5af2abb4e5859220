using System.Runtime.CompilerServices;

namespace Dravo.Server;

/// <summary>
/// Ends a request with an error code that the player sees. Everything the request has changed so far is taken back.
/// </summary>
/// <param name="code">Key of the text that the player reads.</param>
/// <param name="why">What the log tells: the condition as it stands in the code, else the method.</param>
public sealed class Refusal(string code, [CallerMemberName] string why = "") : Exception(code)
{
    public string Code => Message;
    public string Why => why;

    public static void When(bool refused, string code, [CallerArgumentExpression(nameof(refused))] string why = "")
    {
        if (refused) throw new Refusal(code, why);
    }

    public static void Unless(bool allowed, string code, [CallerArgumentExpression(nameof(allowed))] string why = "")
    {
        if (!allowed) throw new Refusal(code, $"not: {why}");
    }
}
