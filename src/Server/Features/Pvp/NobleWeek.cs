using Dravo.Server.Neighbours;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>Who has won how many stars in the Noble Arena this week. Neighbours win theirs day by day.</summary>
internal static class NobleWeek
{
    private const int MostStarsOfDay = 15;

    public static string List(string nation, int week) => $"noble:{nation}:{week}";

    /// <summary>The best first; whoever has no star is not in it.</summary>
    public static List<Standing> Of(GameWorld world, string nation, int week)
    {
        double days = week < world.Clock.Week ? 7 : world.Clock.Day % 7 + 0.5;
        int first = world.Tables.Row<FeatureRow>("ArenaUI")?.LimitLevel.FirstOrDefault() ?? 0;
        IEnumerable<Standing> neighbours = world.Village.In(nation).Walkers.Where(one => one.Level >= first)
            .Select(one => new Standing(one.Uid, (int)(days * MostStarsOfDay * one.Luck($"noble {week}"))));
        ScoreList people = world.Scores[List(nation, week)];
        return people.Range(0, people.Count).Where(score => world.Roles.Find(score.Uid)?.Nation == nation).Select(score => new Standing(score.Uid, (int)score.Points)).Concat(neighbours)
            .Where(one => one.Score > 0).OrderByDescending(one => one.Score).ToList();
    }
}
