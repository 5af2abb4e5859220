/*
 * Scrolls the lists of the city's screens a little, reports a change for each key of the player's
 * record, and checks that the lists stay where they were. Scroll chooses and prepares the lists,
 * shortening the window of those that would otherwise fit. The places are noted after this
 * preparation and compared once the answers have come in. A list that moved by more than one unit
 * is a fault, and the faults are reported together.
 */
namespace Dravo.Tests.Ui;

/// <summary>Gains, levels and new things come while somebody reads: he stays where he is on the page.</summary>
[Collection("client"), TakesLong]
public sealed class UndisturbedPageTests
{
    /// <summary>
    /// How far a list is scrolled down, and also how much of a shortened one is hidden.
    /// </summary>
    private const float Down = 60;

    [Fact]
    public void No_page_goes_back_to_its_beginning_when_something_of_the_player_changes()
    {
        using PlayingClient play = new PlayingClient(SamplePlayer.Complete);
        play.Do(SampleScenes.City());
        PropController record = play.Actor.GetPropController()!;
        List<string> faults = [];
        int scrolled = 0;
        foreach (string screen in ButtonRound.ScreensOfTheCity)
        {
            MidstOfIt midst = new MidstOfIt(play.Game, screen);
            if (!midst.Open()) continue;
            // A page follows what is still coming in.
            play.Game.Waits(() => midst.Ui?.GetComponent<TimeSequence>() is not { state: TimeSequence.STATE.RUN }, seconds: 12);
            // Scroll changes the views while it filters them, so the place noted here is the one
            // after scrolling.
            List<(ScrollView View, Vector3 Place)> views = [.. midst.Ui!.GetComponentsInChildren<ScrollView>().Where(Scroll).Select(static view => (view, view.Object.LocalPosition))];
            scrolled += views.Count;
            // The values stay as they are; the events alone make the pages refresh as though the
            // player had changed.
            foreach (string path in play.Record.GetKeysArray()) record.FirePropertyChangeEvent(path);
            play.Game.Run(0.5f);
            play.Game.Waits(static () => !GlobalManager.requestMgr.isAwaited);
            play.Game.Run(0.5f);
            faults.AddRange(views.Where(static one => one.View.IsAlive() && one.View.Object.ActiveInHierarchy && one.View.IsLonger && Vector3.Distance(one.View.Object.LocalPosition, one.Place) > 1)
                .Select(one => $"{screen}: {one.View.Object.Parent?.Name}/{one.View.Object.ChildCount} moves by {one.View.Object.LocalPosition - one.Place}"));
            UIMgr.instance.ResetAllUI();
            play.Game.Step(2);
        }
        play.Game.TakeErrors();
        // The lower bound on scrolled lists keeps an empty round from passing.
        Assert.True(faults.Count == 0 && scrolled > 50, $"{faults.Count} of {scrolled}\n{string.Join('\n', faults)}");
    }

    /// <summary>Lists that fit now are longer in a small window, or when the player has more.</summary>
    private static bool Scroll(ScrollView view)
    {
        (Vector2 min, Vector2 max) = view.Bounds;
        // Content below 120 units is left out, since its window would have to shrink to less than
        // 60. Views that don't scroll vertically or have no ScrollLayout above them are left out
        // too.
        if (!view.CanMoveVertically || max.Y - min.Y < 2 * Down || view.Object.GetComponentInParent<ScrollLayout>() is not { } window) return false;
        if (!view.IsLonger)
        {
            // The window becomes 60 shorter than its content: a list 300 high gets 240, with no
            // growing, and so can be scrolled by 60. The layout is updated at once, because the
            // move below needs the new size.
            Widget frame = window.Object.GetComponent<Widget>()!;
            (frame.FixedHeight, frame.Grow) = ((int)(max.Y - min.Y - Down), 0);
            frame.InvalidateLayout();
            Layouts.UpdateAll();
        }
        view.ResetPosition();
        view.Move(new Vector2(0, Down));
        view.Restrict(instant: true);
        // Asked again after the layout, since a window that could not be made shorter than its
        // content proves nothing.
        return view.IsLonger;
    }
}
