namespace Dravo.Engine;

/// <summary>A text file, as a resource.</summary>
public sealed record TextAsset(string Text);

/// <summary>
/// The resources that came with the program, by path and type. Each room provides its own kinds; the same path may name
/// one of each type. Nothing found is an ordinary answer.
/// </summary>
public static class Assets
{
    private static readonly Dictionary<Type, List<Func<string, object?>>> s_providers = [];

    /// <summary>Adds a source; those added earlier are asked first.</summary>
    public static void Provide<T>(Func<string, T?> load) where T : class
    {
        if (!s_providers.TryGetValue(typeof(T), out List<Func<string, object?>>? known)) s_providers.Add(typeof(T), known = []);
        known.Add(load);
    }

    public static T? Load<T>(string path) where T : class
    {
        if (!s_providers.TryGetValue(typeof(T), out List<Func<string, object?>>? known) || !IsInside(path)) return null;
        foreach (Func<string, object?> load in known)
            if (load(path) is T found) return found;
        return null;
    }

    /// <summary>Loads in the next frame, so that many loads spread over many frames.</summary>
    public static AssetRequest<T> LoadAsync<T>(string path) where T : class => new(() => Load<T>(path));

    /// <summary>Paths come from replays, servers and tables: none may lead out of the resources.</summary>
    private static bool IsInside(string path)
    {
        if (path.Length == 0 || Path.IsPathRooted(path) || path.Contains(':')) return false;
        foreach (Range part in path.AsSpan().SplitAny('/', '\\'))
            if (path.AsSpan(part) is "..") return false;
        return true;
    }
}

/// <summary>A load on its way; yield it from a routine.</summary>
public sealed class AssetRequest<T>(Func<T?> load) : IAsyncOperation where T : class
{
    private readonly int _frame = World.Current.Clock.FrameCount;
    private bool _isLoaded;
    private T? _asset;

    public bool IsDone => World.Current.Clock.FrameCount > _frame;

    public T? Asset
    {
        get
        {
            if (_isLoaded || !IsDone) return _asset;
            _isLoaded = true;
            return _asset = load();
        }
    }
}
