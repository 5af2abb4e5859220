using System.Text.RegularExpressions;

namespace Dravo.Engine.Ui;

/// <summary>
/// Texts say "X 30", "x 2", "Lv 5" and "Lv.5". The player reads each kind of number in one way. Without a space it may be
/// the name of somebody, and stays.
/// </summary>
public static partial class Writing
{
    public static string Unify(string text) => UnifyCounts(SpellNumerals(text));

    /// <summary>Signs for Roman numerals come from another font than the letters beside them: "ⅤI" would read V I.</summary>
    private static string SpellNumerals(string text) => !text.AsSpan().ContainsAnyInRange('Ⅰ', 'Ⅴ') ? text
        : text.Replace("Ⅰ", "I").Replace("Ⅱ", "II").Replace("Ⅲ", "III").Replace("Ⅳ", "IV").Replace("Ⅴ", "V");

    private static string UnifyCounts(string text) =>
        text.Contains("x ", StringComparison.OrdinalIgnoreCase) || text.Contains("Lv ", StringComparison.Ordinal)
            ? Level().Replace(Amount().Replace(text, "×"), "Lv.") : text;

    /// <summary>A number without the sign that counts things.</summary>
    public static string AmountOf(string text) => Amount().Replace(text, "");

    [GeneratedRegex(@"(?<![\p{L}\p{N}])[xX] (?=\p{Nd})")]
    private static partial Regex Amount();

    [GeneratedRegex(@"(?<!\p{L})Lv (?=\p{Nd})")]
    private static partial Regex Level();
}
