using System.Diagnostics;
using System.Globalization;
using Dravo.Client;
using Dravo.Engine;
using Dravo.Rules;
using Dravo.Tests.Support;
using Xunit.Abstractions;

namespace Dravo.Tests.Battle;

/// <summary>
/// Fights battles of random teams and looks whether anything breaks. DRAVO_SOAK_SECONDS says how long; the win rates stand in
/// the test's output.
/// </summary>
[Collection("client")]
public sealed class SoakTests(ITestOutputHelper output)
{
    private const double DefaultSeconds = 5;
    private const int LongestBattle = 120;
    private const long MostGrowth = 24 << 20;

    private static double Seconds =>
        double.TryParse(Environment.GetEnvironmentVariable("DRAVO_SOAK_SECONDS"), CultureInfo.InvariantCulture, out double set) ? set : DefaultSeconds;

    [Fact]
    public void Random_battles_end_and_break_nothing()
    {
        using var game = new GameDriver();
        var teams = new RandomTeams(seed: 20_000);
        var rates = new WinRates();
        long memory = 0;
        var time = Stopwatch.StartNew();
        int battles = 0;
        for (; time.Elapsed.TotalSeconds < Seconds; battles++)
        {
            bool isFair = battles % 2 == 0;
            (string[] a, string[] b, int levelA, int levelB) = isFair ? teams.Fair() : teams.Wild();
            FieldBattleState battle = HeadlessBattle.Start(
                HeadlessBattle.Between(HeadlessBattle.Side("a", levelA, a), HeadlessBattle.Side("b", levelB, b), battles + 1, LongestBattle),
                canFreeze: battles % 3 == 0);
            string fight = $"battle {battles + 1}: {string.Join(' ', a)} ({levelA}) against {string.Join(' ', b)} ({levelB})";
            while (battle.battleState == BATTLE_STATE.START)
            {
                battle.Run(1);
                CheckFighters(battle, fight);
            }
            Assert.True(battle.battleState == BATTLE_STATE.END, fight);
            if (isFair) rates.Add(a, b, battle);
            game.Step();
            if (battles == 50) memory = GC.GetTotalMemory(forceFullCollection: true);
        }
        long growth = GC.GetTotalMemory(forceFullCollection: true) - memory;
        output.WriteLine($"{battles} battles, memory grew by {growth >> 10} KB\n{rates}");
        Assert.True(battles < 200 || growth < MostGrowth, $"memory grew by {growth >> 20} MB in {battles} battles");
    }

    private static void CheckFighters(FieldBattleState battle, string fight)
    {
        GridManager grid = GridManager.instance;
        foreach (SceneObject fighter in battle.GetAllHeros())
        {
            CombatController combat = fighter.GetCombatController()!;
            string who = $"{fighter.Name} in {fight}, step {battle.tickCount}";
            Assert.True(grid.IsGridInValidRange(grid.GetGridID(fighter)), $"{who} stands outside the field at {fighter.Position}");
            Assert.True(combat.GetHP() >= 0 && combat.GetRage() >= 0, $"{who} has {combat.GetHP()} HP and {combat.GetRage()} rage");
            foreach ((string property, object? _) in combat.GetCombatProps())
            {
                float value = combat.GetCombatProps().GetFloat(property);
                Assert.True(value >= 0 && float.IsFinite(value), $"{who} has {value} {property}");
            }
        }
    }
}

/// <summary>Makes up teams, the same ones for the same seed.</summary>
internal sealed class RandomTeams
{
    private readonly XRandom _chance;
    private readonly string[] _heroes;
    private readonly string[] _everybody;

    public RandomTeams(uint seed)
    {
        _chance = new XRandom(seed);
        JsonTree[] rows = [.. ConfigManager.GetConfig("object")!.Select(static row => row.Value).OfType<JsonTree>()];
        _heroes = [.. rows.Where(static r => r.GetString("type") == "hero").Select(static r => r.GetString("id"))];
        _everybody = [.. rows.Where(static r => r.GetString("type") is "hero" or "monster").Select(static r => r.GetString("id"))];
    }

    /// <summary>Six different heroes a side, all of one level.</summary>
    public (string[] A, string[] B, int LevelA, int LevelB) Fair()
    {
        int level = _chance.GetRangedInt(1, 100);
        return (Six(), Six(), level, level);
    }

    /// <summary>Anybody against anybody.</summary>
    public (string[] A, string[] B, int LevelA, int LevelB) Wild() => (Some(), Some(), _chance.GetRangedInt(1, 100), _chance.GetRangedInt(1, 100));

    private string[] Six()
    {
        var six = new HashSet<string>();
        while (six.Count < 6) six.Add(Pick(_heroes));
        return [.. six];
    }

    private string[] Some() => [.. Enumerable.Range(0, _chance.GetRangedInt(1, 7)).Select(_ => Pick(_everybody))];

    private string Pick(string[] from) => from[Math.Min((int)(_chance.value * from.Length), from.Length - 1)];
}

/// <summary>How often each hero, and each class, was on the winning side.</summary>
internal sealed class WinRates
{
    private readonly SortedDictionary<string, (int Won, int Fought)> _rates = new(StringComparer.Ordinal);
    private readonly List<float> _lengths = [];

    public void Add(string[] a, string[] b, BattleState battle)
    {
        _lengths.Add(battle.useBattleTimeF);
        foreach (string hero in a.Except(b)) Count(hero, battle.Result == "success");
        foreach (string hero in b.Except(a)) Count(hero, battle.Result != "success");
    }

    public override string ToString()
    {
        _lengths.Sort();
        string length = _lengths.Count == 0 ? "no" : $"{_lengths[_lengths.Count / 20]:f0} to {_lengths[_lengths.Count * 19 / 20]:f0} s, half within {_lengths[_lengths.Count / 2]:f0} s";
        return $"fair fights: {length}\n" + string.Join('\n', _rates.Select(static r => $"{r.Key,-24} {100.0 * r.Value.Won / r.Value.Fought,5:f1} % of {r.Value.Fought}"));
    }

    private void Count(string hero, bool hasWon)
    {
        JsonTree row = ConfigManager.GetConfig("object", hero)!;
        foreach (string key in (string[])[$"class {row.GetInt("talent")}", $"{row.GetInt("talent")} {row.GetString("res_path")}"])
        {
            (int won, int fought) = _rates.GetValueOrDefault(key);
            _rates[key] = (won + (hasWon ? 1 : 0), fought + 1);
        }
    }
}
