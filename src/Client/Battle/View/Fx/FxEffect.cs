namespace Dravo.Client;

/// <summary>Something that runs under an id of its own.</summary>
public interface IEnergy
{
    string uid { get; }
    string fx_type { get; }
}

/// <summary>
/// One visual event of a battle: a burst on a fighter, a projectile, a beam. Its parameters lie over its row of the table
/// "fx". Objects are used again, so each kind sets everything in <see cref="Init"/>.
/// </summary>
public abstract partial class FxEffect : XFreezableBehaviour, IEnergy, IDisposable
{
    public enum STATE { NONE = 0, INITED = 1, DISPOSED = 2 }

    protected const string HitPoint = "Attach_HitPoint";

    protected SceneObject? m_sender;
    protected string m_belongSkillID = "";
    protected FxRecord m_prop = JsonTree.Empty;
    protected float m_overTime;

    /// <summary>What is seen of it; none while nobody draws the world.</summary>
    protected SceneObject? m_fx;

    private string m_uid = "";
    private int m_firstStep;

    public STATE State { get; private set; }

    /// <summary>Made when somebody asks: most effects of a fight are over before that.</summary>
    public string uid => m_uid.Length > 0 ? m_uid : m_uid = LocalUIDGenerator.NextUID();

    /// <summary>Seconds; 0 for one that stays until it is removed. A new value moves no end that is set already.</summary>
    public float keep_time { get; set; }

    public string fx_type => m_prop.Type;

    public string fx_id => m_prop.Id;

    public string res_path => m_prop.ResPath;

    public float destroy_delay => m_prop.DestroyDelay;

    public SceneObject? fxObject => m_fx;

    public bool isHitFx => m_prop.SrcBone == HitPoint;

    public bool isScreenShakeFx => fx_type == "screen_shake";

    /// <summary>
    /// The step in which it was made is not its own yet. Without this it would matter whether the object is new or was
    /// freed in the same step and still stands in the loop's list.
    /// </summary>
    protected bool IsFirstStep => BattleTime.instance?.frameCount == m_firstStep;

    /// <summary>Starts the effect, which owns the parameters from now on.</summary>
    public virtual void Init(FxRecord ps)
    {
        State = STATE.INITED;
        TimeInit(true);
        m_firstStep = BattleTime.instance?.frameCount ?? 0;
        m_prop = ps;
        m_uid = ps.Uid;
        keep_time = ps.KeepTime;
        m_overTime = GetTime() + keep_time;
        m_sender = ps.Sender;
        m_belongSkillID = ps.BelongSkillId;
        m_fx = null;
        if (GlobalManager.instance.currentBattleState is not null) ListenToFreeze();
        StartSound(ps.Sound);
    }

    public bool IsSelfDestroy() => keep_time != 0;

    private static IEnumerator EndIn(float seconds, string uid)
    {
        yield return new WaitSeconds(seconds);
        FxBuilder.DestroyFxEffect(uid);
    }

    /// <summary>Whether that is its uid; the question makes none.</summary>
    internal bool IsNamed(string uid) => m_uid == uid;

    public override void OnLogicFrameUpdate()
    {
        if (!m_paused && IsSelfDestroy() && GetTime() > m_overTime) OnPlayOver();
    }

    public override void CheckFreeze(XEvent e)
    {
        if (CombatFreezeManager.IsShouldBeFreeze(m_sender, m_belongSkillID)) Pause();
        else Resume();
    }

    public override void Pause()
    {
        if (m_paused) return;
        base.Pause();
        AwakeAllParticleSystems(Object, false);
        PauseSound();
    }

    public override void Resume()
    {
        if (!m_paused) return;
        base.Resume();
        AwakeAllParticleSystems(Object, true);
        ResumeSound();
    }

    /// <summary>The battle and its clock have ended: from now on the effect lives by the game's.</summary>
    public void PlayOut()
    {
        StopListeningToFreeze();
        Resume();
        if (IsSelfDestroy()) FxBuilder.instance.StartRoutine(EndIn(MathF.Max(0, m_overTime - GetTime()), uid));
    }

    /// <summary>Ends the effect: what is in the air burns out, and the object goes back to its pool.</summary>
    public virtual void OnPlayOver()
    {
        if (State == STATE.DISPOSED) return;
        try
        {
            FxBuilder.DestroyFxEffect(this);
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    /// <summary>Lets go of everything it holds.</summary>
    public virtual void Dispose()
    {
        StopListeningToFreeze();
        LeaveSound();
        if (AttackMgr.IsThere) Flights.instance.Parameters.GiveBack(m_prop);
        m_prop = JsonTree.Empty;
        m_sender = null;
        State = STATE.DISPOSED;
        GC.SuppressFinalize(this);
    }

    protected override void OnDestroyed()
    {
        if (!GlobalManager.isQuitting && State == STATE.INITED) Dispose();
    }

    /// <summary>What has no such points, like a grave, is its own.</summary>
    protected static SceneObject AttachPointOf(SceneObject on, string name) => on.GetAnimationController()?.CheckFindAttach(name) ?? on;
}
