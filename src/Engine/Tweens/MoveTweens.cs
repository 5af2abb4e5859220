using System.Numerics;

namespace Dravo.Engine;

/// <summary>
/// All running moves of a world. A new move takes over from the one that runs on the same object; a stopped one calls nothing.
/// </summary>
public sealed class MoveTweens
{
    private readonly List<MoveTween> _running = [];
    private readonly Stack<MoveTween> _free = new();

    public int Count => _running.Count;

    public MoveTween Move(SceneObject target, Vector3 to, float duration, Ease ease = Ease.OutExpo, string name = "", bool isManual = false) =>
        Move(target, [to], duration, ease, name, 0, isManual);

    public MoveTween Move(SceneObject target, ReadOnlySpan<Vector3> points, float duration, Ease ease, string name, float delay, bool isManual)
    {
        foreach (MoveTween running in _running)
            if (running.Target == target) running.IsOver = true;
        if (!_free.TryPop(out MoveTween? tween)) tween = new MoveTween();
        tween.Init(target, points, duration, ease, name, delay, isManual);
        _running.Add(tween);
        return tween;
    }

    public void Stop(SceneObject target, string name)
    {
        foreach (MoveTween tween in _running)
            if (tween.Target == target && tween.Name == name) tween.IsOver = true;
    }

    public void StopAll(SceneObject target)
    {
        foreach (MoveTween tween in _running)
            if (tween.Target == target) tween.IsOver = true;
    }

    public void Pause(SceneObject target) => SetPaused(target, true);

    public void Resume(SceneObject target) => SetPaused(target, false);

    /// <summary>Steps the moves that are driven by the frame, or those driven by hand.</summary>
    public void Advance(float seconds, bool manual)
    {
        int count = _running.Count;
        for (int i = 0; i < count; i++)
            if (_running[i].IsManual == manual) Guard.Run((Tween: _running[i], Seconds: seconds), static s => s.Tween.Advance(s.Seconds));
        for (int i = _running.Count - 1; i >= 0; i--)
        {
            if (!_running[i].IsOver) continue;
            _free.Push(_running[i]);
            _running.RemoveAt(i);
        }
    }

    private void SetPaused(SceneObject target, bool isPaused)
    {
        foreach (MoveTween tween in _running)
            if (tween.Target == target) tween.IsPaused = isPaused;
    }
}
