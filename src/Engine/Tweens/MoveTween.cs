namespace Dravo.Engine;

/// <summary>Carries an object to a point or through several, on a smooth curve that passes through each.</summary>
public sealed class MoveTween : Tween
{
    private readonly List<Vector3> _points;

    internal MoveTween(SceneObject target, ReadOnlySpan<Vector3> points, float duration, Ease ease, string name, float delay, bool isManual)
        : base(target, name, delay, duration, ease, isManual)
    {
        _points = [.. points];
    }

    /// <summary>Turns the object along its way.</summary>
    public bool TurnsAlong { get; set; }

    private protected override void OnBegin()
    {
        // A single point is a way from where the object is when the move begins.
        if (_points.Count == 1) _points.Insert(0, Target.Position);
    }

    private protected override void Show(float t)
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
