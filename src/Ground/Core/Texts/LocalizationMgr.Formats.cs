using System.Text;

namespace Dravo.Client;

/// <summary>Numbers and times as the player's language writes them.</summary>
public static partial class LocalizationMgr
{
    public static string FormatNumber(int n) => FormatNumber((float)n);

    /// <summary>Large numbers in units: 1234567 as "1M234.5K".</summary>
    public static string FormatNumber(float n) => FormatInUnits(n, precisionDefault: 0, static (rest, _, precision) =>
        rest > 0 && precision >= 1 ? $"{Habits.DecimalSign}{rest / precision}" : "");

    /// <summary>The same with the fraction written in full: 1050 as "1.05K".</summary>
    public static string FormatNumberByResource(float n) => FormatInUnits(n, precisionDefault: 100, static (rest, size, precision) =>
    {
        if (precision < 1 || rest < precision) return "";
        StringBuilder fraction = new StringBuilder(Habits.DecimalSign);
        for (int place = size / 10; rest < place; place /= 10) fraction.Append('0');
        return fraction.Append(rest / precision).ToString();
    });

    /// <summary>As resources are written, and never less than what will be taken: 2190 as "2.2K".</summary>
    public static string FormatPrice(int n)
    {
        LocaleNumRow row = UnitsOf();
        int step = row.Precision > 0 ? row.Precision : Math.Max(1, row.Unit1Val);
        return FormatNumberByResource(n <= row.Unit1Val ? n : (n + step - 1) / step * step);
    }

    public static string FormatTime(int seconds) => XCountdown.FormatTimeString(seconds);

    /// <summary>A moment as the device's clock shows it.</summary>
    /// <param name="format">"t" for the hour, "d" for the day, "g" for both, "G" with seconds.</param>
    public static string FormatMoment(DateTime moment, string format) => World.Current.Clock.ToLocal(moment).ToString(format, Habits);

    public static string FormatHours(List<DateTime> times) => string.Join(",", times.Select(XDateEx.ToShortTimeString));

    /// <summary>Hours of the server's day, as this device's clock shows them.</summary>
    public static string FormatServerHours(List<int> hours) =>
        FormatHours([.. hours.Select(static h => XDateEx.GetSpecifiedHourTime(h, 0).UtcDateTime)]);

    public static void Test() => Log.Info(FormatServerHours([8, 12, 21]));

    private static LocaleNumRow UnitsOf() => ConfigManager.tables.Row<LocaleNumRow>(s_curLang) ?? ConfigManager.tables.Row<LocaleNumRow>(DEFAULT_LANGUAGE) ?? new();

    private static string FormatInUnits(float n, int precisionDefault, Func<int, int, int, string> fraction)
    {
        int rest = (int)MathF.Round(n);
        LocaleNumRow row = UnitsOf();
        if (rest <= row.Unit1Val) return rest.ToString();

        int precision = row.Precision;
        StringBuilder text = new StringBuilder();
        for (int i = 3; i >= 1; i--)
        {
            int size = row.Tree.GetInt($"unit_{i}_val");
            string unit = row.Tree.GetString($"unit_{i}");
            if (unit.Length == 0 || size <= 0 || rest / size < 1) continue;
            text.Append(rest / size);
            rest %= size;
            if (i == 1) text.Append(fraction(rest, size, precision));
            text.Append(unit);
        }
        return text.Length > 0 ? text.ToString() : rest.ToString();
    }
}
