namespace Dravo.Engine.Ui;

/// <summary>The window of a scroll view: its widget frames the view, and the content gets the width or height of the window.</summary>
public sealed class ScrollLayout : Layouter
{
    /// <summary>Kept free at the edge for the scroll bar.</summary>
    private const float BarRoom = 14;

    private ScrollView? _view;

    public ScrollView? View => _view.IsAlive() ? _view : _view = Object.GetComponentInChildren<ScrollView>(includeInactive: true);

    private Edges Inside => Widget.Skin?.Padding ?? default;

    private float BarWidth => View is { CanMoveVertically: true } ? BarRoom : 0;

    internal override float MeasureWidth() => (View?.Content?.NaturalWidth ?? 0) + Inside.Width + BarWidth;

    internal override float MeasureHeight(float width) =>
        (View?.Content?.NaturalHeight(width - Inside.Width - BarWidth) ?? 0) + Inside.Height;

    internal override void Arrange()
    {
        MarkArranged();
        if (View is not { } view) return;
        Vector2 size = Widget.ActualSize;
        Edges inside = Inside;
        Vector2 room = new Vector2(size.X - inside.Width - BarWidth, size.Y - inside.Height);
        Vector2 low = Widget.LocalBottomLeft + new Vector2(inside.Left, inside.Bottom);
        Panel panel = view.Panel;
        panel.Clips = true;
        panel.ClipSize = room;
        Vector3 scrolled = new(-panel.ClipOffset, 0);
        panel.ClipCenter = Vector2.Zero;
        view.Object.LocalPosition = new Vector3(low + room / 2, 0) + scrolled;
        PlaceContent(view, room);
        PlaceBar(low, room);
        view.Restrict(instant: true);
    }

    private static void PlaceContent(ScrollView view, Vector2 room)
    {
        if (view.Content is not { } content) return;
        float width = view.CanMoveHorizontally ? MathF.Max(room.X, content.NaturalWidth) : room.X;
        float height = content.NaturalHeight(width);
        if (!view.CanMoveVertically) height = room.Y;
        content.Arrange(-room.X / 2, room.Y / 2 - height, width, height);
    }

    /// <summary>Its window takes drags everywhere; a click between the rows is meant for what the list lies on.</summary>
    [Message]
    private void OnClick()
    {
        if (Touch.Current is not { } touch || Object.GetComponent<TouchArea>() is not { Enabled: true } area) return;
        area.Enabled = false;
        // Another list around it would hand the click back.
        if (UiInput.Pick(touch.Position) is { } under) UiInput.Current!.Click(under);
        if (area.IsAlive()) area.Enabled = true;
    }

    private void PlaceBar(Vector2 low, Vector2 room)
    {
        for (int i = 0; i < Object.ChildCount; i++)
            if (Object.Child(i).GetComponent<ScrollBar>() is { } bar) bar.SetRect(low.X + room.X + 5, low.Y, 8, room.Y);
    }
}
