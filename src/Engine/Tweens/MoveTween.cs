using System.Numerics;

namespace Dravo.Engine;

/// <summary>Carries an object to a point or through several, on a smooth curve that passes through each.</summary>
public sealed class MoveTween
{
    private readonly List<Vector3> _points = [];
    private float _delay;
    private float _duration;
    private float _passed;
    private bool _hasBegun;

    public SceneObject? Target { get; private set; }

    public string Name { get; private set; } = "";

    public Ease Ease { get; private set; }

    /// <summary>Turns the object along its way.</summary>
    public bool TurnsAlong { get; set; }

    public Action? Finished { get; set; }

    public bool IsPaused { get; internal set; }

    public bool IsOver { get; internal set; }

    /// <summary>Stepped by whoever runs the battle's clock, not by the frame.</summary>
    public bool IsManual { get; private set; }

    internal void Init(SceneObject target, ReadOnlySpan<Vector3> points, float duration, Ease ease, string name, float delay, bool isManual)
    {
        (Target, Name, Ease, IsManual) = (target, name, ease, isManual);
        (_duration, _delay, _passed) = (duration, delay, 0);
        (_hasBegun, IsPaused, IsOver, TurnsAlong, Finished) = (false, false, false, false, null);
        _points.Clear();
        foreach (Vector3 point in points) _points.Add(point);
    }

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
        if (!_hasBegun)
        {
            _hasBegun = true;
            // A single point is a way from where the object is when the move begins.
            if (_points.Count == 1) _points.Insert(0, Target.Position);
        }
        float t = _duration > 0 ? Math.Min(1, (_passed - _delay) / _duration) : 1;
        MoveTo(At(Easing.At(Ease, t)));
        if (t < 1) return;
        IsOver = true;
        Finished?.Invoke();
    }

    private void MoveTo(Vector3 next)
    {
        Vector3 way = next - Target!.Position;
        Target.Position = next;
        if (TurnsAlong && way.LengthSquared() > 1e-8f) Target.SetForward(Vector3.Normalize(way));
    }

    /// <summary>Catmull-Rom through the points; every stretch between two takes the same share of the time.</summary>
    private Vector3 At(float t)
    {
        int stretches = _points.Count - 1;
        if (stretches == 0) return _points[0];
        float along = t * stretches;
        int i = Math.Clamp((int)along, 0, stretches - 1);
        float u = along - i;
        Vector3 p1 = _points[i], p2 = _points[i + 1];
        if (stretches == 1) return Vector3.Lerp(p1, p2, u);
        Vector3 p0 = i > 0 ? _points[i - 1] : p1 * 2 - p2;
        Vector3 p3 = i + 2 < _points.Count ? _points[i + 2] : p2 * 2 - p1;
        return 0.5f * (2 * p1 + (p2 - p0) * u + (2 * p0 - 5 * p1 + 4 * p2 - p3) * (u * u) + (3 * p1 - p0 - 3 * p2 + p3) * (u * u * u));
    }
}
