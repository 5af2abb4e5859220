namespace Dravo.Engine.Effects;

/// <summary>All effects of the game by name.</summary>
public sealed class EffectLibrary(string folder)
{
    /// <summary>Shown, with a line in the log, where an effect is missing or its description is wrong.</summary>
    private const string StandIn = "stand_in";

    private readonly JsonFolder<EffectDescription> _effects = new(folder);
    private readonly HashSet<string> _broken = [];

    public static EffectLibrary Shared { get; } = new(ContentFolder.At("effects"));

    public IEnumerable<string> Names => _effects.Names;

    public bool Has(string name) => _effects.Has(name);

    public EffectDescription Find(string name)
    {
        if (_broken.Contains(name)) return _effects.Find(StandIn);
        try
        {
            return _effects.Find(name);
        }
        catch (ContentException e) when (name != StandIn)
        {
            _broken.Add(name);
            Log.Error($"the effect {name} is drawn as a stand-in: {e.Message}");
            return _effects.Find(StandIn);
        }
    }
}
