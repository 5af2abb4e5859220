using Dravo.Engine.Style;

namespace Dravo.Engine.Ui;

/// <summary>A line that the player types into. Lengths count UTF-16 units.</summary>
public sealed class InputField : Widget
{
    private string _text = "";

    [Layout]
    public string Text
    {
        get => _text;
        set
        {
            value = Cut(value ?? "");
            if (_text == value) return;
            _text = value;
            Redraw();
            if (Changed is { } changed) Guard.Run(changed, c => c(value));
        }
    }

    /// <summary>Shown while the field is empty; localised when the field starts.</summary>
    [Layout] public string Hint { get; set; } = "";

    /// <summary>0 for no limit.</summary>
    [Layout] public int CharacterLimit { get; set; }

    [Layout]
    public bool IsPassword
    {
        get;
        set => Change(ref field, value);
    }

    public bool IsFocused
    {
        get;
        set
        {
            Change(ref field, value);
            if (UiInput.Current is not { } input) return;
            if (value) input.Selected = Object;
            else if (input.Selected == Object) input.Selected = null;
        }
    }

    /// <summary>Called after each change of the text. Assigning it replaces what was there.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>Called when the player presses Enter.</summary>
    public Action<string>? Submitted { get; set; }

    protected internal override void OnStarted() => Hint = Label.LocalizeDesign(Hint);

    protected internal override void OnDisabled() => IsFocused = false;

    protected internal override void Draw(StyleKit kit, Box box)
    {
        string shown = IsPassword ? new string('•', _text.Length) : _text;
        bool isHint = shown.Length == 0;
        kit.Controls.Field(box, isHint ? Hint : shown, IsFocused, isHint);
    }

    protected override float MeasureWidth() => 220;

    protected override float MeasureHeight(float width) => 40;

    [Message]
    private void OnSelect(bool isSelected) => IsFocused = isSelected;

    [Message]
    private void OnInput(string typed)
    {
        if (IsFocused) Text += string.Concat(typed.Where(c => !char.IsControl(c)));
    }

    [Message]
    private void OnKey(Key key)
    {
        if (key == Key.Backspace && _text.Length > 0)
            Text = _text[..^(_text.Length > 1 && char.IsLowSurrogate(_text[^1]) ? 2 : 1)];
        else if (key == Key.Enter && Submitted is { } submitted) Guard.Run(submitted, s => s(_text));
        else if (key == Key.Tab) FocusNext();
        else if (key == Key.Escape) IsFocused = false;
    }

    /// <summary>The screen's next field; after the last one comes the first.</summary>
    private void FocusNext()
    {
        if (Panel.Of(Object) is not { } screen) return;
        InputField[] fields = [.. screen.Object.GetComponentsInChildren<InputField>()];
        fields[(Array.IndexOf(fields, this) + 1) % fields.Length].IsFocused = true;
    }

    private string Cut(string text)
    {
        if (CharacterLimit <= 0 || text.Length <= CharacterLimit) return text;
        // Never half of a sign that needs two units.
        return text[..(char.IsHighSurrogate(text[CharacterLimit - 1]) ? CharacterLimit - 1 : CharacterLimit)];
    }
}
