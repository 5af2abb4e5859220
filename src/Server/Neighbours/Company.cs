using Dravo.Server.Storage;

namespace Dravo.Server.Neighbours;

/// <summary>Finds other players for somebody: people and neighbours alike, never himself.</summary>
internal static class Company
{
    // People who are looked at above and below somebody, so that a search takes no longer on a crowded server.
    private const int MostPeople = 50;
    private const int LevelsApart = 10;

    /// <summary>New opponents are drawn from so many who come nearest.</summary>
    private const int Nearest = 8;

    /// <summary>For each wanted power somebody whose best team comes near it; nobody twice. Fewer when the nation has no more.</summary>
    public static List<Role> WithPower(GameWorld world, Role asker, IEnumerable<int> wanted, Func<Role, bool>? may = null)
    {
        List<Role> near = Near(world, asker);
        List<Role> found = [];
        // Whether somebody may be met can take long to find out, so only the nearest ones are asked.
        foreach (int power in wanted)
            if (near.OrderBy(role => Distance(role.TeamPower, power)).Where(role => !found.Contains(role) && may?.Invoke(role) != false).FirstOrDefault() is { } nearest) found.Add(nearest);
        return found;
    }

    /// <summary>The same with others each time: whoever was <paramref name="shown"/> last comes again only where there is nobody else.</summary>
    /// <param name="powerOf">What is compared; the best team's power where nothing else is said.</param>
    public static List<Role> NewWithPower(
        GameWorld world, Role asker, IEnumerable<int> wanted, ICollection<string> shown, Func<Role, bool> may, Func<Role, int>? powerOf = null)
    {
        powerOf ??= static role => role.TeamPower;
        List<Role> near = Near(world, asker);
        List<Role> found = [];
        foreach (int power in wanted)
        {
            List<Role> others = near.Where(role => !found.Contains(role)).OrderBy(role => shown.Contains(role.Uid)).ThenBy(role => Distance(powerOf(role), power)).Where(may).Take(Nearest).ToList();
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
        ScoreList people = world.Roles.Levels;
        (int first, int last) = (people.CountAbove(asker.Level + LevelsApart), people.CountAbove(asker.Level - LevelsApart - 1));
        List<Neighbour> neighbours = world.Village.In(asker.Nation).Walkers.Where(neighbour => Math.Abs(neighbour.Level - asker.Level) <= LevelsApart).ToList();
        // Only who is drawn is looked at, since there may be thousands.
        return world.Dice.Order(last - first + neighbours.Count)
            .Select(next => next < last - first ? people.Range(first + next, 1)[0].Uid : neighbours[next - (last - first)].Uid)
            .Where(uid => uid != asker.Uid && mayUid(uid)).Select(uid => world.Roles.Find(uid)!).Where(role => role.Nation == asker.Nation).Take(count).ToList();
    }

    private static double Distance(int power, int wanted) => Math.Abs(Math.Log((power + 1.0) / (wanted + 1.0)));
}
