namespace Dravo.Server.Players;

/// <summary>Amounts that a role owns: coins, diamonds, stamina and whatever else is a single number in its record.</summary>
internal static class Purse
{
    // Texts that the client already has for the case that something is short.
    private static readonly Dictionary<string, string> s_shortTexts = new()
    {
        ["diamond"] = "s_error_no_enough_diamond",
        ["money"] = "s_error_no_enough_money",
        ["stamina"] = "s_stamina_not_enough",
        ["wood"] = "s_wood_not_enough",
        ["water"] = "s_water_not_enough",
        ["crystal"] = "s_crystal_not_enough",
    };

    /// <summary>Takes an amount away, or refuses the request when the role has less.</summary>
    public static void Pay(this PlayerWriter player, string currency, int amount)
    {
        if (amount < 0) throw new ArgumentOutOfRangeException(nameof(amount), amount, $"a price in {currency}");
        if (amount == 0) return;
        // What has grown back by now may be spent, and the next step begins with the payment.
        Regeneration.BringUpToDate(player, currency);
        Refusal.When(player.Int(currency) < amount, s_shortTexts.GetValueOrDefault(currency, "s_no_enough_some_currency"));
        player.Add(currency, -amount);
        Regeneration.BringUpToDate(player, currency);
    }
}
