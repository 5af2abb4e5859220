/*
 * Covers a fighter's states outside the fight itself: death, rebirth, victory, the end of battle,
 * sleep and banishment. Each Start makes its changes at once, and the timed states note an end
 * time that OnSmartUpdate compares with GetTime. Death asks for a rebirth before it fades, rebirth
 * and banishment lead to Alert, and victory leads to CombatOver. Sleep and banishment rely on End
 * to switch back on what Start switched off.
 */
namespace Dravo.Client;

/// <summary>Falls, tells who it concerns, waits a moment for a rebirth, fades, leaves a grave and is gone.</summary>
public sealed class XDeathState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private new enum STATE { DEATH = 0, WAIT_REBORN = 1, FADE_OUT = 2, DESTROY = 3 }

    private const float RebornWait = 0.5f;
    private const float FadeTime = 2;

    /// <summary>
    /// Moves only forward, from DEATH to DESTROY; Start sets it back for a new fall.
    /// </summary>
    private STATE m_state;
    private float m_overTime;

    public override bool IsTrackable => false;

    public override bool IsCanUseActivateSkill => false;

    private SceneObject? Killer => Ps.GetObject("killer") as SceneObject;

    /// <summary>
    /// Even "Happy" and "CombatOver" are refused, so the end of the battle doesn't lift the dead.
    /// </summary>
    public override bool CanTransferTo(string new_state, JsonTree ps) => new_state is "Relive" or "Reborn";

    public override void Start(JsonTree? cfg)
    {
        CombatStatMgr.instance.PushDeath(m_propCtrl.GetString("uid"));
        base.Start(cfg);
        m_state = STATE.DEATH;
        m_propCtrl.SetInt("rage", 0, true);
        m_propCtrl.SetBool("show_blood_bar", false, true);
        m_propCtrl.SetInt("hp", 0, true);
        PlayWithSound("Death", false, m_propCtrl.GetString("res_path") + "_s_death");
        // The first of three waits: a clip of 1 puts the request at 1, the fade at 1.5 and the
        // destruction at 3.5, each on the first update after that time.
        m_overTime = GetTime() + m_animCtrl.GetAnimationLength("Death");
        fire_death_event();
    }

    public override void OnSmartUpdate()
    {
        if (m_state == STATE.DESTROY || GetTime() <= m_overTime) return;
        switch (m_state)
        {
            case STATE.DEATH:
                // Set before the request goes out, so that nothing here overwrites the state after
                // a listener has acted.
                m_state = STATE.WAIT_REBORN;
                m_overTime = GetTime() + RebornWait;
                request_reborn();
                break;
            case STATE.WAIT_REBORN:
                FadeOut();
                break;
            case STATE.FADE_OUT:
                // DESTROY makes later updates return at once, so grave and destruction come only
                // once.
                m_state = STATE.DESTROY;
                if (!m_propCtrl.GetBool("is_not_create_corpse")) GlobalManager.instance.currentBattleState?.CreateCorpse(sceneObject.Position);
                ObjectBuilder.instance.DestroyXObject(sceneObject);
                break;
        }
    }

    /// <summary>
    /// Tells the dead fighter's own listeners first, then the battle's, then a living killer's and
    /// last the living mates'. All get the same parameter object, so what one listener writes into
    /// it the next one sees.
    /// </summary>
    public void fire_death_event()
    {
        JsonTree ps = EventParameters();
        m_eventCtrl.FireEvent("die", ps);
        GlobalManager.instance.battleEventService.FireEvent("die", ps);
        if (Killer.IsAlive()) Killer.GetEventController()?.FireEvent("kill", ps);
        if (GlobalManager.instance.currentBattleState?.GetFormationController(sceneObject) is not { } side) return;
        // The copy keeps the loop whole if a listener takes someone out of the formation.
        foreach (SceneObject mate in side.ToArray())
            if (mate != sceneObject && !mate.IsNullOrDead()) mate.GetEventController()?.FireEvent("teamate_die", ps);
    }

    public void request_reborn() => m_eventCtrl.FireEvent("request_reborn", EventParameters());

    private JsonTree EventParameters() => JsonTree.Create("gameObject", sceneObject, "killer", Killer);

    private void FadeOut()
    {
        // From here the grid place is given up, though the fighter itself exists until FadeTime
        // has passed.
        m_effectCtrl.RemoveAllEffect();
        m_avatarCtrl.RemoveAllFX();
        GridManager.instance.ClearStandPos(sceneObject);
        m_state = STATE.FADE_OUT;
        m_overTime = GetTime() + FadeTime;
        m_avatarCtrl.FadeOut(FadeTime);
        GlobalManager.instance.playbackRecorder.RecordHeroDeath(sceneObject, false);
    }
}

/// <summary>A dead fighter rises again with a share of its HP.</summary>
public sealed class XRebornState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private float m_timeOver;

    /// <summary>
    /// The HP is a share of the maximum, worked out after the props are refreshed: 0.3 of 1000
    /// gives 300. MathF.Round takes a half to the even neighbour, so 2.5 becomes 2.
    /// </summary>
    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        Play("Reborn");
        // It may have begun to fade.
        m_avatarCtrl.SetVisible(true);
        m_timeOver = GetTime() + m_animCtrl.GetAnimationLength("Reborn");
        // Effects that ended on the dead have not counted yet.
        m_combatCtrl.UpdateCombatProps(XEvent.Empty);
        // Now, not when it is up: with 0 HP the next scratch would kill it again on the way.
        m_propCtrl.SetInt("hp", (int)MathF.Round(XEffect.GetAddValue(Ps) * m_combatCtrl.GetMaxHP()), true);
    }

    public override void OnSmartUpdate()
    {
        // Until the clip is over the fighter stays in this state; the news of the rebirth goes out
        // only after the change to Alert.
        if (GetTime() <= m_timeOver) return;
        m_behaviorCtrl.Alert();
        BattleView.instance.Tell(BattleNews.Reborn, sceneObject, null);
    }
}

/// <summary>A winner's joy.</summary>
public sealed class XHappyState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    /// <summary>
    /// In order of preference; the first clip that the animator has is played.
    /// </summary>
    private static readonly string[] s_clips = ["Win", "Jump", "Attack2"];

    private float m_overTime;

    public override bool IsTrackable => false;

    public override bool IsCanUseActivateSkill => false;

    public override void Start(JsonTree? cfg)
    {
        m_effectCtrl.RemoveAllEffect();
        m_avatarCtrl.HiddenCombatBloodBar();
        base.Start(cfg);
        MoveController.SetForward(sceneObject, GlobalManager.GetCampAttackDirection(sceneObject));
        if (Array.Find(s_clips, m_animCtrl.HaveState) is not { } clip)
        {
            // Without a clip there is nothing to wait for, and m_overTime would still hold an old
            // value.
            OnHiddenComplete();
            return;
        }
        m_overTime = GetTime() + m_animCtrl.GetAnimationLength(clip);
        PlayWithSound(clip, true, OwnSound(clip));
    }

    public override void OnSmartUpdate()
    {
        if (GetTime() > m_overTime) OnHiddenComplete();
    }

    public void OnHiddenComplete() => m_behaviorCtrl.GotoState("CombatOver", null);
}

/// <summary>Stands idle after the battle.</summary>
public sealed class XCombatOverState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public override bool IsTrackable => false;

    public override bool IsCanUseActivateSkill => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        Play("Idle");
        // Victory has done this already, but a fighter can come here without it, for instance
        // straight from sleep.
        m_effectCtrl.RemoveAllEffect();
        m_avatarCtrl.HiddenCombatBloodBar();
    }
}

/// <summary>Does nothing until an enemy comes near.</summary>
public sealed class XSleepState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private SceneObject? m_alerter;

    public override bool IsTrackable => false;

    public override bool IsCanUseActivateSkill => false;

    /// <summary>
    /// "Death" is not among them, so a sleeper must first be woken to Alert before it can fall.
    /// </summary>
    public override bool CanTransferTo(string new_state, JsonTree ps) => new_state is "Alert" or "Happy" or "CombatOver";

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_alerter = ObjectBuilder.CreateSleepAlerter(sceneObject);
        SetAwake(false);
    }

    public override void End()
    {
        base.End();
        // The alerter may have gone before its sleeper, hence the check.
        if (m_alerter.IsAlive()) m_alerter.Destroy();
        m_alerter = null;
        SetAwake(true);
    }

    /// <summary>
    /// Reaches the XBattleSmartBehaviour components alone; others on the fighter run on during its
    /// sleep.
    /// </summary>
    private void SetAwake(bool on)
    {
        foreach (XBattleSmartBehaviour behaviour in sceneObject.GetComponents<XBattleSmartBehaviour>()) behaviour.Enabled = on;
    }
}

/// <summary>Off the field for a while.</summary>
public sealed class XBanishState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private float m_overTime;

    public override bool IsTrackable => false;

    public override bool IsCanUseActivateSkill => false;

    public override bool IsCanPauseAnimation => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        // Banished at 20 with a keep time of 3, the fighter goes to Alert on the first update
        // after 23.
        m_overTime = GetTime() + Ps.GetFloat("keep_time");
        m_avatarCtrl.SetVisible(false);
        GridManager.instance.ClearStandPos(sceneObject);
    }

    public override void OnSmartUpdate()
    {
        if (GetTime() > m_overTime) m_behaviorCtrl.Alert();
    }

    public override void End()
    {
        base.End();
        m_avatarCtrl.SetVisible(true);
    }
}
