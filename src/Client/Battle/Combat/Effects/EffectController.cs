namespace Dravo.Client;

/// <summary>
/// The effects on one fighter. What is offered waits here and takes hold at the next update, about a tenth of a second
/// later. Which offers are refused is in EffectController.Admission.cs.
/// </summary>
public sealed partial class EffectController : XFreezableBehaviour
{
    private readonly OrderedDictionary<string, XEffect> m_effects = [];
    private readonly List<XEffect> m_addEffects = [];
    private readonly List<string> m_stopped = [];

    public override void OnStart()
    {
        ListenToFreeze();
        StartSmartUpdate();
    }

    public override void SmartUpdate() => __UpdateStateImmediately();

    /// <summary>One update, now: admits what waits, runs what is here and drops what has ended.</summary>
    public void __UpdateStateImmediately()
    {
        if (m_addEffects.Count > 0) AdmitWaiting();
        if (m_effects.Count == 0) return;
        foreach ((string uid, XEffect effect) in m_effects)
        {
            if (effect.IsStopped()) m_stopped.Add(uid);
            else Run(effect, static e => e.SmartUpdate());
        }
        foreach (string uid in m_stopped) m_effects.Remove(uid);
        m_stopped.Clear();
    }

    public override void CheckFreeze(XEvent e)
    {
        base.CheckFreeze(e);
        foreach ((string _, XEffect effect) in m_effects)
        {
            if (effect.IsShouldBePause()) effect.Pause();
            else effect.Resume();
        }
    }

    public int GetEffectCount() => m_effects.Count;

    public int GetEffectCount(string effectid)
    {
        int n = 0;
        foreach ((string _, XEffect effect) in m_effects)
            if (effect.effectID == effectid) n++;
        return n;
    }

    public int GetEffectCountByType(string type)
    {
        int n = 0;
        foreach ((string _, XEffect effect) in m_effects)
            if (effect.effectType == type) n++;
        return n;
    }

    public XEffect? GetEffect(string uid) => m_effects.GetValueOrDefault(uid);

    public OrderedDictionary<string, XEffect> GetAllEffect() => m_effects;

    public OrderedDictionary<string, XEffect>.Enumerator GetEnumerator() => m_effects.GetEnumerator();

    /// <summary>Also one that still waits: it must not take hold when nobody is left to end it.</summary>
    public void RemoveEffect(string effect_uid)
    {
        if (m_effects.TryGetValue(effect_uid, out XEffect? effect)) effect.Stop();
        else DropWaiting(e => e.uid == effect_uid);
    }

    public void RemoveEffects(string effectID)
    {
        foreach ((string _, XEffect effect) in m_effects)
            if (effect.effectID == effectID) Run(effect, static e => e.Stop());
    }

    public void RemoveAllEffect() => RemoveAllEffect(true);

    public void RemoveAllEffect(bool includeAdding)
    {
        foreach ((string _, XEffect effect) in m_effects) Run(effect, static e => e.Stop());
        if (includeAdding) DropWaiting(static _ => true);
    }

    public void PrintAllEffectIDs() => Log.Info($"{Object.Name}:{string.Concat(m_effects.Values.Select(static e => e.effectID + ","))}");

    /// <summary>An effect that fails ends; the others on the fighter go on.</summary>
    private static void Run(XEffect effect, Action<XEffect> step)
    {
        try
        {
            step(effect);
        }
        catch (Exception e)
        {
            effect.state = XEffect.STATE.STOPPED;
            Log.Exception(e);
        }
    }
}

public static partial class BattleComponentEx
{
    public static EffectController? GetEffectController(this SceneObject o) => o.GetComponent<EffectController>();
}
