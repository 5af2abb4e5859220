/*
 * Base of the skills that a fighter carries in battle. The constructor ties the skill to its
 * owner's controllers, finds its record and starts the effects that alter its numbers; only then
 * is State IDLE. From there Start moves it to STARTED and End back to IDLE, and a call out of turn
 * is logged but still carried out. Number effects are kept here by uid, whereas AddInitEffects
 * hands its effects to the owner's effect controller.
 */
namespace Dravo.Client;

public enum SKILL_TYPE
{
    NORMAL_ATTACK = 1,
    CD_SKILL = 2,
    RAGE_SKILL = 3,

    /// <summary>Passive: it works by the effects it puts on.</summary>
    STATE_SKILL = 4,
}

public enum SKILL_CD_STATE { IDLE = 0, CD = 1 }

/// <summary>One skill of one fighter in battle, with a clock of its own that stands still in a freeze.</summary>
public abstract class SkillObject : XPauseable
{
    /// <summary>
    /// NONE remains only when the constructor found no record for the skill.
    /// </summary>
    public enum STATE { NONE = 0, STARTED = 1, IDLE = 2 }

    protected readonly SceneObject owner;
    protected readonly CombatController m_combatCtrl;
    protected readonly PropController m_propCtrl;
    protected readonly BehaviorController m_behaviorCtrl;
    protected readonly EventController m_eventCtrl;
    private readonly Dictionary<string, XEffect> m_effects = [];
    /// <summary>
    /// Battle time of the latest Start, read only for the error text there.
    /// </summary>
    private float m_startTime;

    protected SkillObject(CombatController ctrl, string skillID)
    {
        Init();
        owner = ctrl.Object;
        SkillID = skillID;
        m_combatCtrl = ctrl;
        m_propCtrl = owner.GetPropController()!;
        m_behaviorCtrl = owner.GetBehaviorController()!;
        m_eventCtrl = owner.GetEventController()!;
        master = m_propCtrl.GetObject("actor") as SceneObject;
        skillProp = ctrl.GetSkillProp(skillID);
        // Leaving here doesn't stop a derived constructor, which still runs and must bear a null
        // skillProp.
        if (skillProp is null)
        {
            Log.Error("fail to find skill prop " + skillID);
            return;
        }
        type = (SKILL_TYPE)skillProp.SkillType;
        // Both trees are replaced before the effects below start, because those are given
        // skillProp to work on.
        skillProp.ECp = new JsonTree();
        skillProp.ECpP = new JsonTree();
        // The uids are dropped, so RemoveEffect can't be asked to take these effects off later.
        foreach (string effect in skillProp.SkillEffectId) AddSkillNumberEffect(owner, SkillID, skillProp.EffectLevel, effect);
        State = STATE.IDLE;
    }

    public STATE State { get; protected set; }

    public string SkillID { get; }

    public SKILL_TYPE type { get; }

    /// <summary>The owning player's object.</summary>
    public SceneObject? master { get; }

    /// <summary>The fighter's entry of the skill, over the row of the "skill" table.</summary>
    public SkillRecord? skillProp { get; }

    /// <summary>
    /// Neither Start nor End touches it; counting is left to derived classes.
    /// </summary>
    public int useCount { get; protected set; }

    /// <summary>
    /// IsCanUse is asked only for the log text, so a caller has to check it beforehand. This base
    /// version returns true even after a wrong state.
    /// </summary>
    public virtual bool Start()
    {
        if (State != STATE.IDLE)
            Log.Error($"wrong state {State}, skill_id {SkillID}, hero {m_propCtrl.As<HeroRecord>().Id},can use {IsCanUse()},st {m_startTime},n_t {BattleTime.time}");
        State = STATE.STARTED;
        m_startTime = BattleTime.time;
        return true;
    }

    public virtual void End()
    {
        if (State != STATE.STARTED) Log.Error($"skill end state error:{State} id:{SkillID}");
        State = STATE.IDLE;
    }

    public virtual void Update() { }

    public virtual bool IsCanUse() => true;

    public bool IsShouldBeFreeze() => CombatFreezeManager.IsShouldBeFreeze(owner, SkillID);

    /// <summary>Effects that change the skill's own numbers.</summary>
    public string AddSkillNumberEffect(SceneObject? sender, string belongSkillID, int skillLevel, string effectID)
    {
        XEffect? effect = EffectBuilder.CreateSkillNumberEffect(JsonTree.Create(
            "sender", sender, "belong_skill_id", belongSkillID, "prop", skillProp, "level", skillLevel, "effect_id", effectID));
        // An effect that couldn't be built is not kept, and the caller gets "" in place of a uid.
        if (effect is null) return "";
        string uid = LocalUIDGenerator.NextUID();
        m_effects.Add(uid, effect);
        effect.Start();
        return uid;
    }

    public void RemoveEffect(string effect_uid)
    {
        // The entry is taken out before Stop, so a second call with the same uid does nothing.
        if (m_effects.Remove(effect_uid, out XEffect? effect)) effect.Stop();
    }

    /// <summary>What the user puts on itself at every use.</summary>
    public void AddInitEffects()
    {
        // Needs a skill whose record was found. These effects aren't in m_effects, so RemoveEffect
        // doesn't reach them.
        foreach (string id in skillProp!.InitEffectId)
            owner.GetEffectController()?.AddEffect(owner, skillProp, JsonTree.Create("effect_id", id, "must_be_hit", true));
    }
}
