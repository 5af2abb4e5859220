using System.Runtime.CompilerServices;

namespace Dravo.Client;

/// <summary>
/// Something on its way through a battle. It knows where it is, whom it hits and when it is over; pictures only follow it. It
/// reads its parameters, which lie over its row of the table "fx", when it sets out, and keeps none of them.
/// </summary>
public abstract class Flight : XPauseable
{
    protected const string HitPoint = "Attach_HitPoint";

    private static readonly Stack<Report> s_reports = new();

    private CsCallbackFunc? m_onHit;
    private CsCallbackFunc? m_onOver;
    private object? m_userdata;
    private string m_id = "";
    private string m_skill = "";
    private string m_hitFx = "";
    private int m_firstStep;

    public Vector3 Position { get; protected set; }

    /// <summary>Which way it looks; of any length.</summary>
    public Vector3 Heading { get; protected set; }

    public bool IsOver { get; private set; }

    /// <summary>Somebody may cancel it, perhaps when it has long been over, so that it can't be used again.</summary>
    public bool IsKept { get; set; }

    protected SceneObject? Sender { get; private set; }

    /// <summary>Sets out. One that can't says why, and is over.</summary>
    internal void Begin(FxRecord ps)
    {
        Init();
        (IsOver, IsKept) = (false, false);
        m_firstStep = BattleTime.instance?.frameCount ?? 0;
        (m_id, m_skill, m_hitFx) = (ps.FxId, ps.BelongSkillId, ps.HitFx);
        (m_onHit, m_onOver, m_userdata) = (ps.OnHit, ps.OnOver, ps.Userdata);
        Sender = ps.Sender;
        try
        {
            SetOut(ps);
        }
        catch (Exception e)
        {
            Fail(e);
        }
    }

    /// <summary>The step in which it was made is not its own yet.</summary>
    internal void Step(bool isLogicStep)
    {
        if (IsOver || IsPause() || BattleTime.instance!.frameCount == m_firstStep) return;
        try
        {
            Move();
            if (isLogicStep && !IsOver) Look();
        }
        catch (Exception e)
        {
            Fail(e);
        }
    }

    /// <summary>Arcs go on when all fighters have moved, those thrown by others included.</summary>
    internal void StepArc()
    {
        if (IsOver || IsPause()) return;
        try
        {
            MoveInArc();
        }
        catch (Exception e)
        {
            Fail(e);
        }
    }

    internal void CheckFreeze()
    {
        if (CombatFreezeManager.IsShouldBeFreeze(Sender, m_skill)) Pause();
        else Resume();
    }

    /// <summary>Nobody hears of its end.</summary>
    public void Cancel() => IsOver = true;

    /// <summary>Lets go of everything it holds.</summary>
    internal virtual void Release()
    {
        (m_onHit, m_onOver, m_userdata, Sender) = (null, null, null, null);
    }

    protected abstract void SetOut(FxRecord ps);

    protected abstract void Move();

    protected virtual void MoveInArc() { }

    /// <summary>Looks whom it has reached. Arrivals count on every third step.</summary>
    protected abstract void Look();

    protected void End()
    {
        if (IsOver) return;
        IsOver = true;
        Tell(m_onOver, "on_over", null);
    }

    protected void Hit(SceneObject? target) => Tell(m_onHit, "on_hit", target);

    /// <summary>The effect that follows where this one hits: on whom it hit, or on the ground. A replay has it in its own record.</summary>
    protected void ShowHit(SceneObject? on, string bone)
    {
        if (m_hitFx.Length > 0 && !GlobalManager.instance.isPlayback) BattleNews.Landed(m_hitFx, Sender, Position, on, bone);
    }

    /// <summary>What has no such points, like a grave, is its own.</summary>
    protected static SceneObject AttachPointOf(SceneObject on, string name) => on.GetAnimationController()?.CheckFindAttach(name) ?? on;

    /// <summary>Whoever waits for its end waits no longer.</summary>
    private void Fail(Exception e)
    {
        Log.Exception(e);
        Guard.Run(this, static flight => flight.End());
    }

    private void Tell(CsCallbackFunc? listener, string name, SceneObject? target)
    {
        if (listener is null) return;
        if (!s_reports.TryPop(out Report? report)) report = new Report();
        listener(report.Write(name, m_userdata, target, Position));
        report.Event.ps.ClearValues();
        s_reports.Push(report);
    }

    /// <summary>An event that is used again. It holds for the time of the call, in which others may be told.</summary>
    private sealed class Report
    {
        private readonly object m_place = Vector3.Zero;

        public XEvent Event { get; } = new();

        public XEvent Write(string name, object? userdata, SceneObject? target, Vector3 place)
        {
            Event.eventName = name;
            Event.ps.SetObject("userdata", userdata);
            Event.ps.SetObject("target", target);
            Unsafe.Unbox<Vector3>(m_place) = place;
            Event.ps.SetObject("pos", m_place);
            return Event;
        }
    }
}
