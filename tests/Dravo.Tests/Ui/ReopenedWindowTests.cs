/*
 * Opens the sample of each screen, scrolls its lists to the end, closes it and opens it again,
 * then compares where the lists stand. Open does both openings and waits for the screen to be
 * built and for pending answers, so that positions are taken at rest. Faults are gathered over all
 * screens and reported together at the end.
 */
namespace Dravo.Tests.Ui;

/// <summary>Whoever opens a window again reads it from its beginning, wherever he was when he closed it.</summary>
[Collection("client"), TakesLong]
public sealed class ReopenedWindowTests
{
    [Fact]
    public void Every_window_opens_the_second_time_as_it_did_the_first()
    {
        using PlayingClient play = new PlayingClient(SamplePlayer.Complete);
        play.Do(SampleScenes.City());
        List<string> faults = [];
        int scrolled = 0;
        foreach (string screen in Screens.Names)
        {
            if (Open(play, screen) is not { } ui) continue;
            List<(ScrollView View, Vector3 Place)> first = [.. ui.GetComponentsInChildren<ScrollView>().Select(static view => (view, view.Object.LocalPosition))];
            foreach ((ScrollView view, _) in first)
            {
                // The distance is far beyond what a list should hold; Restrict then pulls the
                // content back to its real end at once, without an animation.
                view.Move(new Vector2(view.CanMoveHorizontally ? -100_000 : 0, view.CanMoveVertically ? 100_000 : 0));
                view.Restrict(instant: true);
            }
            // What moved by less than one unit fits into its window and could not show whether the
            // place is reset, so it is neither compared nor counted.
            first.RemoveAll(static one => Vector3.Distance(one.View.Object.LocalPosition, one.Place) < 1);
            scrolled += first.Count;
            UIMgr.instance.CloseUI(screen);
            play.Game.Run(0.5f);
            // The remembered views belong to the first opening, so a comparison makes sense only
            // if the same object comes back. Views that are gone or hidden by now are passed over.
            if (Open(play, screen) == ui)
                faults.AddRange(first.Where(static one => one.View.IsAlive() && one.View.Object.ActiveInHierarchy && Vector3.Distance(one.View.Object.LocalPosition, one.Place) > 1)
                    .Select(one => $"{screen}: {one.View.Object.Parent?.Name} at {one.View.Object.LocalPosition}, not {one.Place}"));
            UIMgr.instance.ResetAllUI();
            play.Game.Step(2);
        }
        play.Game.TakeErrors();
        // The lower bound on scrolled lists keeps the test from passing when hardly anything could
        // be scrolled.
        Assert.True(faults.Count == 0 && scrolled > 20, $"{faults.Count} of {scrolled}\n{string.Join('\n', faults)}");
    }

    private static SceneObject? Open(PlayingClient play, string screen)
    {
        Screens.OpenSample(screen);
        play.Game.Waits(() => UIMgr.instance.IsUIActive(screen) && UIMgr.instance.FindUI(screen)!.GetComponent<XUI>()!.IsInitOver());
        play.Game.Waits(static () => !GlobalManager.requestMgr.isAwaited);
        play.Game.Run(0.5f);
        return UIMgr.instance.IsUIActive(screen) ? UIMgr.instance.FindUI(screen) : null;
    }
}
