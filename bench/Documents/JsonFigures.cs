using System.Diagnostics;
using System.Text.Json.Nodes;
using Dravo.Rules;

namespace Dravo.Bench.Documents;

/// <summary>
/// The document tree against the library's, on the same text. Hard on ourselves: JsonNode.Parse puts off most of its
/// work until values are read, and writes from the text it has kept.
/// </summary>
[Figures("json")]
internal sealed class JsonFigures : IFigures
{
    private const int Rounds = 200;

    public Task Measure(Figures print)
    {
        string text = HeroReply.Text;
        JsonTree tree = JsonTree.Parse(text)!;
        JsonNode node = JsonNode.Parse(text)!;
        (double read, double readNode) = Race(() => JsonTree.Parse(text), () => JsonNode.Parse(text));
        (double write, double writeNode) = Race(tree.ToString, () => node.ToJsonString());
        print.Print("json-read-vs-node", read / readNode, "ratio");
        print.Print("json-write-vs-node", write / writeNode, "ratio");
        print.Print("json-read-speed", text.Length / read / 1e6, "million characters/s");
        print.Print("json-write-speed", text.Length / write / 1e6, "million characters/s");
        print.Print("json-read-memory-vs-node", Memory(() => JsonTree.Parse(text)) / Memory(() => JsonNode.Parse(text)), "ratio");
        print.Print("json-write-memory-vs-node", Memory(tree.ToString) / Memory(() => node.ToJsonString()), "ratio");
        return Task.CompletedTask;
    }

    /// <summary>Best times in seconds, taken in turns, so that other work on the machine hits both alike.</summary>
    private static (double Ours, double Theirs) Race(Func<object?> ours, Func<object?> theirs)
    {
        (double best, double bestOfTheirs) = (double.MaxValue, double.MaxValue);
        for (int round = 0; round < Rounds; round++)
        {
            best = Math.Min(best, Time(ours));
            bestOfTheirs = Math.Min(bestOfTheirs, Time(theirs));
        }
        return (best, bestOfTheirs);
    }

    private static double Time(Func<object?> work)
    {
        long start = Stopwatch.GetTimestamp();
        GC.KeepAlive(work());
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private static double Memory(Func<object?> work)
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        GC.KeepAlive(work());
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
