/*
 * Lets teams of the server's own villagers fight at castles and against bosses and prints who wins
 * and how much health is lost. No client is needed: one server serves the whole run, and its fight
 * program plays the battles. Castles and Bosses first gather their sides under the world's gate,
 * with Near moving the village to the level wanted, and fight only after leaving it. Won and
 * Bosses both go through Fight, which repeats a battle that brought no result.
 */
using Dravo.Desktop;
using Dravo.Rules;
using Dravo.Server;
using Dravo.Server.Features;
using Dravo.Server.Neighbours;

namespace Dravo.Bench.Balance;

/// <summary>
/// Fights outside the gate between players of the book's road: who wins at whose castle, and what a team takes from a boss. The battles
/// are those that the server lets its own program fight.
/// </summary>
[Figures("castles")]
[Figures("bosses")]
internal sealed class LandFights : IFigures
{
    private const string Nation = "1";
    private const int Fighters = 12;
    private static readonly int[] s_levels = [25, 30, 42, 60, 76, 90];

    public async Task Measure(Figures print)
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Seed = 1, Testers = ["*"], FightProgram = FightProgram.CommandLine });
        foreach (var level in s_levels)
            if (print.Wants($"castles-{level}")) await Castles(print, server.World, level);
        foreach (var table in (string[])[BossVisit.OfWorld, BossVisit.OfGuild])
            foreach (var row in server.World.Tables.Table(table).Keys)
                if (print.Wants($"bosses-{table}-{row}")) await Bosses(print, server.World, table, row);
    }

    /// <summary>How often somebody wins at a castle that a search offers him, at the easiest of them, and how often visitors take his own.</summary>
    private static async Task Castles(Figures print, GameWorld world, int level)
    {
        // The first of a pair attacks and the second defends. The pairs are gathered first because
        // no battle can be awaited inside the lock.
        List<(JsonTree A, JsonTree B)> any = [], easiest = [], visits = [];
        lock (world.Gate)
        {
            List<Villager> players = Near(world, level);
            // Castles come from the same ten levels: for 42 these are levels 40 to 49.
            var band = level / 10 * 10;
            List<Villager> castles = [.. world.Village.In(Nation).All.Where(one => one.Role.Level >= band && one.Role.Level < band + 10)];
            foreach (var (number, player) in players.Index())
            {
                // Stands for a search: up to nine castles in an order drawn from each neighbour's
                // luck. The number in the text gives each player an order of his own.
                List<Villager> found = [.. castles.Where(one => one != player).OrderBy(one => one.Neighbour.Luck($"found {number}")).Take(9)];
                // Without another castle in the band he adds no fight to any of the three lists.
                if (found.Count == 0) continue;
                JsonTree team = PlayerCardOf(world, player.Role.Uid);
                any.Add((team, Wall(world, found[0].Role.Uid)));
                // The easiest is the wall with the lowest t_cp among those found.
                easiest.Add((team, found.ConvertAll(one => Wall(world, one.Role.Uid)).MinBy(static one => one.GetInt("t_cp"))!));
                JsonTree wall = Wall(world, player.Role.Uid);
                // Spreads the visitors over the range: the first player gets 0, the seventh 50 and
                // the twelfth 91. Here the visitor attacks, so a win for him is a castle lost.
                if (Company.WithPower(world, player.Role, [Raids.PowerOfVisitor(wall, number * 100 / Fighters)]) is [var visitor]) visits.Add((PlayerCardOf(world, visitor.Uid), wall));
            }
        }
        print.Print($"castles-{level}-won", await Won(world, any), "%");
        print.Print($"castles-{level}-won-easiest", await Won(world, easiest), "%");
        print.Print($"castles-{level}-lost-own", await Won(world, visits), "%");
    }

    /// <summary>What teams of his level take from a boss, in percent of all his health, and what he leaves of theirs.</summary>
    private static async Task Bosses(Figures print, GameWorld world, string table, string row)
    {
        JsonTree boss = JsonTree.Empty;
        List<JsonTree> teams;
        lock (world.Gate)
        {
            // The call fills boss, and the next line already needs its level to choose the teams.
            world.Transactions.RunDue(call => boss = new Boss(call, table == BossVisit.OfWorld ? BossVisit.World(world, Nation, row) : BossVisit.Guild(world, "nobody", row), static () => []).Side());
            teams = [.. Near(world, boss.GetInt("level")).Take(Fighters / 2).Select(one => PlayerCardOf(world, one.Role.Uid))];
        }
        // Tells the boss from the team in the states after the battle, where both stand side by
        // side.
        var uid = boss.GetSubJsonTree("formation.0.heroes")!.Keys[0];
        List<double> taken = [], left = [];
        foreach (var (number, team) in teams.Index())
        {
            JsonTree states = (await Fight(world, team, boss, world.Tables.Misc.BossBattleTime, (uint)number + 1)).GetSubJsonTree("hero_state")!;
            // 7,500 of 10,000 left means 25 % taken. Without the cast, whole numbers would divide
            // to 0.
            taken.Add(100 * (1 - (double)states.GetInt($"{uid}.hp") / states.GetInt($"{uid}.max_hp")));
            left.Add(100 * states.Keys.Where(hero => hero != uid).Average(hero => states.GetFloat($"{hero}.hp_percent")));
        }
        print.Print($"bosses-{table}-{row}-taken", taken.Average(), "% of his health");
        print.Print($"bosses-{table}-{row}-left", left.Average(), "% of the heroes' health");
    }

    /// <summary>
    /// Changes the world: each call puts the clock a day ahead and the village on the road's day
    /// for this level. Both callers hold the gate meanwhile.
    /// </summary>
    private static List<Villager> Near(GameWorld world, int level)
    {
        // The village walks a day ahead of the foremost player.
        world.Settings.Set($"village.{Nation}.road", (long)(1000 * (world.Village.Book.Road.DayOf(level) + 1)));
        // Written before the clock moves, so it names the day that the next line makes today.
        world.Settings.Set($"village.{Nation}.day", world.Clock.Day + 1);
        world.Clock.Shift += TimeSpan.FromDays(1);
        return [.. world.Village.In(Nation).All.OrderBy(one => Math.Abs(one.Role.Level - level)).Take(Fighters)];
    }

    private static JsonTree PlayerCardOf(GameWorld world, string uid) => Dravo.Server.Players.PlayerCard.Of(world, uid, "map");

    /// <summary>
    /// The full name is needed because Castles alone would mean the method of this class.
    /// </summary>
    private static JsonTree Wall(GameWorld world, string uid) => Dravo.Server.Features.Castles.Defenders(world, new Dravo.Server.Players.PlayerWriter(world.Records.Get(uid), world));

    private static async Task<double> Won(GameWorld world, List<(JsonTree A, JsonTree B)> fights)
    {
        var won = 0;
        foreach (var (number, (a, b)) in fights.Index())
            if ((await Fight(world, a, b, world.Tables.Misc.ArenaMaxBattleTime, (uint)number + 1)).GetString("winner") == "a") won++;
        // With no fights this gives 0 instead of dividing by zero.
        return 100.0 * won / Math.Max(1, fights.Count);
    }

    private static async Task<JsonTree> Fight(GameWorld world, JsonTree a, JsonTree b, int limit, uint seed)
    {
        // On a busy machine the server loses its patience now and then.
        for (var tries = 0; tries < 5; tries++)
            if (await world.Fights.Fight(a, b, Trees.Of(("max_battle_time", limit), ("a_team", 0), ("b_team", 0)), seed) is { } result) return result;
        // After five tries without a result the run stops, so that no figure leaves out a battle
        // unnoticed.
        throw new InvalidOperationException("no battle could be fought");
    }
}
