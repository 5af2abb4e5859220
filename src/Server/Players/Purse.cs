namespace Dravo.Server.Players;

/// <summary>Amounts that a role owns: coins, diamonds, stamina and whatever else is a single number in its record.</summary>
internal static class Purse
{
    /// <summary>Takes an amount away, or refuses the request when the role has less.</summary>
    public static void Pay(this PlayerWriter player, string currency, int amount)
    {
        player.Deposit(currency, amount);
        if (amount > 0) player.Did(Deeds.Paid, amount, currency);
    }

    /// <summary>The same for an amount of which some may come back. Whoever takes it tells the deed when he knows what was spent.</summary>
    public static void Deposit(this PlayerWriter player, string currency, int amount)
    {
        if (amount < 0) throw new ArgumentOutOfRangeException(nameof(amount), amount, $"a price in {currency}");
        if (amount == 0) return;
        // What has grown back by now may be spent, and the next step begins with the payment.
        Regeneration.BringUpToDate(player, currency);
        Refusal.When(player.Int(currency) < amount, player.World.Content.Features.ShortTexts.GetValueOrDefault(currency, "s_error_no_enough_items"));
        player.Add(currency, -amount);
        Regeneration.BringUpToDate(player, currency);
    }
}
