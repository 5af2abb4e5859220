namespace Dravo.Server.Players;

/// <summary>Amounts that a role owns: coins, diamonds, stamina and whatever else is a single number in its record.</summary>
internal static class Purse
{
    /// <summary>Takes an amount away, or refuses the request when the role has less.</summary>
    public static void Pay(this PlayerWriter player, string currency, int amount)
    {
        if (amount < 0) throw new ArgumentOutOfRangeException(nameof(amount), amount, $"a price in {currency}");
        if (amount == 0) return;
        // What has grown back by now may be spent, and the next step begins with the payment.
        Regeneration.BringUpToDate(player, currency);
        Refusal.When(player.Int(currency) < amount, player.World.Content.Features.ShortTexts.GetValueOrDefault(currency, "s_no_enough_some_currency"));
        player.Add(currency, -amount);
        player.Did(Deeds.Paid, amount, currency);
        Regeneration.BringUpToDate(player, currency);
    }
}
