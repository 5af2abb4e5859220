using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>Who stands where on a board, people and neighbours together.</summary>
internal static class Ranking
{
    /// <summary>The best first. Of two equals the person stands before the neighbour.</summary>
    public static List<Standing> Of(GameWorld world, string board, IEnumerable<string> nations)
    {
        List<Standing> all = [];
        foreach (var nation in nations)
        {
            all.AddRange(world.Roles.People.Where(role => role.Nation == nation)
                .Select(role => new Standing(role.Uid, ScoreOf(world, role, board))).Where(one => one.Score > 0));
            all.AddRange(world.Village.In(nation).Board(board));
        }
        return all.OrderByDescending(one => one.Score).ThenBy(one => world.Village.TryRead(one.Uid, out _, out _)).ToList();
    }

    private static int ScoreOf(GameWorld world, Role role, string board) => board switch
    {
        Boards.Level => role.Level,
        Boards.Power => role.Power,
        Boards.TeamPower => PlayerCard.TeamPower(world.Records.Get(role.Uid).Tree, "arena"),
        Campaign.StarBoard => Campaign.Stars(world.Records.Get(role.Uid).Tree),
        _ when Boards.HeroOf(board) is { } id => world.Records.Get(role.Uid).Tree.GetSubJsonTreeList("hero")
            .Find(hero => hero.GetString("id") == id)?.GetInt("t_cp") ?? 0,
        _ => (int)Math.Min(int.MaxValue, world.Scores[board].Find(role.Uid)?.Points ?? 0),
    };
}
