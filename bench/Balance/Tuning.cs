using System.Globalization;
using Dravo.Client;
using Dravo.Engine;
using Dravo.Rules;

namespace Dravo.Bench.Balance;

/// <summary>
/// Finds how strong the monsters of a battle must be. Its result is tools/economy/strength.json; tools/tables makes the tables from it.
/// Run it for whatever changed: "bench tune campaign-41 tower", or "bench tune 2106" for one battle.
/// </summary>
internal static class Tuning
{
    private const int Opening = 6;

    /// <summary>Where half of the fights are lost: then more than half of the common ones are won at 75 % and nearly all at 100 %.</summary>
    private const float Common = 0.735f;
    private const float Boss = 0.93f;

    private const float CommonLength = 25;
    private const float BossLength = 52;

    private static string Book => ContentFolder.At("..", "tools", "economy", "strength.json");

    public static async Task Run(string[] groups)
    {
        if (Helpers.IsHelper)
        {
            using ClientHost client = new ClientHost(new World(new GameClock(isManual: true)));
            foreach (Trial trial in Helpers.Own(Trial.All().Where(trial => trial.Guards is null && (groups.Length == 0 || groups.Any(trial.Group.StartsWith) || groups.Contains(trial.Spawn)))))
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{trial.Spawn}\t{Find(trial)}"));
            return;
        }
        JsonTree book = File.Exists(Book) ? JsonTree.Parse(File.ReadAllBytes(Book))! : new JsonTree();
        foreach (string line in await Helpers.Run(["tune", .. groups]))
            if (line.Split('\t') is [var spawn, var found]) book[spawn] = JsonTree.Parse(found);
        IEnumerable<string> rows = book.OrderBy(static row => row.Key.Length).ThenBy(static row => row.Key, StringComparer.Ordinal)
            .Select(static row => string.Create(CultureInfo.InvariantCulture, $"  \"{row.Key}\": {row.Value}"));
        await File.WriteAllTextAsync(Book, "{\n" + string.Join(",\n", rows) + "\n}\n");
    }

    /// <summary>In turns: how strong, and then how tough, since one changes the other.</summary>
    private static JsonTree Find(Trial trial)
    {
        (double strength, double health) = (0, 0);
        for (var round = 0; round < 2; round++)
        {
            strength = Strength(trial, strength, health, 24);
            var seconds = Enumerable.Range(1, 12).Average(seed => trial.Fight(seed, 1, (float)Math.Exp(strength), (float)Math.Exp(health)).Seconds);
            health += Math.Log((trial.IsBoss ? BossLength : CommonLength) / seconds);
        }
        strength = Strength(trial, strength, health, 80);
        return JsonTree.Create("strength", Round(trial.Share * Math.Exp(strength)), "health", Round(trial.Health * Math.Exp(health)));

        static float Round(double value) => (float)Math.Round(value, 3);
    }

    /// <summary>After a win the monsters become stronger, after a defeat weaker, by steps that shrink. The mean of the later ones is the surest.</summary>
    private static double Strength(Trial trial, double strength, double health, int fights)
    {
        var (sum, counted) = (0.0, 0);
        for (var fight = 1; fight <= fights; fight++)
        {
            (bool isWon, _) = trial.Fight(1000 + fight, trial.IsBoss ? Boss : Common, (float)Math.Exp(strength), (float)Math.Exp(health));
            strength += (isWon ? 1 : -1) * (fight <= Opening ? 0.1 : 0.3 / Math.Sqrt(fight));
            if (fight * 3 > fights) (sum, counted) = (sum + strength, counted + 1);
        }
        return sum / counted;
    }
}
