namespace Dravo.Client;

/// <summary>What is said beside the hand, where it hides the least of what there is to read and to press.</summary>
public sealed partial class UIGuideClick
{
    /// <summary>Longer sentences take two lines.</summary>
    private const int LongestLine = 40;
    private const int WidthOfLines = 300;

    private const float Gap = 10;

    /// <summary>What is only there to be read matters more than buttons, which wait anyway.</summary>
    private const float WeightOfNews = 4;

    /// <summary>The speaker looks over the edge of the box.</summary>
    private const float HeadRoom = 76;

    private void Say(string words)
    {
        sayArea.SetActive(words.Length > 0);
        xSubObject("Hero")!.SetActive(words.Length > 0);
        if (words.Length == 0) return;
        Label label = xLabel("Words")!;
        label.SetTextKey(words);
        label.FixedWidth = label.Text.Length > LongestLine ? WidthOfLines : null;
        PlaceWords();
        xWidget<XModelPreviewer>("Hero")!.PreviewModel(SpeakerModel, SpeakerScale, "");
    }

    private void PlaceWords()
    {
        Widget box = sayArea.GetComponent<Widget>()!;
        box.UpdateLayout();
        Vector2 size = new Vector2(box.Width, box.Height);
        Vector4 about = Around(RectOf(ClickHand.GetComponent<Widget>()!), RectOf(m_target_wg!.GetComponent<Widget>()));
        (Vector4 Area, float Weight)[] taken = [.. Readable()];
        Vector4 best = Places(about, size).MinBy(place => Hidden(place, about) * 100 + taken.Sum(other => Hidden(place, other.Area) * other.Weight));
        Vector3[] corners = box.WorldCorners;
        sayArea.Position += new Vector3(best.X - corners[0].X, best.Y - corners[0].Y, 0);
    }

    /// <summary>Above, below, left and right of what it is about, each in three ways, and always on the screen.</summary>
    private static IEnumerable<Vector4> Places(Vector4 about, Vector2 size)
    {
        Vector4 screen = UIMgr.ScreenRect;
        foreach (float share in (float[])[0.5f, 0, 1])
        {
            float x = about.X + (about.Z - about.X - size.X) * share, y = about.Y + (about.W - about.Y - size.Y) * share;
            foreach (Vector2 at in (Vector2[])[new(x, about.W + Gap), new(about.X - Gap - size.X, y), new(about.Z + Gap, y), new(x, about.Y - Gap - HeadRoom - size.Y)])
            {
                float left = Math.Clamp(at.X, screen.X + Gap, MathF.Max(screen.X + Gap, screen.Z - Gap - size.X));
                float bottom = Math.Clamp(at.Y, screen.Y + Gap, MathF.Max(screen.Y + Gap, screen.W - HeadRoom - size.Y));
                yield return new Vector4(left, bottom, left + size.X, bottom + size.Y);
            }
        }
    }

    private IEnumerable<(Vector4 Area, float Weight)> Readable()
    {
        if (m_ui is null) yield break;
        foreach (Label label in m_ui.GetComponentsInChildren<Label>())
            if (label.Text.Length > 0) yield return (RectOf(label), label.Object.GetComponentInParent<Button>() is null ? WeightOfNews : 1);
        foreach (Button button in m_ui.GetComponentsInChildren<Button>()) yield return (RectOf(button.Object.GetComponent<Widget>()), 1);
    }

    private static float Hidden(Vector4 a, Vector4 b) =>
        MathF.Max(0, MathF.Min(a.Z, b.Z) - MathF.Max(a.X, b.X)) * MathF.Max(0, MathF.Min(a.W, b.W) - MathF.Max(a.Y, b.Y));

    private static Vector4 RectOf(Widget? widget) =>
        widget?.WorldCorners is { } corners ? new Vector4(corners[0].X, corners[0].Y, corners[2].X, corners[2].Y) : default;

    /// <summary>Something as large as the screen has no room beside it: there only the hand counts.</summary>
    private static Vector4 Around(Vector4 hand, Vector4 target)
    {
        Vector4 screen = UIMgr.ScreenRect;
        bool isLarge = target == default || (target.Z - target.X) * (target.W - target.Y) > (screen.Z - screen.X) * (screen.W - screen.Y) / 4;
        return isLarge ? hand : new Vector4(MathF.Min(hand.X, target.X), MathF.Min(hand.Y, target.Y), MathF.Max(hand.Z, target.Z), MathF.Max(hand.W, target.W));
    }
}
