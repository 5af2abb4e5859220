namespace Dravo.Server.Features;

/// <summary>Something in the castle that ends by itself: a building grows, or a drill is learned.</summary>
internal readonly record struct TownJob(DateTime End, Action<PlayerWriter> Finish);

/// <summary>The jobs that run in a castle, in the order of their ends.</summary>
internal static class TownJobs
{
    public const string Study = "war_temple.skill";

    public static TownJob? First(PlayerWriter player)
    {
        TownJob? first = null;
        foreach (TownBuilding building in TownBuilding.All)
            if (player.Bool(building.GrowingPath)) Take(ref first, new TownJob(EndOf(player, building.Path), done => Raise(done, building)));
        if (player.Bool($"{Study}.in_cd")) Take(ref first, new TownJob(EndOf(player, Study), Learn));
        return first;
    }

    public static int Running(PlayerWriter player) => TownBuilding.All.Count(building => player.Bool(building.GrowingPath));

    /// <returns>When it will end.</returns>
    public static DateTime Start(PlayerWriter player, string path, int seconds)
    {
        DateTime start = player.Now.WholeSeconds();
        DateTime end = start.AddSeconds(seconds);
        player.Set($"{path}.cd_start_time", start);
        player.Set($"{path}.cd", end);
        player.Set($"{path}.in_cd", true);
        return end;
    }

    /// <summary>The next look at the castle will find it ended.</summary>
    public static void End(PlayerWriter player, string path) => player.Set($"{path}.cd", player.Now.WholeSeconds());

    /// <summary>Whole seconds, as the client counts them.</summary>
    public static int SecondsLeft(PlayerWriter player, string path) => Math.Max(0, (int)(EndOf(player, path) - player.Now).TotalSeconds);

    public static DateTime EndOf(PlayerWriter player, string path) => player.Time($"{path}.cd", player.Now);

    private static void Take(ref TownJob? first, TownJob job)
    {
        if (first is null || job.End < first.Value.End) first = job;
    }

    public static void Raise(PlayerWriter player, TownBuilding building)
    {
        player.Set(building.GrowingPath, false);
        player.Add(building.LevelPath, 1);
        if (building == TownBuilding.College) player.Add("town.college.point", TownTime.Row<CollegeRow>(player, building)?.AddPoint ?? 0);
        player.Did("town.upgrade", of: building.Name);
    }

    private static void Learn(PlayerWriter player)
    {
        string skill = player.Text($"{Study}.skill_id");
        player.Set($"{Study}.in_cd", false);
        player.Add($"{Study}.skills.{skill}.level", 1);
        Training.TeachDrill(player, skill);
        player.Did("town.drill", of: skill);
    }
}
