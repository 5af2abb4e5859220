/*
 * Turns a description into tweens on one object and reports their common end. Start clears the
 * previous run, begins the tweens and hooks OnTweenFinished to those that run; each ending then
 * checks the whole list, and the callback follows when none is left running.
 */
namespace Dravo.Client;

/// <summary>
/// Runs an animation that is described as data: one tween, or a group of them side by side. Says once when all have ended.
/// </summary>
public sealed class UITweenMonitor
{
    private static readonly Dictionary<string, Ease> s_methods = new()
    {
        ["EaseIn"] = Ease.InSine,
        ["EaseOut"] = Ease.OutSine,
        ["EaseInOut"] = Ease.InOutSine,
        ["BounceIn"] = Ease.InBounce,
        ["BounceOut"] = Ease.OutBounce,
    };

    private readonly List<Tween> m_tweenList = [];
    private SceneObject? m_sceneObject;
    private Action? m_cb;

    public SceneObject? sceneObject => m_sceneObject;

    public void Start(SceneObject sceneObject, JsonTree cfg, Action? cb)
    {
        // Must precede the assignments, because Clear also forgets the object and the callback.
        Clear();
        m_sceneObject = sceneObject;
        m_cb = cb;
        if (cfg.GetString("type") == "group")
        {
            // Leaves that are not trees are skipped. A group inside a group throws, as
            // __BeginTweener knows no such type.
            foreach ((_, object? leaf) in cfg.GetSubJsonTree("value") ?? JsonTree.Empty)
                if (leaf is JsonTree tweener) m_tweenList.Add(__BeginTweener(tweener));
        }
        else
        {
            m_tweenList.Add(__BeginTweener(cfg));
        }
        // Hooked only after the whole list is built, so an ending is judged against every tween of
        // the group.
        foreach (Tween tween in m_tweenList)
            if (tween.Enabled) tween.Finished = OnTweenFinished;
        // Covers a run in which nothing is left to report an end, such as an empty group, for
        // which IsAllFinished is true.
        if (IsAllFinished()) cb?.Invoke();
    }

    public Tween __BeginTweener(JsonTree cfg)
    {
        SceneObject target = m_sceneObject!;
        float duration = cfg.GetFloat("duration");
        string type = cfg.GetString("type");
        Tween tween = type switch
        {
            "position" => TweenPosition.Begin(target, duration, Read<Vector3>(cfg, "position"), cfg.GetBool("world_space")),
            "alpha" => TweenAlpha.Begin(target, duration, cfg.GetFloat("alpha")),
            "scale" => TweenScale.Begin(target, duration, Read<Vector3>(cfg, "scale")),
            "rot" => TweenRotation.Begin(target, duration, Read<Quaternion>(cfg, "rot")),
            _ => throw new InvalidOperationException($"there is no tween of type '{type}'"),
        };
        // A method name that is not in the table leaves the tween's ease as Begin set it.
        if (s_methods.TryGetValue(cfg.GetString("method"), out Ease ease)) tween.Ease = ease;
        tween.Group = 1;
        return tween;
    }

    /// <summary>Stops and forgets the running tweens; nobody is called.</summary>
    public void Clear()
    {
        foreach (Tween tween in m_tweenList)
        {
            // Disabled and unhooked before it is destroyed, so that stopping cannot reach the
            // callback.
            tween.Enabled = false;
            tween.Finished = null;
            if (tween.IsAlive()) tween.Destroy();
        }
        m_tweenList.Clear();
        m_cb = null;
        m_sceneObject = null;
    }

    /// <summary>
    /// A destroyed tween counts as ended. With tweens of 0.2 and 0.5 seconds, the first ending
    /// still finds the second enabled, so only the later one leads to the callback.
    /// </summary>
    public bool IsAllFinished() => m_tweenList.TrueForAll(static tween => !tween.IsAlive() || !tween.Enabled);

    public void OnTweenFinished()
    {
        // UITweenSequence calls Start again from inside this callback, so no state may be touched
        // after it.
        if (IsAllFinished()) m_cb?.Invoke();
    }

    /// <summary>
    /// A value of another type throws just like a missing one.
    /// </summary>
    private static T Read<T>(JsonTree cfg, string key) where T : struct =>
        cfg.GetObject(key) is T value ? value : throw new InvalidOperationException($"a tween needs '{key}'");
}
