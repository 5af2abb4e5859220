namespace Dravo.Rules;

/// <summary>What waiting in the castle costs when one doesn't want to wait. The client shows it, the server charges it.</summary>
public static class TownPrices
{
    /// <summary>Healing and drills never become free; their last minute costs one diamond.</summary>
    private const int LastMinute = 61;

    /// <summary>The last minutes of a building are free.</summary>
    public static int Upgrade(GameTables tables, int seconds) =>
        tables.Misc.BuildFreeDiamondSeconds >= seconds ? 0 : Diamonds(tables, seconds, "building_speed_up_ratio");

    public static int Healing(GameTables tables, int seconds) => seconds < LastMinute ? 1 : Diamonds(tables, seconds, "produce_speed_up_ratio");

    public static int Study(GameTables tables, int seconds) => seconds < LastMinute ? 1 : Diamonds(tables, seconds, "war_temple_skill_speed_up_ratio");

    /// <summary>Seconds that a pool of some level takes for so much broth. Single precision and the order of steps are part of the rule.</summary>
    public static int BrothSeconds(GameTables tables, int level, int amount)
    {
        float anHour = tables.Row<BloodPoolRow>(level)?.Produce ?? 0;
        return anHour > 0 ? (int)MathF.Ceiling(amount / anHour * 3600) : 0;
    }

    /// <summary>Wood, water and crystal for so much broth; only whole batches cost anything.</summary>
    public static (int Wood, int Water, int Crystal) Broth(GameTables tables, int amount)
    {
        List<int> batch = tables.Misc.BloodPoolProduce;
        if (batch is not [int wood, int water, int crystal, > 0 and int broth]) return (0, 0, 0);
        int batches = amount / broth;
        return (wood * batches, water * batches, crystal * batches);
    }

    private static int Diamonds(GameTables tables, int seconds, string ratio) =>
        tables.Misc.Tree.GetFloat(ratio) is > 0 and float bought ? (int)MathF.Ceiling(seconds / bought) : 0;
}
