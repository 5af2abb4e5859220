/*
 * Drives an InputField with reported events, as a keyboard, a pointer or an input method would
 * send them, and compares its text, the clipboard and the caret. Field builds a focused field on
 * the stage; Type and Press report events and step the stage so that they are handled before the
 * next ones come. Many tests then type a "|", which makes the place of the cursor visible in the
 * text. The tests that need a message box dispose the stage first and start a GameDriver in its
 * place.
 */
namespace Dravo.Tests.Ui;

/// <summary>Typing as in any other program.</summary>
[Collection("client")]
public sealed class InputFieldTests : IDisposable
{
    private readonly UiStage _ui = new();

    public void Dispose() => _ui.Dispose();

    /// <summary>
    /// The cursor stands at the end of the given text afterwards; the expected results of the keys
    /// below count from there.
    /// </summary>
    private InputField Field(string attributes = "", string text = "")
    {
        SceneObject root = _ui.Build($"""<screen><input name="f" width="200" {attributes}/></screen>""");
        InputField field = root.Find("f")!.GetComponent<InputField>()!;
        field.IsFocused = true;
        field.Text = text;
        return field;
    }

    private void Type(string letters)
    {
        _ui.World.Input.Report(new InputEvent(InputKind.Text, Text: letters));
        _ui.Step();
    }

    /// <summary>"Control+Left Delete": the keys one after the other, those with a plus at the same time.</summary>
    private void Press(string keys)
    {
        foreach (string chord in keys.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // Modifiers become the left key of their kind; any other name must be a member of Key,
            // or Enum.Parse throws. "Control+Left" thus gives LeftControl and the arrow Left.
            Key[] held = [.. chord.Split('+').Select(static name => Enum.Parse<Key>(name switch
            {
                "Control" or "Shift" or "Alt" => "Left" + name,
                _ => name,
            }))];
            // The keys go down in the order written, so a modifier has to be named before the key
            // it changes. They are let go only after a step, which makes each chord a press of its
            // own.
            foreach (Key key in held) _ui.World.Input.Report(new InputEvent(InputKind.KeyDown, Key: key));
            _ui.Step();
            foreach (Key key in held) _ui.World.Input.Report(new InputEvent(InputKind.KeyUp, Key: key));
            _ui.Step();
        }
    }

    /// <summary>
    /// Control+Delete takes the word and the space behind it, so one more Delete leaves "wo three".
    /// An arrow after a selection goes to that end of it and no further. In the row with two undos
    /// and a redo the text goes "one two ", "one ", "one two ", whole, "one two ". Control with Alt
    /// is no shortcut, so Backspace there takes a single letter.
    /// </summary>
    [Theory]
    [InlineData("Home", "|one two three")]
    [InlineData("Left Left", "one two thr|ee")]
    [InlineData("Control+Left Control+Left", "one |two three")]
    [InlineData("Home Control+Right", "one |two three")]
    [InlineData("Control+Backspace", "one two |")]
    [InlineData("Home Control+Delete Delete", "|wo three")]
    [InlineData("Shift+Control+Left Delete", "one two |")]
    [InlineData("Shift+Home Right", "one two three|")]
    [InlineData("Shift+Home Left", "|one two three")]
    [InlineData("Control+A Backspace Control+Z", "one two three|")]
    [InlineData("Control+Backspace Control+Backspace Control+Z Control+Z Control+Y", "one two |")]
    [InlineData("Control+Alt+A Backspace", "one two thre|")]
    public void Keys_move_select_and_delete(string keys, string expected)
    {
        InputField field = Field(text: "one two three");
        Press(keys);
        // After an undo the mark is appended instead of typed, so that row checks the text brought
        // back and says nothing about the cursor.
        if (!keys.EndsWith('Z')) Type("|");
        else field.Text += "|";
        Assert.Equal(expected, field.Text);
    }

    [Fact]
    public void A_word_typed_over_another_is_taken_back_as_one()
    {
        InputField field = Field(text: "old");
        Press("Control+A");
        // Each letter gets its own step, yet a single undo must take back all three together with
        // the replacing of "old".
        foreach (string letter in (string[])["n", "e", "w"]) Type(letter);
        Press("Control+Z");
        Assert.Equal("old", field.Text);
        Press("Control+Y");
        Assert.Equal("new", field.Text);
    }

    [Fact]
    public void Copied_text_goes_anywhere_but_a_password_stays()
    {
        InputField field = Field(text: "ford and bridge");
        // This selects "ford " with its space, cuts it and pastes it behind "and bridge".
        Press("Home Shift+Control+Right Control+X End Control+V");
        Assert.Equal(("and bridgeford ", "ford "), (field.Text, _ui.World.Device.Clipboard.Text));

        InputField secret = Field("password=\"yes\"", "letmein");
        // Neither copy nor cut may touch the clipboard or the text of a password, so "ford " from
        // the first field is still there.
        Press("Control+A Control+C Control+X");
        Assert.Equal(("letmein", "ford "), (secret.Text, _ui.World.Device.Clipboard.Text));
        _ui.World.Device.Clipboard.Text = "two\r\nlines\u0007";
        // All is still selected, so the paste replaces "letmein". The line break becomes one space
        // and the control character is dropped.
        Press("Control+V");
        Assert.Equal("two lines", secret.Text);
    }

    /// <summary>
    /// The astronaut is several chars but one text element, so the first text is already four long
    /// and the "c" stays out. In the second case the astronaut is the fourth and the rest is
    /// dropped. Backspace takes a whole element, which leaves three.
    /// </summary>
    [Theory]
    [InlineData("", "ab👩‍🚀é", "c", "ab👩‍🚀é")]
    [InlineData("", "abc", "👩‍🚀é", "abc👩‍🚀")]
    public void The_limit_counts_what_one_sees(string attributes, string text, string typed, string expected)
    {
        InputField field = Field($"character-limit=\"4\" {attributes}", text);
        Type(typed);
        Assert.Equal(expected, field.Text);
        Press("Backspace");
        Assert.Equal(3, new System.Globalization.StringInfo(field.Text).LengthInTextElements);
    }

    [Theory]
    [InlineData("", "Nguye", "\u0302,\u0303,n", "Nguy\u1ec5n")]
    [InlineData("", "vi\u00ea", "\u0323,t", "vi\u1ec7t")]
    [InlineData("", "", "Cafe\u0301", "Caf\u00e9")]
    [InlineData("", "\u0e01", "\u0e35,\u0e48", "\u0e01\u0e35\u0e48")]
    [InlineData("password=\"yes\"", "", "Cafe\u0301", "Cafe\u0301")]
    public void An_accent_that_is_typed_apart_joins_its_letter(string attributes, string text, string typed, string expected)
    {
        InputField field = Field(attributes, text);
        foreach (string letters in typed.Split(',')) Type(letters);
        Assert.Equal(expected, field.Text);
    }

    [Fact]
    public void Thai_vowels_and_tones_are_taken_back_one_by_one_and_stay_out_with_their_letter()
    {
        InputField field = Field("character-limit=\"2\"", "\u0e01\u0e35\u0e48");
        Press("Backspace");
        Assert.Equal("\u0e01\u0e35", field.Text);
        foreach (string letter in new[] { "\u0e02", "\u0e04", "\u0e35" }) Type(letter);
        Assert.Equal("\u0e01\u0e35\u0e02", field.Text);
    }

    [Fact]
    public void A_book_pasted_into_a_short_field_is_cut_at_once()
    {
        InputField field = Field("character-limit=\"5\"", "ab");
        _ui.World.Device.Clipboard.Text = new string('x', 500_000);
        Press("Control+V");
        // Two letters under a limit of five leave room for three of the 500,000.
        Assert.Equal("abxxx", field.Text);
    }

    [Fact]
    public void Several_lines_are_walked_up_and_down_in_one_column_and_enter_breaks_them()
    {
        InputField field = Field("lines=\"4\"", "the bridge\nx\nthe bridge");
        // From the end, two steps left lead to column 8. The line "x" is too short for it, but the
        // column is remembered and holds again in the first line.
        Press("Left Left Up Up");
        Type("|");
        Assert.Equal("the brid|ge\nx\nthe bridge", field.Text);
        Press("Up Home Enter End");
        Assert.StartsWith("\nthe brid", field.Text);

        List<string> sent = [];
        field.Submitted = sent.Add;
        field.Text = "hello";
        // With Submitted set, plain Enter sends the text and adds no break, while Shift+Enter
        // still breaks the line.
        Press("Shift+Enter Enter");
        Assert.Equal(["hello\n"], sent);
    }

    [Fact]
    public void A_press_sets_the_cursor_a_drag_selects_and_a_second_click_takes_the_word()
    {
        InputField field = Field(text: "one two");
        Vector3[] corners = field.WorldCorners;
        Vector2 left = UiRoot.Current!.ToPixels((corners[0] + corners[1]) / 2);
        // The drag goes far beyond the field's width of 200, so it selects to the end. The copy
        // has the first letter too, so 12 pixels from the edge must still count as before it.
        _ui.Drag(left + new Vector2(12, 0), new Vector2(400, 0));
        Press("Control+C");
        Assert.Equal("one two", _ui.World.Device.Clipboard.Text);

        // The pause keeps the press of the drag from counting as the first click of the pair
        // below.
        _ui.Run(1);
        for (int i = 0; i < 2; i++)
        {
            _ui.Report(InputKind.PointerDown, left + new Vector2(20, 0));
            _ui.Report(InputKind.PointerUp, left + new Vector2(20, 0));
        }
        // The second click selects "one" without the space behind it, so the typed letter leaves
        // "1 two".
        Type("1");
        Assert.Equal("1 two", field.Text);
    }

    /// <summary>In Hebrew and Arabic the next letter stands to the left.</summary>
    [Fact]
    public void Arrows_go_where_they_point_in_what_is_read_from_the_right()
    {
        InputField field = Field(text: "שלום");
        // Home is the right end here, and Left goes on past the first letter read.
        Press("Home Left");
        Type("|");
        Assert.Equal("ש|לום", field.Text);
    }

    [Fact]
    public void Escape_ends_the_typing_and_not_the_screen()
    {
        // Dispose runs once more after the test, so the stage has to bear being disposed twice.
        _ui.Dispose();
        using GameDriver game = new GameDriver();
        game.Step();
        UIMgr.instance.ShowMessageBox("Really?");
        game.Run(1);
        InputField field = UiTemplates.CreateFromText("<screen><input/></screen>", "Test", UIMgr.uiRoot).GetComponentInChildren<InputField>()!;
        game.Step();
        field.IsFocused = true;
        // The first Escape only takes the focus from the field and the box stays open; the second
        // finds no focused field and closes the box.
        foreach (bool isOpen in new[] { true, false })
        {
            game.World.Input.Report(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
            game.Step();
            game.World.Input.Report(new InputEvent(InputKind.KeyUp, Key: Key.Escape));
            game.Run(1);
            Assert.Equal((false, isOpen), (field.IsFocused, UIMgr.instance.IsUIActive("MessageBox")));
        }
    }

    [Fact]
    public void A_screen_about_a_text_takes_the_first_letter_and_the_first_escape()
    {
        _ui.Dispose();
        using GameDriver game = new GameDriver();
        game.Step();
        UIMgr.instance.ShowMessageBox("Really?");
        game.Run(1);
        InputField field = UiTemplates.CreateFromText("<screen><input takes-keys=\"yes\"/></screen>", "Test", UIMgr.uiRoot).GetComponentInChildren<InputField>()!;
        game.Step();
        // The test never sets the focus: takes-keys alone must bring the letter into the field.
        game.World.Input.Report(new InputEvent(InputKind.Text, Text: "a"));
        game.Step();
        Assert.Equal("a", field.Text);
        field.Text = "";
        // One Escape is enough here, unlike for a field that was focused by hand.
        game.Press(Key.Escape);
        game.Run(1);
        Assert.False(UIMgr.instance.IsUIActive("MessageBox"));
    }

    [Fact]
    public void The_list_of_an_input_method_finds_the_cursor()
    {
        InputField field = Field(text: "old");
        Vector2 middle = UiStage.PixelOf(field.Object);
        _ui.Step();
        CaretPlace before = _ui.World.Input.Caret!.Value;
        _ui.World.Input.Report(new InputEvent(InputKind.Composition, Text: "にほん"));
        _ui.Step();
        CaretPlace behind = _ui.World.Input.Caret!.Value;

        Assert.InRange(middle.Y, before.Foot.Y, before.Foot.Y + before.Height);
        // Three letters are being composed, so the caret moves by 10 to 20 pixels for each, while
        // the text itself stays "old" until they are committed.
        Assert.InRange(behind.Foot.X - before.Foot.X, 30, 60);
        Assert.Equal("old", field.Text);

        field.IsFocused = false;
        _ui.Step();
        // Without a focused field there is no caret to report, so the input method has no place
        // for its list.
        Assert.Null(_ui.World.Input.Caret);
    }
}
