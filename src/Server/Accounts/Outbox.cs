namespace Dravo.Server.Accounts;

/// <summary>Mails that the server would send. No mail leaves this machine: each becomes a text file to be read there.</summary>
/// <param name="isHere">The players are on this machine. Where files lie is nobody's business elsewhere.</param>
internal sealed class Outbox(string? dataFolder, bool isHere)
{
    /// <summary>Mails kept in memory when there is no folder; only tests read them.</summary>
    public List<string> Kept { get; } = [];

    /// <summary>Where the player finds a mail to an address: on this machine, if he is there, until somebody plugs in a real post.</summary>
    public string PlaceOf(string address) => dataFolder is null || !isHere ? address : Path.Combine(dataFolder, "outbox");

    public async Task Send(string address, string subject, string text)
    {
        string mail = $"To: {address}\nSubject: {subject}\n\n{text}\n";
        if (dataFolder is null)
        {
            lock (Kept) Kept.Add(mail);
            return;
        }
        DirectoryInfo folder = Directory.CreateDirectory(Path.Combine(dataFolder, "outbox"));
        string name = $"{ServerClock.MachineNow:yyyyMMdd-HHmmss}-{Secrets.NewReadable(6)}.txt";
        await File.WriteAllTextAsync(Path.Combine(folder.FullName, name), mail);
    }
}
