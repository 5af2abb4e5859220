/*
 * Answers one request for rank lists, either of the player's nation or of all nations. Send turns
 * the client's name for a list into a board and cuts one page out of the order that Ranking
 * merges. Lists of heroes branch off to BestHeroes, which has no pages and also reads the owners'
 * records to show the hero himself. Prepare feeds those lists by reporting the player's heroes to
 * Ranking.
 */
using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>The rank lists of a nation and of all nations, page by page, and the best owners of a hero.</summary>
internal sealed class Ranks : Module
{
    private const string OfHero = "s_hero_cp";
    private const int HeroRows = 20;

    // What clients call a list, and the board it shows.
    private static readonly Dictionary<string, string> s_boards = new()
    {
        ["level"] = Boards.Level,
        ["cp"] = Boards.Power,
        ["wz_cp"] = Boards.Power,
        ["wz_stars"] = Campaign.StarBoard,
    };

    // Nobody is ranked while his role is made.
    public override void Prepare(PlayerWriter player)
    {
        // Follow ignores a player whose role can't be found yet, so the heroes are all reported
        // again here.
        foreach (string hero in player.Keys("hero")) Ranking.Follow(player, hero);
    }

    [Endpoint("rank/getRankList")]
    private void Send(PlayerCall call)
    {
        string category = call.Body.GetString("category");
        Refusal.Unless(category is "nation" or "world", "s_error_input");
        IReadOnlyList<string> nations = category == "nation" ? [call.Role.Nation] : World.Nations.Ids;
        string type = call.Body.GetString("rank_type");
        if (type == OfHero)
        {
            call.Reply["rank"] = BestHeroes(nations, call.Body.GetString("sub_type"));
            return;
        }
        Refusal.Unless(s_boards.TryGetValue(type, out string? board), "s_error_input");
        Ranking ranking = new Ranking(World, board!, nations);
        int count = ranking.Count;
        // At least one row, because the number of pages is found by dividing by it.
        int rows = Math.Max(1, call.Tables.Misc.RankPaging);
        // The division rounds up: 41 entries at 20 rows make (41 + 19) / 20 = 3 pages. Asking for
        // page 9 then gives page 3, and an empty board still has page 1.
        int page = Math.Clamp(call.Body.GetInt("page", 1), 1, Math.Max(1, (count + rows - 1) / rows));
        call.Reply["count"] = count;
        call.Reply["rank"] = ranking.All.Skip((page - 1) * rows).Take(rows).Select(object? (one) => Row(one, board!)).ToList();
    }

    private JsonTree Row(Standing one, string board)
    {
        Role role = World.Roles.Find(one.Uid)!;
        JsonTree row = Trees.Of(("uid", role.Uid), ("name", role.Name), ("head_id", role.HeadId), ("level", role.Level), ("cp", role.Power),
            ("title_id", role.Title), ("hero_count", role.Heroes));
        if (board == Campaign.StarBoard) row["stars"] = one.Score;
        return row;
    }

    private List<object?> BestHeroes(IReadOnlyList<string> nations, string id)
    {
        // Checked first, because the id becomes part of the name of the board.
        Refusal.Unless(World.Tables.Row<ObjectRow>(id)?.Type is "hero" or "master", "s_error_input");
        List<object?> rows = [];
        // Made into a list because it is gone through twice, first to bring the records and then
        // to build the rows.
        List<Standing> best = [.. new Ranking(World, Boards.OfHero(id), nations).All.Take(HeroRows)];
        World.Records.Bring(best.Select(static one => one.Uid));
        foreach (Standing one in best)
        {
            Role role = World.Roles.Find(one.Uid)!;
            JsonTree record = World.Records.Get(one.Uid).Tree;
            // He may be out of sight until his owner comes again.
            if (record.GetSubJsonTreeList("hero").Find(hero => hero.As<HeroRecord>().Id == id)?.As<HeroRecord>() is not { } hero) continue;
            rows.Add(Trees.Of(("hero", PlayerCard.Fighter(record, hero)), ("cp", one.Score), ("ride", record.GetString("ride")),
                ("uid", role.Uid), ("name", role.Name), ("nation_id", role.Nation)));
        }
        return rows;
    }
}
