/*
 * Sets the fixed size of its object's widget to that of the UI root on creation, on enabling and
 * at each ScreenResized event while enabled.
 */
namespace Dravo.Engine.Ui;

/// <summary>Keeps its widget as large as what the window shows.</summary>
public sealed class ScreenFit : Component
{
    private UiRoot? _root;

    protected internal override void OnCreated() => Fit();

    protected internal override void OnEnabled()
    {
        _root = UiRoot.Current;
        if (_root is not null) _root.ScreenResized += Fit;
        Fit();
    }

    protected internal override void OnDisabled()
    {
        // Uses the root subscribed to, since UiRoot.Current may be a different one by now.
        if (_root is not null) _root.ScreenResized -= Fit;
    }

    private void Fit()
    {
        Vector2 size = UiRoot.Current?.Size ?? UiRoot.DesignSize;
        if (Object.GetComponent<Widget>() is not { } widget) return;
        widget.FixedWidth = (int)size.X;
        widget.FixedHeight = (int)size.Y;
    }
}
