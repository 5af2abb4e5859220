using System.Collections.Concurrent;

namespace Dravo.Server;

/// <summary>The server's log: events, never single requests, and never a secret. Reports of clients go to a file of their own.</summary>
internal sealed class ServerLog(string? dataFolder)
{
    public const string FileName = "server.log";

    private const long LargestFile = 5_000_000;

    /// <summary>Anybody can bring about something new to be said.</summary>
    private const int MostSaidOnce = 1000;
    private const int LongestSaidOnce = 200;

    /// <summary>Whoever floods the server leaves room in its log for what others do.</summary>
    private static readonly TimeSpan s_untilSaidAgain = TimeSpan.FromMinutes(1);

    private readonly ConcurrentDictionary<string, bool> _saidOnce = new();
    private readonly ConcurrentDictionary<string, DateTime> _refused = new();
    private readonly Lock _gate = new();

    /// <summary>Number of errors since the start; a test that expects none looks here.</summary>
    public int Errors { get; private set; }

    /// <summary>Told of each refused request and its reason, for whoever looks for a mistake.</summary>
    public event Action<string>? Refusing;

    /// <summary>Told of each error and of what was being done, in place of whoever reads the console.</summary>
    public event Action<string, Exception>? Failing;

    public void Event(string text) => Write(FileName, text);

    /// <summary>What whoever runs the server should know at once.</summary>
    public void Warn(string text)
    {
        Console.Error.WriteLine(text);
        Event(text);
    }

    /// <param name="words">What the player reads.</param>
    public void Refused(string path, Refusal refusal, string words)
    {
        string text = $"{path} refused: \"{words}\" ({refusal.Code}, {refusal.Why.ReplaceLineEndings(" ")})";
        Refusing?.Invoke(text);
        DateTime now = ServerClock.MachineNow;
        if (_refused.TryGetValue(text, out DateTime said) && now - said < s_untilSaidAgain) return;
        if (_refused.Count >= MostSaidOnce) _refused.Clear();
        _refused[text] = now;
        Event(text);
    }

    public void Once(string text)
    {
        if (text.Length > LongestSaidOnce) text = text[..LongestSaidOnce];
        if (_saidOnce.Count < MostSaidOnce && _saidOnce.TryAdd(text, true)) Event(text);
    }

    public void Error(string what, Exception failure)
    {
        Errors++;
        if (Failing is { } told) told(what, failure);
        else Console.Error.WriteLine($"server: {what}: {failure.GetType().Name}: {failure.Message}");
        Write(FileName, $"ERROR {what}: {failure}");
    }

    public void Client(string text) => Write("client.log", text);

    private void Write(string file, string text)
    {
        if (dataFolder is null) return;
        string path = Path.Combine(dataFolder, file);
        lock (_gate)
        {
            try
            {
                if (File.Exists(path) && new FileInfo(path).Length > LargestFile) File.Move(path, path + ".old", overwrite: true);
                File.AppendAllText(path, $"{ServerClock.Text(ServerClock.MachineNow)} {text}\n");
            }
            catch (Exception full) when (full is IOException or UnauthorizedAccessException)
            {
                // Whoever writes here has something else to do, and mostly tells of the same full disk.
            }
        }
    }
}
