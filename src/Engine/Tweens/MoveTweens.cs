namespace Dravo.Engine;

/// <summary>All that walks or flies through a world. A new move takes over from the one that runs on the same object.</summary>
public sealed class MoveTweens
{
    private readonly List<MoveTween> _running = [];

    public MoveTween Move(SceneObject target, Vector3 to, float duration, Ease ease = Ease.OutExpo, string name = "", bool isManual = false) =>
        Move(target, [to], duration, ease, name, 0, isManual);

    public MoveTween Move(SceneObject target, ReadOnlySpan<Vector3> points, float duration, Ease ease, string name, float delay, bool isManual)
    {
        StopAll(target);
        MoveTween move = new MoveTween(target, points, duration, ease, name, delay, isManual);
        _running.Add(move);
        return move;
    }

    public void Stop(SceneObject target, string name)
    {
        foreach (MoveTween move in _running)
            if (move.Target == target && move.Name == name) move.IsOver = true;
    }

    public void StopAll(SceneObject target)
    {
        foreach (MoveTween move in _running)
            if (move.Target == target) move.IsOver = true;
    }

    public void Pause(SceneObject target) => SetPaused(target, true);

    public void Resume(SceneObject target) => SetPaused(target, false);

    /// <summary>Steps the moves that are driven by the frame, or those driven by hand.</summary>
    /// <param name="isHeld">Tells who stands still this time.</param>
    public void Advance(float seconds, bool manual, Predicate<SceneObject>? isHeld = null)
    {
        int count = _running.Count;
        for (int i = 0; i < count; i++)
        {
            MoveTween move = _running[i];
            if (move.IsManual != manual || (isHeld is not null && isHeld(move.Target))) continue;
            try
            {
                move.Advance(seconds);
            }
            catch (Exception e)
            {
                move.IsOver = true;
                Log.Exception(e, $"move {move.Name} of {move.Target}");
            }
        }
        if (count > 0) _running.RemoveAll(static move => move.IsOver);
    }

    private void SetPaused(SceneObject target, bool isPaused)
    {
        foreach (MoveTween move in _running)
            if (move.Target == target) move.IsPaused = isPaused;
    }
}
