using Dravo.Engine.Style;
using Dravo.Engine.Text;

namespace Dravo.Engine.Drawing;

public sealed partial class Canvas
{
    /// <summary>From one base line to the next, in type sizes.</summary>
    public const float LineHeight = 1.35f;

    /// <param name="y">The base line.</param>
    /// <param name="align">0 starts at x, 0.5 is centred on it, 1 ends there.</param>
    /// <param name="maxWidth">A wider text gets smaller letters.</param>
    public float Write(string line, float x, float y, TextStyle style, float align = 0, float maxWidth = float.MaxValue)
    {
        float width = text.Measure(line, style);
        if (width > maxWidth)
        {
            style = style with { Size = style.Size * maxWidth / width };
            width = maxWidth;
        }
        text.Write(list, line, x - width * align, y, style);
        return width;
    }

    /// <summary>Measures a text with markup and fits it into its place. Keep the result while text, style and place stay the same.</summary>
    public TextBlock Lay(string markup, TextStyle style, TextRoom room) => text.Lay(markup, style, room);

    /// <param name="letters">How many letters are shown, for texts that seem to be typed.</param>
    public void Write(TextBlock block, float x, float y, int letters = int.MaxValue) => text.Write(list, block, x, y, letters);

    public float Measure(string line, TextStyle style) => text.Measure(line, style);
}
