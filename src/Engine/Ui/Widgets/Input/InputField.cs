using Dravo.Engine.Style;

namespace Dravo.Engine.Ui;

/// <summary>
/// A text that the player types, in one line or several. Where it is longer than the field, the field scrolls.
/// With a <see cref="Submitted"/> Enter sends; Shift and Enter begin a new line then.
/// </summary>
public sealed partial class InputField : Widget
{
    private readonly EditedText _edited = new();

    [Layout]
    public string Text
    {
        get => _edited.Text;
        set => Edit(static (edited, text) => edited.Replace(text), value ?? "");
    }

    /// <summary>Shown while the field is empty; localised when the field starts.</summary>
    [Layout] public string Hint { get; set; } = "";

    /// <summary>In signs as one sees them; 0 for no limit.</summary>
    [Layout]
    public int CharacterLimit
    {
        get => _edited.Limit;
        set => _edited.Limit = value;
    }

    /// <summary>How many lines the field shows. With more than one, the text may have any number.</summary>
    [Layout]
    public int Lines
    {
        get;
        set
        {
            field = value;
            _edited.HasLines = value > 1;
        }
    } = 1;

    [Layout]
    public bool IsPassword
    {
        get;
        set
        {
            Change(ref field, value);
            _edited.IsExact = value;
            _map = null;
        }
    }

    /// <summary>Where a text stands that is shorter than the field.</summary>
    [Layout] public Pivot Align { get; set; } = Pivot.Left;

    /// <summary>Its screen is about little else: the player can type as soon as he sees it.</summary>
    [Layout] public bool TakesKeys { get; set; }

    /// <summary>Enter means something here; else it is meant for the screen.</summary>
    public bool TakesEnter => Submitted is not null || Lines > 1;

    [Layout] public Edges Padding { get; set; } = new(12, 8, 12, 8);

    public bool IsFocused
    {
        get;
        set
        {
            // A field that nobody sees would swallow the keys.
            if (value && !Object.ActiveInHierarchy) return;
            bool isNew = field != value;
            Change(ref field, value);
            if (UiInput.Current is { } input)
            {
                if (value) input.Selected = Object;
                else if (input.Selected == Object) input.Selected = null;
            }
            if (!isNew) return;
            ShowCaret();
            Keys.Caret = null; // that of a field before; an own one comes with the next picture
            if (FocusChanged is { } changed) Guard.Run(changed, c => c(value));
        }
    }

    /// <summary>Called after each change of the text. Assigning it replaces what was there.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>Called when the player presses Enter.</summary>
    public Action<string>? Submitted { get; set; }

    /// <summary>Called when the player begins and ends to type here.</summary>
    public Action<bool>? FocusChanged { get; set; }

    public void SelectAll() => Edit(static (edited, _) => edited.Select(0, edited.Text.Length), "");

    protected internal override void OnStarted() => Hint = Label.LocalizeDesign(Hint);

    protected internal override void OnEnabled()
    {
        if (TakesKeys) IsFocused = true;
    }

    protected internal override void OnDisabled() => IsFocused = false;

    protected override float MeasureWidth() => 220;

    protected override float MeasureHeight(float width) =>
        Lines > 1 ? MathF.Ceiling(Lines * TextStyle.Size * Drawing.Canvas.LineHeight) + Padding.Height : 40;

    [Message]
    private void OnSelect(bool isSelected) => IsFocused = isSelected;

    /// <summary>Does something to the text or the cursor, and tells when the text is another one.</summary>
    private void Edit<T>(Action<EditedText, T> edit, T argument)
    {
        string before = _edited.Text;
        edit(_edited, argument);
        ShowCaret();
        if (ReferenceEquals(before, _edited.Text) || before == _edited.Text) return;
        _map = null;
        if (Changed is { } changed) Guard.Run(changed, c => c(_edited.Text));
    }

    /// <summary>The screen's next field; after the last one comes the first.</summary>
    private void FocusNext()
    {
        if (Panel.Of(Object) is not { } screen) return;
        InputField[] fields = [.. screen.Object.GetComponentsInChildren<InputField>()];
        fields[(Array.IndexOf(fields, this) + 1) % fields.Length].IsFocused = true;
    }
}
