/*
 * Sells single or tenfold draws from two item ponds and turns them into food for a guest that a
 * nation shares. A draw is checked against the round's limit, taken free or paid for, and then fed
 * to the guest, which raises both the player's own score and the nation's total in the shared
 * record. The guest's level is stored nowhere: it is worked out on demand from that total and the
 * time gone by, for display here and for scaling the prizes of places.
 */
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>The draws of a festival. Each feeds the festival's guest, who belongs to the whole nation.</summary>
internal sealed partial class Activities
{
    private const string Feature = "actLottery";
    private const int Common = 1;
    private const int High = 2;

    [Endpoint("activity/doActLottery")]
    private void DrawInTent(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        ActivityRound round = AskedOf(call, "activity_id", ACTIVITY_TYPE.ACT_LOTTERY);
        (int kind, int times) = (call.Body.GetInt("type"), call.Body.GetInt("times"));
        Refusal.Unless(kind is Common or High && times is 1 or 10, "s_error_input");
        // Must come before the counters are read: it resets the player's entry when that belongs
        // to an earlier round.
        string path = PathOf(call.Player, round);
        // The whole batch has to fit: with a limit of 25 and 20 drawn, ten are refused but single
        // draws still go through.
        Refusal.When(call.Player.Int($"{path}.drawn_{kind}") + times > round.Row.Tree.GetInt($"max_lottery_times_{kind}"), "s_festival_drawn_out");
        // Only a single draw can be free; ten at once cost the full price and leave the free ones
        // untouched.
        if (times == 1 && FreeDraws(call.Player, round, path, kind) > 0) call.Player.AddToday($"{path}.free_{kind}");
        else call.Player.Pay(kind == Common ? "money" : "diamond", checked(times * PriceOf(call.Player, round, kind)));
        // Free draws count towards the limit, too.
        call.Player.Add($"{path}.drawn_{kind}", times);

        List<string> pond = PondOf(round, kind);
        List<object?> drops = [];
        for (int n = 0; n < times; n++)
        {
            (string item, int count) = call.Player.Draw(pond)!.Value;
            call.Player.GiveItem(item, count);
            drops.Add(Trees.Of(("id", item), ("count", count)));
        }
        int culture = times * round.Row.Tree.GetInt($"culture_{kind}");
        Feed(call.Player, round, culture);
        call.Player.Did("festival.draw", times);
        call.Reply["drops"] = drops;
        call.Reply["add_exp"] = culture;
        // Shown only after feeding, so that the reply has the new score and the guest's new level.
        JsonTree shown = Show(call.Player, round);
        call.Reply["entity"] = shown["entity"];
        call.Reply["activity"] = shown;
    }

    [Endpoint("activity/getActLotteryRewardPond")]
    private void ListPond(PlayerCall call)
    {
        ActivityRound round = AskedOf(call, "id", ACTIVITY_TYPE.ACT_LOTTERY);
        Refusal.Unless(call.Body.GetInt("type") is Common or High, "s_error_input");
        call.Reply["pond"] = PondOf(round, call.Body.GetInt("type"));
    }

    /// <summary>What a player draws is his own; what the guest eats belongs to the nation.</summary>
    private void Feed(PlayerWriter player, ActivityRound round, int culture)
    {
        // Purchases arrive here divided by a whole number, so a small one may come to 0.
        if (culture < 1) return;
        Count(player, round, culture);
        player.Call!.Shared(Book).Add(FoodOf(round, player.Role.Nation), culture);
    }

    /// <summary>
    /// Lies beneath the round's own entry, so it goes when StartDay removes that.
    /// </summary>
    private static string FoodOf(ActivityRound round, string nation) => $"rounds.{round.Id}.{round.First}.food.{nation}";

    private List<string> PondOf(ActivityRound round, int kind) => World.Tables.Need<ItemGroupRow>(round.Row.Tree.GetString($"pond_{kind}")).Items;

    /// <summary>
    /// The path may still hold an earlier round when the festival is only being shown; its counters
    /// must not be read then.
    /// </summary>
    private static int FreeDraws(PlayerWriter player, ActivityRound round, string path, int kind) =>
        player.Int($"{path}.round") == round.First ? Math.Max(0, round.Row.Tree.GetInt($"free_{kind}") - player.Int($"{path}.free_{kind}")) : 0;

    /// <summary>Coins are worth less from level to level, diamonds are not.</summary>
    private static int PriceOf(PlayerWriter player, ActivityRound round, int kind)
    {
        int diamonds = round.Row.Tree.GetInt($"price_{kind}");
        return kind == High ? diamonds : Round(diamonds / player.Tables.InDiamonds("money", player.Int("level")));

        static int Round(double coins)
        {
            // Keeps two leading digits: 12345 gives a step of 1000 and becomes 12000. Below 100
            // the step is 1, so only fractions go.
            double step = Math.Pow(10, Math.Max(0, Math.Floor(Math.Log10(coins)) - 1));
            return (int)(Math.Round(coins / step) * step);
        }
    }

    private void ShowTent(PlayerWriter player, ActivityRound round, string path, JsonTree shown)
    {
        foreach (int kind in (int[])[Common, High])
        {
            shown[$"lottery_cost_{kind}"] = PriceOf(player, round, kind);
            shown[$"free_times_{kind}"] = FreeDraws(player, round, path, kind);
            shown[$"lottery_times_{kind}"] = player.Int($"{path}.round") == round.First ? player.Int($"{path}.drawn_{kind}") : 0;
            shown[$"max_lottery_times_{kind}"] = round.Row.Tree.GetString($"max_lottery_times_{kind}");
        }
        shown["entity"] = Describe(round, player.Role.Nation);
    }

    private JsonTree Describe(ActivityRound round, string nation)
    {
        (int level, int eaten) = GuestOf(round, nation);
        JsonTree guest = round.Row.Entity!;
        // Each level above the first adds 3% of the base size, so level 5 stands at 1.12 times.
        return Trees.Of(("level", level), ("exp", eaten), ("need_exp", FestivalGuest.RowOf(World.Tables, level)!.NeedExp),
            ("res_path", guest.GetString("res_path")), ("res_name", guest.GetString("res_name")), ("scale", guest.GetFloat("scale", 1) * (1 + 0.03f * (level - 1))));
    }

    /// <summary>The neighbours bring him half of the way by the end; the rest is up to people.</summary>
    private (int Level, int Eaten) GuestOf(ActivityRound round, string nation)
    {
        List<int> needs = World.Tables.Rows<ActLotteryGrowRow>().OrderBy(static row => row.Level).Select(static row => row.NeedExp).ToList();
        int eaten = World.Records.Get($"shared:{Book}").Tree.GetInt(FoodOf(round, nation), 0) + (int)(needs.Sum() * GoneOf(round) / 2);
        int level = 1;
        // With needs of 100, 200 and 300, half the time gone brings 150 from neighbours; 200 from
        // people make 350, which gives level 3 with 50 left over. The last level is never paid
        // off, so food beyond it just piles up.
        for (; level < needs.Count && eaten >= needs[level - 1]; level++) eaten -= needs[level - 1];
        return (level, eaten);
    }
}
