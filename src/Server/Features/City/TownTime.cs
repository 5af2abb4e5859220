namespace Dravo.Server.Features;

/// <summary>
/// What passing time does to a castle: jobs end, the garden yields, hurt heroes recover. Everything follows from stored
/// times, so a month costs no more than a second and comes out the same in one step as in a thousand.
/// </summary>
/// <remarks>A clock that was set back brings nothing until it has passed the latest moment that was reckoned before.</remarks>
internal static class TownTime
{
    public const string Root = $"{PlayerWriter.Hidden}.town";

    /// <summary>Health that a hero lacks, as a share of this: whole numbers never drift.</summary>
    public const int FullHealth = 100 * Piece;

    /// <summary>An hour in seconds, in hundredths: lessons add whole percents.</summary>
    private const int Piece = 3600 * 100;

    private const string Reckoned = $"{Root}.time";

    private static readonly string[] s_resources = ["wood", "water", "crystal"];

    public static void LiveOn(PlayerWriter player)
    {
        if (!player.IsFeatureOpen(TownBuilding.Feature)) return;
        if (!player.Has(Reckoned))
        {
            player.Set(Reckoned, player.Now.WholeSeconds());
            return;
        }
        while (TownJobs.First(player) is { } job && job.End <= player.Now)
        {
            Yield(player, job.End);
            job.Finish(player);
        }
        // By whole minutes, or each request would carry a few pieces of wood.
        Yield(player, new DateTime(player.Now.Ticks - player.Now.Ticks % TimeSpan.TicksPerMinute, DateTimeKind.Utc));
    }

    /// <summary>Nobody looked when a hero came home: he has rested since, though he was still away when the castle's time was reckoned.</summary>
    public static void Rest(PlayerWriter player, string hero, DateTime since)
    {
        // Castles of neighbours have no time of their own, so their heroes would never be well again.
        long parts = player.Has(Reckoned) ? (long)(player.Time(Reckoned, since) - since).TotalSeconds * Recovery(player) : FullHealth;
        HomeHeroes.Recover(player, hero, parts);
    }

    /// <summary>All moments of a castle are whole seconds, so that nothing is lost between them.</summary>
    public static DateTime WholeSeconds(this DateTime time) => new(time.Ticks - time.Ticks % TimeSpan.TicksPerSecond, time.Kind);

    /// <summary>How much of a resource the Larder holds; rewards may go beyond.</summary>
    public static int Room(PlayerWriter player, string resource) =>
        Row<StoreRow>(player, TownBuilding.Store)?.Tree.GetInt($"{resource}_capacity") ?? 0;

    /// <summary>The row of a building's present level; null where nothing stands yet.</summary>
    public static T? Row<T>(PlayerWriter player, TownBuilding building) where T : BuildingRow => player.Tables.Row<T>(player.Int(building.LevelPath));

    private static void Yield(PlayerWriter player, DateTime until)
    {
        long passed = (long)(until - player.Time(Reckoned, until)).TotalSeconds;
        if (passed <= 0) return;
        player.Set(Reckoned, until);
        NatureTempleRow? garden = Row<NatureTempleRow>(player, TownBuilding.Garden);
        int percent = 100 + Lessons.Percent(player, CollegeSkillRow.Garden);
        foreach (string resource in s_resources) Grow(player, resource, passed * (garden?.Tree.GetInt($"get_{resource}") ?? 0) * percent);
        long recovery = Recovery(player);
        foreach (string hero in player.Keys(HomeHeroes.Root)) HomeHeroes.Recover(player, hero, passed * recovery);
    }

    /// <summary>Of a second at home, in parts of <see cref="FullHealth"/>.</summary>
    private static long Recovery(PlayerWriter player) =>
        (long)MathF.Round(100 * (Row<BattleTempleRow>(player, TownBuilding.BattleTemple)?.HpRecovery ?? 0)) * (100 + Lessons.Percent(player, CollegeSkillRow.Pillows));

    // What is less than a whole piece waits for the next time.
    private static void Grow(PlayerWriter player, string resource, long parts)
    {
        string rest = $"{Root}.{resource}";
        int room = Room(player, resource) - player.Int(resource);
        parts += player.Int(rest);
        if (room <= 0 || parts / Piece >= room) player.Remove(rest);
        else player.Set(rest, (int)(parts % Piece));
        if (room > 0 && parts >= Piece) player.Add(resource, (int)Math.Min(room, parts / Piece));
    }
}
