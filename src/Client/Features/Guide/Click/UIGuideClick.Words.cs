namespace Dravo.Client;

/// <summary>What is said beside the hand, where it hides the least of what there is to read and to press.</summary>
public sealed partial class UIGuideClick
{
    /// <summary>Longer sentences take two lines.</summary>
    private const int LongestLine = 40;
    private const int WidthOfLines = 300;

    private const float Gap = 10;

    /// <summary>So far apart are the places that are tried.</summary>
    private const float Step = 24;

    /// <summary>What is only there to be read matters more than buttons, which wait anyway.</summary>
    private const float WeightOfNews = 4;
    private const float WeightOfButtons = 0.2f;

    /// <summary>The hand, and what it points at.</summary>
    private const float WeightOfMeant = 100;

    /// <summary>Words farther off are worse, but not as bad as a number that can't be read.</summary>
    private const float WeightOfDistance = 25;

    /// <summary>The speaker looks over the edge of the box, at its left end.</summary>
    private const float HeadRoom = 76;
    private const float WidthOfHead = 120;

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
        Vector4 hand = HandArea();
        (Vector4 Area, float Weight)[] taken = [(hand, WeightOfMeant), (TargetArea(), WeightOfMeant), .. Readable()];
        (Vector4 best, float least) = (default, float.PositiveInfinity);
        foreach (Vector4 place in Places(size))
        {
            float harm = Distance(place, hand) * WeightOfDistance;
            // While a window opens this is done in each picture, so a bad place is given up early.
            for (int i = 0; i < taken.Length && harm < least; i++) harm += Hidden(place, taken[i].Area) * taken[i].Weight;
            if (harm < least) (best, least) = (place, harm);
        }
        Vector3[] corners = box.WorldCorners;
        sayArea.Position += new Vector3(best.X - corners[0].X, best.Y - corners[0].Y, 0);
    }

    private static IEnumerable<Vector4> Places(Vector2 size)
    {
        Vector4 screen = UIMgr.ScreenRect;
        for (float left = screen.X + Gap; left <= MathF.Max(screen.X + Gap, screen.Z - Gap - size.X); left += Step)
            for (float bottom = screen.Y + Gap; bottom <= MathF.Max(screen.Y + Gap, screen.W - HeadRoom - size.Y); bottom += Step)
                yield return new Vector4(left, bottom, left + size.X, bottom + size.Y);
    }

    private IEnumerable<(Vector4 Area, float Weight)> Readable()
    {
        if (m_ui is null) yield break;
        foreach (Label label in m_ui.GetComponentsInChildren<Label>())
            if (label.Text.Length > 0) yield return (RectOf(label), label.Object.GetComponentInParent<Button>() is null ? WeightOfNews : WeightOfButtons);
        foreach (Button button in m_ui.GetComponentsInChildren<Button>()) yield return (RectOf(button.Object.GetComponent<Widget>()), WeightOfButtons);
    }

    /// <summary>What the box and the speaker's head cover of something.</summary>
    private static float Hidden(Vector4 box, Vector4 area) =>
        Overlap(box, area) + Overlap(new Vector4(box.X, box.W, box.X + WidthOfHead, box.W + HeadRoom), area);

    private static float Overlap(Vector4 a, Vector4 b) =>
        MathF.Max(0, MathF.Min(a.Z, b.Z) - MathF.Max(a.X, b.X)) * MathF.Max(0, MathF.Min(a.W, b.W) - MathF.Max(a.Y, b.Y));

    /// <summary>From middle to middle.</summary>
    private static float Distance(Vector4 a, Vector4 b) => new Vector2(a.X + a.Z - b.X - b.Z, a.Y + a.W - b.Y - b.W).Length() / 2;

    private static Vector4 RectOf(Widget? widget) =>
        widget?.WorldCorners is { } corners ? new Vector4(corners[0].X, corners[0].Y, corners[2].X, corners[2].Y) : default;

    /// <summary>The light around the place, and the hand, which is longer than that.</summary>
    private Vector4 HandArea()
    {
        Vector4 light = RectOf(ClickHand.GetComponent<Widget>());
        float middle = (light.Y + light.W) / 2;
        return xSubObject("FromAbove")!.ActiveSelf ? light with { W = middle + LengthOfHand } : light with { Y = middle - LengthOfHand };
    }

    /// <summary>Something as large as the screen has no room beside it: there only the hand counts.</summary>
    private Vector4 TargetArea()
    {
        Vector4 screen = UIMgr.ScreenRect, target = RectOf(m_target_wg!.GetComponent<Widget>());
        return (target.Z - target.X) * (target.W - target.Y) > (screen.Z - screen.X) * (screen.W - screen.Y) / 4 ? default : target;
    }
}
