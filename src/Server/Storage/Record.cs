namespace Dravo.Server.Storage;

/// <summary>
/// One document that the server keeps: a role's, or one that all roles share. Its tree is frozen; only a
/// <see cref="RecordWriter"/> changes it, so that no change can miss the journal.
/// </summary>
internal sealed class Record(string id, JsonTree tree, long sequence)
{
    private const int AnswersKept = 100;

    /// <summary>Clients ask again for what they have just sent; long lists from before need no room.</summary>
    private const int MostTextKept = 200_000;

    private readonly Dictionary<string, Answer> _answers = [];
    private readonly Queue<string> _answerOrder = new();
    private int _textKept;

    public string Id => id;
    public JsonTree Tree => tree;

    /// <summary>What was changed in a record that follows from a rule, and the day it was made for; null for any other.</summary>
    public (RecordChanges Changes, int Day)? Made { get; init; }

    public DateTime LastUsed { get; set; }

    /// <summary>Number of the last change; each journal line carries the next one.</summary>
    public long Sequence { get; set; } = sequence;

    /// <summary>Number up to which the whole tree is on disk.</summary>
    public long SnapshotSequence { get; set; } = sequence;

    /// <summary>How long that tree was as text.</summary>
    public int SnapshotLength { get; set; }

    /// <summary>The longer the tree, the rarer it is written, so that a change costs about the same in every record.</summary>
    public int ChangesBetweenSnapshots => Math.Max(128, SnapshotLength / 1000);

    /// <summary>
    /// Paths that somebody else's request has changed and that this role's client has not been told. They go out with its
    /// next reply, whatever that is about.
    /// </summary>
    public HashSet<string> Untold { get; } = [];

    public Answer? FindAnswer(string message) => _answers.GetValueOrDefault(message);

    /// <summary>Keeps what was answered to a message, so that the same message sent again is not carried out again.</summary>
    public void KeepAnswer(string message, Answer answer)
    {
        if (message.Length == 0) return;
        if (_answers.TryGetValue(message, out Answer? before)) _textKept -= before.Body.Length;
        else _answerOrder.Enqueue(message);
        _answers[message] = answer;
        _textKept += answer.Body.Length;
        while (_answerOrder.Count > AnswersKept || (_answerOrder.Count > Patience.AnswersKept && _textKept > MostTextKept))
            if (_answers.Remove(_answerOrder.Dequeue(), out Answer? oldest)) _textKept -= oldest.Body.Length;
    }
}

/// <summary>The reply to a message: its body as JSON text and the paths that changed with it.</summary>
internal sealed record Answer(string Body, IReadOnlyList<string> ChangedPaths)
{
    /// <summary>Ends when the change is on disk. Nobody gets the answer before, also who asks again.</summary>
    public Task Stored { get; set; } = Task.CompletedTask;
}
