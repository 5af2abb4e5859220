/*
 * Clones the given objects into its own "ui" node and sends the clones to a target one after the
 * other. FlyToClone packs the request and opens the screen; OnShow clears old clones and calls
 * Fly, which copies the objects and lets FlyTo plan a Start for each. When the last has faded, End
 * empties the node, closes the screen and calls back. The screen's name is declared on
 * UIFlySceneObjectList, which changes just the curve.
 */
namespace Dravo.Client;

/// <summary>
/// Flies copies of things that another screen shows to one place, one after the other: materials into what is made of them.
/// Closes itself when the last has arrived.
/// </summary>
public class UIFlySceneObject : XUI
{
    private const string ScreenName = "FlySceneObjectUI";
    private const float FadeTime = 0.1f;

    private SceneObject ui = null!;

    public UIFlySceneObject() => m_clickThrough = true;

    /// <summary>How the flight begins and ends.</summary>
    protected virtual Ease Curve => Ease.Linear;

    /// <summary>
    /// The list is walked in Fly, when the screen is shown, so its objects must still exist then.
    /// </summary>
    public static void FlyToClone(IEnumerable<SceneObject> goList, Vector3 targetPos, float flyTime, float flyInterval, float targetScaleFactor, Action? cb) =>
        UIMgr.instance.ShowUI(ScreenName, JsonTree.Create(
            "go_list", goList, "target_pos", targetPos, "target_scale_factor", targetScaleFactor, "fly_time", flyTime, "fly_interval", flyInterval,
            "world_space", true, "cb", cb));

    public override void OnStart()
    {
        ui = Object.Find("ui")!;
        base.OnStart();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Clear();
        if (e.ps.Count > 0) Fly(e.ps);
    }

    public void Clear() => UIMgr.RemoveAllChildren(ui);

    /// <summary>Flies the objects themselves. The call comes when the last one has faded.</summary>
    public void FlyTo(SceneObject seqAttachGo, IReadOnlyList<SceneObject> goList, Vector3 targetPos, float targetScaleFactor,
        float flyTime, float flyInterval, bool worldSpace, Action? cb)
    {
        TimeSequence sequence = seqAttachGo.CheckAddComponent<TimeSequence>();
        // Drops starts that an earlier flight on the same object had planned.
        sequence.Clear();
        for (int i = 0; i < goList.Count; i++)
        {
            SceneObject go = goList[i];
            // All flights last equally long, so the last to start is the last to arrive, and it
            // alone carries the callback. An empty list makes no call, which is why Fly handles
            // that case itself.
            Action? arrived = i == goList.Count - 1 ? cb : null;
            // With three objects, an interval of 0.1 and a flight of 0.5 s, the starts are at 0,
            // 0.1 and 0.2; the callback comes at 0.2 + 0.5 + 0.1 for the fade = 0.8 s.
            sequence.AddDelayedAction(i * flyInterval, null, (_, _) => Start(go, targetPos, targetScaleFactor, flyTime, worldSpace, arrived));
        }
        sequence.Begin();
    }

    private void Fly(JsonTree ps)
    {
        if (ps.GetObject("target_pos") is not Vector3 target) throw new InvalidOperationException("a flight needs 'target_pos'");
        List<SceneObject> copies = [.. (ps.GetObject("go_list") as IEnumerable<SceneObject> ?? []).Select(Copy)];
        void End()
        {
            // The callback comes last, when the copies are gone and the screen has been told to
            // close.
            Clear();
            CloseUI();
            (ps.GetObject("cb") as Action)?.Invoke();
        }
        if (copies.Count == 0)
        {
            End();
            return;
        }
        UIMgr.AdjustDepthRecursive(ui, true, 0);
        FlyTo(Object, copies, target, ps.GetFloat("target_scale_factor"), ps.GetFloat("fly_time"), ps.GetFloat("fly_interval"), ps.GetBool("world_space"), End);
    }

    private SceneObject Copy(SceneObject source)
    {
        SceneObject copy = source.Clone(ui);
        copy.SetParent(ui);
        (copy.LocalScale, copy.LocalRotation) = (Vector3.One, Quaternion.Identity);
        if (copy.GetComponent<Widget>() is { } widget) widget.IsFree = true;
        // Set after the change of parent, so that the copy begins exactly where its source is.
        copy.Position = source.Position;
        return copy;
    }

    private void Start(SceneObject go, Vector3 target, float scale, float time, bool worldSpace, Action? arrived)
    {
        TweenPosition flight = TweenPosition.Begin(go, time, target, worldSpace);
        flight.Ease = Curve;
        flight.Finished = () => TweenAlpha.Begin(go, FadeTime, 0).Finished = () => arrived?.Invoke();
        // Relative to the present scale. Copies start at one, so for them a factor of 0.5 ends at
        // half size.
        TweenScale.Begin(go, time, go.LocalScale * scale);
    }
}

/// <summary>The same with a slow arrival.</summary>
[Screen("FlySceneObjectUI")]
public sealed class UIFlySceneObjectList : UIFlySceneObject
{
    protected override Ease Curve => Ease.OutSine;
}
