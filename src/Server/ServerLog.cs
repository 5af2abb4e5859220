using System.Collections.Concurrent;

namespace Dravo.Server;

/// <summary>The server's log: events, never single requests, and never a secret. Reports of clients go to a file of their own.</summary>
internal sealed class ServerLog : IDisposable
{
    private const long LargestFile = 5_000_000;

    private readonly string? _folder;
    private readonly ConcurrentDictionary<string, bool> _saidOnce = new();
    private readonly Lock _gate = new();

    public ServerLog(string? dataFolder) => _folder = dataFolder;

    /// <summary>Number of errors since the start; a test that expects none looks here.</summary>
    public int Errors { get; private set; }

    public void Event(string text) => Write("server.log", text);

    public void Once(string text)
    {
        if (_saidOnce.TryAdd(text, true)) Event(text);
    }

    public void Error(string what, Exception failure)
    {
        Errors++;
        Console.Error.WriteLine($"server: {what}: {failure.GetType().Name}: {failure.Message}");
        Write("server.log", $"ERROR {what}: {failure}");
    }

    public void Client(string text) => Write("client.log", text);

    public void Dispose() => _saidOnce.Clear();

    private void Write(string file, string text)
    {
        if (_folder is null) return;
        var path = Path.Combine(_folder, file);
        lock (_gate)
        {
            if (File.Exists(path) && new FileInfo(path).Length > LargestFile) File.Move(path, path + ".old", overwrite: true);
            File.AppendAllText(path, $"{ServerClock.Text(ServerClock.MachineNow)} {text}\n");
        }
    }
}
