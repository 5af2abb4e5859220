namespace Dravo.Client;

/// <summary>
/// The picture of something that is on its way. It follows the flight and decides nothing. One that a replay or a preview asks
/// for has a flight of its own, which nobody waits for.
/// </summary>
public abstract class FlightFxEffect : FxEffect
{
    /// <summary>From here on it stays with whom it reaches, who may be on the move.</summary>
    private const float There = 0.05f;

    private Flight? m_flight;
    private bool m_isOwn;

    /// <summary>From the flight to where it is drawn: out of the hand that one sees, and into the chest that one sees.</summary>
    private Vector3 m_aside;
    private Vector3 m_last;

    /// <summary>Set before it begins, when it shows a flight of the battle.</summary>
    internal Flight? Followed { get; set; }

    protected bool HasArrived { get; private set; }

    public override void Init(FxRecord ps)
    {
        base.Init(ps);
        HasArrived = false;
        m_isOwn = Followed is null;
        m_flight = Followed ?? Flights.instance.SetOut(ps);
        Followed = null;
        if (m_flight is null or { IsOver: true })
        {
            OnPlayOver();
            return;
        }
        (m_aside, m_last) = (Vector3.Zero, m_flight.Position);
        if (ps.SrcObject is { IsDestroyed: false } src)
        {
            SceneObject muzzle = AttachPointOf(src, ps.Muzzle);
            Object.SyncTransform(muzzle);
            m_aside = SeenPlace.OfPoint(muzzle) - muzzle.Position;
        }
        else if (ps.OverObject.IsAlive())
        {
            m_aside = SeenPlace.Aside(ps.OverObject);
        }
        else if (m_sender.IsAlive() && m_sender.Position == m_flight.Position)
        {
            m_aside = SeenPlace.OfPoint(AttachPointOf(m_sender, ps.Muzzle)) - m_flight.Position; // it sets out from his place, and is seen to leave his hand
        }
        Object.Position = m_flight.Position + m_aside;
        ShowTemplate(isFlying: true);
        LaterInit(ps);
    }

    /// <summary>Late, when all that flies has moved.</summary>
    public override void OnLateRenderFrameUpdate()
    {
        if (m_flight is null) return;
        Follow(m_flight);
        if (!m_flight.IsOver) return;
        if (m_fx.IsAlive()) m_fx.Position = Object.Position; // between two steps it lags behind, and would burst before his chest
        Flight arrived = m_flight;
        // From the next step on it may be another flight.
        (m_flight, HasArrived) = (null, true);
        OnArrived(arrived);
    }

    /// <summary>Its flight says when it is over.</summary>
    public override void OnLogicFrameUpdate() { }

    public override void Pause()
    {
        base.Pause();
        if (m_isOwn) m_flight?.Pause();
    }

    public override void Resume()
    {
        base.Resume();
        if (m_isOwn) m_flight?.Resume();
    }

    public override void Dispose()
    {
        if (m_isOwn) m_flight?.Cancel();
        m_flight = null;
        base.Dispose();
    }

    protected virtual void Follow(Flight flight)
    {
        if (flight is Projectile shot && AsideAtGoal(shot) is { } aside)
        {
            float way = Vector3.Distance(m_last, flight.Position), rest = Vector3.Distance(flight.Position, shot.Goal);
            m_aside = Vector3.Lerp(m_aside, aside, rest < There ? 1 : way / (way + rest));
        }
        m_last = flight.Position;
        Object.Position = flight.Position + m_aside;
        if (flight.Heading.LengthSquared() > 1e-8f) Object.SetForward(Vector3.Normalize(flight.Heading));
    }

    protected virtual void OnArrived(Flight flight) => OnPlayOver();

    /// <summary>From where it ends to whom one sees there, who may just strike somebody else.</summary>
    private Vector3? AsideAtGoal(Projectile shot)
    {
        if (shot.TargetBone is { IsDestroyed: false } chest) return SeenPlace.OfPoint(chest) - shot.Goal;
        return m_prop.OverObject is { IsDestroyed: false } victim ? (SeenPlace.Of(victim) - victim.Position) with { Y = 0 } : null;
    }
}
