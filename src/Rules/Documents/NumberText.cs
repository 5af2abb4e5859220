using System.Globalization;

namespace Dravo.Rules;

/// <summary>Reads a fractional number: digits, at most one point, an exponent that may be left empty.</summary>
public static class DoubleParser
{
    public static bool TryParse(ReadOnlySpan<char> chars, out double number)
    {
        number = double.NaN;
        if (chars.IsEmpty) return false;
        int e = chars.IndexOfAny('e', 'E');
        ReadOnlySpan<char> mantissa = e < 0 ? chars : chars[..e];
        if (e == chars.Length - 1) chars = mantissa;
        if (!HasDigit(mantissa))
        {
            // A lone sign or point counts as nothing.
            number = 0;
            return mantissa.Length <= 2 && mantissa.TrimStart("+-").TrimStart('.').IsEmpty;
        }
        const NumberStyles Styles = NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint | NumberStyles.AllowExponent;
        return double.TryParse(chars, Styles, CultureInfo.InvariantCulture, out number) && double.IsFinite(number);
    }

    private static bool HasDigit(ReadOnlySpan<char> chars) => chars.IndexOfAnyInRange('0', '9') >= 0;
}

/// <summary>Reads a whole number exactly; "2E3" is one too. False when it does not fit 64 bits.</summary>
public static class LongParser
{
    public static bool TryParse(ReadOnlySpan<char> chars, out long number)
    {
        number = 0;
        if (chars.IsEmpty) return false;
        int e = chars.IndexOfAny('e', 'E');
        ReadOnlySpan<char> digits = e < 0 ? chars : chars[..e];
        bool signOnly = digits is "" or "+" or "-";
        if (!signOnly && !long.TryParse(digits, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number)) return false;
        return e < 0 || e == chars.Length - 1 || TryScale(chars[(e + 1)..], ref number);
    }

    private static bool TryScale(ReadOnlySpan<char> exponent, ref long number)
    {
        if (!int.TryParse(exponent, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int tens) || tens < 0) return false;
        for (; tens > 0 && number != 0; tens--)
        {
            if (number is > long.MaxValue / 10 or < long.MinValue / 10) return false;
            number *= 10;
        }
        return true;
    }
}
