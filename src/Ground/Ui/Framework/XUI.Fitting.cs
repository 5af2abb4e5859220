namespace Dravo.Client;

public partial class XUI
{
    private const int LeastText = 56;

    /// <summary>Makes the window as high as a long text needs.</summary>
    /// <param name="around">What the window needs beside the text.</param>
    /// <param name="most">How high it may grow before the text scrolls.</param>
    protected void FitFrame(Label text, int around = 84, int most = 520)
    {
        Layouts.UpdateAll();
        topFrame!.GetComponent<Widget>()!.Height = Math.Clamp((int)text.PrintedSize.Y, LeastText, most - around) + around;
    }
}
