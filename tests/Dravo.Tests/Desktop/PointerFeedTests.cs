/*
 * Tells a PointerFeed what one frame brings: whether the button is down now, where the pointer is,
 * and the turns of the button that the window told of in between. One step of the UI stage follows
 * each report, so the feed's work goes through the real input and reaches the handlers of two
 * boxes. These write clicks, drags and drops to _done, which the tests compare as a whole, so an
 * extra event fails them as much as a missing one.
 */
using Dravo.Desktop.Window;
using Dravo.Tests.Ui;

namespace Dravo.Tests.Desktop;

/// <summary>What a quick hand does while the game is busy with a single frame.</summary>
[Collection("client")]
public sealed class PointerFeedTests : IDisposable
{
    private readonly UiStage _ui = new();
    private readonly List<string> _done = [];
    private readonly Vector2 _left, _right;
    private readonly PointerFeed _feed;

    public PointerFeedTests()
    {
        SceneObject row = _ui.Build("""<screen><row><box name="left" size="100" touch="yes"/><box name="right" size="100" touch="yes"/></row></screen>""");
        (_left, _right) = (Watch(row.Find("left")!), Watch(row.Find("right")!));
        _feed = new PointerFeed(_ui.World.Input);
    }

    public void Dispose() => _ui.Dispose();

    [Fact]
    public void A_drag_within_one_frame_takes_what_was_pressed_and_drops_it_where_it_was_let_go()
    {
        Frame(isDown: false, _right, new(true, _left), new(false, _right));

        Assert.Equal(["drag left", "drop left on right"], _done);
    }

    [Fact]
    public void Clicks_within_one_frame_all_count_where_they_were_made()
    {
        // Two whole clicks come in one report. The second frame brings no turns and gives the
        // stage one more step before the list is read.
        Frame(isDown: false, _left, new(true, _left), new(false, _left), new(true, _right), new(false, _right));
        Frame(isDown: false, _right);

        Assert.Equal(["click left", "click right"], _done);
    }

    [Fact]
    public void A_press_that_the_window_tells_of_late_is_no_second_one_and_no_drag_back()
    {
        // The turns run one frame ahead of the state here: the press is told while isDown is still
        // false, the release while it is still true. Taking both sources at their word would count
        // two presses.
        Frame(isDown: false, _left, new ButtonTurn(true, _right));
        Frame(isDown: true, _right);
        Frame(isDown: true, _right, new ButtonTurn(false, _right));
        Frame(isDown: false, _right);

        Assert.Equal(["click right"], _done);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_press_that_only_the_window_tells_of_counts_too(bool isWatched)
    {
        // No turn is ever told: an empty list and null must both leave the click to the change of
        // isDown from false to true and back.
        foreach (bool isDown in new[] { false, true, true, true, false, false }) Tell(isDown);

        Assert.Equal(["click left"], _done);

        void Tell(bool isDown)
        {
            _feed.Report(isDown, _left, isWatched ? [] : null);
            _ui.Step();
        }
    }

    private void Frame(bool isDown, Vector2 place, params ButtonTurn[] turns)
    {
        _feed.Report(isDown, place, turns);
        _ui.Step();
    }

    private Vector2 Watch(SceneObject box)
    {
        TouchEvents events = TouchEvents.Of(box);
        events.Click = o => _done.Add($"click {o.Name}");
        events.Drag = (o, _) => _done.Add($"drag {o.Name}");
        // The name after "on" is the box under the pointer at the moment of the drop, not the one
        // that was dragged.
        events.DragEnd = o => _done.Add($"drop {o.Name} on {UiInput.Current!.Touches[0].Hovered?.Name}");
        return UiStage.PixelOf(box);
    }
}
