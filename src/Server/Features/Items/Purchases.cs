/*
 * Sells stamina, energy, war horns, skill points and resources, each through BuyCounted with a
 * counter under "vip." and the names of its table columns. The counters come from the
 * "buy_..._times" columns of the VIP table and go back to 0 every day. BuyCount adds a fixed
 * number from the row that was paid for, while BuyAmount reckons the amount by level and earlier
 * purchases and may multiply it.
 */
namespace Dravo.Server.Features;

/// <summary>Coins, stamina and other resources for diamonds, a few times a day and dearer each time.</summary>
internal sealed class Purchases : Module
{
    private const double DoubleChance = 1 / 10.0;
    private const double TripleChance = 1 / 30.0;

    public override void Prepare(PlayerWriter player)
    {
        player.SetMissing("vip_level", 0);
        foreach (string counter in Counters) player.SetMissing($"vip.{counter}", 0);
    }

    public override void StartDay(PlayerWriter player)
    {
        foreach (string counter in Counters) player.Set($"vip.{counter}", 0);
    }

    // Every limit of the table has a counter of the same name in the record.
    private List<string> Counters => field ??=
        World.Tables.Row<VipRow>(0)?.Tree.GetKeys().FindAll(static column => column.StartsWith("buy_") && column.EndsWith("_times")) ?? [];

    [Endpoint("vip/buyStamina")]
    private void BuyStamina(PlayerCall call) => BuyCount(call.Player, "stamina");

    [Endpoint("vip/buyEnergy")]
    private void BuyEnergy(PlayerCall call) => BuyCount(call.Player, "energy");

    /// <summary>
    /// The table columns say "war_horn", but the player's horns lie under another path.
    /// </summary>
    [Endpoint("vip/buyWarHornTimes")]
    private void BuyWarHorn(PlayerCall call) => BuyCount(call.Player, "war_horn", "war_temple.war_horn");

    [Endpoint("vip/buyMoney")]
    private void BuyMoney(PlayerCall call) => BuyAmount(call, "money");

    [Endpoint("vip/buyWood")]
    private void BuyWood(PlayerCall call) => BuyAmount(call, "wood");

    [Endpoint("vip/buyWater")]
    private void BuyWater(PlayerCall call) => BuyAmount(call, "water");

    [Endpoint("vip/buyCrystal")]
    private void BuyCrystal(PlayerCall call) => BuyAmount(call, "crystal");

    /// <summary>Fills up the points for training skills.</summary>
    [Endpoint("vip/buySkillPoints")]
    private void BuySkillPoints(PlayerCall call)
    {
        (int points, int most) = (call.Player.Int("skill_points"), call.Player.Int("max_skill_points"));
        // Refused before anything is paid, since filling up full points would give nothing.
        Refusal.When(points >= most, "s_skill_points_full");
        call.Player.BuyCounted("vip.buy_sp_times", "buy_sp", "buy_sp_times");
        call.Player.Set("skill_points", most);
    }

    /// <param name="path">Where the player has it, when that isn't its name.</param>
    private static void BuyCount(PlayerWriter player, string what, string? path = null)
    {
        float discount = player.Float($"vip.buy_{what}_discount", 1);
        BuyResourceRow row = player.BuyCounted($"vip.buy_{what}_times", $"buy_{what}", $"buy_{what}_times", discount);
        // Runs before the purchase is added, so it works on the amount the player had until now.
        Regeneration.BringUpToDate(player, what);
        player.Add(path ?? what, row.Tree.GetInt($"buy_{what}_count", 0));
    }

    private void BuyAmount(PlayerCall call, string what)
    {
        // Read before BuyCounted gets the same counter, so the amount goes by the purchases before
        // this one: 0 for the first of the day.
        int bought = call.Player.Int($"vip.buy_{what}_times");
        call.Player.BuyCounted($"vip.buy_{what}_times", $"buy_{what}", $"buy_{what}_times");
        // Three is tried first and two only when that fails, so double comes in about 29 of 300
        // purchases. 0 tells the client that there was no luck; the amount is then multiplied by
        // 1.
        int factor = World.Dice.Chance(TripleChance) ? 3 : World.Dice.Chance(DoubleChance) ? 2 : 0;
        call.Player.Add(what, checked(Prices.Amount(call.Player.Tables, what, call.Player.Int("level"), bought) * Math.Max(1, factor)));
        call.Reply["factor"] = factor;
    }
}
