namespace Dravo.Server.Players;

/// <summary>What passing time does to a record. It happens when the record is next touched, by whomever.</summary>
internal static class Days
{
    private const string Begun = $"{PlayerWriter.Hidden}.day";
    private const string Counted = $"{PlayerWriter.Hidden}.counted";

    /// <summary>Lets every feature fill in what the record lacks.</summary>
    public static void Prepare(this PlayerWriter player)
    {
        Role role = player.Role;
        player.Call?.IfTakenBack(() => role.IsPrepared = false);
        role.IsPrepared = true;
        foreach (Module module in player.World.Endpoints.Modules) module.Prepare(player);
    }

    /// <summary>
    /// Lets every feature carry out what time has done since the role was last touched: what was due first comes first, and each thing at its own
    /// moment. So whoever was away for a month finds what he would have found day by day.
    /// </summary>
    public static void PassTime(this PlayerWriter player)
    {
        ServerClock clock = player.World.Clock;
        // While the world catches up with what was due, somebody may be further on already.
        if (ServerClock.Due is not null && player.Role.CameTo > clock.UtcNow) return;
        for (DateTime last = DateTime.MinValue, next; (next = NextMoment(player)) < clock.UtcNow && next > last; last = next) clock.At(next, () => Live(player));
        Live(player);
        DateTime before = player.Role.CameTo;
        player.Call?.IfTakenBack(() => player.Role.CameTo = before);
        player.Role.CameTo = clock.UtcNow;
    }

    /// <summary>When the next day begins for him, or something else happens by itself.</summary>
    private static DateTime NextMoment(PlayerWriter player)
    {
        DateTime next = player.Has(Begun) ? player.World.Clock.StartOf(player.Int(Begun) + 1) : DateTime.MaxValue;
        foreach (Module module in player.World.Endpoints.Modules)
            if (module.NextMoment(player) is var moment && moment < next) next = moment;
        return next;
    }

    private static void Live(PlayerWriter player)
    {
        BeginDay(player);
        foreach (Module module in player.World.Endpoints.Modules) module.PassTime(player);
    }

    /// <summary>Begins the role's day if it hasn't yet. A clock that was set back begins none, or all limits would start again.</summary>
    private static void BeginDay(PlayerWriter player)
    {
        int day = player.World.Clock.Day;
        if (WrongDate.Is(player.Int(Begun), player.World.Clock)) player.World.Calendar.PutRight(player, player.Int(Begun));
        if (player.Int(Begun) >= day) return;
        player.Set(Begun, day);
        EndCounts(player);
        foreach (Module module in player.World.Endpoints.Modules) module.StartDay(player);
    }

    /// <summary>Brings a role who may have been away for long to the present moment. A neighbour is never away.</summary>
    public static void BringUpToDate(this PlayerWriter player)
    {
        if (player.Role.IsNeighbour)
        {
            EndCounts(player);
            foreach (Module module in player.World.Endpoints.Modules) module.PassTimeOfNeighbour(player);
            return;
        }
        player.PassTime();
        if (player.Role.CameTo <= player.Now) Regeneration.BringUpToDate(player);
    }

    /// <summary>Adds to a number at any path of the record that is 0 again on the next game day; returns the sum.</summary>
    public static int AddToday(this PlayerWriter player, string path, int count = 1)
    {
        player.Set($"{Counted}.{path.Replace('.', '/')}", player.World.Clock.Day);
        return player.Add(path, count);
    }

    /// <summary>The same for what may be done only so often a day; refuses what goes beyond.</summary>
    public static int UseToday(this PlayerWriter player, string path, int limit, string refusal = "s_buy_times_used_up", int count = 1)
    {
        Refusal.When(count < 1 || player.Int(path) > limit - count, refusal);
        return player.AddToday(path, count);
    }

    private static void EndCounts(PlayerWriter player)
    {
        foreach (string name in player.Keys(Counted))
        {
            if (player.Int($"{Counted}.{name}") is var day && day >= player.World.Clock.Day && !WrongDate.Is(day, player.World.Clock)) continue;
            player.Set(name.Replace('/', '.'), 0);
            player.Remove($"{Counted}.{name}");
        }
    }
}
