/*
 * Works upward from the floor after babel.level, one floor for each round of Climb's loop. A floor
 * with several foe formations first needs the teams that LineUp saves. Then the server is told of
 * the entry, of each battle fought here and of the leaving, all tied together by the report_uid
 * from the entry. The record is read anew each round and decides whether the climb goes on.
 */
namespace Dravo.Client;

/// <summary>Climbs the Chair Tower until a floor is lost or closed.</summary>
public static class RoadTower
{
    private const string Mode = "babel";
    private const int Longest = 300;
    private static readonly string[] s_foes = ["formation", "formation_2", "formation_3"];

    public static void Climb()
    {
        while (RoadHeroes.IsOpen("Babel"))
        {
            int floor = Orders.Record.GetInt("babel.level") + 1;
            if (ConfigManager.tables.Row<BabelRow>($"{floor}") is not { } row || Orders.Record.GetInt("level") < row.NeedLevel) return;
            string[] foes = [.. s_foes.Select(foe => row.Tree.GetString(foe)).Where(static foe => foe.Length > 0)];
            if (foes.Length > 1 && !LineUp()) return;
            if (Orders.Answer("babel/enter", "level_id", floor) is not { } entry) return;
            object?[] contest = ["level_id", floor, "report_uid", entry.GetString("report_uid")];
            List<string> results = [];
            foreach (string foe in foes)
            {
                // The count of results so far doubles as the number of the player's team: the
                // first battle takes team 0, the second team 1, matching the keys under which
                // LineUp saves them.
                FieldBattleState battle = HeadlessBattle.Fight(HeadlessBattle.Between(BattleHelper.InitMainPlayerPkDataByFormation(Mode, results.Count),
                    BattleHelper.InitLevelPkData(foe, row.Level), Orders.Record.GetInt("money"), Longest));
                results.Add(battle.Result);
                if (!Orders.Ask("babel/oneBattleOver", [.. contest, "use_time", battle.useBattleTimeF, "result", battle.Result])) return;
            }
            Orders.Ask("babel/leave", [.. contest, "result", results[^1]]);
            // Without this check a lost floor would be tried again without end, since the next
            // round starts from the same level.
            if (Orders.Record.GetInt("babel.level") < floor) return;
            Orders.Ask("babel/reqTakeBigRewards", "level_id", floor);
        }
    }

    /// <summary>Two wins are enough: the best twelve share the last two battles, and whoever is left meets the boss.</summary>
    private static bool LineUp()
    {
        // With 15 heroes and teams of 6, places 0 to 11 alternate between teams 1 and 2, and
        // places 12 to 14 make up team 0. With 12 or fewer, team 0 stays empty.
        string[] heroes = [.. RoadHeroes.ByStrength], best = [.. heroes.Take(2 * RoadPlayer.LargestTeam)];
        string[][] teams =
        [
            [.. heroes.Skip(best.Length).Take(RoadPlayer.LargestTeam)],
            [.. best.Where(static (_, place) => place % 2 == 0)],
            [.. best.Where(static (_, place) => place % 2 == 1)],
        ];
        JsonTree formation = new JsonTree();
        foreach ((int number, string[] team) in teams.Index())
            formation[$"{number}"] = JsonTree.Create("heroes", JsonTree.Create([.. team.SelectMany(static hero => (object?[])[hero, new JsonTree()])]));
        return Orders.Ask("formation/update_mode_formation", "mode", Mode, "formation", formation);
    }
}
