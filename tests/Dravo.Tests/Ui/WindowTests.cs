/*
 * Plays through how windows, message boxes and toasts take clicks, Escape and Enter, above all
 * when presses follow each other quickly or come while an answer is awaited. Each test gets its
 * own running game, which has made two steps before the test begins, and works on the static
 * UIMgr.instance and UiInput. Input is reported to the world or sent through the driver and takes
 * effect as frames run, so the times between the presses are part of what is tested. The helpers
 * at the end open windows, find them by name and answer boxes.
 */
namespace Dravo.Tests.Ui;

/// <summary>How windows behave that say nothing of it themselves.</summary>
[Collection("client")]
public sealed class WindowTests : IDisposable
{
    private readonly GameDriver _game = new();

    public WindowTests() => _game.Step(2);

    private static UIMgr Screens => UIMgr.instance;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("SamplePageUI", "RuleUI", true)]
    [InlineData("SamplePageUI", "RuleUI", false)]
    [InlineData("RuleUI", "TimeUI", true)]
    [InlineData("RuleUI", "TimeUI", false)]
    public void Escape_and_a_click_beside_close_only_the_topmost_window(string below, string window, bool byKey)
    {
        Open(below);
        Open(window);
        // The toast comes last and lies over both windows, yet neither way of closing may be spent
        // on it: the window under it has to go, and only that one.
        Screens.ShowMessage("news");
        _game.Run(0.3f);
        if (byKey) PressEscape();
        else UiInput.Current!.Click(Find(window).xSubObject("ScreenModalShade")!);
        _game.Run(0.3f);
        Assert.False(Screens.IsUIActive(window));
        Assert.True(Screens.IsUIActive(below));
        Assert.False(Screens.IsUIActive("MessageBox"));
    }

    [Fact]
    public void A_second_escape_in_one_breath_reaches_the_window_below()
    {
        Open("RuleUI");
        Open("TimeUI");
        PressEscape();
        _game.Step();
        // The key must be let go, and a frame must see that, before a second KeyDown counts as a
        // new press. Only two steps lie between the presses, so the second comes while the upper
        // window has hardly begun to go.
        _game.World.Input.Report(new InputEvent(InputKind.KeyUp, Key: Key.Escape));
        _game.Step();
        PressEscape();
        _game.Run(0.3f);
        Assert.False(Screens.IsUIActive("TimeUI"));
        Assert.False(Screens.IsUIActive("RuleUI"));
    }

    [Fact]
    public void A_box_is_answered_by_escape_though_a_toast_lies_over_it()
    {
        Open("SamplePageUI");
        string answer = "";
        Screens.ShowOKCancelMessageBox("sure?", () => answer = "ok", () => answer = "cancel");
        _game.Run(0.3f);
        Screens.ShowMessage("news");
        _game.Run(0.3f);
        // Unlike the windows above, a box with a question is not closed by a click beside it: the
        // answer stays empty. Escape does close it and runs the cancel callback.
        UiInput.Current!.Click(Find("MessageBox").xSubObject("ScreenModalShade")!);
        Assert.Equal("", answer);
        PressEscape();
        _game.Run(0.3f);
        Assert.Equal("cancel", answer);
    }

    /// <summary>"You were away. Log in again." comes while a fight loads, and the fight's page opens just then.</summary>
    [Fact]
    public void A_message_that_has_consequences_waits_until_it_has_been_read_and_a_question_is_answered_by_no()
    {
        Open("SamplePageUI");
        List<string> answers = [];
        Screens.ShowOKMessageBox("you were away", () => answers.Add("read"));
        _game.Run(0.3f);
        // Opening another window must not run the callback of a box that has only an OK; it stays
        // until it is clicked. The box with two answers further down behaves otherwise: there the
        // new window counts as "cancel".
        Open("SampleStallUI");
        Assert.Empty(answers);
        _game.ClickAnswer(0);
        Assert.Equal(["read"], answers);

        Screens.ShowOKCancelMessageBox("sure?", () => answers.Add("ok"), () => answers.Add("cancel"));
        _game.Run(0.3f);
        Open("SamplePageUI");
        Assert.Equal(["read", "cancel"], answers);
    }

    [Fact]
    public void Enter_presses_the_bright_button_of_the_topmost_window_once_however_long_it_is_held()
    {
        List<string> answers = [];
        Screens.ShowOKCancelMessageBox("1", () => Ask("1"), () => answers.Add("cancel"));
        _game.Run(0.3f);
        // Two seconds of repeated KeyDown without a KeyUp, as from a held key. The first one
        // answers "1", which opens box "2" at once; the other nineteen must not answer that one.
        for (int i = 0; i < 20; i++)
        {
            _game.World.Input.Report(new InputEvent(InputKind.KeyDown, Key: Key.Enter));
            _game.Run(0.1f);
        }
        Assert.Equal(["1"], answers);
        // Only after the release does Enter count again and answer "2".
        _game.World.Input.Report(new InputEvent(InputKind.KeyUp, Key: Key.Enter));
        _game.Step();
        _game.Press(Key.Enter);
        Assert.Equal(["1", "2"], answers);

        void Ask(string answer)
        {
            answers.Add(answer);
            if (answer == "1") Screens.ShowOKMessageBox("2", () => Ask("2"));
        }
    }

    [Fact]
    public void A_box_that_an_answer_opens_is_not_replaced_by_the_next()
    {
        List<string> answers = [];
        Screens.ShowOKMessageBox("1", () =>
        {
            answers.Add("1");
            Screens.ShowOKMessageBox("2", () => answers.Add("2"));
        });
        _game.Run(0.3f);
        Answer();
        // Box "2", opened from within the answer to "1", is still up, so "3" has to wait its turn.
        // Each Answer() then clicks whatever box is showing, which gives the order 1, 2, 3.
        Screens.ShowOKMessageBox("3", () => answers.Add("3"));
        _game.Run(0.3f);
        Answer();
        Answer();
        Assert.Equal(["1", "2", "3"], answers);
        Assert.False(Screens.IsUIActive("MessageBox"));
    }

    [Fact]
    public void Quick_clicks_pay_once_however_quick_the_answer_is()
    {
        Open("SamplePageUI");
        int paid = 0;
        Find("SamplePageUI").xButton("gear")!.SetListener(() =>
        {
            paid++;
            // Shown and hidden in one go, the loading screen leaves no time in which it would
            // block input. The second click must therefore be dropped because it comes so soon,
            // not because an answer is awaited.
            UINetworkLoading.Show();
            UINetworkLoading.Hide();
        });
        _game.DoubleClick("SamplePageUI", "gear");
        _game.Run(0.15f);
        // A third click, 0.15 seconds after the double click, still counts as part of it. Half a
        // second later a click pays again.
        _game.Touch(_game.World.Input.PointerPosition);
        Assert.Equal(1, paid);
        _game.Run(0.5f);
        _game.Click("SamplePageUI", "gear");
        Assert.Equal(2, paid);
    }

    [Fact]
    public void Two_fingers_on_two_buttons_pay_for_one_of_them()
    {
        Open("SamplePageUI");
        List<string> paid = [];
        string[] buttons = ["gear", "level_up"];
        foreach (string name in buttons)
        {
            Find("SamplePageUI").xButton(name)!.SetListener(() =>
            {
                paid.Add(name);
                UINetworkLoading.Show();
            });
        }
        // Both fingers, numbered 1 and 2, go down before either is lifted, so both buttons are
        // pressed at the same time. The release on "gear" is reported first and brings up the
        // loading screen, which has to stop the other.
        foreach (InputKind kind in (InputKind[])[InputKind.PointerDown, InputKind.PointerUp])
        {
            foreach ((int finger, string name) in buttons.Index())
                _game.World.Input.Report(new InputEvent(kind, PlayerHand.PlaceOf(_game.Widget("SamplePageUI", name)), finger + 1));
            _game.Step(2);
        }
        // Input is open again for half a second, so a click on "level_up" that was merely held
        // back would show up here.
        UINetworkLoading.Hide();
        _game.Run(0.5f);
        Assert.Equal(["gear"], paid);
    }

    /// <summary>Else it would pay for what the first one has only asked about.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_quick_second_press_answers_no_question_that_the_first_has_brought_up(bool byKey)
    {
        List<string> answers = [];
        Ask("1");
        _game.Run(0.5f);
        // Taken once from the first box and used for all touches, so the later ones land where the
        // second box has its answer too.
        Vector2 at = PlayerHand.PlaceOf(PlayerHand.Answer(0));
        Press();
        Press();
        Assert.Equal(["1"], answers);
        // Once the second box has been up for half a second, the same press does answer it.
        _game.Run(0.5f);
        Press();
        Assert.Equal(["1", "2"], answers);

        void Press()
        {
            if (byKey) _game.Press(Key.Enter);
            else _game.Touch(at);
            _game.Step(2);
        }

        void Ask(string question) => Screens.ShowOKCancelMessageBox(question, () =>
        {
            answers.Add(question);
            if (question == "1") Ask("2");
        }, null);
    }

    [Fact]
    public void A_window_as_high_as_its_text_has_nothing_to_scroll()
    {
        // Tries 1, 4, 7 and so on up to 22 lines; only 22 is above 20 and needs scrolling. The
        // number of lines is part of the compared pair, so a failure tells which length went
        // wrong.
        for (int lines = 1; lines < 25; lines += 3)
        {
            UIRule.Show("Soup", string.Join('\n', Enumerable.Repeat("Soup", lines)));
            _game.Run(0.3f);
            Assert.Equal((lines, lines > 20), (lines, Find("RuleUI").Object.GetComponentInChildren<ScrollView>()!.IsLonger));
        }
    }

    /// <summary>The page behind would take clicks again, and what is being paid could be paid twice.</summary>
    [Fact]
    public void While_an_answer_is_awaited_the_back_key_leads_nowhere()
    {
        Open("SamplePageUI");
        Open("RuleUI");
        UINetworkLoading.Show();
        _game.Press(Key.Escape);
        _game.Run(0.5f);
        // The window must still be there and input still be off: Escape may neither close the one
        // nor end the other. After Hide the same key closes the window.
        Assert.Equal((true, false), (Screens.IsUIActive("RuleUI"), UIMgr.isInputEnabled));
        UINetworkLoading.Hide();
        _game.Press(Key.Escape);
        _game.Run(0.5f);
        Assert.False(Screens.IsUIActive("RuleUI"));
    }

    /// <summary>The answer has been slow, and the player clicks again just when it closes the window.</summary>
    [Fact]
    public void A_window_that_is_leaving_neither_takes_clicks_nor_lets_them_through()
    {
        Open("SamplePageUI");
        Open("RuleUI");
        (int window, int page) = (0, 0);
        SceneObject frame = Find("RuleUI").topFrame!;
        Vector2 middle = PlayerHand.PlaceOf(frame);
        TouchEvents.Of(UiInput.Pick(middle)!).Click = _ => window++;
        // Asked when no widget is under the pointer, so it counts the touches that fall through
        // the window. It is static and is therefore set back to null further down.
        UiInput.PickBehind = _ =>
        {
            page++;
            return null;
        };
        _game.Touch(middle);
        Assert.Equal((1, 0), (window, page));
        // Without this wait the next touch could be dropped merely as a quick second click,
        // whatever state the window is in.
        _game.Run(0.4f);
        Screens.CloseUI("RuleUI");
        _game.Step(2);
        // Two steps after closing, the frame is still active. The touch that follows thus meets a
        // window on its way out and must raise neither count.
        Assert.True(frame.ActiveInHierarchy);
        _game.Touch(middle);
        Assert.Equal((1, 0), (window, page));
        UiInput.PickBehind = null;
        _game.Run(0.5f);
        Open("RuleUI");
        _game.Touch(middle);
        // The listener was hung on the first opening; that it is heard again shows that the window
        // was kept and takes clicks once more.
        Assert.Equal(2, window);
    }

    [Fact]
    public void A_toast_lets_the_player_reach_what_it_covers()
    {
        Open("SamplePageUI");
        Screens.ShowMessage("news");
        _game.Run(0.3f);
        SceneObject toast = Find("AutoHiddenMessageUI").topFrame!;
        Assert.NotEqual(toast, UiInput.Pick(PlayerHand.PlaceOf(toast)));
    }

    [Fact]
    public void Quick_clicks_do_not_answer_what_the_first_of_them_opened()
    {
        List<string> answers = [];
        void Ask() => Screens.ShowOKCancelMessageBox("sure?", () => answers.Add("ok"), () => answers.Add("cancel"));
        // One box is opened and answered beforehand just to learn where its first answer lies;
        // what that adds to the list is cleared again.
        Ask();
        _game.WaitFor("MessageBox");
        Vector2 place = PlayerHand.PlaceOf(PlayerHand.Answer(0));
        _game.ClickAnswer(0);
        _game.Run(1);
        answers.Clear();
        // What asks lies just where the answer comes up.
        SceneObject asking = new SceneObject("asking");
        TouchEvents.Of(asking).Click = _ => Ask();
        UiInput.PickBehind = _ => asking;
        // The first touch opens the box, the second follows at once and the third 0.15 seconds
        // later, all on the spot where "ok" comes up. None of them may answer; after the last half
        // second a click does.
        foreach (float seconds in (ReadOnlySpan<float>)[0, 0.15f, 0.5f])
        {
            _game.Touch(place);
            _game.Run(seconds);
        }
        UiInput.PickBehind = null;
        Assert.Empty(answers);
        _game.ClickAnswer(0);
        Assert.Single(answers);
    }

    [Fact]
    public void Two_clicks_in_one_slow_frame_ask_once()
    {
        Open("SamplePageUI");
        int asked = 0;
        Find("SamplePageUI").xButton("gear")!.SetListener(() => Screens.ShowOKMessageBox($"{++asked}", null));
        Vector2 place = PlayerHand.PlaceOf(_game.Widget("SamplePageUI", "gear"));
        foreach (int times in (ReadOnlySpan<int>)[1, 2]) // the box is new the first time and kept the second time
        {
            // Both pairs of press and release are reported before a frame runs, so the second
            // click is already waiting when the first opens the box. A second question would raise
            // the count by 2 in one round.
            for (int i = 0; i < 2; i++)
            {
                _game.World.Input.Report(new InputEvent(InputKind.PointerDown, place));
                _game.World.Input.Report(new InputEvent(InputKind.PointerUp, place));
            }
            _game.Run(1);
            Assert.Equal(times, asked);
            Answer();
        }
    }

    [Fact]
    public void Enter_in_a_field_asks_once_and_then_answers()
    {
        Open("SamplePartsUI");
        List<string> answers = [];
        InputField field = Find("SamplePartsUI").xWidget<InputField>("line")!;
        field.Submitted = _ => Screens.ShowOKCancelMessageBox("sure?", () => answers.Add("ok"), () => answers.Add("cancel"));
        field.IsFocused = true;
        // In the first round Enter submits the field and its quick repeat must not answer the box.
        // In the second round Enter answers "ok" and its repeat must not submit the field again,
        // which would leave a new box open.
        for (int i = 0; i < 2; i++)
        {
            _game.Press(Key.Enter);
            _game.Press(Key.Enter); // as quickly as a double click
            _game.Run(0.5f);
        }
        Assert.Equal(["ok"], answers);
        Assert.False(Screens.IsUIActive("MessageBox"));
    }

    /// <summary>Whoever has missed a letter of a name mends it as quickly.</summary>
    [Fact]
    public void What_is_written_right_after_an_answer_is_sent_too()
    {
        Open("SamplePartsUI");
        List<string> sent = [];
        InputField field = Find("SamplePartsUI").xWidget<InputField>("line")!;
        field.Text = "";
        field.Submitted = text =>
        {
            sent.Add(text);
            UINetworkLoading.Show();
        };
        field.IsFocused = true;
        // The second Enter comes one step after the first. It must not be dropped as a repeat,
        // since a letter was written in between; the field keeps its text, so "ab" is sent.
        foreach (string letter in (string[])["a", "b"])
        {
            _game.World.Input.Report(new InputEvent(InputKind.Text, Text: letter));
            _game.Press(Key.Enter);
            UINetworkLoading.Hide();
            _game.Step();
        }
        Assert.Equal(["a", "ab"], sent);
    }

    private static XUI Find(string name) => Screens.FindUI(name)!.GetComponent<XUI>()!;

    /// <summary>
    /// The half second lets the window come up, so that what the test does next is not taken for a
    /// quick second press.
    /// </summary>
    private void Open(string name)
    {
        Screens.ShowUI(name);
        _game.Run(0.5f);
    }

    /// <summary>
    /// Only presses the key. Whoever wants a second Escape must report the KeyUp first and let a
    /// frame run.
    /// </summary>
    private void PressEscape() => _game.World.Input.Report(new InputEvent(InputKind.KeyDown, Key: Key.Escape));

    /// <summary>
    /// Clicks the first button of the box directly, not through a place on the screen, then waits
    /// so that a box queued behind it can come up.
    /// </summary>
    private void Answer()
    {
        UiInput.Current!.Click(Find("MessageBox").xSubObject("btnList/0")!);
        _game.Run(0.5f);
    }
}
