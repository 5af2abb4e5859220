namespace Dravo.Server.Features;

/// <summary>What is cheaper or comes in greater number on some days. Features ask here for the factor of a type, which is 1 on all others.</summary>
internal sealed partial class Activities
{
    private static readonly (ACTIVITY_TYPE Type, string Path)[] s_discounts =
        [(ACTIVITY_TYPE.BUY_STAMINA_DISCOUNT, "vip.buy_stamina_discount"), (ACTIVITY_TYPE.BUY_ENERGY_DISCOUNT, "vip.buy_energy_discount")];

    public static float FactorOf(PlayerWriter player, ACTIVITY_TYPE type) =>
        ActivityRound.On(player.Tables, type, player.World.Clock.Day, Begun(player.World)) is { } one && IsFor(player, one) ? one.Row.Factor : 1;

    /// <summary>Whether a product brings the gift of its first purchase again. Each does so once.</summary>
    public static bool TakeFirstGift(PlayerWriter player, string product)
    {
        if (ActivityRound.On(player.Tables, ACTIVITY_TYPE.FIRST_RECHARGE_DOUBLE, player.World.Clock.Day, Begun(player.World)) is not { } round || !IsFor(player, round)) return false;
        string taken = $"{PathOf(player, round)}.first_give.{product}";
        if (player.Bool(taken)) return false;
        player.Set(taken, true);
        return true;
    }

    /// <summary>Of days on which he was away nobody sees it.</summary>
    public override void StartDay(PlayerWriter player)
    {
        if (World.Clock.Day == World.Clock.Today) TellWhatIsOn(player);
    }

    /// <summary>Prices that the client shows, too, and what its screens say about what is on.</summary>
    private void TellWhatIsOn(PlayerWriter player)
    {
        foreach ((ACTIVITY_TYPE type, string path) in s_discounts) player.Set(path, FactorOf(player, type));
        JsonTree slogan = new JsonTree();
        foreach (ActivityRound running in Running(player))
            if (running.Row.Slogan is { } lines) slogan.Merge(lines);
        player.Set("slogan", slogan);
    }

    private static void ShowFirstGifts(PlayerWriter player, string path, JsonTree shown)
    {
        foreach (string product in player.Keys($"{path}.first_give")) shown[$"first_give_{product}"] = true;
    }
}
