using Dravo.Client;
using Dravo.Engine;
using Dravo.Rules;

namespace Dravo.Bench.Battle;

/// <summary>
/// Plays the campaign with heroes as strong as the plan expects them: how long levels take, how many are won, and how many a
/// player wins who has fallen a quarter behind. Run it after every change to skills or strength.
/// </summary>
[Figures("campaign")]
internal sealed class CampaignFigures : IFigures
{
    private const int Tries = 4;
    private const int Boss = 2;

    /// <summary>The Host and the friends he meets, with the first level in which each of them fights.</summary>
    private static readonly (string Hero, int From)[] s_team = [("139", 1101), ("100", 1101), ("135", 1103), ("118", 1105), ("126", 1201), ("131", 1301)];

    private static readonly GameTables s_tables = new(ConfigManager.GetConfig);

    public Task Measure(Figures print)
    {
        using ClientHost client = new ClientHost(new World(new GameClock(isManual: true)));
        JsonTree strength = JsonTree.Parse(File.ReadAllBytes(ContentFolder.At("..", "tools", "economy", "guide", "players.json")))!;
        foreach ((string dungeon, object? row) in s_tables.Table("dungeons"))
        {
            List<string> levels = ((JsonTree)row!).GetStringList("level_ids");
            foreach (bool isBoss in (bool[])[false, true])
            {
                Outcome[] fights = [.. levels.Where(level => IsBoss(level) == isBoss).SelectMany(level => Play(level, strength, 1))];
                Outcome[] weak = [.. levels.Where(level => IsBoss(level) == isBoss).SelectMany(level => Play(level, strength, 0.75f))];
                string name = $"campaign-{dungeon}{(isBoss ? "-boss" : "")}";
                print.Print(name, fights.Average(fight => fight.Seconds), "s a battle");
                print.Print($"{name}-won", 100 * fights.Average(fight => fight.IsWon ? 1 : 0), "%");
                print.Print($"{name}-won-behind", 100 * weak.Average(fight => fight.IsWon ? 1 : 0), "%");
            }
        }
        return Task.CompletedTask;
    }

    private static bool IsBoss(string level) => s_tables.Need("levels", level).GetInt("type") == Boss;

    private static IEnumerable<Outcome> Play(string level, JsonTree strength, float share)
    {
        JsonTree row = s_tables.Need("levels", level);
        JsonTree wave = s_tables.Need("spawn", row.GetString("spawn_id"));
        int power = row.GetInt("level");
        int number = int.Parse(level);
        for (int seed = 1; seed <= Tries; seed++)
        {
            JsonTree heroes = Side("a", power, s_team.Where(friend => friend.From <= number).Select(friend => friend.Hero), Share(strength.GetSubJsonTree($"{power}")!, share));
            JsonTree monsters = Side("b", power, wave.GetStringList("heros"), wave.GetSubJsonTree("monster_factor")!);
            FieldBattleState battle = HeadlessBattle.Fight(HeadlessBattle.Between(heroes, monsters, seed, row.GetInt("max_battle_time")));
            yield return new Outcome(battle.Result == "success", battle.useBattleTimeF);
        }
    }

    /// <summary>A share of the points; a factor of 0 already stands for the ten levels' worth that a new hero has.</summary>
    private static JsonTree Share(JsonTree factors, float share)
    {
        const float NewHero = 10;
        JsonTree lower = new JsonTree();
        foreach (string property in factors.Keys) lower.SetFloat(property, (factors.GetFloat(property) + NewHero) * share - NewHero);
        return lower;
    }

    private static JsonTree Side(string name, int level, IEnumerable<string> ids, JsonTree factors)
    {
        JsonTree team = new JsonTree();
        foreach (string id in ids)
        {
            JsonTree fighter = JsonTree.Create("id", id, "uid", $"{name}{team.Count}", "level", level, "monster_factor", factors);
            ObjectBuilder.instance.CalMonsterProp(fighter);
            team[fighter.GetString("uid")] = fighter;
        }
        return JsonTree.Create("uid", name, "name", name, "level", level, "team", team);
    }

    private readonly record struct Outcome(bool IsWon, float Seconds);
}
