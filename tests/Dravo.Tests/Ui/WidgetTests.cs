/*
 * Drives single widgets and the pointer, wheel and keyboard input on a bare stage, without the
 * game's own screens. A test builds a small screen from markup, hangs listeners on its objects,
 * reports input at pixel places and steps or runs the stage before it looks at the result. xUnit
 * makes a new instance, and so a new stage, for each test and disposes it afterwards. The input
 * state is reached through the static UiInput.Current, and the shared "client" collection keeps
 * these tests from running beside others of that collection.
 */
namespace Dravo.Tests.Ui;

[Collection("client")]
public sealed class WidgetTests : IDisposable
{
    private readonly UiStage _ui = new();

    public void Dispose() => _ui.Dispose();

    /// <summary>A hand that beckons moves away from under the pointer; a request that nobody asked for switches input off meanwhile.</summary>
    [Theory]
    [InlineData("moves", 1)]
    [InlineData("is covered", 0)]
    [InlineData("waits", 1)]
    [InlineData("waits and is covered", 0)]
    public void What_was_pressed_is_clicked_whatever_it_does_until_the_pointer_is_let_go(string meanwhile, int clicks)
    {
        // The big object lies under the small one, so a release that misses "b" still lands on
        // something that could wrongly take the click.
        SceneObject screen = _ui.Build("""<screen><press name="below" width="300" height="300"/><press name="b" width="40" height="40"/></screen>""");
        SceneObject button = screen.Find("b")!;
        int heard = 0;
        TouchEvents.Of(button).Click = _ => heard++;
        Vector2 at = UiStage.PixelOf(button);
        _ui.Report(InputKind.PointerDown, at);
        if (meanwhile.StartsWith("waits", StringComparison.Ordinal)) UiInput.Current!.Enabled = false;
        if (meanwhile.EndsWith("covered", StringComparison.Ordinal)) _ui.Build("""<screen><press width="900" height="900"/></screen>""");
        // The shift of 60 is more than the width of 40, so the pointer is let go beside the
        // button, and the click must count all the same.
        if (meanwhile == "moves") button.LocalPosition += new Vector3(60, 0, 0);
        _ui.Report(InputKind.PointerUp, at);
        // Input comes back only after the release. In the "waits" case the click has to be kept
        // until then and arrive within the next two steps; if the button was covered meanwhile, it
        // is lost.
        UiInput.Current!.Enabled = true;
        _ui.Step(2);
        Assert.Equal(clicks, heard);
    }

    [Fact]
    public void A_click_reaches_the_topmost_object_and_only_its_latest_listener()
    {
        SceneObject root = _ui.Build("""
            <screen><box name="below" size="200" touch="yes"/><box name="above" size="100" touch="yes"/></screen>
            """);
        List<string> heard = [];
        TouchEvents.Of(root.Find("below")!).Click = _ => heard.Add("below");
        TouchEvents.Of(root.Find("above")!).Click = _ => heard.Add("first");
        TouchEvents.Of(root.Find("above")!).Click = _ => heard.Add("second");

        _ui.Click(root.Find("above")!);
        // At an alpha of 0 the upper box is no longer picked, so a click at the same place falls
        // through to "below". The earlier listener "first" was replaced by the second assignment
        // and is not heard.
        root.Find("above")!.GetComponent<Widget>()!.Alpha = 0;
        _ui.Click(root.Find("above")!);

        Assert.Equal(["second", "below"], heard);
    }

    [Fact]
    public void A_widget_alone_is_switched_off_and_on_again()
    {
        SceneObject root = _ui.Build("""<screen><box name="below" size="200" touch="yes"/><box name="above" size="100" touch="yes"/></screen>""");
        SceneObject above = root.Find("above")!;
        List<bool> isReached = [];
        // Both boxes share the place that is picked, so while "above" is off something else is
        // found there. The second "false" shows that switching off still works after switching on.
        foreach (bool isOn in (ReadOnlySpan<bool>)[false, true, false])
        {
            above.GetComponent<Widget>()!.Enabled = isOn;
            isReached.Add(UiInput.Pick(UiStage.PixelOf(above)) == above);
        }
        Assert.Equal([false, true, false], isReached);
    }

    /// <summary>
    /// An x before a number becomes "×" and loses the space behind it, but only where it stands
    /// alone: the x of "Max 5", "1280x800" and "x2y" remains, as does an X with no number after it.
    /// "Lv 7" gains a dot, while "Lv.12" already has one.
    /// </summary>
    [Theory]
    [InlineData("X 30", "×30")]
    [InlineData("[00FF00]Loaf[-] X 3, Key x 2", "[00FF00]Loaf[-] ×3, Key ×2")]
    [InlineData("Lv 7 to Lv.12", "Lv.7 to Lv.12")]
    [InlineData("Max 5, 1280x800, x2y, Box X", "Max 5, 1280x800, x2y, Box X")]
    public void Amounts_and_levels_are_written_in_one_way(string text, string expected) => Assert.Equal(expected, Writing.Unify(text));

    [Fact]
    public void A_button_runs_its_listener_and_its_own_list_and_a_disabled_one_runs_neither()
    {
        SceneObject root = _ui.Build("""<screen><button name="b" text="x"/></screen>""");
        Button button = root.Find("b")!.GetComponent<Button>()!;
        int clicks = 0;
        TouchEvents.Of(button.Object).Click = _ => clicks++;
        // Counts 10 only if Button.Current is this button while its list runs. With 1 from the
        // listener, the first click makes 11, and the click on the disabled button must add
        // nothing.
        button.Clicked.Add(() => clicks += Button.Current == button ? 10 : 0);

        _ui.Click(button.Object);
        button.IsInteractable = false;
        _ui.Click(button.Object);

        Assert.Equal(11, clicks);
    }

    [Fact]
    public void A_list_scrolls_by_drag_stays_in_its_limits_and_gives_no_click()
    {
        SceneObject root = _ui.Build("""
            <screen><scroll name="s" width="200" height="100" grow="0" gap="0">
              <button name="a" text="a"/><button text="b"/><button text="c"/><button text="d"/><button text="e"/>
            </scroll></screen>
            """);
        ScrollView view = root.Find("s")!.GetComponentInChildren<ScrollView>()!;
        int clicks = 0;
        SceneObject first = root.Find("s/a")!;
        foreach (Button button in root.GetComponentsInChildren<Button>()) TouchEvents.Of(button.Object).Click = _ => clicks++;

        // The drag starts on a button that counts clicks, so the final count of 0 also shows that
        // a press which turns into a drag is not a click.
        _ui.Drag(UiStage.PixelOf(first), new Vector2(0, 60));
        // Whoever presses on what glides by wants it to stop.
        _ui.Click(root.Find("s")!);
        float scrolled = view.Progress(false).Place;
        // Two seconds would carry a gliding list further; that the place stays equal to two
        // decimals shows that the click has stopped it.
        _ui.Run(2);
        Assert.Equal(scrolled, view.Progress(false).Place, 2);
        // Far more than the rows are high, so the list is pulled past its end. After three seconds
        // it must have come to rest at the limit, a place of 1.
        _ui.Drag(UiStage.PixelOf(root.Find("s")!), new Vector2(0, 4000));
        _ui.Run(3);

        Assert.Equal(0, clicks);
        Assert.True(scrolled > 0.2f);
        Assert.Equal(1, view.Progress(false).Place, 2);
        // What has left the view can't be touched any more.
        _ui.Click(first);
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void A_click_beside_the_rows_of_a_list_within_a_list_reaches_what_they_lie_on()
    {
        SceneObject root = _ui.Build("""<screen><stack name="card" width="300" height="200"><scroll name="outer" stretch="yes"><scroll name="inner" height="100" grow="0"/></scroll></stack></screen>""");
        int clicks = 0;
        TouchEvents.Of(root.Find("card")!).Click = _ => clicks++;
        SceneObject inner = root.FindSubObjectRecursive("inner")!;
        // Makes sure that the pointer really meets the empty inner list. Otherwise the click could
        // reach the card directly and the test would prove nothing about passing it on through
        // both lists.
        Assert.Equal(inner, UiInput.Pick(UiStage.PixelOf(inner)));
        _ui.Click(inner);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void What_a_resting_mouse_explains_goes_with_the_list_that_the_wheel_moves()
    {
        SceneObject root = _ui.Build("""
            <screen><scroll name="s" width="200" height="100" grow="0" gap="0">
              <button name="a" text="a"/><button name="b" text="b"/><button text="c"/><button text="d"/><button text="e"/>
            </scroll></screen>
            """);
        List<string> explained = [];
        foreach (Button button in root.GetComponentsInChildren<Button>())
            TouchEvents.Of(button.Object).Rest = (o, isShown) => explained.Add($"{o.GetComponentInChildren<Label>()!.Text} {isShown}");
        Vector2 at = UiStage.PixelOf(root.Find("s/a")!);
        _ui.Report(InputKind.PointerMove, at);
        _ui.Run(1);
        // The pointer stays where it was; it is the list that moves. The explanation of "a" has to
        // be withdrawn at once, before another second runs.
        _ui.Report(InputKind.Scroll, at, -1);
        Assert.Equal(["a True", "a False"], explained);
        // Resting on goes for whatever the wheel has brought under the pointer, which adds a third
        // entry. Which row that is remains unchecked.
        _ui.Run(1);
        Assert.Equal(3, explained.Count);
    }

    [Theory]
    [InlineData("s_Shop", "Shop")]
    [InlineData("s_", "s_")]
    [InlineData("Shop", "Shop")]
    public void A_label_localises_what_it_holds_when_it_starts(string text, string shown)
    {
        SceneObject root = _ui.Build($"""<screen><label name="l" text="{text}"/></screen>""");
        Label label = root.Find("l")!.GetComponent<Label>()!;
        Assert.Equal(shown, label.Text);
        // The prefix is dealt with once, at the start; text set later is shown as it is, even
        // after another step. A bare "s_" has nothing behind the prefix and stays whole.
        label.Text = "s_later";
        _ui.Step();
        Assert.Equal("s_later", label.Text);
    }

    [Fact]
    public void A_tween_started_again_takes_over_and_only_the_latest_callback_is_called()
    {
        SceneObject o = new SceneObject("o", _ui.Desktop);
        List<string> ended = [];
        TweenPosition.Begin(o, 1, new Vector3(100, 0, 0)).Finished = () => ended.Add("first");
        _ui.Run(0.5f);
        float reached = o.LocalPosition.X;
        // After half of the one second the object is near 50. The new tween must set out from
        // there, not jump, so the position is compared before time runs on. Two seconds are enough
        // for both tweens, yet "first" must not be heard.
        TweenPosition.Begin(o, 0.5f, Vector3.Zero).Finished = () => ended.Add("second");

        Assert.InRange(reached, 40, 60);
        Assert.Equal(reached, o.LocalPosition.X);
        _ui.Run(2);
        Assert.Equal(0, o.LocalPosition.X);
        Assert.Equal(["second"], ended);
    }

    [Fact]
    public void Tab_leads_from_field_to_field_and_round()
    {
        SceneObject root = _ui.Build("""<screen><column><input name="f"/><label text="x"/><input name="g"/></column></screen>""");
        _ui.Click(root.FindSubObjectRecursive("f")!);
        // "a" goes to f, Tab leads past the label to g, which gets "b", and the next Tab leads
        // back to f for "c": f holds "ac", g holds "b". Letter and Tab arrive in the same step, so
        // the letter must be written before the focus moves.
        foreach (string typed in new[] { "a", "b", "c" })
        {
            _ui.World.Input.Report(new InputEvent(InputKind.Text, Text: typed));
            _ui.World.Input.Report(new InputEvent(InputKind.KeyDown, Key: Key.Tab));
            _ui.Step();
        }
        Assert.Equal(("ac", "b"), (root.FindSubObjectRecursive("f")!.GetComponent<InputField>()!.Text, root.FindSubObjectRecursive("g")!.GetComponent<InputField>()!.Text));
    }

    [Fact]
    public void A_part_that_is_folded_away_takes_no_press()
    {
        SceneObject root = _ui.Build("""<screen><column width="400"><stack name="house" height="100" touch="yes"/><stack name="part" height="50" touch="yes"/></column></screen>""");
        SceneObject house = root.FindSubObjectRecursive("house")!, part = root.FindSubObjectRecursive("part")!;
        Assert.Equal((house, part), (UiInput.Pick(UiStage.PixelOf(house)), UiInput.Pick(UiStage.PixelOf(part))));
        // A scale of 0 leaves the part no width, and a press on the house must still find the
        // house.
        part.LocalScale = new Vector3(0, 1, 1);
        _ui.Step();
        Assert.Equal(house, UiInput.Pick(UiStage.PixelOf(house)));
    }

    [Fact]
    public void A_sequence_plays_its_parts_in_order_and_calls_back_once()
    {
        SceneObject o = new SceneObject("o", _ui.Desktop);
        int ended = 0;
        UIMgr.ShowUIWidgetScaleAnimation(o, 1.2f, 0.3f);
        // The sequence is put on the object by the call above, so it can be fetched only now. The
        // scale rises towards 1.2 and is back at 1 after 0.65 seconds in all; a callback for each
        // part would make the count more than 1.
        o.GetComponent<UITweenSequence>()!.SetOnFinished(() => ended++);
        _ui.Run(0.15f);
        Assert.InRange(o.LocalScale.X, 1.1f, 1.2f);
        _ui.Run(0.5f);
        Assert.Equal(1, o.LocalScale.X);
        Assert.Equal(1, ended);
    }
}
