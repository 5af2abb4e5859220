using Dravo.Engine.Effects;
using Dravo.Engine.Figures;

namespace Dravo.Engine;

/// <summary>
/// An effect on a scene object. On a figure it belongs to the whole body; on an object that flies it is the thing that
/// flies, and its impact follows where it is stopped; with a <see cref="LineRenderer"/> it runs between the line's ends.
/// </summary>
public sealed class ParticleSystem : Renderer
{
    /// <summary>Share of the flight that is drawn while the object itself does the flying.</summary>
    private const float InFlight = 0.97f;

    private const float HumanHeight = 2;

    /// <summary>Seconds of its way that a flying effect draws as its trail.</summary>
    private const float TrailSeconds = 0.22f;

    /// <summary>What goes on and on counts its seconds anew then: after days the step of one picture would be too small to add up.</summary>
    private const float LongestCount = 3600;

    private string _effect = "";
    private EffectDescription? _description;

    /// <summary>The effect as it is drawn.</summary>
    private RunningEffect? _drawn;

    /// <summary>The same for a flight whose way the object itself makes.</summary>
    private RunningEffect? _carried;
    private Vector3 _behind;

    /// <summary>Name of the effect.</summary>
    [Layout]
    public string Effect
    {
        get => _effect;
        set => (_effect, _description, _drawn, _carried) = (value, null, null, null);
    }

    [Layout] public bool PlaysAtOnce { get; set; } = true;

    public EffectDescription Description => _description ??= EffectLibrary.Shared.Find(_effect);

    /// <summary>Seconds since the effect began.</summary>
    public float Time { get; private set; }

    public bool IsPlaying { get; private set; }

    public bool IsPaused { get; private set; }

    /// <summary>The object moves and carries the effect along.</summary>
    public bool IsFlying => Description.FlightLength > 0 && Owner is null && Object.GetComponent<LineRenderer>() is null;

    /// <summary>The figure that the effect sits on.</summary>
    public Model? Owner => Object.GetComponentInParent<Model>();

    public override Bounds Bounds => new(Object.Position, new Vector3(2));

    public void Play()
    {
        if (!IsPaused) Restart();
        (IsPlaying, IsPaused) = (true, false);
    }

    public void Pause() => IsPaused = IsPlaying;

    /// <summary>Ends the effect; what is in the air burns out.</summary>
    public void Stop()
    {
        if (!IsPlaying) return;
        IsPlaying = IsPaused = false;
        if (!World.Current.Visuals.AreDrawn || IsOver) return;
        bool lands = IsFlying;
        World.Current.Visuals.Embers.Add(new RunningEffect(Description, FindPlace())
        {
            Time = lands ? Description.FlightLength : Time,
            FadesAway = !lands && Description.Repeats,
        });
    }

    /// <summary>Takes away at once what is in the air.</summary>
    public void Clear() => Restart();

    /// <summary>Moves the effect on by hand.</summary>
    public void Simulate(float seconds) => Time += seconds;

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (PlaysAtOnce) Play();
    }

    protected internal override void OnDisabled()
    {
        Stop();
        base.OnDisabled();
    }

    protected internal override void OnFrame()
    {
        if (!IsPlaying || IsPaused) return;
        float seconds = World.Current.Clock.DeltaTime;
        Time += seconds;
        if (Time > LongestCount && Description.Repeats) Time = Time % Description.Length + Description.Length;
        _behind = Vector3.Lerp(_behind, Object.Position, Math.Min(1, seconds / TrailSeconds));
    }

    internal bool IsOver => !Description.Repeats && !IsFlying && Time >= Description.Length;

    protected internal override void Draw(in EffectView view, EffectFrame frame)
    {
        if (!IsPlaying || IsOver) return;
        if (IsFlying) AtThisMoment(_carried ??= new RunningEffect(Description with { Arch = 0 }, default)).DrawFlight(InFlight, view, frame);
        else AtThisMoment(_drawn ??= new RunningEffect(Description, default)).Draw(view, frame);
    }

    internal FigureLook FindFigureLook()
    {
        if (!IsPlaying || IsOver || !Description.ChangesFigure) return default;
        _drawn ??= new RunningEffect(Description, default);
        _drawn.Time = Time;
        return _drawn.FindFigureLook();
    }

    private RunningEffect AtThisMoment(RunningEffect effect)
    {
        (effect.Place, effect.Time) = (FindPlace(), Time);
        return effect;
    }

    private void Restart() => (Time, _behind) = (0, Object.Position);

    /// <summary>The ends of the effect in the space of descriptions.</summary>
    private EffectPlace FindPlace()
    {
        Vector3 here = Handedness.Flip(Object.Position);
        if (Object.GetComponent<LineRenderer>() is { } line)
        {
            Vector3 start = Handedness.Flip(line.From), end = Handedness.Flip(line.To);
            return new EffectPlace(start, OnGround(start), end, OnGround(end));
        }
        string? held = null;
        if (Owner is { } owner && (held = FindHeldPoint(owner)) is null)
        {
            float size = FindSize(owner);
            Vector3 feet = Handedness.Flip(owner.Object.Position + owner.DrawnAside);
            Vector3 chest = feet + (owner.FindOnBody(AttachPoint.HitPoint) - feet) / size;
            Vector3 ahead = Handedness.Flip(owner.Object.Forward) * 2;
            return new EffectPlace(chest + ahead, feet + ahead, chest, feet) { Size = size };
        }
        if (held is not null) here = Owner!.FindOnBody(held);
        if (IsFlying)
        {
            Vector3 behind = Handedness.Flip(_behind);
            return new EffectPlace(behind, OnGround(behind), here, OnGround(here));
        }
        // What lies on the ground has its middle at the height of a chest.
        Vector3 ground = OnGround(here);
        return here.Y - ground.Y < 0.5f ? new EffectPlace(here, here, here + Vector3.UnitY, here) : new EffectPlace(here, ground, here, ground);
    }

    /// <summary>Against a human. What stays on a body has its size; what bursts on it is only a little larger on a giant.</summary>
    private float FindSize(Model owner)
    {
        float height = owner.Shape.RestPoints[AttachPoint.Top].Y * owner.Object.WorldScale.Y;
        float size = Math.Clamp(height / HumanHeight, 0.7f, 1.7f);
        return Description.Repeats ? size : 1 + (size - 1) * 0.4f;
    }

    /// <summary>Hands and weapons are places of their own; all other attach points stand for the whole body.</summary>
    private string? FindHeldPoint(Model owner)
    {
        for (SceneObject? at = Object; at is not null && at != owner.Object; at = at.Parent)
            if (at.Name is AttachPoint.MainHand or AttachPoint.SecondHand or AttachPoint.WeaponTip or AttachPoint.Weapon1 or AttachPoint.Weapon2)
                return at.Name;
        return null;
    }

    private static Vector3 OnGround(Vector3 place) =>
        place with { Y = World.Current.Visuals.Scenery?.Terrain.HeightAt(place.X, place.Z) ?? 0 };
}
