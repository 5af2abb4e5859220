using Dravo.Server.Neighbours;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>Who stands where on a board, people and neighbours together. Everything in it is kept in order, so nobody's record is read for it.</summary>
internal sealed class Ranking(GameWorld world, string board, IReadOnlyList<string> nations)
{
    /// <summary>Places on the boards of heroes; clients show far fewer.</summary>
    private const int BestOwners = 100;

    public int Count => ScoresOfAll.CountOf(string.Join(' ', nations), uid => LivesIn(uid, nations)) + nations.Sum(nation => world.Village.In(nation).Board(board).Count);

    /// <summary>The best first. Of two equals the person stands before the neighbour.</summary>
    public IEnumerable<Standing> All => nations.Select(nation => (IEnumerable<Standing>)world.Village.In(nation).Board(board)).Aggregate(People, Merge);

    private IEnumerable<Standing> People => Boards.HeroOf(board) is null
        ? Among(ScoresOfAll, nations)
        : nations.Select(nation => Among(world.Scores[ListOfHero(board, nation)], [nation])).Aggregate(Merge);

    private ScoreList ScoresOfAll => board switch
    {
        Boards.Level => world.Roles.Levels,
        Boards.Power => world.Roles.Powers,
        _ => world.Scores[board],
    };

    /// <summary>A hero has another power now. Only the best owners of each nation are kept.</summary>
    public static void Follow(PlayerWriter player, string hero)
    {
        if (player.Call is not { } call || player.World.Roles.FindPerson(player.Uid) is not { } role) return;
        string list = ListOfHero(Boards.OfHero(player.Text($"hero.{hero}.id")), role.Nation);
        ScoreList best = call.World.Scores[list];
        int power = player.Int($"hero.{hero}.t_cp");
        if (best.Find(role.Uid) is null && best.Count >= BestOwners)
        {
            Score last = best.Range(best.Count - 1, 1)[0];
            if (last.Points >= power) return;
            call.SetScore(list, last.Uid, null);
        }
        call.SetScore(list, role.Uid, power);
    }

    private static string ListOfHero(string board, string nation) => $"{board}:{nation}";

    /// <summary>Whoever has moved away may still be in the list of his old nation.</summary>
    private IEnumerable<Standing> Among(ScoreList scores, IReadOnlyList<string> homes) =>
        scores.All.Where(one => LivesIn(one.Uid, homes)).Select(static one => new Standing(one.Uid, (int)Math.Min(int.MaxValue, one.Points)));

    private bool LivesIn(string uid, IReadOnlyList<string> homes) => world.Roles.FindPerson(uid) is { } role && homes.Contains(role.Nation);

    private static IEnumerable<Standing> Merge(IEnumerable<Standing> first, IEnumerable<Standing> second)
    {
        using IEnumerator<Standing> a = first.GetEnumerator(), b = second.GetEnumerator();
        (bool hasA, bool hasB) = (a.MoveNext(), b.MoveNext());
        while (hasA || hasB)
        {
            if (hasA && (!hasB || a.Current.Score >= b.Current.Score))
            {
                yield return a.Current;
                hasA = a.MoveNext();
            }
            else
            {
                yield return b.Current;
                hasB = b.MoveNext();
            }
        }
    }
}
