/*
 * Reads attribute texts by the type of the member they are meant for. Read picks the branch, and
 * all numeric types go through Numbers, which checks the count and the format. Whatever doesn't
 * fit ends in a FormatException whose message holds only what was expected.
 */
using System.Globalization;
using SkiaSharp;

namespace Dravo.Engine.Ui;

/// <summary>Turns the text of an attribute into the value that a member wants.</summary>
internal static class AttributeValues
{
    /// <summary>Throws a <see cref="FormatException"/> that says what was expected.</summary>
    public static object? Read(string text, Type type)
    {
        // A nullable member is read like its plain type. Whole numbers are rounded, halves to the
        // even side: "2.5" gives 2. A single number fills both parts of a Vector2.
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string)) return text;
        if (type == typeof(bool)) return ReadBool(text);
        if (type.IsEnum) return ReadEnum(text, type);
        if (type == typeof(int)) return (int)MathF.Round(Numbers(text, 1, 1)[0]);
        if (type == typeof(float)) return Numbers(text, 1, 1)[0];
        if (type == typeof(Vector2)) return Numbers(text, 1, 2) is [var x, var y] ? new Vector2(x, y) : new Vector2(Numbers(text, 1, 1)[0]);
        if (type == typeof(Vector3)) return Numbers(text, 3, 3) is [var a, var b, var c] ? new Vector3(a, b, c) : default;
        if (type == typeof(Edges)) return ReadEdges(text);
        if (type == typeof(SKColor)) return SKColor.TryParse(text, out SKColor colour) ? colour : throw new FormatException("a colour such as FFD789");
        if (type == typeof(List<string>)) return text.Split(',', StringSplitOptions.TrimEntries).ToList();
        throw new FormatException($"something that a template can't write ({type.Name})");
    }

    private static bool ReadBool(string text) => text switch
    {
        "yes" or "true" => true,
        "no" or "false" => false,
        _ => throw new FormatException("'yes' or 'no'"),
    };

    private static object ReadEnum(string text, Type type)
    {
        // Dashes are dropped, so "top-left" matches TopLeft. Enum.TryParse also takes numbers,
        // hence the check for a leading digit; it runs only after a successful parse, so an empty
        // text never reaches text[0].
        if (Enum.TryParse(type, text.Replace("-", ""), ignoreCase: true, out object? value) && !char.IsDigit(text[0])) return value;
        throw new FormatException("one of " + string.Join(", ", Enum.GetNames(type)));
    }

    /// <summary>
    /// Three numbers pass the count in Numbers and are turned down only by the last arm.
    /// </summary>
    private static Edges ReadEdges(string text) => Numbers(text, 1, 4) switch
    {
        [var all] => new Edges(all, all, all, all),
        [var across, var down] => new Edges(across, down, across, down),
        [var left, var top, var right, var bottom] => new Edges(left, top, right, bottom),
        _ => throw new FormatException("1, 2 (across, down) or 4 numbers (left, top, right, bottom)"),
    };

    private static float[] Numbers(string text, int least, int most)
    {
        string[] parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[parts.Length];
        bool isGood = parts.Length >= least && parts.Length <= most;
        for (int i = 0; i < parts.Length; i++)
            isGood &= float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]);
        // Numbers use a decimal point whatever the machine's culture, so "1,5" fails.
        return isGood ? numbers : throw new FormatException(most == 1 ? "a number" : $"{least} to {most} numbers");
    }
}
