using System.Globalization;

namespace Dravo.Server.Features;

/// <summary>One stay of a boss: who he is, where, and from when to when. Its uid is all that is needed to find it again.</summary>
internal sealed record BossVisit(string Table, string Row, string Where, long Number, DateTime Start, DateTime End)
{
    public const string OfWorld = "world_boss";
    public const string OfGuild = "union_boss";

    public string Uid => $"{Table}:{Row}:{Number}";

    /// <summary>The record that holds what happens to him; the next boss of that place writes over it.</summary>
    public string Book => $"{Table}:{Where}:{Row}";

    /// <summary>Where the boss of a row stays now, or will come next. All nations meet theirs at the same hours.</summary>
    public static BossVisit World(GameWorld world, string nation, string row)
    {
        int pause = world.Tables.Misc.WorldBossEveryHours;
        int part = (int)((world.Clock.UtcNow - world.Clock.StartOf(world.Clock.Day)).TotalHours / pause);
        return World(world, nation, row, world.Clock.Day * (24L / pause) + part);
    }

    /// <summary>The same for any of them, also one who has left long ago.</summary>
    public static BossVisit World(GameWorld world, string nation, string row, long number)
    {
        (int pause, int stay) = (world.Tables.Misc.WorldBossEveryHours, world.Tables.Misc.WorldBossStayMinutes);
        (long day, long part) = Math.DivRem(number, 24 / pause);
        DateTime start = world.Clock.StartOf((int)day).AddHours(part * pause);
        return new BossVisit(OfWorld, row, nation, number, start, start.AddMinutes(stay));
    }

    /// <summary>A guild's boss stays all day, with the wounds of that day.</summary>
    public static BossVisit Guild(GameWorld world, string gid, string row) => Guild(world, gid, row, world.Clock.Day);

    /// <summary>The same for any day, also a past one.</summary>
    public static BossVisit Guild(GameWorld world, string gid, string row, long day) =>
        new(OfGuild, row, gid, day, world.Clock.StartOf((int)day), world.Clock.StartOf((int)day + 1));

    /// <summary>The start of the next visit to the same place.</summary>
    public static DateTime Next(GameWorld world, BossVisit visit)
    {
        DateTime next = visit.Start.AddHours(world.Tables.Misc.WorldBossEveryHours);
        DateTime tomorrow = world.Clock.StartOf(world.Clock.Day + 1);
        return next < tomorrow ? next : tomorrow;
    }

    /// <summary>Table, row and number of a uid; null for anything else.</summary>
    public static (string Row, long Number)? Parse(string uid, string table) =>
        uid.Split(':') is [var named, var row, var number] && named == table && long.TryParse(number, CultureInfo.InvariantCulture, out long n) ? (row, n) : null;
}
