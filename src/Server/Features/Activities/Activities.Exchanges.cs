/*
 * Sells the offers in a round's Reward list, cut into groups of six. Both endpoints turn the
 * client's number into a group's index and give Exchange a counter and a way to pay; Exchange
 * checks the limit, takes the price and hands out the goods.
 */
namespace Dravo.Server.Features;

/// <summary>Two things for a price, in diamonds or in what was collected. A group is two items with their counts, the price, and how often.</summary>
internal sealed partial class Activities
{
    internal const int PartsOfExchange = 6;

    [Endpoint("activity/activityExGoods")]
    private void BuyGoods(PlayerCall call)
    {
        ActivityRound round = AskedOf(call, "id", ACTIVITY_TYPE.EXCHANGE_GOODS);
        PathOf(call.Player, round);
        int number = call.Body.GetInt("index");
        // The client counts from 1: index 1 means group 0, while its counter keeps the 1.
        Exchange(call, round, number - 1, $"activity.{round.Id}.ex_gds_{number}_tms", price => call.Player.Pay("diamond", price));
    }

    [Endpoint("activity/activityScoreExGoods")]
    private void BuyGoodsForScore(PlayerCall call)
    {
        ActivityRound round = AskedOf(call, "id", ACTIVITY_TYPE.SCORE_EXCHANGE_GOODS);
        (string path, int offset) = (PathOf(call.Player, round), call.Body.GetInt("ex_id"));
        // The client names a group by its first part: 12 is group 2, 7 is refused, and -6 becomes
        // -1, which Exchange refuses.
        Refusal.Unless(offset % PartsOfExchange == 0, "s_error_input");
        call.Reply["items"] = Exchange(call, round, offset / PartsOfExchange, $"{path}.ex.{offset}.times", price =>
        {
            Refusal.When(call.Player.Int($"{path}.value") < price, "s_no_gain");
            call.Player.Add($"{path}.value", -price);
        });
    }

    private static List<string> Exchange(PlayerCall call, ActivityRound round, int number, string counter, Action<int> pay)
    {
        List<string[]> offers = round.Row.Reward.Chunk(PartsOfExchange).ToList();
        Refusal.Unless(number >= 0 && number < offers.Count, "s_error_input");
        string[] offer = offers[number];
        Refusal.When(call.Player.Int(counter) >= int.Parse(offer[5]), "s_buy_times_used_up");
        // Paying comes first, so a refusal there leaves both counter and goods untouched.
        pay(int.Parse(offer[4]));
        call.Player.Add(counter, 1);
        List<string> goods = [.. offer.Take(4)];
        call.Player.GiveItems(goods);
        return goods;
    }

    private static void ShowExchanges(PlayerWriter player, string path, JsonTree shown)
    {
        if (player.Tree($"{path}.ex") is { } done) shown["ex"] = done;
    }
}
