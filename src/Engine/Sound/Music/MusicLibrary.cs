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

    public MusicLibrary(string home, IReadOnlyDictionary<string, RingingMaterial> materials)
    {
        _home = home;
        _motifs = JsonFile.Read<Dictionary<string, string>>(Path.Combine(home, "motifs.json"));
        Pieces = JsonFile.ReadFolder<PieceDescription>(Path.Combine(home, "music"));
        LayerMixer mixer = new LayerMixer(new LayerRenderer(materials));
        _instruments = new Lazy<Dictionary<string, Instrument>>(() =>
            JsonFile.ReadFolder<InstrumentDescription>(Path.Combine(home, "instruments"))
                .ToDictionary(entry => entry.Key, entry => new Instrument(entry.Key, entry.Value, mixer)));
    }

    public IReadOnlyDictionary<string, PieceDescription> Pieces { get; }

    public IReadOnlyDictionary<string, Instrument> Instruments => _instruments.Value;

    public Recording Build(string name)
    {
        Score score = Write(name);
        Recording recording = new PiecePlayer(_instruments.Value).Play(name, score);
        Finisher.Finish(recording, MusicLoudness, Loudness.OfWhole);
        return recording;
    }

    /// <summary>All descriptions that a piece is made from: it sounds the same for as long as they do.</summary>
    public string DescriptionOf(string name) => string.Concat(
        Directory.GetFiles(_home, "*.json").Concat(Directory.GetFiles(Path.Combine(_home, "instruments"))).Order(StringComparer.Ordinal)
            .Append(Path.Combine(_home, "music", $"{name}.json")).Select(File.ReadAllText));

    public Score Write(string name)
    {
        if (!Pieces.TryGetValue(name, out PieceDescription? piece))
        {
            throw new ContentException($"There is no piece '{name}'.");
        }
        try
        {
            return new Arranger(piece, _motifs).Write();
        }
        catch (ContentException mistake)
        {
            throw new ContentException($"{name}: {mistake.Message}", mistake);
        }
    }
}
