namespace Dravo.Client;

public partial class XUI
{
    private const int LeastText = 68;

    /// <summary>Makes the window as high as the view needs that a long text scrolls in.</summary>
    /// <param name="most">How high it may grow before the text scrolls.</param>
    protected void FitFrame(Label text, int most = 520)
    {
        Layouts.UpdateAll();
        Widget frame = topFrame!.GetComponent<Widget>()!;
        ScrollView view = ScrollView.At(text.Object)!;
        (Vector2 low, Vector2 high) = view.Bounds;
        float around = frame.Height - view.Panel.ClipSize.Y;
        frame.Height = Math.Min(most, (int)MathF.Ceiling(MathF.Max(LeastText, high.Y - low.Y) + around));
    }
}
