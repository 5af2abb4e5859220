namespace Dravo.Engine.Sound;

/// <summary>Finds clips by the names that code and tables use. Only the file names are read, so this works without a sound card.</summary>
public sealed class AudioClips
{
    /// <summary>Stands between a figure and its action, as in "knight_m_s_death".</summary>
    private const string OfFigure = "_s_";

    private readonly Dictionary<string, AudioClip> _clips = new(StringComparer.Ordinal);
    private readonly Dictionary<string, string> _otherNames;

    /// <param name="home">The folder with the descriptions of sounds and music.</param>
    public AudioClips(string home)
    {
        _otherNames = JsonFile.Read<Dictionary<string, string>>(Path.Combine(home, "names.json"), Log.Error);
        foreach (string name in NamesIn(Path.Combine(home, "sounds")))
            _clips.Add(name, new AudioClip(name, IsMusic: false, Loops: name.StartsWith("ambience_", StringComparison.Ordinal)));
        foreach (string name in NamesIn(Path.Combine(home, "music")))
            _clips.Add(name, new AudioClip(name, IsMusic: true, Loops: true));
    }

    public IEnumerable<string> OtherNames => _otherNames.Keys;

    /// <param name="path">A name, or a path of which only the last part counts.</param>
    /// <returns>None when there is no such clip; callers then stay silent.</returns>
    public AudioClip? Find(string path)
    {
        string name = path[(path.LastIndexOf('/') + 1)..];
        if (_clips.GetValueOrDefault(_otherNames.GetValueOrDefault(name, name)) is { } found) return found;
        // Figures without a sound of their own share the one of the action.
        int action = name.LastIndexOf(OfFigure, StringComparison.Ordinal);
        return action > 0 ? Find(name[action..]) : null;
    }

    private static IEnumerable<string> NamesIn(string folder) =>
        Directory.EnumerateFiles(folder, "*.json").Select(file => Path.GetFileNameWithoutExtension(file));
}
