using System.Globalization;

namespace Dravo.Rules;

/// <summary>What a draw of the table "lottery" costs and when one is free. The client shows it, the server goes by it.</summary>
public static class Invitations
{
    /// <summary>Where a player's record says at which share of the price ten draws for diamonds are sold.</summary>
    public const string DiscountPath = "slogan.diamond_lottery_discount";

    /// <summary>The draw whose price for ten a festival can lower.</summary>
    private const string Discounted = "2";

    public static int Price(LotteryRow row, bool isTen, float festival = 1)
    {
        int single = row.NeedCurrency;
        if (!isTen) return single;
        int ten = Round(row.ConsecDiscount * 10 * single);
        return row.Id == Discounted && festival < 1 ? Round(festival * ten) : ten;
    }

    /// <summary>Who may come out of a box; nobody where it has things.</summary>
    public static List<string> HeroesIn(GameTables tables, JsonTree row, string box) =>
        row.IsArray(box) ? row.GetStringList(box) : tables.Row<ObjectRow>(row.GetString(box)) is { } alone ? [alone.Id] : [];

    /// <summary>Less than one second counts as ready.</summary>
    public static double SecondsToFree(LotteryRow row, string lastFree, DateTime now) =>
        row.FreeCd * 60 - (now - Parse(lastFree)).TotalSeconds;

    private static int Round(float price) => (int)MathF.Round(price, MidpointRounding.ToEven);

    private static DateTime Parse(string time) =>
        DateTime.TryParse(time, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out DateTime utc) ? utc : DateTime.MinValue;
}
