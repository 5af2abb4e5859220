/*
 * Keeps the running tweens of one kind and steps them, either those driven by the frame or those
 * driven by hand. Stopping and pausing only set marks on the tweens; Advance takes the finished
 * ones off the list once its loop is through, so indexes hold while tweens are being stepped.
 */
namespace Dravo.Engine;

/// <summary>All running tweens of one kind in a world.</summary>
public abstract class RunningTweens<T> where T : Tween
{
    private readonly List<T> _running = [];

    public void Stop(SceneObject target, string name)
    {
        foreach (T tween in _running)
            if (tween.Target == target && tween.Name == name) tween.IsOver = true;
    }

    public void StopAll(SceneObject target)
    {
        foreach (T tween in _running)
            if (tween.Target == target) tween.IsOver = true;
    }

    public void Pause(SceneObject target) => SetPaused(target, true);

    public void Resume(SceneObject target) => SetPaused(target, false);

    /// <summary>Steps the tweens that are driven by the frame, or those driven by hand.</summary>
    /// <param name="isHeld">Tells whose tweens stand still this time.</param>
    public void Advance(float seconds, bool manual, Predicate<SceneObject>? isHeld = null)
    {
        // A tween added during a step lies beyond this count and gets its first step in the next
        // Advance.
        int count = _running.Count;
        for (int i = 0; i < count; i++)
        {
            T tween = _running[i];
            if (tween.IsManual != manual || (isHeld is not null && isHeld(tween.Target))) continue;
            try
            {
                tween.Advance(seconds);
            }
            catch (Exception e)
            {
                // A tween that throws is ended, so it cannot fail again each time, and the others
                // still get their step.
                tween.IsOver = true;
                Log.Exception(e, $"tween {tween.Name} of {tween.Target}");
            }
        }
        // Clears stopped tweens of both drives, also those held or skipped above.
        if (count > 0) _running.RemoveAll(static t => t.IsOver);
    }

    /// <summary>
    /// Leaves earlier tweens of the same object running; a caller that wants to replace them has to
    /// stop them first.
    /// </summary>
    private protected T Add(T tween)
    {
        _running.Add(tween);
        return tween;
    }

    private void SetPaused(SceneObject target, bool isPaused)
    {
        foreach (T tween in _running)
            if (tween.Target == target) tween.IsPaused = isPaused;
    }
}
