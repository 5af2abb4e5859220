namespace Dravo.Server.Neighbours;

/// <summary>Finds other players for somebody: people and neighbours alike, never himself.</summary>
internal static class Company
{
    // People who are looked at above and below somebody, so that a search takes no longer on a crowded server.
    private const int MostPeople = 50;
    private const int LevelsApart = 10;

    /// <summary>New opponents are drawn from so many who come nearest.</summary>
    private const int Nearest = 12;

    /// <summary>For each wanted power somebody whose best team comes near it; nobody twice. Fewer when the nation has no more.</summary>
    public static List<Role> WithPower(GameWorld world, Role asker, IEnumerable<int> wanted, Func<Role, bool>? may = null)
    {
        List<Role> near = Near(world, asker);
        List<Role> found = [];
        // Whether somebody may be met can take long to find out, so only the nearest ones are asked.
        foreach (var power in wanted)
            if (near.OrderBy(role => Distance(role.TeamPower, power)).Where(role => !found.Contains(role) && may?.Invoke(role) != false).FirstOrDefault() is { } nearest) found.Add(nearest);
        return found;
    }

    /// <summary>The same with others each time: whoever was <paramref name="shown"/> last comes again only where there is nobody else.</summary>
    public static List<Role> NewWithPower(GameWorld world, Role asker, IEnumerable<int> wanted, ICollection<string> shown, Func<Role, bool> may)
    {
        List<Role> near = Near(world, asker);
        List<Role> found = [];
        foreach (var power in wanted)
        {
            List<Role> others = near.Where(role => !found.Contains(role)).OrderBy(role => shown.Contains(role.Uid)).ThenBy(role => Distance(role.TeamPower, power)).Where(may).Take(Nearest).ToList();
            if (others.Count > 0) found.Add(others[world.Dice.Below(others.Count(role => !shown.Contains(role.Uid)))]);
        }
        return found;
    }

    private static List<Role> Near(GameWorld world, Role asker) =>
        [.. world.Village.In(asker.Nation).All.Select(static villager => villager.Role)
            .Concat(world.Roles.Powers.Around(asker.Uid, MostPeople).Select(one => world.Roles.Find(one.Uid)!).Where(role => role.Nation == asker.Nation && role != asker))];

    /// <summary>Players of about the same level, in a new order each time; for suggestions.</summary>
    public static List<Role> OfLevel(GameWorld world, Role asker, int count, Func<string, bool> mayUid)
    {
        bool IsNear(int level) => Math.Abs(level - asker.Level) <= LevelsApart;
        // Neighbours are known by their uid until they are chosen, so that nobody's heroes are reckoned in vain.
        List<string> near = People(world, asker).Where(role => IsNear(role.Level)).Select(role => role.Uid)
            .Concat(world.Village.In(asker.Nation).Walkers.Where(neighbour => IsNear(neighbour.Level)).Select(neighbour => neighbour.Uid))
            .Where(mayUid).ToList();
        List<Role> chosen = [];
        while (chosen.Count < count && near.Count > 0)
        {
            var next = world.Dice.Below(near.Count);
            chosen.Add(world.Roles.Find(near[next])!);
            near.RemoveAt(next);
        }
        return chosen;
    }

    private static IEnumerable<Role> People(GameWorld world, Role asker) =>
        world.Roles.People.Where(role => role.Nation == asker.Nation && role.Uid != asker.Uid);

    private static double Distance(int power, int wanted) => Math.Abs(Math.Log((power + 1.0) / (wanted + 1.0)));
}
