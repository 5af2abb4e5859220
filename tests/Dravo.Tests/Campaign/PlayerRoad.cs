/*
 * Simulates a whole campaign without screens: battles are computed here, and the server is only
 * told of their start and end. Walk goes through the levels in the order of the tables and hands
 * each to Pass, which practises until the dungeon's level is reached and then alternates between
 * Fight and more practice. The server's record carries the progress from one step to the next,
 * while the fields keep the level to practise, the days used up and the seed. Note writes each
 * attempt into Table, and Stops gets the wins.
 */
using System.Globalization;
using System.Text;

namespace Dravo.Tests.Campaign;

/// <summary>
/// A player's way through the campaign on a real server: he fights the levels in order with the heroes that have joined, and
/// goes back to a level he knows when the next one is still closed or too hard. Whether he spends what he wins is up to him.
/// </summary>
internal sealed class PlayerRoad(PlayingClient playing, bool isRaising, int seed = 0)
{
    private const int LargestTeam = 6;
    private const int DefeatsUntilHeGivesUp = 4;
    private const int PracticeAfterDefeat = 3;
    private const int Day = 24 * 60 * 60;

    private readonly HeroRaising _raising = new(playing);
    /// <summary>
    /// Note pads its columns to these headings with the two blanks before them, "  practised"
    /// making 11, so a changed heading needs a new width there.
    /// </summary>
    private readonly StringBuilder _table = new("level  player  heroes  quality  skills  day  practised  lost  seconds  stars\n");
    /// <summary>
    /// Moves on only with wins on levels of type Common, so he never goes back to practise on a
    /// level of another type.
    /// </summary>
    private string _known = "1101";
    private int _practised;
    private int _day = 1;
    private int _seed = seed;

    /// <summary>What happened, a line for each level.</summary>
    public string Table => _table.ToString();

    public List<Stop> Stops { get; } = [];

    /// <returns>The level at which he gave up, or nothing.</returns>
    public string? Walk(int dungeons)
    {
        foreach ((string id, object? row) in ConfigManager.GetConfig("dungeons")!.Take(dungeons))
            foreach (string level in ((JsonTree)row!).GetStringList("level_ids"))
                if (!Pass(level)) return level;
        return null;
    }

    private bool Pass(string id)
    {
        JsonTree level = ConfigManager.GetConfig("levels", id)!;
        int opens = ConfigManager.GetConfig("dungeons", level.GetString("dungeon_id"))!.GetInt("activate_level");
        // Counted for this level alone, including the practice that is needed just to reach the
        // dungeon's activate_level.
        _practised = 0;
        while (playing.Record.GetInt("level") < opens) Practise();
        // Here lost is the number of defeats before the current attempt, so a win at the first try
        // is noted with 0. Each defeat, the fourth too, is followed by three rounds of practice.
        for (int lost = 0; lost < DefeatsUntilHeGivesUp; lost++)
        {
            GetReady();
            (bool isWon, float seconds, int dead) = Fight(id, level);
            Note(id, lost, isWon, seconds, dead);
            if (isWon)
            {
                if (level.GetInt("type") == (int)MAINLINE_LEVEL_TYPE.Common) _known = id;
                return true;
            }
            for (int i = 0; i < PracticeAfterDefeat; i++) Practise();
        }
        return false;
    }

    private void GetReady()
    {
        // Has to come before the spending, as SpendAll raises the heroes of the stored formation:
        // a newcomer would otherwise go into battle without his share.
        LineUp();
        if (isRaising) _raising.SpendAll();
    }

    private (bool IsWon, float Seconds, int Dead) Fight(string id, JsonTree level)
    {
        Enter(id, level);
        // The seed goes up before each battle, so a new attempt doesn't replay the lost one, while
        // two roads with the same starting seed use the same series.
        FieldBattleState battle = HeadlessBattle.Fight(HeadlessBattle.Between(
            BattleHelper.InitMainPlayerPkDataByFormation("mainline", 0),
            BattleHelper.InitLevelPkData(level.GetString("spawn_id"), level.GetInt("level")), ++_seed, level.GetInt("max_battle_time")));
        int dead = battle.aPlayerFormation.GetInitHeroDeadUidList().Count;
        Leave(id, level, battle.Result, dead);
        return (battle.Result == "success", battle.useBattleTimeF, dead);
    }

    /// <summary>Wins once more what he has won before; nobody needs to watch.</summary>
    private void Practise()
    {
        JsonTree level = ConfigManager.GetConfig("levels", _known)!;
        Enter(_known, level);
        // No battle is computed for this; the win is simply reported, without any dead.
        Leave(_known, level, "success", 0);
        _practised++;
        if (isRaising) _raising.SpendAll();
    }

    private void Enter(string id, JsonTree level)
    {
        // Too little stamina costs a day: the server's clock jumps ahead and the sync brings the
        // record up to date. One day has to be enough, as the stamina isn't checked again.
        if (playing.Record.GetInt("stamina") < level.GetInt("need_stamina"))
        {
            playing.Command("modify_time", "seconds", Day);
            playing.Ask("property_cd/sync");
            _day++;
        }
        playing.Ask("mainline/enter", Where(id, level));
    }

    private void Leave(string id, JsonTree level, string result, int dead)
    {
        JsonTree body = Where(id, level);
        body.SetString("result", result);
        body.SetInt("dead_count", dead);
        playing.Ask("mainline/leave", body);
    }

    private static JsonTree Where(string id, JsonTree level) =>
        JsonTree.Create("area_id", level.GetString("area_id"), "dungeon_id", level.GetString("dungeon_id"), "level_id", id);

    private void LineUp()
    {
        JsonTree team = new JsonTree();
        // Takes the first six in the order of the record, whatever their strength.
        foreach (string uid in playing.Record.GetSubJsonTree("hero")!.Keys.Take(LargestTeam)) team[uid] = new JsonTree();
        // Only the sizes are compared: a third hero beside a team of two is sent to the server, a
        // seventh beside a full six is not.
        if (team.Count == playing.Record.GetSubJsonTree("mode_form.mainline.0.heroes")!.Count) return;
        playing.Ask("formation/update_mode_formation", JsonTree.Create("mode", "mainline", "formation", JsonTree.Create("0", JsonTree.Create("heroes", team))));
    }

    private void Note(string id, int lost, bool isWon, float seconds, int dead)
    {
        JsonTree[] team = [.. playing.Record.GetSubJsonTree("mode_form.mainline.0.heroes")!.Keys.Select(uid => playing.Record.GetSubJsonTree($"hero.{uid}")!)];
        double heroes = team.Average(static hero => hero.GetInt("level"));
        double quality = team.Average(static hero => HeroRaising.Step(hero));
        // Averages within each hero first and then over the team, so a hero with more skills
        // weighs no more than another. Average throws on an empty sequence: the team needs a hero,
        // and each hero a usable skill.
        double skills = team.Average(static hero => hero.GetSubJsonTree("skill")!.Values.OfType<JsonTree>().Where(static skill => skill.GetBool("usable")).Average(static skill => skill.GetInt("level")));
        // Worked out here from the dead, not read from the server: none gives 3 stars, one or two
        // give 2, more give 1.
        int stars = !isWon ? 0 : dead == 0 ? 3 : dead <= 2 ? 2 : 1;
        // Written after the end has been reported, so the player's level can already include what
        // this battle brought.
        _table.AppendLine(CultureInfo.InvariantCulture,
            $"{id,5}{playing.Record.GetInt("level"),8}{$"{team.Length}x{heroes:f1}",8}{quality,9:f1}{skills,8:f1}{_day,5}{_practised,11}{lost,6}{seconds,9:f0}{(isWon ? stars : "lost"),7}");
        if (isWon) Stops.Add(new Stop(id, lost, _practised, seconds));
    }

    /// <summary>A level that he has won at last.</summary>
    internal readonly record struct Stop(string Level, int Lost, int Practised, float Seconds);
}
