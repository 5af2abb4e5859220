using System.Numerics;
using Dravo.Client;
using Dravo.Desktop.Graphics;
using Dravo.Engine;
using Dravo.Engine.Drawing;
using Dravo.Engine.Style;
using Dravo.Engine.Ui;
using SkiaSharp;
using Canvas = Dravo.Desktop.Graphics.Canvas;

namespace Dravo.Desktop.Shots;

/// <summary>
/// Finds texts that are hard to read: compares a picture with the same one without texts, and measures each text against
/// what lies behind it or, if it has one, against its outline.
/// </summary>
public static class ContrastCheck
{
    /// <summary>As the web's guidelines ask for small texts.</summary>
    private const float Enough = 4.5f;

    /// <summary>Fewer changed pixels are no text, but the edge of one that something covers.</summary>
    private const int FewestPixels = 20;

    private const int LeastChange = 24;

    /// <param name="draw">Draws the same picture again.</param>
    /// <returns>A line for each text under the limit.</returns>
    public static IEnumerable<string> Run(UiRoot root, Action draw)
    {
        // What a window keeps in the shade is not for reading.
        (int, int) shade = root.Object.GetComponentsInChildren<XScreenModalShade>().Select(static shade => DepthOf(shade.Object.GetComponent<Widget>()!)).Append((int.MinValue, 0)).Max();
        Label[] labels = [.. root.Object.GetComponentsInChildren<Label>().Where(label => label.Text.Length > 0 && label.Enabled && DepthOf(label).CompareTo(shade) > 0)];
        using SKBitmap with = Take(draw);
        int[] shown = [.. labels.Select(static label => label.ShownLetters)];
        foreach (Label label in labels) label.ShownLetters = 0;
        using SKBitmap without = Take(draw);
        for (int i = 0; i < labels.Length; i++) labels[i].ShownLetters = shown[i];
        return [.. labels.Select(label => (Label: label, Contrast: Measure(root, label, with, without)))
            .Where(static found => found.Contrast < Enough)
            .Select(static found => $"  {found.Contrast:0.0}:1  {Place(found.Label)}  \"{found.Label.PlainText}\"")];
    }

    private static (int Panel, int Own) DepthOf(Widget widget) => (widget.CurrentPanel?.Depth ?? 0, widget.Depth);

    private static SKBitmap Take(Action draw)
    {
        draw();
        return Canvas.Window.Read();
    }

    private static float Measure(UiRoot root, Label label, SKBitmap with, SKBitmap without)
    {
        Vector3[] corners = label.LocalCorners;
        Vector2 a = root.ToPixels(label.Object.TransformPoint(corners[0]));
        Vector2 b = root.ToPixels(label.Object.TransformPoint(corners[2]));
        List<float> written = [], behind = [];
        for (int y = Math.Max(0, with.Height - (int)b.Y); y < Math.Min(with.Height, with.Height - a.Y); y++)
            for (int x = Math.Max(0, (int)a.X); x < Math.Min(with.Width, b.X); x++)
            {
                SKColor seen = with.GetPixel(x, y), bare = without.GetPixel(x, y);
                if (Math.Abs(seen.Red - bare.Red) + Math.Abs(seen.Green - bare.Green) + Math.Abs(seen.Blue - bare.Blue) < LeastChange) continue;
                written.Add(Light(seen));
                behind.Add(Light(bare));
            }
        if (written.Count < FewestPixels) return float.MaxValue;
        written.Sort();
        TextStyle style = label.WrittenStyle;
        bool isLight = Light(style.Colour) > 0.2f;
        float brightest = written[written.Count * 19 / 20], darkest = written[written.Count / 20];
        float letters = isLight ? brightest : darkest;
        float ground = behind.Average();
        return style.Outline > 0 ? MathF.Max(Contrast(letters, ground), Contrast(brightest, darkest)) : Contrast(letters, ground);
    }

    private static float Contrast(float a, float b) => (MathF.Max(a, b) + 0.05f) / (MathF.Min(a, b) + 0.05f);

    private static float Light(SKColor colour) => 0.2126f * Linear(colour.Red) + 0.7152f * Linear(colour.Green) + 0.0722f * Linear(colour.Blue);

    private static float Linear(byte part) => part <= 10 ? part / 3294.6f : MathF.Pow((part / 255f + 0.055f) / 1.055f, 2.4f);

    private static string Place(Label label)
    {
        string place = label.Name;
        for (SceneObject? at = label.Object.Parent; at is not null && place.Length < 70; at = at.Parent)
            if (at.Name.Length > 0) place = $"{at.Name}/{place}";
        return place;
    }
}
