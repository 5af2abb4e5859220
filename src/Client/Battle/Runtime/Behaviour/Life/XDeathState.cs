/*
 * Takes a fighter from its fall to its removal. Start empties rage and HP, plays the clip and
 * sends the death events; OnSmartUpdate then steps m_state onward each time m_overTime has passed.
 * After the clip, request_reborn gives listeners their chance, and unless a change to Relive or
 * Reborn has left the state by then, the fade and the destruction follow. RiseAtOnce brings that
 * request forward.
 */
namespace Dravo.Client;

/// <summary>Falls, tells who it concerns, waits a moment for a rebirth, fades, leaves a grave and is gone.</summary>
public sealed class XDeathState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private new enum STATE { DEATH = 0, WAIT_REBORN = 1, FADE_OUT = 2, DESTROY = 3 }

    private const float RebornWait = 0.5f;
    private const float FadeTime = 2;

    private STATE m_state;
    private float m_overTime;

    public override bool IsTrackable => false;

    public override bool IsCanUseActivateSkill => false;

    private SceneObject? Killer => Ps.Tree.GetObject("killer") as SceneObject;

    public override bool CanTransferTo(string new_state, JsonTree ps) => new_state is "Relive" or "Reborn";

    public override void Start(JsonTree? cfg)
    {
        BattleNews.Fallen(sceneObject);
        base.Start(cfg);
        m_state = STATE.DEATH;
        m_propCtrl.SetInt("rage", 0, true);
        m_propCtrl.SetBool("show_blood_bar", false, true);
        m_propCtrl.SetInt("hp", 0, true);
        PlayWithSound("Death", false, OwnSound("Death"));
        // With a clip of 1.5, the request goes out after 1.5, the fade begins after 2 and the
        // fighter is destroyed after 4.
        m_overTime = GetTime() + m_animCtrl.GetAnimationLength("Death");
        fire_death_event();
    }

    public override void OnSmartUpdate()
    {
        if (m_state == STATE.DESTROY || GetTime() <= m_overTime) return;
        switch (m_state)
        {
            case STATE.DEATH:
                // State and time are set before the event, so a listener that calls RiseAtOnce
                // doesn't send the request a second time.
                m_state = STATE.WAIT_REBORN;
                m_overTime = GetTime() + RebornWait;
                request_reborn();
                break;
            case STATE.WAIT_REBORN:
                FadeOut();
                break;
            case STATE.FADE_OUT:
                m_state = STATE.DESTROY;
                if (!m_propCtrl.As<HeroRecord>().IsNotCreateCorpse) GlobalManager.instance.currentBattleState?.CreateCorpse(sceneObject.Position);
                ObjectBuilder.instance.DestroyXObject(sceneObject);
                break;
        }
    }

    /// <summary>Does not wait for the fall to end. Whom nothing lifts stays down.</summary>
    public void RiseAtOnce()
    {
        // m_overTime stays at the end of the clip, so a fighter whom nothing lifts still finishes
        // its fall before it fades.
        if (m_state == STATE.DEATH)
        {
            m_state = STATE.WAIT_REBORN;
            request_reborn();
        }
        // Not an else: it also serves a fighter whose request went out earlier by itself.
        if (m_state == STATE.WAIT_REBORN) m_effectCtrl.__UpdateStateImmediately();
    }

    public void fire_death_event()
    {
        JsonTree ps = EventParameters();
        m_eventCtrl.FireEvent("die", ps);
        GlobalManager.instance.eventService.FireEvent("die", ps);
        if (Killer.IsAlive()) Killer.GetEventController()?.FireEvent("kill", ps);
        if (GlobalManager.instance.currentBattleState?.GetFormationController(sceneObject) is not { } side) return;
        // Walks a copy, as a listener may change the formation during the loop.
        foreach (SceneObject mate in side.ToArray())
            if (mate != sceneObject && !mate.IsNullOrDead()) mate.GetEventController()?.FireEvent("teamate_die", ps);
    }

    /// <summary>He gets up once: who else could help him keeps that for his next fall.</summary>
    public void request_reborn()
    {
        JsonTree ps = EventParameters();
        ps.SetBool(CombatEventTrigerEffect.OneAnswer, true);
        m_eventCtrl.FireEvent("request_reborn", ps);
    }

    private JsonTree EventParameters() => JsonTree.Create("gameObject", sceneObject, "killer", Killer);

    private void FadeOut()
    {
        m_effectCtrl.RemoveAllEffect();
        GridManager.instance.ClearStandPos(sceneObject);
        m_state = STATE.FADE_OUT;
        m_overTime = GetTime() + FadeTime;
        BattleNews.Vanished(sceneObject, FadeTime);
    }
}
