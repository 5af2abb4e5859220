/*
 * Starts a set of interface effects together when the play button is pressed: effects on widgets,
 * stars, a counter, things that change rows, and a view box that shrinks and glows. The delayed
 * steps hang on TimeSequence components, which are cleared before they are filled, so a second
 * press starts them over. The check box is wired up in the same press and moves the grow bar up or
 * down.
 */
using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>All that moves in the interface, at the press of a button.</summary>
[Screen("PlaygroundUI")]
public sealed class UIPlayground : XUI
{
    private const string Hint = "ui/pointOfInterest";
    private const string Glow = "vb_glow";
    private const int Experience = 192;
    private const float MoveTime = 0.5f;

    /// <summary>
    /// Null until the first play, then the view box's resting size. Measured anew each time, a box
    /// caught at twice its size would swell to five times.
    /// </summary>
    private Vector3? m_scale;

    private XGrowSlideBar Bar => xWidget<XGrowSlideBar>("XGrowProcessBar")!;

    public static new void Test() => UIMgr.instance.ShowUI("PlaygroundUI");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Bar.SetTargetValue(10, 1, false, 11, HeroController.s_heroGrowList);
        xButton("play").SetListener(Play);
    }

    private void Play()
    {
        foreach (string at in (string[])["abcd", Glow]) UIMgr.instance.PlayFX(xWidget<Widget>(at)!, Hint, 5);
        xWidget<XStarLevel>("star")!.SetStarLevel(3, "1");
        TimeSequence timeline = Object.CheckAddComponent<TimeSequence>();
        timeline.Clear();
        // The callback's index chooses the row: the first action leads to layout_1 at once, the
        // second to layout_2 after five seconds.
        timeline.AddDelayedAction(0, null, __layout);
        timeline.AddDelayedAction(5, null, __layout);
        timeline.Begin();
        xWidget<XCounter>("counter")!.StartCount(80, 1254, 2);
        vbScaleAnimation();
        XCheckBox box = xWidget<XCheckBox>("XCheckbox")!;
        box.SetListener(Grow);
        box.SetCheck(false, false);
    }

    private void Grow(bool isChecked)
    {
        Log.Info($"{isChecked}");
        if (isChecked) Bar.AddValue(Experience, true);
        else Bar.ReduceValue(Experience, true);
    }

    /// <summary>One by one, the things go to their places in the other row.</summary>
    private void __layout(object? userdata, int index)
    {
        SceneObject things = xSubObject("skill_list")!;
        SceneObject places = xSubObject(index == 0 ? "layout_1" : "layout_2")!;
        // Their row would take them back at the next change on the screen.
        foreach (SceneObject thing in things.Children) thing.GetComponent<Widget>()!.IsFree = true;
        // This timeline sits on the list and not on the screen's own object, so clearing it leaves
        // the second layout pending there.
        TimeSequence timeline = things.CheckAddComponent<TimeSequence>();
        timeline.Clear();
        // Starts lie as far apart as a move lasts, so with four things the last sets off at 1.5
        // seconds and arrives at 2. The callback uses the index it is given, since the loop's i
        // would have run past the end by then. The row of places needs at least as many children
        // as there are things.
        for (int i = 0; i < things.ChildCount; i++) timeline.AddDelayedAction(i * MoveTime, null, (_, at) => Move(things.Child(at), places.Child(at).Position));
        timeline.Begin();
    }

    /// <summary>
    /// The target is in world space because thing and place have different parents. Clearing first
    /// drops a move left from an earlier layout.
    /// </summary>
    private static void Move(SceneObject thing, Vector3 place)
    {
        UITweenSequence way = thing.CheckAddComponent<UITweenSequence>();
        way.Clear();
        way.AddTweener(JsonTree.Create("type", "position", "duration", MoveTime, "position", place, "world_space", true));
        way.Begin();
    }

    /// <summary>
    /// The box jumps to 2.5 times its resting size and shrinks back in 0.4 seconds; the glow begins
    /// just as it arrives and ends 0.3 seconds later.
    /// </summary>
    private void vbScaleAnimation()
    {
        XViewBox box = xWidget<XViewBox>("vb")!;
        box.SetItem(ConfigManager.tables.Rows<ItemRow>().First().Tree);
        // Pressed again, it may still be on its way.
        Vector3 scale = m_scale ??= box.Object.LocalScale;
        box.Object.LocalScale = scale * 2.5f;
        TimeSequence timeline = box.Object.CheckAddComponent<TimeSequence>();
        timeline.Clear();
        timeline.AddDelayedAction(0, null, (_, _) => TweenScale.Begin(box.Object, 0.4f, scale));
        timeline.AddDelayedAction(0.4f, null, (_, _) => box.StartGlow(Glow));
        timeline.AddDelayedAction(0.7f, null, (_, _) => box.EndGlow());
        timeline.Begin();
    }
}
