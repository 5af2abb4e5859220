using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>Anything that is owned in numbers: a currency, by its property ("money") or its number ("1"), or an item by its id.</summary>
public static class Goods
{
    /// <summary>Things that never reach the bag, and the currency they turn into.</summary>
    private static readonly Dictionary<string, string> s_handfuls = new() { ["G"] = "money", [ItemRow.Diamonds] = "diamond" };

    public static int Owned(string id)
    {
        if (GlobalManager.main_actor is not { } player) return 0;
        if (CurrencyOf(s_handfuls.GetValueOrDefault(id, id)) is { } currency) return player.GetPropController()?.GetInt(currency.GetString("property")) ?? 0;
        return player.GetItemController()?.GetItemCount(id) ?? 0;
    }

    public static string IconOf(string id) => RowOf(id)?.GetString("icon") ?? "";

    /// <summary>As the player reads it.</summary>
    public static string NameOf(string id) => Localization.Get(RowOf(id)?.GetString("name") ?? id);

    /// <summary>Tells the player how much he lacks, and of what.</summary>
    public static string Lack(string id, int count) => Localization.Get("s_price_short", WidgetEx.Digits(count), NameOf(id));

    /// <summary>The same if he lacks any. For whoever was refused, since the server only knows that it was too little.</summary>
    public static string? LackOf(string id, int price) => price - Owned(id) is > 0 and var missing ? Lack(id, missing) : null;

    /// <summary>"Paper Lantern ×2, Coins ×5,000".</summary>
    public static string ListOf(IEnumerable<ID_Count> goods) => LocalizationMgr.Habits.List(goods.Select(static need => $"{NameOf(need.id)} ×{WidgetEx.Digits(need.count)}"));

    /// <summary>None for items.</summary>
    public static JsonTree? CurrencyOf(string id)
    {
        foreach ((string number, object? row) in ConfigManager.currency ?? JsonTree.Empty)
            if (row is JsonTree currency && (number == id || currency.GetString("property") == id)) return currency;
        return null;
    }

    /// <summary>A price that is told and not asked for yet: red while the player has less.</summary>
    /// <param name="text">Where it isn't the number alone.</param>
    public static void SetPrice(this Label label, string good, int price, string? text = null)
    {
        label.Text = text ?? WidgetEx.Digits(price);
        label.TextColour = Owned(good) < price ? Palette.Bad : null;
    }

    private static JsonTree? RowOf(string id) => CurrencyOf(id) ?? ConfigManager.tables.Row<ItemRow>(id);
}
