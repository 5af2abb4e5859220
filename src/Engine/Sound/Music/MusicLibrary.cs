using Dravo.Engine.Sound.Effects;
using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Music;

/// <summary>All music of the game. Ask for a piece some seconds before it is needed.</summary>
public sealed class MusicLibrary
{
    private const double MusicLoudness = -20;

    private readonly string _home;
    private readonly Dictionary<string, string> _motifs;
    private readonly Lazy<Dictionary<string, Instrument>> _instruments;

    /// <param name="told">Hears of mistakes in descriptions, which are left out; without it the first one is an error.</param>
    public MusicLibrary(string home, IReadOnlyDictionary<string, RingingMaterial> materials, Action<string>? told = null)
    {
        _home = home;
        _motifs = JsonFile.Read<Dictionary<string, string>>(Path.Combine(home, "motifs.json"), told);
        Pieces = JsonFile.ReadFolder<PieceDescription>(Path.Combine(home, "music"), told);
        _instruments = new Lazy<Dictionary<string, Instrument>>(() => TuneInstruments(Path.Combine(home, "instruments"), new LayerMixer(new LayerRenderer(materials)), told));
    }

    public IReadOnlyDictionary<string, PieceDescription> Pieces { get; }

    public IReadOnlyDictionary<string, Instrument> Instruments => _instruments.Value;

    /// <summary>Builds a piece; a mistake in its description stops with file and line.</summary>
    public Recording Build(string name)
    {
        Score score = Write(name);
        Recording recording = Locating(name, () => new PiecePlayer(_instruments.Value).Play(name, score));
        Finisher.Finish(recording, MusicLoudness, Loudness.OfWhole);
        return recording;
    }

    /// <summary>All descriptions that a piece is made from: it sounds the same for as long as they do.</summary>
    public string DescriptionOf(string name) => string.Concat(
        Directory.GetFiles(_home, "*.json").Concat(Directory.GetFiles(Path.Combine(_home, "instruments"))).Order(StringComparer.Ordinal)
            .Append(Path.Combine(_home, "music", $"{name}.json")).Select(File.ReadAllText));

    public Score Write(string name)
    {
        PieceDescription piece = Pieces.GetValueOrDefault(name) ?? throw new UnknownNameException("piece", name);
        return Locating(name, () => new Arranger(piece, _motifs).Write());
    }

    private static Dictionary<string, Instrument> TuneInstruments(string folder, LayerMixer mixer, Action<string>? told)
    {
        Dictionary<string, Instrument> instruments = new Dictionary<string, Instrument>();
        foreach ((string name, InstrumentDescription description) in JsonFile.ReadFolder<InstrumentDescription>(folder, told))
        {
            try
            {
                instruments.Add(name, new Instrument(name, description, mixer));
            }
            catch (Exception mistake)
            {
                ContentException located = JsonFile.Locate(mistake, Path.Combine(folder, $"{name}.json"));
                if (told is null) throw located;
                told(located.Message);
            }
        }
        return instruments;
    }

    private T Locating<T>(string name, Func<T> make)
    {
        try
        {
            return make();
        }
        catch (Exception mistake)
        {
            throw JsonFile.Locate(mistake, Path.Combine(_home, "music", $"{name}.json"));
        }
    }
}
