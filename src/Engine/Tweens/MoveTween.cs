namespace Dravo.Engine;

/// <summary>Carries an object to a point or through several, on a smooth curve that passes through each. It ends with the object.</summary>
public sealed class MoveTween
{
    private readonly List<Vector3> _points;
    private readonly float _delay;
    private readonly float _duration;
    private readonly Ease _ease;
    private float _passed;
    private bool _hasBegun;

    internal MoveTween(SceneObject target, ReadOnlySpan<Vector3> points, float duration, Ease ease, string name, float delay, bool isManual)
    {
        (Target, Name, IsManual) = (target, name, isManual);
        (_points, _delay, _duration, _ease) = ([.. points], delay, duration, ease);
    }

    public SceneObject Target { get; }

    public string Name { get; }

    /// <summary>Stepped by whoever runs the battle's clock, not by the frame.</summary>
    public bool IsManual { get; }

    /// <summary>Turns the object along its way.</summary>
    public bool TurnsAlong { get; set; }

    /// <summary>Called once, at the end; never when the move was stopped.</summary>
    public Action? Finished { get; set; }

    public bool IsPaused { get; internal set; }

    public bool IsOver { get; internal set; }

    internal void Advance(float seconds)
    {
        if (IsPaused || IsOver) return;
        if (!Target.IsAlive())
        {
            IsOver = true;
            return;
        }
        _passed += seconds;
        if (_passed < _delay) return;
        if (!_hasBegun) Begin();
        float t = _duration > 0 ? Math.Min(1, (_passed - _delay) / _duration) : 1;
        Show(t < 1 ? Easing.At(_ease, t) : 1);
        if (t < 1 || IsOver) return;
        IsOver = true;
        Finished?.Invoke();
    }

    /// <summary>A single point is a way from where the object is when the move begins.</summary>
    private void Begin()
    {
        _hasBegun = true;
        if (_points.Count == 1) _points.Insert(0, Target.Position);
    }

    private void Show(float t)
    {
        Vector3 next = At(t);
        Vector3 way = next - Target.Position;
        Target.Position = next;
        if (TurnsAlong && way.LengthSquared() > 1e-8f) Target.SetForward(Vector3.Normalize(way));
    }

    /// <summary>Catmull-Rom through the points; every stretch between two takes the same share of the time.</summary>
    private Vector3 At(float t)
    {
        int stretches = _points.Count - 1;
        float along = t * stretches;
        int i = Math.Clamp((int)along, 0, stretches - 1);
        float u = along - i;
        Vector3 p1 = _points[i], p2 = _points[i + 1];
        if (stretches == 1) return Steady.Lerp(p1, p2, u);
        Vector3 p0 = i > 0 ? _points[i - 1] : p1 * 2 - p2;
        Vector3 p3 = i + 2 < _points.Count ? _points[i + 2] : p2 * 2 - p1;
        return 0.5f * (2 * p1 + (p2 - p0) * u + (2 * p0 - 5 * p1 + 4 * p2 - p3) * (u * u) + (3 * p1 - p0 - 3 * p2 + p3) * (u * u * u));
    }
}
