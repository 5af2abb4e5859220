/*
 * Feeds mouse, keys, wheel and text into InputFeed faster than frames come and checks that the
 * widgets still receive them in order and in the right place. The tests call the feed first and
 * then Frame, which moves the pointer and steps the stage; in that step the queued input reaches
 * the widgets. BuildBoxes lets two boxes report clicks and drags to _done, while the text tests
 * read their fields. What is not yet played out waits for a further frame, so some tests step
 * twice.
 */
using Dravo.Desktop.Window.Input;
using Dravo.Tests.Ui;

namespace Dravo.Tests.Desktop;

/// <summary>What quick hands do while the game is busy with a single frame.</summary>
[Collection("client")]
public sealed class InputFeedTests : IDisposable
{
    private readonly UiStage _ui = new();
    private readonly List<string> _done = [];
    private readonly InputFeed _feed;
    private int _toggled;

    /// <summary>
    /// The feed writes into the input of the stage's own world; the second argument is its call to
    /// switch full screen, which is counted here.
    /// </summary>
    public InputFeedTests() => _feed = new InputFeed(_ui.World.Input, () => _toggled++);

    public void Dispose() => _ui.Dispose();

    [Fact]
    public void A_drag_takes_what_was_pressed_and_drops_it_where_it_was_let_go()
    {
        (Vector2 left, Vector2 right) = BuildBoxes();

        // Button down and up both arrive before the frame, when the pointer is already on the
        // right. The drag must still start at the left box, where the press was.
        _feed.Turn(isDown: true, left);
        _feed.Turn(isDown: false, right);
        Frame(right);

        Assert.Equal(["drag left", "drop left on right"], _done);
    }

    [Fact]
    public void Clicks_all_count_where_they_were_made()
    {
        (Vector2 left, Vector2 right) = BuildBoxes();

        Click(left);
        Click(right);
        // The pointer now rests on the right box, yet the first click belongs to the left one. Two
        // clicks need two frames.
        Frame(right);
        Frame(right);

        Assert.Equal(["click left", "click right"], _done);
    }

    [Fact]
    public void Who_leaves_the_window_in_the_middle_of_something_lets_go()
    {
        (Vector2 left, Vector2 right) = BuildBoxes();

        _feed.Press(Key.Escape);
        _feed.Turn(isDown: true, left);
        Frame(right);
        // Lets go of the button and of Escape. The drop lands on the right box, where the pointer
        // was last, and the late release below must not cause a second one.
        _feed.Leave();
        _ui.Step();
        _feed.Turn(isDown: false, right);
        Frame(left);

        Assert.Equal(["drag left", "drop left on right"], _done);
        Assert.False(_ui.World.Input.IsDown(Key.Escape));
    }

    [Fact]
    public void A_button_that_was_still_held_when_the_window_was_left_is_not_clicked()
    {
        (Vector2 left, Vector2 _) = BuildBoxes();

        _feed.Turn(isDown: true, left);
        Frame(left);
        // Here the pointer hasn't left the box, so a plain release would count as a click; leaving
        // must end the press without one. The click afterwards shows that nothing remains stuck.
        _feed.Leave();
        Frame(left);
        Assert.Empty(_done);

        Click(left);
        Frame(left);
        Assert.Equal(["click left"], _done);
    }

    [Fact]
    public void Letters_stay_in_the_field_that_they_were_typed_into()
    {
        SceneObject screen = _ui.Build("""<screen><column><input name="first" width="200"/><input name="second" width="200"/></column></screen>""");
        (SceneObject first, SceneObject second) = (screen.Find("first")!, screen.Find("second")!);
        first.GetComponent<InputField>()!.IsFocused = true;

        // Both texts and the click between them are queued before the first frame. Were the
        // letters handed over apart from the click, "8" would land in the first field as well.
        Type("76");
        Click(UiStage.PixelOf(second));
        Type("8");
        for (int i = 0; i < 2; i++) Frame(UiStage.PixelOf(second));

        Assert.Equal(["76", "8"], [first.GetComponent<InputField>()!.Text, second.GetComponent<InputField>()!.Text]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_syllable_that_nobody_has_ended_stays_in_its_field(bool byClick)
    {
        SceneObject screen = _ui.Build("""<screen><column><input name="first" width="200"/><input name="second" width="200"/></column></screen>""");
        (SceneObject first, SceneObject second) = (screen.Find("first")!, screen.Find("second")!);
        first.GetComponent<InputField>()!.IsFocused = true;

        _feed.Compose("ㅎ");
        // Replaces the unfinished syllable instead of adding to it. Until it is ended the field's
        // Text stays empty.
        _feed.Compose("한");
        Frame(default);
        Assert.Equal("", first.GetComponent<InputField>()!.Text);
        // Either way ends the syllable, and it has to go to the first field even though the click
        // moves the focus on.
        if (byClick) Click(UiStage.PixelOf(second));
        else _feed.Leave();
        for (int i = 0; i < 2; i++) Frame(default);

        Assert.Equal(["한", ""], [first.GetComponent<InputField>()!.Text, second.GetComponent<InputField>()!.Text]);
        Assert.Equal(byClick, second.GetComponent<InputField>()!.IsFocused);
    }

    [Fact]
    public void Only_the_letter_that_was_pressed_with_Control_is_a_command()
    {
        InputField field = _ui.Build("""<screen><input name="f" width="200"/></screen>""").Find("f")!.GetComponent<InputField>()!;
        (field.IsFocused, field.Text) = (true, "old");

        // Control and A mark the old text, so that "axe" replaces it. Its own "a" comes in the
        // same frame but without Control, and must be a letter again.
        _feed.Hold(shift: false, control: true, alt: false);
        _feed.Press(Key.A);
        _feed.Release(Key.A);
        Type("axe");
        Frame(default);

        Assert.Equal("axe", field.Text);
    }

    [Fact]
    public void Each_step_of_the_wheel_counts_and_sideways_ones_leave_upright_lists_alone()
    {
        SceneObject screen = _ui.Build("""<screen><scroll name="list" width="300" height="300"><box width="300" height="3000" touch="yes"/></scroll></screen>""");
        ScrollView list = screen.GetComponentInChildren<ScrollView>()!;
        float top = list.Object.LocalPosition.Y;
        Frame(UiStage.PixelOf(screen.Find("list")!));

        _feed.Roll(-1);
        Frame(UiStage.PixelOf(screen.Find("list")!));
        float one = list.Object.LocalPosition.Y - top;
        for (int i = 0; i < 5; i++) _feed.Roll(-1);
        // Opposite in sign to the five steps above: if sideways steps counted, they would cancel
        // those, and the list would have moved by one step instead of six.
        for (int i = 0; i < 5; i++) _feed.Roll(1, isSideways: true);
        Frame(UiStage.PixelOf(screen.Find("list")!));

        Assert.NotEqual(0, one);
        Assert.Equal(6 * one, list.Object.LocalPosition.Y - top, 0.1f);
    }

    [Fact]
    public void A_key_for_full_screen_that_is_held_switches_once_and_the_game_never_hears_of_it()
    {
        foreach (Key key in new[] { Key.F11, Key.Enter })
        {
            // F11 works alone, Enter together with Alt.
            _feed.Hold(shift: false, control: false, alt: key == Key.Enter);
            for (int i = 0; i < 3; i++)
            {
                // Pressed three times without a release, as a held key repeats. One switch for
                // each of the two keys makes the 2 below.
                _feed.Press(key);
                Frame(default);
                Assert.False(_ui.World.Input.WentDown(key));
            }
            _feed.Release(key);
        }

        Assert.Equal(2, _toggled);
    }

    private void Frame(Vector2 pointer)
    {
        // Has to come before the step, which works with the pointer's last place.
        _feed.Follow(pointer);
        _ui.Step();
    }

    private void Click(Vector2 place)
    {
        _feed.Turn(isDown: true, place);
        _feed.Turn(isDown: false, place);
    }

    private void Type(string letters)
    {
        foreach (char letter in letters)
        {
            // Drops Control and the like first, so a letter isn't taken for a command.
            _feed.Hold(shift: false, control: false, alt: false);
            // Digits have no key in this helper and pass as Key.None; the text itself comes
            // through Write.
            _feed.Press(char.IsAsciiLetter(letter) ? Enum.Parse<Key>(letter.ToString(), ignoreCase: true) : Key.None);
            _feed.Write(letter.ToString());
        }
    }

    private (Vector2 Left, Vector2 Right) BuildBoxes()
    {
        SceneObject row = _ui.Build("""<screen><row><box name="left" size="100" touch="yes"/><box name="right" size="100" touch="yes"/></row></screen>""");
        return (Watch(row.Find("left")!), Watch(row.Find("right")!));
    }

    private Vector2 Watch(SceneObject box)
    {
        TouchEvents events = TouchEvents.Of(box);
        events.Click = o => _done.Add($"click {o.Name}");
        events.Drag = (o, _) => _done.Add($"drag {o.Name}");
        // Reads the box under the pointer at the moment of the drop; with none there, the name
        // stays empty.
        events.DragEnd = o => _done.Add($"drop {o.Name} on {UiInput.Current!.Touches[0].Hovered?.Name}");
        return UiStage.PixelOf(box);
    }
}
