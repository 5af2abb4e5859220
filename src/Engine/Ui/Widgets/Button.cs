using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Engine.Ui;

/// <summary>
/// Makes the widget on its object react to the pointer. What a click does is told by the object's one listener
/// (<see cref="TouchEvents"/>) and by the button's own list.
/// </summary>
public sealed class Button : Component
{
    private bool _isInteractable = true;

    /// <summary>The button whose click is being delivered; none outside of its handlers.</summary>
    public static Button? Current { get; set; }

    /// <summary>Called on each click, besides the object's own listener.</summary>
    public List<Action> Clicked { get; } = [];

    public ButtonState State { get; private set; }

    /// <summary>While it is off, the button keeps its look: only forced changes count.</summary>
    [Layout]
    public bool AutoReverts { get; set; } = true;

    /// <summary>A button that can't be used looks so and takes no clicks.</summary>
    [Layout]
    public bool IsInteractable
    {
        get => _isInteractable;
        set
        {
            if (_isInteractable == value) return;
            _isInteractable = value;
            SetState(value ? ButtonState.Normal : ButtonState.Disabled, force: true);
        }
    }

    /// <summary>Shown while the button is the chosen tab of a bar.</summary>
    [Layout]
    public SceneObject? ToggleTarget { get; set; }

    /// <summary>The name of the sprite while nothing touches the button.</summary>
    public string NormalSprite
    {
        get => Sprite?.Sprite ?? "";
        set
        {
            if (Sprite is { } sprite) sprite.Sprite = value;
        }
    }

    public Widget? Widget => Object.GetComponent<Widget>();

    /// <summary>The button's own sprite, on its object or below it.</summary>
    public SpriteWidget? Sprite => Object.GetComponentInChildren<SpriteWidget>(includeInactive: true);

    public void SetState(ButtonState state, bool force = false)
    {
        if (State == state || (!AutoReverts && !force)) return;
        State = state;
        Widget?.Redraw();
    }

    /// <summary>Texts on the button take the hue of its rim, and turn grey with it.</summary>
    internal TextStyle Suit(TextStyle style)
    {
        if (Widget?.Skin?.Button is not { } kind) return SuitTab(style);
        if (style.Outline <= 0) return style;
        bool isOff = State == ButtonState.Disabled || Widget is { IsGrey: true };
        return style with
        {
            Colour = isOff ? Colours.Hex(0xAEB6CC) : style.Colour,
            OutlineColour = isOff ? Colours.Hex(0x2A3048) : ButtonColours.Of(kind, State).Lip.Darker(0.25f),
        };
    }

    /// <summary>How far texts and icons on the button move down while it is pressed.</summary>
    internal float Drop => State == ButtonState.Pressed && Widget?.Skin?.Button is not null ? 3 : 0;

    protected internal override void OnEnabled()
    {
        if (_isInteractable) SetState(ButtonState.Normal);
    }

    private TextStyle SuitTab(TextStyle style)
    {
        bool isOn = State == ButtonState.Pressed || Widget is { IsSelected: true };
        return isOn && Widget?.Skin?.IsTab == true ? style with { Colour = new SKColor(0xFF, 0xF1, 0xCB) } : style;
    }
}
