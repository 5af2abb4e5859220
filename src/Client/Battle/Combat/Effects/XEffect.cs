namespace Dravo.Client;

/// <summary>
/// A change that one fighter puts on another for a while: who did it, how strong it is and how long it lasts, on a clock
/// that stands still while the sender's skill is frozen. Effects on fighters derive from <see cref="XObjectEffect"/>.
/// </summary>
public abstract partial class XEffect : XPauseable
{
    public enum STATE { IDLE = 0, PAUSE = 1, STARTED = 2, STOPPED = 3 }

    /// <summary>A "keep_time" that makes the effect last for its grown value in seconds.</summary>
    public const float GrownKeepTime = -1;

    protected readonly SceneObject? m_attacker;
    protected readonly string m_belongSkillID;
    protected readonly EffectRecord m_prop;
    protected float m_keep_time;
    private float m_overTime;

    protected XEffect(EffectRecord prop)
    {
        m_prop = prop;
        m_attacker = prop.Sender;
        m_belongSkillID = prop.BelongSkillId;
        effectID = prop.EffectId;
        effectType = prop.EffectType;
        if (prop.Tree.GetInt("level") == 0) prop.Level = prop.SkillProp?.GetInt("level") ?? 1;
        m_keep_time = prop.KeepTime;
        if (m_keep_time == GrownKeepTime) m_keep_time = GetEffectGrowValue(prop, effectLevel);
    }

    public string uid { get; } = LocalUIDGenerator.NextUID();

    public SceneObject? sender => m_attacker;

    public string effectID { get; }

    public string effectType { get; }

    public JsonTree prop => m_prop;

    /// <summary>Seconds; 0 for an effect that stays until something ends it.</summary>
    public float keep_time => m_keep_time;

    public STATE state { get; set; }

    public int effectLevel => m_prop.Level;

    public int overlayType => m_prop.OverlayType;

    /// <summary>Takes hold in the moment in which it is offered, not at the bearer's next update.</summary>
    public virtual bool StartsWhenOffered => false;

    /// <summary>The value at a level: base and growth, the level within its bounds.</summary>
    public static float GetEffectGrowValue(EffectRow effectProp, int level) => GrownValue.At(effectProp, level);

    public static float GetAddValue(EffectRecord prop) => GetEffectGrowValue(prop, prop.Level);

    /// <summary>The grown value; in shares of one of the sender's properties when the effect names one.</summary>
    public static float GetEffectAddValue(JsonTree? attacker_cp, EffectRecord effectProp)
    {
        float value = GetAddValue(effectProp);
        string of = effectProp.BasePropertyName;
        return of.Length == 0 ? value : value * (attacker_cp?.GetFloat(of) ?? 0);
    }

    /// <summary>What the effect is worth now.</summary>
    public virtual float GetAddValue() => GetAddValue(m_prop);

    /// <summary>Whether a dead fighter may get it.</summary>
    public virtual bool IsCanAddOnDeathState() => false;

    /// <summary>False when the effect could not take hold.</summary>
    public virtual bool Start()
    {
        Init();
        state = STATE.STARTED;
        m_overTime = GetTime() + m_keep_time;
        return true;
    }

    /// <summary>Runs about ten times a second, first in the update that starts the effect. The base ends it when its time is over.</summary>
    public virtual void SmartUpdate()
    {
        if (state == STATE.IDLE) Log.Error("effect Update when state idle:effect id:" + effectID);
        if (state == STATE.STARTED && m_keep_time != 0 && GetTime() > m_overTime) Stop();
    }

    /// <summary>Ends the effect, once: what a class has to undo stands in <see cref="OnStop"/>.</summary>
    public void Stop()
    {
        if (state == STATE.STOPPED) return;
        if (state == STATE.IDLE) Log.Error("effect stop when state idle:effect id:" + effectID);
        // First, since undoing it may reach this effect again.
        state = STATE.STOPPED;
        OnStop();
    }

    protected virtual void OnStop() { }

    public bool IsStopped() => state == STATE.STOPPED;

    public bool IsShouldBePause() => state != STATE.STOPPED && CombatFreezeManager.IsShouldBeFreeze(m_attacker, m_belongSkillID);

    public override void Pause()
    {
        if (!IsShouldBePause()) return;
        base.Pause();
        state = STATE.PAUSE;
    }

    public override void Resume()
    {
        if (!IsPause()) return;
        base.Resume();
        state = STATE.STARTED;
    }

    public override bool IsPause() => state == STATE.PAUSE;
}
