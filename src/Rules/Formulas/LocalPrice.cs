using System.Globalization;

namespace Dravo.Rules;

/// <summary>Writes a price as the people of a country are used to read it.</summary>
public static class LocalPrice
{
    // "#" stands for the amount, "$" for the sign of the currency. Countries that aren't named write as the English do.
    private static readonly Dictionary<string, string> s_habits = new()
    {
        ["# $"] = "DE FR ES IT PT BE LU GR FI EE LV LT SK SI HR BG RO HU CZ PL UA RU SE NO DK IS VN",
        ["$ #"] = "NL AT BR AR CL CO ID CH LI",
    };

    private const string WithPoint = "CH LI";

    /// <param name="sign">The sign of the currency, such as "$".</param>
    /// <param name="region">Two letters, such as "DE"; empty when nobody knows.</param>
    public static string Write(float price, string sign, string region)
    {
        var habit = region.Length == 2 ? s_habits.FirstOrDefault(one => one.Value.Contains(region)).Key : null;
        var amount = price.ToString("#,0.00", CultureInfo.InvariantCulture);
        if (habit is null) return sign + amount;
        if (!WithPoint.Contains(region)) amount = amount.Replace(',', ' ').Replace('.', ',').Replace(' ', '.');
        // The sign must not slip into the next line.
        return habit.Replace(" ", "\u00a0").Replace("#", amount).Replace("$", sign);
    }
}
