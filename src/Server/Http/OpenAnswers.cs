namespace Dravo.Server.Http;

/// <summary>
/// What requests from outside the world were answered, so that one sent again after a lost reply isn't carried out again:
/// a changed password stays changed, a guest gets one account. Held in memory only, since replies carry tokens and passwords.
/// </summary>
internal sealed class OpenAnswers
{
    private const int AnswersKept = 1000;

    // Longer ones are whole records and lists; asking for them again changes nothing.
    private const int LongestKept = 4096;

    private readonly Lock _lock = new();
    private readonly Dictionary<string, Task<string>> _answers = [];
    private readonly Queue<string> _order = new();

    /// <summary>Carries a request out, or waits for the answer that it gets already. Failures are forgotten.</summary>
    public async Task<string> Once(string key, Func<Task<string>> carryOut)
    {
        if (key.Length == 0) return await carryOut();
        Task<string> answer = FindOrStart(key, carryOut);
        bool isKept = false;
        try
        {
            string text = await answer;
            isKept = text.Length <= LongestKept;
            return text;
        }
        finally
        {
            if (!isKept) Forget(key, answer);
        }
    }

    private Task<string> FindOrStart(string key, Func<Task<string>> carryOut)
    {
        lock (_lock)
        {
            if (_answers.TryGetValue(key, out Task<string>? known)) return known;
            _order.Enqueue(key);
            if (_order.Count > AnswersKept) _answers.Remove(_order.Dequeue());
            return _answers[key] = Task.Run(carryOut);
        }
    }

    private void Forget(string key, Task<string> answer)
    {
        lock (_lock)
            if (_answers.GetValueOrDefault(key) == answer) _answers.Remove(key);
    }
}
