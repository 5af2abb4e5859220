namespace Dravo.Client;

/// <summary>A change that one fighter puts on another for a while.</summary>
public class XEffect(JsonTree prop) : XPauseable
{
    public enum STATE { IDLE = 0, PAUSE = 1, STARTED = 2, STOPPED = 3 }

    public string uid { get; } = LocalUIDGenerator.NextUID();

    public JsonTree prop { get; } = prop;

    public STATE state { get; set; }

    /// <summary>The value at a level: base and growth, the level within its bounds.</summary>
    public static float GetEffectGrowValue(JsonTree effectProp, int level) => GrownValue.At(effectProp, level);

    public static float GetAddValue(JsonTree prop) => GetEffectGrowValue(prop, prop.GetInt("level", 1));

    public virtual bool Start()
    {
        state = STATE.STARTED;
        return true;
    }

    public virtual void Stop() => state = STATE.STOPPED;
}
