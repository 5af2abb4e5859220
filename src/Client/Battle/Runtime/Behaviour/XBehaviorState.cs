namespace Dravo.Client;

/// <summary>Base of all behaviour states: the fighter's parts at hand, and what others ask of a state.</summary>
public abstract class XBehaviorState : IState
{
    protected readonly BehaviorController m_behaviorCtrl;
    protected readonly AnimationController m_animCtrl;
    protected readonly CombatController m_combatCtrl;
    protected readonly EffectController m_effectCtrl;
    protected readonly PropController m_propCtrl;
    protected readonly EventController m_eventCtrl;

    public readonly SceneObject sceneObject;

    private static readonly Dictionary<(string Model, string Clip), string> s_ownSounds = [];

    protected XBehaviorState(string name, BehaviorController ctrl)
    {
        m_name = name;
        m_behaviorCtrl = ctrl;
        sceneObject = ctrl.Object;
        m_animCtrl = sceneObject.GetComponent<AnimationController>()!;
        m_combatCtrl = sceneObject.GetCombatController()!;
        m_propCtrl = sceneObject.GetPropController()!;
        m_effectCtrl = sceneObject.GetEffectController()!;
        m_eventCtrl = sceneObject.GetEventController()!;
    }

    /// <summary>The fighter may be chosen or kept as a target.</summary>
    public virtual bool IsTrackable => true;

    /// <summary>A rage skill may be started.</summary>
    public virtual bool IsCanUseActivateSkill => true;

    /// <summary>The rage-skill freeze may hold the fighter's animation.</summary>
    public virtual bool IsCanPauseAnimation => true;

    /// <summary>The parameters of the last start: mostly those of the effect that has brought it about.</summary>
    protected EffectRecord Ps => m_statePs ?? JsonTree.Empty;

    protected SceneObject? Sender => Ps.Sender;

    /// <summary>Puts an effect on a fighter in the name of the state's sender; returns its uid.</summary>
    public string AddObjectEffecTo(SceneObject target, string effect_id, JsonTree? last_effect_ctx) =>
        EffectBuilder.AddXObjectEffect(Sender, target, effect_id, Ps.SkillProp, Ps.Camp,
            Ps.AttackerId, Ps.AttackerUid, Ps.AttackerCp,
            Ps.AttackerLevel, last_effect_ctx);

    public DAMAGE_TYPE GetDamageType()
    {
        if (Ps.DamageType is var own and not 0) return (DAMAGE_TYPE)own;
        if (Ps.SkillProp?.As<SkillRecord>() is { } skill) return (DAMAGE_TYPE)skill.DamageType;
        Log.Error($"bad damage type {Ps}");
        return DAMAGE_TYPE.PHYSICAL_ATTACK;
    }

    public DamageCalResult DoDamage(SceneObject target, float depth, int direct_dmg, int extra_atk) =>
        CombatController.DoDamage(target, new DamageContext
        {
            attackerUID = Ps.AttackerUid,
            attacker = Sender,
            attackerLevel = Ps.AttackerLevel,
            attacker_cp = Ps.AttackerCp,
            skillProp = Ps.SkillProp,
            damageType = GetDamageType(),
            camp = Ps.Camp,
            directDmgValue = direct_dmg,
            extraAttack = extra_atk,
        }, depth);

    /// <summary>Goes on with what was before, unless the fighter has died of its own blow.</summary>
    protected void ResumeIfAlive()
    {
        if (!sceneObject.IsNullOrDead()) m_behaviorCtrl.ResumeLastState();
    }

    protected void Play(string clip, bool restart = false) => m_animCtrl.Play(clip, restart, null);

    protected void PlayWithSound(string clip, bool restart, string sound) =>
        m_animCtrl.Play(clip, restart, JsonTree.Create("sound", sound));

    /// <summary>The fighter's own sound of an action: its resource path, "_s_" and the action's name.</summary>
    protected string OwnSound(string clip)
    {
        (string, string) key = (m_propCtrl.As<HeroRecord>().ResPath, clip);
        if (!s_ownSounds.TryGetValue(key, out string? sound))
            s_ownSounds.Add(key, sound = key.Item1 + "_s_" + clip.ToLowerInvariant());
        return sound;
    }
}
