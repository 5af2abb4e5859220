using Dravo.Engine.Style;

namespace Dravo.Engine.Ui;

/// <summary>A value between 0 and 1 as a bar: progress, health, or something that the player drags.</summary>
public sealed class Slider : Widget
{
    private float _value;

    [Layout]
    public float Value
    {
        get => _value;
        set => Set(value, notify: true);
    }

    /// <summary>Has a knob that the player can drag.</summary>
    [Layout]
    public bool IsDraggable { get; set; }

    /// <summary>The kind of bar, which gives its colour.</summary>
    [Layout]
    public BarHue Hue
    {
        get;
        set => Change(ref field, value);
    } = BarHue.Experience;

    /// <summary>Written over the bar.</summary>
    [Layout]
    public string Text
    {
        get;
        set => Change(ref field, value);
    } = "";

    /// <summary>Where the bar stood before the last blow.</summary>
    public float Lost
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>0 for any value, else the number of values from 0 to 1.</summary>
    [Layout]
    public int Steps { get; set; }

    /// <summary>Called with the new value. Assigning it replaces what was there.</summary>
    public Action<float>? Changed { get; set; }

    /// <summary>Called when the player lets go.</summary>
    public Action? DragFinished { get; set; }

    protected internal override bool TakesDrags => IsDraggable;

    public void Set(float value, bool notify)
    {
        value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
        if (Steps > 1) value = MathF.Round(value * (Steps - 1)) / (Steps - 1);
        if (_value == value) return;
        _value = value;
        Redraw();
        if (notify && Changed is { } changed) Guard.Run(changed, c => c(value));
    }

    protected internal override void Draw(StyleKit kit, Box box)
    {
        if (IsDraggable) kit.Controls.Slider(box.X + 11, box.MidY, box.Width - 22, _value);
        else kit.Bars.Draw(box, _value, Hue, Text.Length == 0 ? null : Text, Lost);
    }

    protected override float MeasureWidth() => 120;

    protected override float MeasureHeight(float width) => IsDraggable ? 28 : Text.Length == 0 ? 12 : 18;

    [Message]
    private void OnPress(bool isPressed)
    {
        if (!IsDraggable) return;
        if (isPressed) Follow();
        else DragFinished?.Invoke();
    }

    [Message]
    private void OnDrag(Vector2 delta)
    {
        if (IsDraggable) Follow();
    }

    private void Follow()
    {
        if (Touch.Current is not { } touch) return;
        float x = Object.InverseTransformPoint(touch.WorldPosition).X - LocalBottomLeft.X;
        Value = (x - 11) / MathF.Max(1, ActualSize.X - 22);
    }
}
