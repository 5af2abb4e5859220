using System.Globalization;
using Dravo.Engine;

namespace Dravo.Desktop.Window;

/// <summary>Keeps the log of this run and of the one before; what went wrong is also shown on the console.</summary>
public sealed class LogFile : IDisposable
{
    private readonly Lock _lock = new();
    private readonly StreamWriter _file;

    public LogFile(string folder)
    {
        Directory.CreateDirectory(folder);
        string path = Path.Combine(folder, "log.txt");
        if (File.Exists(path))
        {
            File.Move(path, Path.Combine(folder, "log-before.txt"), overwrite: true);
        }
        _file = new StreamWriter(path) { AutoFlush = true };
        Log.Written += Write;
    }

    public void Dispose()
    {
        Log.Written -= Write;
        lock (_lock)
        {
            _file.Dispose();
        }
    }

    private void Write(string text, string stackTrace, LogLevel level)
    {
        bool isFault = level is LogLevel.Error or LogLevel.Exception or LogLevel.Assert;
        lock (_lock)
        {
            try
            {
                WriteLine(text, isFault ? stackTrace : null, level);
            }
            catch (IOException)
            {
                // The disk is full. The game goes on, and what went wrong is told below.
            }
            if (isFault) Console.Error.WriteLine($"{level}: {text}");
        }
    }

    private void WriteLine(string text, string? stackTrace, LogLevel level)
    {
        _file.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{DateTime.UtcNow:HH:mm:ss.fff} {level,-9} {text}"));
        if (stackTrace is not null) _file.WriteLine(stackTrace);
    }
}
