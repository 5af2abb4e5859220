namespace Dravo.Engine;

/// <summary>All running moves of a world. A new move takes over from the one that runs on the same object.</summary>
public sealed class MoveTweens : RunningTweens<MoveTween>
{
    public MoveTween Move(SceneObject target, Vector3 to, float duration, Ease ease = Ease.OutExpo, string name = "", bool isManual = false) =>
        Move(target, [to], duration, ease, name, 0, isManual);

    public MoveTween Move(SceneObject target, ReadOnlySpan<Vector3> points, float duration, Ease ease, string name, float delay, bool isManual)
    {
        StopAll(target);
        return Add(new MoveTween(target, points, duration, ease, name, delay, isManual));
    }
}
