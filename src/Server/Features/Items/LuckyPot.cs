/*
 * Runs one pot of diamonds shared by everybody, with tries and extra luck kept in each player's
 * own record. Every endpoint reaches the shared record through Pot, which first begins a new round
 * if the day has changed and then lets neighbours catch up on their visits. Refresh turns beans
 * into tries; Draw spends one, picks a tier, pays it out and writes the result to both records.
 * Tier 0 is the whole pot, and a higher tier number is a lesser case that PrizeOf looks up by that
 * number.
 */
using Dravo.Server.Neighbours;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>
/// The Lucky Pot: one for everybody, a new round each day. It grows until somebody wins all of it; who misses has a little more
/// luck the next time. A try comes with the day's quests, or out of a Lucky Bean.
/// </summary>
internal sealed class LuckyPot : Module
{
    private const int FirstPot = 500;
    private const int GrowthOfPot = 50;
    /// <summary>
    /// Added to the chance of tier 0 after each draw that doesn't win the pot, so ten misses in a
    /// row add 0.002.
    /// </summary>
    private const float LuckOfMiss = 0.0002f;
    private const int MostRecords = 50;
    /// <summary>
    /// Tiers 0 to 2 get a line in the public records; the others are only counted.
    /// </summary>
    private const int LastWinningTier = 2;
    private const int HoursRemembered = 24;
    private const int VisitsAnHour = 3;
    private const string Bean = "ticket_luck";

    /// <summary>What quests announce when the last one of the day is done.</summary>
    private const string AllQuests = "quests.all";

    public override void Prepare(PlayerWriter player)
    {
        player.SetMissing("jackpot.chance", 0);
        player.SetMissing("jackpot.add_luck_rate", 0f);
    }

    public override void Notice(PlayerWriter player, Deed deed)
    {
        if (deed.Name == AllQuests) player.Add("jackpot.chance", 1);
    }

    [Endpoint("jackpot/refreshLuckData")]
    private void Refresh(PlayerCall call)
    {
        if (call.Player.CountItem(Bean) is > 0 and var beans)
        {
            call.Player.TakeItem(Bean, beans);
            call.Player.Add("jackpot.chance", beans);
        }
        Show(call.Player, Pot(call));
    }

    [Endpoint("jackpot/luckDraw")]
    private void Draw(PlayerCall call)
    {
        Refusal.Unless(call.Player.Int("jackpot.chance") > 0, "s_luck_chance_times_no_enough");
        // Fetched before the tier is picked, because a new round clears the winner and so makes
        // tier 0 possible again.
        RecordWriter pot = Pot(call);
        call.Player.Add("jackpot.chance", -1);
        int tier = PickTier(call, pot);
        (string item, int count) = PrizeOf(call, tier);
        // The amount in the table gives way to what the pot has grown to; the item still comes
        // from the group of tier 0.
        if (tier == 0) count = pot.Int("diamonds");
        call.Player.GiveItem(item, count);
        // From here on PickTier gives tier 0 no chance until BeginRound removes the name. The
        // diamonds stay as they are, so that the round can be listed with what was won.
        if (tier == 0) pot.Set("winner", call.Role.Name);
        // Winning a lesser prize counts as a miss too: only the pot itself puts the luck back to
        // 0.
        call.Player.Set("jackpot.add_luck_rate", tier == 0 ? 0 : call.Player.Float("jackpot.add_luck_rate") + LuckOfMiss);
        pot.Add($"won.{tier}", 1);
        // Counts draws and not wins; getLuckList ranks players by it.
        pot.Add($"luck.{call.Player.Uid}", 1);
        JsonTree drop = DropOf(tier, item, count);
        if (tier <= LastWinningTier) Note(pot, call.Role.Name, call.Now, drop);
        Show(call.Player, pot);
        call.Player.Did("jackpot", of: $"{tier}");
        call.Reply["drop_list"] = new List<JsonTree> { drop };
    }

    [Endpoint("jackpot/getAllRecords")]
    private void ListAll(PlayerCall call) => call.Reply["list"] = Pot(call).Trees("records.all.list");

    /// <summary>
    /// New records are appended at the end, so the last eight are taken and turned round to show
    /// the newest first.
    /// </summary>
    [Endpoint("jackpot/getRecentRecords")]
    private void ListRecent(PlayerCall call) => call.Reply["records"] = Pot(call).Trees("records.all.list").TakeLast(8).Reverse().ToList();

    [Endpoint("jackpot/getLuckList")]
    private void ListPlayers(PlayerCall call)
    {
        RecordWriter pot = Pot(call);
        // An uid without a role is dropped before Introduce is asked for its name. The counts are
        // those of the present round only.
        call.Reply["player_list"] = pot.Keys("luck").Where(World.Roles.Has).OrderByDescending(uid => pot.Int($"luck.{uid}")).Take(MostRecords)
            .Select(uid => Trees.Of(("name", World.Roles.Introduce(uid).Name), ("count", pot.Int($"luck.{uid}")))).ToList();
    }

    [Endpoint("jackpot/getHistoryList")]
    private void ListRounds(PlayerCall call) => call.Reply["player_list"] = Pot(call).Trees("rounds.list");

    /// <summary>The pot of today.</summary>
    private RecordWriter Pot(PlayerCall call)
    {
        RecordWriter pot = call.Shared("jackpot");
        int day = World.Clock.Day;
        // Must come before the neighbours' visits: it removes the counters that their tries of
        // today are added to.
        if (pot.Int("day") < day) BeginRound(pot, day);
        LetNeighboursTry(call, pot);
        return pot;
    }

    private static void BeginRound(RecordWriter pot, int day)
    {
        // The old round is read and listed before its number, diamonds and winner are overwritten
        // below.
        string winner = pot.Text("winner");
        if (winner.Length > 0)
        {
            List<JsonTree> rounds = [.. pot.Trees("rounds.list"), Trees.Of(("no", pot.Int("no")), ("name", winner), ("diamond", pot.Int("diamonds")))];
            pot.Set("rounds.list", rounds.TakeLast(MostRecords).ToList());
        }
        // Every day without a winner adds to it, also those on which nobody has looked.
        int days = pot.Int("day") == 0 ? 0 : day - pot.Int("day");
        // Without a winner, a pot of 600 last opened on day 10 and looked at on day 13 becomes 600
        // + 3 * 50 = 750. A won pot, or a record that has no day yet, starts at 500.
        pot.Set("diamonds", winner.Length > 0 || days == 0 ? FirstPot : pot.Int("diamonds") + days * GrowthOfPot);
        // Skipped days use up round numbers as well; the very first round has 0 days and still
        // moves on by one.
        pot.Add("no", Math.Max(1, days));
        pot.Set("day", day);
        foreach (string part in (string[])["winner", "won", "luck"]) pot.Remove(part);
    }

    /// <summary>A few neighbours come by every hour. The whole pot is for people.</summary>
    private void LetNeighboursTry(PlayerCall call, RecordWriter pot)
    {
        DateTime last = pot.Time("visited", call.Now.AddHours(-HoursRemembered));
        int hours = Math.Min(HoursRemembered, (int)(call.Now - last).TotalHours);
        // Leaves before the visit is noted, so that short gaps between requests add up to a whole
        // hour.
        if (hours < 1) return;
        pot.Set("visited", call.Now);
        List<Neighbour> neighbours = World.Village.In(call.Role.Nation).Walkers.ToList();
        // The visits are spread evenly over the time since the last one: three an hour fall 10, 30
        // and 50 minutes into it. In a village without walkers the loop doesn't run.
        for (int visit = 0; visit < hours * VisitsAnHour && neighbours.Count > 0; visit++)
        {
            // One neighbour may come several times. His tier is picked with the luck of the
            // calling player, and a 0 is raised to 1, which keeps the pot out of his reach.
            Neighbour neighbour = neighbours[World.Dice.Below(neighbours.Count)];
            (int tier, DateTime time) = (Math.Max(1, PickTier(call, pot)), last.AddHours((visit + 0.5) / VisitsAnHour));
            // Who came yesterday had a spoon in yesterday's pot.
            if (time >= World.Clock.StartOf(World.Clock.Day))
            {
                pot.Add($"won.{tier}", 1);
                pot.Add($"luck.{neighbour.Uid}", 1);
            }
            (string item, int count) = PrizeOf(call, tier);
            // Noted even for a visit before today, since the records outlast a round while the
            // counters don't.
            if (tier <= LastWinningTier) Note(pot, neighbour.Name, time, DropOf(tier, item, count));
        }
    }

    /// <summary>
    /// The row of the tier names an item group, from which one entry is drawn. A draw that yields
    /// nothing throws here.
    /// </summary>
    private static (string Item, int Count) PrizeOf(PlayerCall call, int tier) =>
        call.Player.Draw(call.Tables.Need<ItemGroupRow>(call.Tables.Need<JackpotRow>($"{tier}").Box).Items)!.Value;

    private static JsonTree DropOf(int tier, string item, int count) =>
        Trees.Of(("reward_id", tier), ("type", tier == 0 ? "jackpot" : "item"), ("id", item), ("count", count));

    /// <summary>
    /// Takes the chances off a random fraction one after the other until it falls below 0. With
    /// chances of 0.01 and 0.1, a ticket of 0.05 goes to 0.04 and then to -0.06, which is tier 1.
    /// The last tier gets whatever is left, and its own WinProb isn't read. Rows must be numbered
    /// from 0 without a gap.
    /// </summary>
    private int PickTier(PlayerCall call, RecordWriter pot)
    {
        double ticket = World.Dice.Fraction();
        int tiers = call.Tables.Table<JackpotRow>().Count;
        for (int tier = 0; tier < tiers - 1; tier++)
        {
            double chance = call.Tables.Need<JackpotRow>($"{tier}").WinProb;
            // The pot can be won once a day.
            if (tier == 0) chance = pot.Text("winner").Length > 0 ? 0 : chance + call.Player.Float("jackpot.add_luck_rate");
            ticket -= chance;
            if (ticket < 0) return tier;
        }
        return tiers - 1;
    }

    private static void Note(RecordWriter pot, string name, DateTime now, JsonTree drop)
    {
        List<JsonTree> records = pot.Trees("records.all.list");
        pot.Set("records.all.list", records.Append(Trees.Of(("name", name), ("time", ServerClock.Text(now)), ("drop", drop))).TakeLast(MostRecords).ToList());
    }

    /// <summary>
    /// Copies the state of the pot into the player's record, so it has to run after the pot has
    /// been changed. Only tiers that came up in this round get a "wc_" entry.
    /// </summary>
    private void Show(PlayerWriter player, RecordWriter pot)
    {
        JsonTree info = Trees.Of(("no", pot.Int("no")), ("time", ServerClock.Text(World.Clock.StartOf(World.Clock.Day))),
            ("next_time", ServerClock.Text(World.Clock.StartOf(World.Clock.Day + 1))), ("winner_name", pot.Text("winner")),
            ("jackpot_item", Trees.Of(("id", ItemRow.Diamonds), ("count", pot.Int("diamonds")))));
        foreach (string tier in pot.Keys("won")) info[$"wc_{tier}"] = pot.Int($"won.{tier}");
        player.Set("jackpot.info", info);
    }
}
