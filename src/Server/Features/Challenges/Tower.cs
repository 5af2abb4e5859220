/*
 * Runs a climb of floors, each fought as one battle or as three. Enter checks the floor and the
 * teams, takes the stamina and opens a contest; each battle is then counted by CountBattle, Leave
 * ends the contest, and Settle files the report and hands a victory to Win. Three records carry
 * the progress: babel.level is the highest floor passed, babel.levels holds the best time of each
 * floor, and babel.big_rewards marks what was taken. TowerMasters keeps the fastest climber of a
 * floor per nation, so Win and ChangeMaster both bring their times there.
 */
using System.Globalization;

namespace Dravo.Server.Features;

/// <summary>
/// The tower: floors that are climbed one after the other, some with three teams. The battles of a floor are reported one by one,
/// and the server counts who has won.
/// </summary>
internal sealed class Tower() : BattleMode(Mode)
{
    /// <summary>
    /// Also the name of the ranking board, which TowerOfNeighbours fills for neighbours, and part
    /// of the path under which the teams are saved.
    /// </summary>
    public const string Mode = "babel";

    private static readonly string[] s_spawns = ["formation", "formation_2", "formation_3"];

    private const int FloorsOfArea = 10;
    private const int TeamsOfLargeFloor = 3;
    /// <summary>
    /// Also stands in for a missing time in ChangeMaster, where it is slower than any neighbour's.
    /// </summary>
    private const int LongestBattle = 300;

    /// <summary>Beyond this level battles can be watched later.</summary>
    private const int RecordedAboveLevel = 40;

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        int floor = TowerOfNeighbours.FloorAt(stage.Place.Whole("level"), Highest(player));
        player.Set("babel.level", floor);
        // The newest big reward within reach stays open: at floor 25 only 10 is marked as taken,
        // at floor 30 both 10 and 20.
        for (int top = FloorsOfArea; top <= floor - FloorsOfArea; top += FloorsOfArea) player.Set($"babel.big_rewards.{top}", true);
        // Times run from 20 to 38 seconds; floor 10 gets 20 + 3 * 3 = 29. None may be 0, which Win
        // reads as no time yet.
        for (int passed = 1; passed <= floor; passed++) player.Set($"babel.levels.{passed}", 20f + passed % 7 * 3);
    }

    [Endpoint("babel/enter", BeginsFight = true)]
    private void Enter(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        player.RequireFeature("Babel");
        int floor = call.Body.GetInt("level_id");
        BabelRow row = RequireFloor(player, floor);
        Refusal.When(player.Int("level") < row.NeedLevel, "s_team_level_no_enough");
        // Each team is checked before the stamina is paid, and a large floor needs all three.
        for (int team = 0; team < TeamsOf(row); team++) Refusal.When(!HasTeam(player, team), "s_team_need_all_set");
        player.Pay("stamina", row.NeedStamina);
        int level = row.Level;
        string[] spawns = [.. s_spawns.Take(TeamsOf(row)).Select(spawn => row.Tree.GetString(spawn))];
        // The floor's key comes back as end.Opponent, which Settle parses. One spawn needs 1 win,
        // three need 3 / 2 + 1 = 2.
        call.Reply["report_uid"] = call.Open(Mode, Key(floor), PlayerCard.Own(World, player.Uid, Mode), MonsterTeam.Spawned(World, $"floor-{floor}", level, spawns), new()
        {
            SceneName = row.Map,
            MaxBattleTime = LongestBattle,
            NeedRecord = level > RecordedAboveLevel,
            CombatName = "s_babel_name",
            MostBattles = spawns.Length,
            WinsNeeded = spawns.Length / 2 + 1,
            TeamByTeam = true,
        });
    }

    [Endpoint("babel/oneBattleOver", EndsFight = true)]
    private void CountBattle(PlayerCall call)
    {
        Refusal.Unless(call.Player.IsIn(Mode, FloorOf(call), call.Body.GetString("report_uid")), "s_error_input");
        call.CountBattle();
    }

    [Endpoint("babel/leave")]
    private void Leave(PlayerCall call)
    {
        if (call.Reports(Mode, FloorOf(call), call.Body.GetString("report_uid"))) call.EndContest();
    }

    public override void Settle(PlayerCall call, ContestEnd end)
    {
        int floor = int.Parse(end.Opponent, CultureInfo.InvariantCulture);
        FileReport(call, end.HasWon, end.Battles);
        call.Reply["level_id"] = floor;
        if (end.HasWon) Win(call, floor, end.Time);
    }

    [Endpoint("babel/reqTakeBigRewards")]
    private void TakeBigReward(PlayerCall call)
    {
        int floor = call.Body.GetInt("level_id");
        // A floor that is unknown or has no big reward gives an empty list and is refused alike.
        List<string> rewards = call.Tables.Row<BabelRow>(floor)?.BigRewards ?? [];
        Refusal.When(rewards.Count == 0, "s_error_input");
        Refusal.When(call.Player.Int("babel.level") < floor, "s_babel_not_pass");
        Refusal.When(call.Player.Has($"babel.big_rewards.{floor}"), "s_babel_big_reward_had_take");
        call.Player.Set($"babel.big_rewards.{floor}", true);
        call.Player.GiveItems(rewards);
    }

    /// <summary>Who is fastest on each floor of an area.</summary>
    [Endpoint("babel/getMasters")]
    private void SendMasters(PlayerCall call)
    {
        int area = call.Body.GetInt("index");
        // Areas count from 0 and only whole ones pass: index 2 means floors 21 to 30. The limit is
        // the tower's height, not how far the asker has climbed.
        Refusal.Unless(area >= 0 && area < Highest(call.Player) / FloorsOfArea, "s_error_input");
        JsonTree list = new JsonTree();
        for (int floor = area * FloorsOfArea + 1; floor <= (area + 1) * FloorsOfArea; floor++)
            if (TowerMasters.Of(call, floor) is { } master) list[Key(floor)] = master;
        call.Reply["list"] = list;
    }

    /// <summary>Looks again who is master of a floor that the asker has passed.</summary>
    [Endpoint("babel/changeMaster")]
    private void ChangeMaster(PlayerCall call)
    {
        int floor = call.Body.GetInt("level_id");
        Refusal.When(floor < 1 || call.Player.Int("babel.level") < floor, "s_babel_not_pass");
        // A floor can be passed without a time, as after ClimbAll.
        TowerMasters.Claim(call, floor, call.Player.Float($"babel.levels.{floor}", LongestBattle));
    }

    [Endpoint("babel/updateTeam")]
    private void SaveFirstTeam(PlayerCall call) => Formations.SaveTeam(call.Player, Mode, 0, call.Body.GetSubJsonTree("team"));

    /// <summary>
    /// Sets no times and gives no rewards. Win then treats every floor as passed before, so its
    /// first rewards no longer come, while big rewards can still be taken.
    /// </summary>
    [TesterCommand("fullBabelLevel")]
    private static void ClimbAll(PlayerCall call)
    {
        call.Player.Set("babel.level", Highest(call.Player));
        call.Player.SetScore(Mode, Highest(call.Player));
    }

    [TesterCommand("clearBabel")]
    private static void BeginAnew(PlayerCall call)
    {
        foreach (string part in (ReadOnlySpan<string>)["levels", "big_rewards"]) call.Player.Remove($"babel.{part}");
        call.Player.Set("babel.level", 0);
        call.SetScore(Mode, call.Player.Uid, null);
    }

    private static void Win(PlayerCall call, int floor, float time)
    {
        PlayerWriter player = call.Player;
        BabelRow row = player.Tables.Row<BabelRow>(floor)!;
        float best = player.Float($"babel.levels.{floor}");
        if (best == 0 || time < best) player.Set($"babel.levels.{floor}", time);
        // Stands before the early return, so that a faster repeat can still take the chair.
        TowerMasters.Claim(call, floor, time);
        player.Did("babel.win", of: Key(floor));
        // From here on only a first pass counts; without this return, each repeat would give items
        // and experience again.
        if (player.Int("babel.level") >= floor) return;
        player.Set("babel.level", floor);
        player.SetScore(Mode, floor);
        List<string> rewards = row.Rewards;
        player.GiveItems(rewards);
        JsonTree drops = new JsonTree();
        foreach ((string id, int count) in Bag.Pairs(rewards)) drops[id] = count;
        call.Reply["drop_items"] = drops;
        call.Reply["actor_exp"] = player.GainFightExperience(row.Exp);
        call.Reply["first_pass"] = true;
    }

    private void FileReport(PlayerCall call, bool hasWon, List<JsonTree> battles)
    {
        if (battles.Count == 0) return;
        new BattleReport(World, call.Player.Uid, "", hasWon, battles) { Opponent = "s_babel_name" }.For(call.Player.Uid, Mode).Keep(call);
    }

    // The next floor, or any that was passed before: only the time counts there.
    private static BabelRow RequireFloor(PlayerWriter player, int floor)
    {
        // The range is checked first, so the table is asked only for floors from 1 to the highest.
        // With babel.level at 12, floors 1 to 13 are open and 14 is refused.
        BabelRow? row = floor >= 1 && floor <= Highest(player) ? player.Tables.Row<BabelRow>(floor) : null;
        Refusal.When(row is null || floor > player.Int("babel.level") + 1, "s_babel_not_pass");
        return row!;
    }

    private static string FloorOf(PlayerCall call) => Key(call.Body.GetInt("level_id"));

    /// <summary>
    /// One saved hero whom the player still owns is enough; an empty team or one of lost heroes
    /// doesn't count. Teams count from 0.
    /// </summary>
    private static bool HasTeam(PlayerWriter player, int team) => player.Keys($"mode_form.{Mode}.{team}.heroes").Exists(hero => player.Has($"hero.{hero}"));

    /// <summary>
    /// The third formation alone decides; a floor with only a second one is fought with one team.
    /// </summary>
    private static int TeamsOf(BabelRow row) => row.Formation3.Length > 0 ? TeamsOfLargeFloor : 1;

    private static int Highest(PlayerWriter player) => player.Tables.Misc.BabelMaxLevel;

    /// <summary>
    /// Opening, checking and settling a contest must all write the floor the same way, or the
    /// reports wouldn't match it.
    /// </summary>
    private static string Key(int floor) => floor.ToString(CultureInfo.InvariantCulture);
}
