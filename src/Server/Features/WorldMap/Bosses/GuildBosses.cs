namespace Dravo.Server.Features;

/// <summary>Each day a guild has a few bosses of its own, and all members together one day to beat them.</summary>
internal sealed class GuildBosses() : BattleMode(BossVisit.OfGuild)
{
    /// <summary>A guild meets bosses up to a little above its strongest member.</summary>
    private const int Courage = 5;

    /// <summary>A guild of so many meets them whole; for a smaller one less of them comes, or it could never win.</summary>
    private const double WholeGuild = 12;

    [Endpoint("/monster/getUnionBossList")]
    private void List(PlayerCall call)
    {
        Guild guild = GuildOf(call);
        List<object?> list = Rows(World, guild).Select(object? (row) => Describe(Find(call, guild, row))).ToList();
        call.Reply["boss_list"] = list;
        call.Reply["list"] = list;
    }

    [Endpoint("/monster/attackUnionBossStart", BeginsFight = true)]
    private void Begin(PlayerCall call) =>
        BossFights.Begin(call, FindSent(call) ?? throw new Refusal("s_boss_dead"), call.Tables.Misc.UnionBossTimes);

    [Endpoint("/monster/attackUnionBossOver", EndsFight = true)]
    private static void End(PlayerCall call) => BossFights.End(call, BossVisit.OfGuild);

    public override void Settle(PlayerCall call, ContestEnd end)
    {
        // Whoever was dismissed during his fight has still fought it for that guild.
        if (FindFought(call, Guild.Find(World, end.Sides.B.GetString("where")), end.Opponent) is not { } boss)
        {
            call.Reply["repeat_request"] = true;
            return;
        }
        int damage = BossFights.Count(call, BossVisit.OfGuild, boss, end);
        (int coins, int sugar) = end.Damage > 0 ? Pay(call.Player) : default;
        BossFights.Tell(call.Reply, call.Player, boss, damage, coins, ("union_score", sugar));
        HandOut(call, boss);
    }

    /// <summary>Whatever his heroes have done to a boss counts, whether he was there to the end or not.</summary>
    public override void Abandon(PlayerCall call, ContestEnd end) => Settle(call, end);

    /// <summary>The boss of a member's guild with that uid, if it is still his day.</summary>
    public static Boss? Find(WorldCall call, string member, string uid)
    {
        if (Guild.Of(call.World, member) is not { } guild || BossVisit.Parse(uid, BossVisit.OfGuild) is not var (row, number) || !Rows(call.World, guild).Contains(row)) return null;
        Boss boss = Find(call, guild, row);
        return boss.Visit.Number == number ? boss : null;
    }

    /// <summary>A rally is one of the day's fights for everybody who goes along.</summary>
    public static DayLimit Limit(GameTables tables) => new(BossFights.Tries(BossVisit.OfGuild), tables.Misc.UnionBossTimes, "s_boss_times_used_up");

    /// <summary>What each fight brings.</summary>
    public static (int Coins, int Sugar) Pay(PlayerWriter player)
    {
        (int coins, int sugar) = (BossFights.CoinsOf(player), player.Tables.Misc.UnionBossScore);
        player.Add("money", coins);
        player.Add("union_score", sugar);
        return (coins, sugar);
    }

    /// <summary>Everybody who has hit him gets something once he gives up, also when a neighbour's blow is the last.</summary>
    public static void HandOut(WorldCall call, Boss boss)
    {
        if (boss.GivesUpAt is { } later && later > call.Now)
            call.World.Due.Add(call, later, "guild_boss.beaten", Trees.Of(("guild", boss.Visit.Where), ("boss", boss.Visit.Uid)));
        if (!boss.IsDead) return;
        foreach (string uid in boss.TakePrizes())
            if (call.World.Roles.Find(uid) is not null) call.Other(uid).SendMail("union_boss", ("ps_0", boss.Name), ("item_list", boss.Row.Items));
    }

    [Due("guild_boss.beaten")]
    private void Beaten(WorldCall call, JsonTree what)
    {
        if (BossVisit.Parse(what.GetString("boss"), BossVisit.OfGuild) is not var (row, number)) return;
        BossVisit visit = BossVisit.Guild(World, what.GetString("guild"), row, number);
        if (call.Shared(visit.Book).Text("visit") == visit.Uid) HandOut(call, new Boss(call, visit, static () => []));
    }

    /// <summary>All bosses of the tester's guild are whole again.</summary>
    [TesterCommand("refreshUBoss")]
    private void Renew(PlayerCall call)
    {
        Guild guild = GuildOf(call);
        foreach (string row in Rows(World, guild)) call.Shared(BossVisit.Guild(World, guild.Uid, row).Book).Remove("visit");
    }

    private JsonTree Describe(Boss boss)
    {
        JsonTree entry = Trees.Of(("uid", boss.Visit.Uid), ("boss_id", boss.Visit.Row), ("monster_id", boss.Monster.GetString("id")), ("name", boss.Name),
            ("level", boss.Monster.GetInt("level")), ("kill", boss.IsDead), ("hero_state", Trees.Of((boss.Monster.GetString("uid"), boss.State()))),
            ("formation", boss.Side()["formation"]));
        JsonTree items = new JsonTree();
        foreach ((string id, int count) in Bag.Pairs(boss.Row.Items)) items[id] = count;
        entry["items"] = items;
        return entry;
    }

    private Guild GuildOf(PlayerCall call) => Guild.Of(World, call.Player.Uid) ?? throw new Refusal("s_guild_none");

    private static IEnumerable<string> Rows(GameWorld world, Guild guild)
    {
        int most = guild.Members.Max(uid => world.Roles.Find(uid)?.Level ?? 0) + Courage;
        return world.Tables.Rows<UnionBossRow>().Where((row, number) => number == 0 || row.Level <= most).Select(static row => row.Id);
    }

    /// <summary>
    /// Whom an open fight is against. One that goes on past the end of the day still counts for yesterday's boss, as long as
    /// no member has met the new one.
    /// </summary>
    public static Boss? FindFought(WorldCall call, Guild? guild, string uid)
    {
        if (guild is null || BossVisit.Parse(uid, BossVisit.OfGuild) is not var (row, number)) return null;
        BossVisit visit = BossVisit.Guild(call.World, guild.Uid, row, number);
        return call.Shared(visit.Book).Text("visit") == uid ? new Boss(call, visit, static () => []) : Find(call, guild, row);
    }

    private static Boss? FindSent(PlayerCall call) => Find(call, call.Player.Uid, call.Body.GetString("boss_uid"));

    private static Boss Find(WorldCall call, Guild guild, string row) =>
        new(call, BossVisit.Guild(call.World, guild.Uid, row), () => guild.Members.Where(call.World.Village.Has), () => Math.Min(1, guild.Members.Count / WholeGuild));
}
