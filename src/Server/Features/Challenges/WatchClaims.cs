using Dravo.Server.Contests;

namespace Dravo.Server.Features;

/// <summary>What can be true of a watch that nobody can fight again, because this server has no program for it.</summary>
internal static class WatchClaims
{
    /// <summary>No player can let a watch run faster, and nobody beats a wave sooner.</summary>
    private const float HighestSpeed = 2.5f;
    private const int QuickestWave = 5;

    /// <summary>Nobody holds out against so many times the power of his best six.</summary>
    private const int MostTimesPower = 2;

    /// <summary>The time for so many waves must have passed, and none of them may be far too strong.</summary>
    public static int MostWaves(PlayerCall call, Sides sides, List<string> waves)
    {
        PlayerWriter player = call.Player;
        double seconds = call.World.Options.IsHurried || sides.Begun is not { } begun ? double.MaxValue : (Environment.TickCount64 - begun) / 1000.0 * HighestSpeed;
        int power = MostTimesPower * player.Keys("hero").Select(hero => player.Int($"hero.{hero}.t_cp")).OrderDescending().Take(Formations.LargestTeam).Sum();
        int reached = sides.Parameters.StartWave;
        for (int needed = QuickestWave; reached < waves.Count && needed <= seconds; reached++)
        {
            EndlessMonsterRow wave = call.Tables.Need<EndlessMonsterRow>(waves[reached]);
            if (PlayerCard.PowerOf(MonsterTeam.Spawned(call.World, "watch", player.Int("level"), wave.SpawnId)) > power) break;
            needed += wave.WaveTime;
        }
        return reached;
    }

    /// <summary>No more than the guests have carried.</summary>
    public static JsonTree Found(RequestBody claim, JsonTree drops, IEnumerable<string> waves, int wave)
    {
        int score = 0;
        JsonTree most = new JsonTree(), items = new JsonTree();
        foreach (JsonTree drop in waves.Select(one => drops.GetSubJsonTree(one)).OfType<JsonTree>())
        {
            score += drop.GetInt("score");
            foreach (string item in drop.GetSubJsonTree("drop")?.Keys ?? []) most.AddInt(item, drop.GetInt($"drop.{item}"));
        }
        RequestBody claimed = claim.GetSubJsonTree("drop_items");
        foreach (string item in most.Keys)
            if (Math.Clamp(claimed.GetInt(item), 0, most.GetInt(item)) is > 0 and var count) items[item] = count;
        return Trees.Of(("wave", wave), ("drop_score", Math.Clamp(claim.GetInt("drop_score"), 0, score)), ("drop_items", items));
    }
}
