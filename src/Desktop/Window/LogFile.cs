using System.Globalization;
using Dravo.Engine;

namespace Dravo.Desktop.Window;

/// <summary>Keeps the log of this run and of the one before; what went wrong is also shown on the console.</summary>
public sealed class LogFile : IDisposable
{
    /// <summary>A game that is never quit begins its log anew then.</summary>
    private const long Longest = 20_000_000;

    private readonly Lock _lock = new();
    private readonly string _path;
    private readonly string _pathBefore;
    private readonly StreamWriter _file;

    public LogFile(string folder)
    {
        Directory.CreateDirectory(folder);
        (_path, _pathBefore) = (Path.Combine(folder, "log.txt"), Path.Combine(folder, "log-before.txt"));
        if (File.Exists(_path))
        {
            File.Move(_path, _pathBefore, overwrite: true);
        }
        _file = new StreamWriter(_path) { AutoFlush = true };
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
                if (_file.BaseStream.Length > Longest) BeginAnew();
                WriteLine(text, isFault ? stackTrace : null, level);
            }
            catch (IOException)
            {
                // The disk is full. The game goes on, and what went wrong is told below.
            }
            if (isFault) Console.Error.WriteLine($"{level}: {text}");
        }
    }

    private void BeginAnew()
    {
        try
        {
            File.Copy(_path, _pathBefore, overwrite: true);
        }
        finally
        {
            _file.BaseStream.SetLength(0); // also where a full disk has no room for both
        }
    }

    private void WriteLine(string text, string? stackTrace, LogLevel level)
    {
        _file.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{DateTime.UtcNow:HH:mm:ss.fff} {level,-9} {text}"));
        if (stackTrace is not null) _file.WriteLine(stackTrace);
    }
}
