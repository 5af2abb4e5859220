using Dravo.Engine.Style;

namespace Dravo.Engine.Ui;

/// <summary>Shows where a scroll view stands, and moves it when dragged. It is not drawn while everything fits.</summary>
public sealed class ScrollBar : Widget
{
    private float _place;
    private float _share = 1;

    private ScrollView? View => ScrollView.At(Object.Parent);

    protected internal override bool TakesDrags => true;

    /// <summary>Where the view stands, 0 to 1.</summary>
    public float Value => _place;

    protected internal override void OnLateFrame()
    {
        (float place, float share) = View?.Progress(isHorizontal: false) ?? (0, 1);
        if (place == _place && share == _share) return;
        (_place, _share) = (place, share);
        Redraw();
    }

    protected internal override void Draw(StyleKit kit, Box box)
    {
        if (_share >= 1) return;
        float share = MathF.Max(_share, MathF.Min(1, 30 / box.Height));
        kit.Controls.ScrollBar(box, _place * (1 - share), share);
    }

    [Message]
    private void OnDrag(Vector2 delta)
    {
        if (View is not { } view || _share >= 1) return;
        view.Move(new Vector2(0, -delta.Y / (UiRoot.Current?.Scale ?? 1) / _share));
        view.Restrict(instant: true);
    }

    [Message]
    private void OnDragEnd() => View?.DragFinished?.Invoke();
}
