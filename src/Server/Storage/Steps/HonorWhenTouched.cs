namespace Dravo.Server.Storage;

/// <summary>The honour of each evening was entered as work for later. Now players get it when they are next touched.</summary>
internal sealed class HonorWhenTouched : WorldStep
{
    public override int Number => 18;

    public override void Take(Statements db) => RecordBook.Change(db, "shared:due", static due =>
    {
        foreach (string path in due.Keys("work").SelectMany(sheaf => due.Keys($"work.{sheaf}").Select(number => $"work.{sheaf}.{number}")).ToList())
            if (due.Text($"{path}.kind") == "ladder.honor") due.Remove(path);
    });
}
