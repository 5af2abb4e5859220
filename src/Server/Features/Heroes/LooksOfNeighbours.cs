using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>Neighbours ride, dress and call themselves like anybody of their level.</summary>
internal sealed class LooksOfNeighbours : NeighbourTrait
{
    /// <summary>For each grade.</summary>
    private const int LevelsToATitle = 18;

    public override void Equip(Neighbour neighbour, HeroRecord hero, RoadPlace place)
    {
        if (Tables.Need<ObjectRow>(hero.Id).Type != "master") return;
        JsonTree mounts = new JsonTree(), outfits = new JsonTree();
        JsonTree? mount = Mount(neighbour), outfit = Pick(neighbour, "skinList", "SkinUI");
        if (mount is not null) mounts[mount.GetString("type")] = mount.GetString("id");
        if (outfit is not null) outfits[outfit.GetString("id")] = 1;
        hero.Tree[Belongings.Path] = Trees.Of(("title", Title(neighbour)), ("mounts", mounts), ("outfits", outfits));
        hero.Tree.Merge(HostBelongings.Looks(hero.Id, Title(neighbour), mount?.GetString("id") ?? "", outfit?.GetString("id") ?? "", Tables));
    }

    public override void Complete(Neighbour neighbour, JsonTree record)
    {
        record["ride"] = Mount(neighbour)?.Id ?? "";
        record["title"] = Trees.Of(("activated", Title(neighbour)), ("title_list", new JsonTree()));
    }

    private RideRow? Mount(Neighbour neighbour) =>
        Pick(neighbour, "mount_type", "MountUI") is { } kind ? Tables.Row<RideRow>(kind.GetString("first_id")) : null;

    /// <summary>What somebody of his level may well have earned; some have no use for titles.</summary>
    private string Title(Neighbour neighbour)
    {
        double level = neighbour.Place["level"];
        List<TitleRow> earned = [.. Tables.Rows<TitleRow>().Where(title => title.Quality * LevelsToATitle <= level
            && (title.Counts != "level" || title.TargetValue <= level))];
        int chosen = neighbour.Dice("title").Below(earned.Count + 2);
        return chosen < earned.Count ? earned[chosen].Id : "";
    }

    /// <summary>One of a table's rows, always the same for the same neighbour; none before the feature opens.</summary>
    private JsonTree? Pick(Neighbour neighbour, string table, string feature)
    {
        if (neighbour.Place["level"] < (Tables.Row<FeatureRow>(feature)?.LimitLevel.FirstOrDefault() ?? 0)) return null;
        List<JsonTree> rows = [.. Tables.Rows(table)];
        return rows[neighbour.Dice(table).Below(rows.Count)];
    }
}
