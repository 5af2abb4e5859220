/*
 * Runs the bosses that visit whole nations on a timetable: it lists them, opens and settles fights
 * and pays trophies by place. A boss is built anew for each call from his visit and the shared
 * record under its Book. Find takes the visit of the present slot, FindVisit does so only if the
 * uid names that slot, and Recall goes by the uid that the record still holds. Settle and Abandon
 * count the damage; HandOut then pays at once if the boss is dead or his time is over, else a
 * "boss.left" job does it later.
 */
namespace Dravo.Server.Features;

/// <summary>Guests who come to a whole nation for some hours, one for each band of levels.</summary>
internal sealed class WorldBosses() : BattleMode(BossVisit.OfWorld)
{
    private const string Feature = "WorldBoss";
    /// <summary>
    /// Cuts only the list of attackers; the player's own place is sent apart, so he sees it even
    /// when he is far behind.
    /// </summary>
    private const int Shown = 20;

    /// <summary>Damage that is worth a replay.</summary>
    private const int Remarkable = 500_000;

    // Whoever is still fighting when the time is up may bring that battle to its end.
    private static readonly TimeSpan s_lastBlow = TimeSpan.FromMinutes(5);

    /// <summary>Tells of a boss who has come since the client last looked in.</summary>
    public override void LookIn(PlayerCall call, JsonTree news)
    {
        // A slot is longer than the stay within it, and MineOf gives the visit of the slot even
        // after the boss has left. The check of End keeps him out of the news for that pause.
        if (!call.Player.IsFeatureOpen(Feature) || MineOf(call.Player) is not { } visit || call.Now >= visit.End) return;
        news["boss"] = visit.Uid;
        news["boss_name"] = World.Tables.Need<BossRow>(visit.Table, visit.Row).Name;
    }

    [Endpoint("/monster/getWorldBossList")]
    private void List(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        List<object?> list = [];
        foreach (WorldBossRow row in World.Tables.Rows<WorldBossRow>())
        {
            // Rows of all levels are listed, also bosses whose stay is over; "event_state" tells
            // these apart.
            Boss boss = Find(call, row.Id);
            JsonTree entry = Describe(boss);
            // Here "rank" is the type of the row, while in the detail and after a fight it is the
            // player's place.
            entry["rank"] = row.Type;
            entry["rank_one"] = boss.Ranking.Count > 0 ? NameOf(boss.Ranking[0].Uid) : "";
            list.Add(entry);
        }
        call.Reply["boss_list"] = list;
    }

    [Endpoint("/monster/getWorldBossDetailInfo")]
    private void Detail(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        Boss boss = FindSent(call) ?? throw new Refusal("s_not_right_time");
        // The description goes in first, so that the keys below are set on top of it.
        call.Reply.Replace(Describe(boss));
        call.Reply["S"] = boss.IsDead ? "D" : "";
        call.Reply["formation"] = boss.Side()["formation"];
        call.Reply["attackers"] = boss.Ranking.Take(Shown).Select(object? (one) => Trees.Of(("name", NameOf(one.Uid)), ("dmg_hp", one.Damage))).ToList();
        call.Reply["items"] = boss.Row.Items;
        // PlaceOf counts from 0 and is negative for a player without a place; he gets no "my_info"
        // at all.
        if (boss.PlaceOf(call.Player.Uid) is >= 0 and var place) call.Reply["my_info"] = Trees.Of(("rank", place), ("dmg_hp", boss.DamageOf(call.Player.Uid)));
    }

    [Endpoint("/monster/attackWorldBossStart", BeginsFight = true)]
    private void Begin(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        player.RequireFeature(Feature);
        Boss boss = FindSent(call) ?? throw new Refusal("s_not_right_time");
        // FindSent checks the slot, not the stay. With a slot of 6 hours and a stay of 60 minutes,
        // the uid is still found in the third hour, though the boss left after the first.
        Refusal.When(call.Now >= boss.Visit.End, "s_not_right_time");
        Refusal.Unless(IsInBand(boss.Row, player.Int("level")), "s_boss_other_level");
        // The VIP level sets how many fights a day allows; BossFights.Begin uses one up only after
        // the boss and the team have passed its checks.
        BossFights.Begin(call, boss, call.Tables.Need<VipRow>($"{player.Int("vip_level")}").WorldBossRequestCount);
    }

    [Endpoint("/monster/attackWorldBossOver", EndsFight = true)]
    private static void End(PlayerCall call) => BossFights.End(call, BossVisit.OfWorld);

    public override void Settle(PlayerCall call, ContestEnd end)
    {
        // Recall goes first because it also finds a boss of a past slot while the record bears his
        // uid. FindVisit helps where the record does not name him but his slot still runs. If both
        // give null, the fight has no boss left to count against.
        PlayerWriter player = call.Player;
        // He may have left this fight weeks ago.
        Boss? boss = Recall(call, player.Role.Nation, end.Opponent) ?? FindVisit(call, end.Opponent);
        int damage = BossFights.Count(call, BossVisit.OfWorld, boss, end);
        (int trophies, int coins) = end.Damage > 0 ? (call.Tables.Misc.WorldBossTrophies, BossFights.CoinsOf(player)) : default;
        // Pay depends on the damage dealt, not on what still counted: a fighter whose boss fell to
        // somebody else meanwhile gets trophies and coins all the same, and so does one whose boss
        // is null. Without damage both are 0.
        player.Add("w_boss_score", trophies);
        player.Add("money", coins);
        if (boss is null) return;
        BossFights.Tell(call.Reply, player, boss, damage, coins, ("w_boss_score", trophies));
        // Measured by the damage that counts, and strictly above the limit: exactly 500,000 leaves
        // no report.
        if (damage > Remarkable && end.Battles.Count > 0)
            new BattleReport(World, player.Uid, "", end.HasWon, end.Battles) { Opponent = boss.Name }.For(player.Uid, BossVisit.OfWorld).Keep(call);
        DateTime last = boss.Visit.End + s_lastBlow;
        // After the last moment the job may have run already, so a late fight pays out by itself.
        // Before it, the job is added only while a single person has hit the boss; once there are
        // more, it is taken to be waiting.
        if (boss.IsDead || last <= call.Now) HandOut(call, boss);
        else if (boss.People.Count() == 1) World.Due.Add(call, last, "boss.left", Trees.Of(("nation", player.Role.Nation), ("boss", boss.Visit.Uid)));
    }

    /// <summary>Whatever his heroes have done to a boss counts, whether he was there to the end or not.</summary>
    public override void Abandon(PlayerCall call, ContestEnd end) => Settle(call, end);

    /// <summary>The boss of the tester's level has just come, and is whole.</summary>
    [TesterCommand("refreshWBoss")]
    private void Renew(PlayerCall call)
    {
        // Recall compares this entry with the uid, so after its removal an open fight finds its
        // boss through FindVisit alone, within the same slot.
        if (MineOf(call.Player) is { } visit) call.Shared(visit.Book).Remove("visit");
    }

    [TesterCommand("killWorldBoss")]
    private void Beat(PlayerCall call)
    {
        if (MineOf(call.Player) is not { } visit) return;
        Boss boss = Find(call, visit.Row);
        // The blow takes the same way as a real one, through Hit, but no Settle follows, so the
        // prizes must be handed out here.
        boss.Hit(call.Player.Uid, boss.Health, call.Now);
        HandOut(call, boss);
    }

    /// <summary>
    /// Negative counts become 0, so this cannot take trophies away.
    /// </summary>
    [TesterCommand("addBossScore")]
    private static void AddTrophies(PlayerCall call) => call.Player.Add("w_boss_score", Math.Clamp(call.Body.GetInt("count"), 0, 1_000_000));

    [Due("boss.left")]
    private void SayGoodbye(WorldCall call, JsonTree what)
    {
        // Once a later visit has taken over the record, Recall gives null and the job does
        // nothing.
        if (Recall(call, what.GetString("nation"), what.GetString("boss")) is { } boss) HandOut(call, boss);
    }

    /// <summary>A boss as he was left, however long ago; null when somebody has met a later one since.</summary>
    private Boss? Recall(WorldCall call, string nation, string uid)
    {
        if (BossVisit.Parse(uid, BossVisit.OfWorld) is not var (row, number)) return null;
        // The uid names no nation, so the caller must bring the right one; it decides which record
        // is read.
        BossVisit visit = BossVisit.World(World, nation, row, number);
        return call.Shared(visit.Book).Text("visit") == uid ? new Boss(call, visit, static () => []) : null;
    }

    /// <summary>Trophies by place for all people who have hit him.</summary>
    private static void HandOut(WorldCall call, Boss boss)
    {
        // Lowest place and trophies in turn, best places first, because the first pair that fits
        // wins. With 1, 500, 3, 200 the second place fails 2 <= 1, passes 2 <= 3 and gets 200; the
        // fourth fits nowhere and gets no message.
        List<string> places = call.Tables.Misc.WorldBossPlaces;
        // Later fights and the job may come here again for the same boss, so who is still to be
        // paid is left to TakePrizes.
        foreach (string uid in boss.TakePrizes())
        {
            // Whoever has no role is passed over, but this moves nobody else up.
            if (call.World.Roles.Find(uid) is null) continue;
            // Places are counted from 1 here. People missing from the ranking share the place
            // behind it: 11 if it holds ten.
            int place = boss.PlaceOf(uid) is >= 0 and var found ? found + 1 : boss.Ranking.Count + 1;
            // There may be prizes for the best few alone.
            if (Enumerable.Range(0, places.Count / 2).FirstOrDefault(i => place <= int.Parse(places[2 * i]), -1) is >= 0 and var prize)
                call.Post(uid, "world_boss", ("ps_0", boss.Name), ("ps_1", $"{place}"), ("w_boss_score", int.Parse(places[2 * prize + 1])), ("item_list", boss.Row.Items));
        }
    }

    private JsonTree Describe(Boss boss)
    {
        List<int> band = ((WorldBossRow)boss.Row).LevelRange;
        // "on" below means only that the end lies ahead; a beaten boss stays "on" until then.
        BossVisit visit = boss.Visit;
        return Trees.Of(
            ("uid", visit.Uid), ("boss_id", visit.Row), ("monster_id", boss.Monster.GetString("id")), ("name", boss.Name), ("level", boss.Monster.GetInt("level")),
            ("event_state", World.Clock.UtcNow < visit.End ? "on" : "off"), ("event_time", Trees.Of(("st", ServerClock.Text(visit.Start)), ("et", ServerClock.Text(visit.End)))),
            ("next_event_time", Trees.Of(("st", ServerClock.Text(BossVisit.Next(World, visit))))), ("state", boss.State()), ("min_level", band[0]), ("max_level", band[1]));
    }

    private Boss? FindSent(PlayerCall call) => FindVisit(call, call.Body.GetString("boss_uid"));

    private Boss? FindVisit(PlayerCall call, string uid)
    {
        // The uid may come straight from the client, and Find needs an existing row, so an unknown
        // one must end here.
        if (BossVisit.Parse(uid, BossVisit.OfWorld) is not var (row, number) || World.Tables.Row<WorldBossRow>(row) is null) return null;
        Boss boss = Find(call, row);
        return boss.Visit.Number == number ? boss : null;
    }

    private Boss Find(PlayerCall call, string row) => Find(call, call.Role.Nation, row);

    private Boss Find(WorldCall call, string nation, string row)
    {
        List<int> band = World.Tables.Need<WorldBossRow>(row).LevelRange;
        // Neighbours are passed as a function, so they are not gathered until the boss asks for
        // them.
        return new Boss(call, BossVisit.World(World, nation, row), () => BossFights.Between(World, nation, band[0], band[1]));
    }

    /// <summary>
    /// The first row in table order wins if bands overlap; a level outside all of them has no boss.
    /// </summary>
    private BossVisit? MineOf(PlayerWriter player) =>
        World.Tables.Rows<WorldBossRow>().FirstOrDefault(row => IsInBand(row, player.Int("level"))) is { } mine
            ? BossVisit.World(World, player.Role.Nation, mine.Id) : null;

    /// <summary>
    /// Both ends belong to the band. A list without exactly two numbers lets nobody in.
    /// </summary>
    private static bool IsInBand(JsonTree row, int level) => row.GetIntList("level_range") is [var lowest, var highest] && level >= lowest && level <= highest;

    private string NameOf(string uid) => World.Roles.Find(uid)?.Name ?? "";
}
