using System.Globalization;

namespace Dravo.Client;

/// <summary>
/// Writes numbers and dates as a language does, and chooses the form of a word after a number: "{0} {0:star|stars}".
/// Only for what a player reads.
/// </summary>
public sealed class LanguageHabits : IFormatProvider, ICustomFormatter
{
    private readonly Language _language;
    private readonly NumberFormatInfo _numbers = (NumberFormatInfo)NumberFormatInfo.InvariantInfo.Clone();
    private readonly DateTimeFormatInfo _dates = (DateTimeFormatInfo)DateTimeFormatInfo.InvariantInfo.Clone();

    public LanguageHabits(Language language)
    {
        _language = language;
        (_numbers.NumberGroupSeparator, _numbers.NumberDecimalSeparator) = (language.Number[1..2], language.Number[^2..^1]);
        (_dates.ShortDatePattern, _dates.ShortTimePattern) = (language.Date, "HH:mm");
    }

    /// <summary>0.125 as "12.5%".</summary>
    /// <param name="digits">The number's format; halves go away from zero.</param>
    public string Percent(double share, string digits = "0") => ((decimal)share).ToString(_language.Percent.Replace("0", digits), this);

    /// <summary>"Bram, Mimi".</summary>
    public string List(IEnumerable<string> things) => string.Join(_language.Comma, things);

    public string DecimalSign => _numbers.NumberDecimalSeparator;

    public object? GetFormat(Type? formatType) =>
        formatType == typeof(ICustomFormatter) ? this : formatType == typeof(NumberFormatInfo) ? _numbers : formatType == typeof(DateTimeFormatInfo) ? _dates : null;

    public string Format(string? format, object? arg, IFormatProvider? formatProvider)
    {
        if (format?.Contains('|') == true) return WordAfter(arg, format.Split('|'));
        // Whole numbers have their commas wherever they are told.
        if (arg is int or long && string.IsNullOrEmpty(format)) format = "N0";
        return arg is IFormattable value ? value.ToString(format, this) : arg?.ToString() ?? "";
    }

    private string WordAfter(object? number, string[] forms) => forms[Math.Min(_language.FormFor(CountIn(number)), forms.Length - 1)];

    /// <summary>Numbers also come written: "1,460". One in units or with a fraction counts as many.</summary>
    private long CountIn(object? number)
    {
        const long many = 100;
        string written = Convert.ToString(number, CultureInfo.InvariantCulture) ?? "";
        return long.TryParse(written.Replace(_numbers.NumberGroupSeparator, ""), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long count) ? Math.Abs(count) : many;
    }
}
