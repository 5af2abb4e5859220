/*
 * Shows a running countdown in the middle of the screen and then moves it to a target object. Show
 * passes the seconds and the target through the event's parameters; OnShow puts the display back
 * at its start, starts the clock and schedules Fly, which shrinks and moves it and then closes the
 * screen.
 */
namespace Dravo.Client;

/// <summary>The time of a battle, large in the middle; then it flies to where it stays.</summary>
[Screen("CountDownPromptUI")]
public sealed class UICountDownPrompt : XUI
{
    private const float StandingTime = 1.5f;
    private const float FlightTime = 0.5f;

    private int seconds;
    private SceneObject? flyToGo;

    public UICountDownPrompt() => modal = MODAL_TYPE.NONE;

    public static void Show(int seconds, SceneObject? flyToGo) =>
        UIMgr.instance.ShowUI("CountDownPromptUI", JsonTree.Create("seconds", seconds, "flyToGo", flyToGo));

    [Sample]
    private static void OpenSample() => Show(3, null);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (seconds, flyToGo) = (e.ps.GetInt("seconds"), e.ps.GetObject("flyToGo") as SceneObject);
        SceneObject countDown = xSubObject("countDown")!;
        // A flight leaves the display small and at its target, so scale and position are reset for
        // each showing.
        countDown.LocalScale = Vector3.One;
        countDown.LocalPosition = xSubObject("beginPos")!.LocalPosition;
        XBattleTimeCountDown time = countDown.GetComponentInChildren<XBattleTimeCountDown>(includeInactive: true)!;
        time.stringFormatStr = Localization.Get("s_battle_count_down_prompt");
        time.StartCountdown(seconds, XCountdown.MODE.M_S);
        TimeSequence sequence = Object.CheckAddComponent<TimeSequence>();
        // Removes an action left from an earlier showing, so that only one flight is scheduled.
        sequence.Clear();
        sequence.AddDelayedAction(StandingTime, null, (_, _) => Fly(countDown));
        sequence.Begin();
    }

    /// <summary>Without a place to go to it stays.</summary>
    private void Fly(SceneObject countDown)
    {
        if (!flyToGo.IsAlive()) return;
        UITweenSequence tweens = countDown.CheckAddComponent<UITweenSequence>();
        tweens.Clear();
        // The target's Position is in world space, hence the flag. Standing for 1.5 seconds and
        // flying for 0.5, the prompt closes about two seconds after it opened.
        tweens.AddTweener(JsonTree.Create("type", "group", "value", JsonTree.Create(
            "1", JsonTree.Create("type", "position", "duration", FlightTime, "position", flyToGo!.Position, "world_space", true),
            "2", JsonTree.Create("type", "scale", "duration", FlightTime, "scale", new Vector3(0.3f)))));
        tweens.SetOnFinished(CloseUI);
        tweens.Begin();
    }
}
