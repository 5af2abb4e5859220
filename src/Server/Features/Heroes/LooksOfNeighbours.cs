using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>Neighbours ride, dress and call themselves like anybody of their level.</summary>
internal sealed class LooksOfNeighbours : NeighbourTrait
{
    public override void Equip(Neighbour neighbour, JsonTree hero, RoadPlace place)
    {
        if (Tables.Need("object", hero.GetString("id")).GetString("type") != "master") return;
        JsonTree mounts = new JsonTree(), outfits = new JsonTree();
        JsonTree? mount = Mount(neighbour), outfit = Pick(neighbour, "skinList", "SkinUI");
        if (mount is not null) mounts[mount.GetString("type")] = mount.GetString("id");
        if (outfit is not null) outfits[outfit.GetString("id")] = 1;
        hero[Belongings.Path] = Trees.Of(("title", Title(neighbour)), ("mounts", mounts), ("outfits", outfits));
        hero.Merge(HostBelongings.Looks(hero.GetString("id"), Title(neighbour), mount?.GetString("id") ?? "", outfit?.GetString("id") ?? "", Tables));
    }

    public override void Complete(Neighbour neighbour, JsonTree record)
    {
        record["ride"] = Mount(neighbour)?.GetString("id") ?? "";
        record["title"] = Trees.Of(("activated", Title(neighbour)), ("title_list", new JsonTree()));
    }

    private JsonTree? Mount(Neighbour neighbour) =>
        Pick(neighbour, "mount_type", "MountUI") is { } kind ? Tables.Row("ride", kind.GetString("first_id")) : null;

    /// <summary>Only titles that come with the level; the rest would be a lie.</summary>
    private string Title(Neighbour neighbour) => Tables.Rows("title")
        .LastOrDefault(title => title.GetString("counts") == "level" && neighbour.Place["level"] >= title.GetInt("target_value"))?.GetString("id") ?? "";

    /// <summary>One of a table's rows, always the same for the same neighbour; none before the feature opens.</summary>
    private JsonTree? Pick(Neighbour neighbour, string table, string feature)
    {
        if (neighbour.Place["level"] < (Tables.Row("feature", feature)?.GetIntList("limit_level").FirstOrDefault() ?? 0)) return null;
        List<JsonTree> rows = [.. Tables.Rows(table)];
        return rows[neighbour.Dice(table).Below(rows.Count)];
    }
}
