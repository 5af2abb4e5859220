using System.Collections.Concurrent;

namespace Dravo.Engine.Figures;

/// <summary>All figures of the game by name. Each is built when it is first asked for, from any thread.</summary>
public sealed class FigureLibrary
{
    /// <summary>Shown, with a line in the log, where a figure is missing or its description is wrong.</summary>
    private const string StandIn = "stand_in";

    /// <summary>Who was asked for in none of the last places goes. He is read again within milliseconds, and an evening shows a hundred.</summary>
    public const int PlacesKept = 4;

    private readonly JsonFolder<FigureDescription> _descriptions;
    private readonly FigureBuilder _builder;
    private readonly ConcurrentDictionary<string, Lazy<FigureModel>> _models = new();
    private readonly ConcurrentDictionary<string, int> _askedIn = new();
    private int _place;

    public FigureLibrary(string figures, string clips, BuiltThings kept)
    {
        _descriptions = new JsonFolder<FigureDescription>(figures);
        _builder = new FigureBuilder(PartLibrary.CreateStandard(), new ClipLibrary(clips, Log.Error), kept);
    }

    public static FigureLibrary Shared { get; } = new(ContentFolder.At("figures"), ContentFolder.At("clips"), BuiltThings.Shared);

    public IEnumerable<string> Names => _descriptions.Names;

    public bool Has(string name) => _descriptions.Has(name);

    /// <summary>A figure that has yet to be built, which takes a while.</summary>
    public bool IsNew(string name) => Has(name) && !(_models.TryGetValue(name, out Lazy<FigureModel>? model) && model.IsValueCreated);

    public FigureModel Find(string name)
    {
        if (Has(name)) _askedIn[name] = _place;
        return _models.GetOrAdd(name, n => new Lazy<FigureModel>(() => BuildOrStandIn(n))).Value;
    }

    /// <summary>Call it when the player goes to another place. Whoever is still shown stays with those who show him.</summary>
    public void ForgetOld()
    {
        _place++;
        foreach ((string name, int place) in _askedIn)
            if (_place - place > PlacesKept && _askedIn.TryRemove(name, out _)) _models.TryRemove(name, out _);
    }

    /// <summary>Somebody with other things in his hands, or none. Whoever takes a picture of him asks for him by the name that this returns.</summary>
    public string Equip(string name, string? mainHand, string? secondHand)
    {
        string changed = $"{name} with {mainHand ?? "nothing"} and {secondHand ?? "nothing"}";
        FigureDescription description = _descriptions.Find(name) with { Id = changed, MainHand = mainHand, SecondHand = secondHand };
        _models.GetOrAdd(changed, _ => new Lazy<FigureModel>(() => _builder.Build(description, changed + File.ReadAllText(_descriptions.PathOf(name)))));
        return changed;
    }

    /// <summary>Builds a figure; a mistake in its description stops with file and line.</summary>
    public FigureModel Build(string name)
    {
        FigureDescription description = _descriptions.Find(name);
        string path = _descriptions.PathOf(name);
        try
        {
            return _builder.Build(description, File.ReadAllText(path));
        }
        catch (Exception e) // a colour without its # is no better than a wrong name
        {
            throw JsonFile.Locate(e, path);
        }
    }

    private FigureModel BuildOrStandIn(string name)
    {
        try
        {
            return Build(name);
        }
        catch (ContentException e) when (name != StandIn)
        {
            Log.Error($"the figure {name} is drawn as a stand-in: {e.Message}");
            return Find(StandIn);
        }
    }
}
