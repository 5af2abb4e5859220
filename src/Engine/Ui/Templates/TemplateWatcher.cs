using System.Collections.Concurrent;

namespace Dravo.Engine.Ui;

/// <summary>Development only: notices saved templates, so that open screens can be built again.</summary>
public sealed class TemplateWatcher : IDisposable
{
    private static Dictionary<string, string>? s_sources;

    private readonly FileSystemWatcher _watcher;
    private readonly ConcurrentQueue<string> _changed = new();

    public TemplateWatcher(string folder)
    {
        _watcher = new FileSystemWatcher(folder, "*.ui.xml") { IncludeSubdirectories = true, EnableRaisingEvents = true };
        _watcher.Changed += (_, e) => _changed.Enqueue(Path.GetFileName(e.FullPath)[..^".ui.xml".Length]);
        // Most editors save by writing another file and renaming it.
        _watcher.Renamed += (_, e) => _changed.Enqueue(Path.GetFileName(e.FullPath)[..^".ui.xml".Length]);
    }

    /// <summary>The names of templates that were saved since the last call; they are read anew from now on.</summary>
    public IReadOnlyList<string> TakeChanges()
    {
        if (_changed.IsEmpty) return [];
        HashSet<string> names = new HashSet<string>();
        while (_changed.TryDequeue(out string? name)) names.Add(name);
        foreach (string name in names) UiTemplates.Forget(name);
        return [.. names];
    }

    public void Dispose() => _watcher.Dispose();

    internal static string? FindSource(string folder, string file)
    {
        s_sources ??= Directory.EnumerateFiles(folder, "*.ui.xml", SearchOption.AllDirectories)
            .Where(path => !path.Contains("/obj/") && !path.Contains("/bin/"))
            .GroupBy(path => Path.GetFileName(path)).ToDictionary(g => g.Key, g => g.First());
        return s_sources.TryGetValue(file, out string? path) && File.Exists(path) ? path : null;
    }
}
