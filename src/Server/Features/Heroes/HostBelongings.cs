namespace Dravo.Server.Features;

/// <summary>What belongs to the player and shows on his own figure.</summary>
internal static class HostBelongings
{
    /// <summary>After any change of title, mounts or outfits: the figure wears it and gains by it.</summary>
    public static void DressHost(this PlayerWriter player)
    {
        if (player.FindHero(player.Text("master_hero")) is not { } uid) return;
        JsonTree mounts = new JsonTree(), outfits = new JsonTree();
        foreach (string kind in player.Keys("mount.list")) mounts[kind] = player.Text($"mount.list.{kind}.id");
        foreach (string outfit in player.Keys("skin.skins")) outfits[outfit] = player.Int($"skin.skins.{outfit}.stage");
        player.Set($"hero.{uid}.{Belongings.Path}", Trees.Of(("title", player.Text("title.activated")), ("mounts", mounts), ("outfits", outfits)));
        player.Set($"hero.{uid}.ride_skill", player.Tree("ride_skill") ?? new JsonTree());
        JsonTree looks = Looks(player.Text("master_hero"), player.Text("title.activated"), player.Text("ride"), player.Text("skin.current"), player.Tables);
        foreach (string part in looks.Keys) player.Set($"hero.{uid}.{part}", looks[part]!);
        player.RefreshHero(uid);
    }

    /// <summary>What everybody sees of a figure, in battles as well: its clothes, its mount, and the title in place of its byname.</summary>
    public static JsonTree Looks(string host, string title, string ride, string outfit, GameTables tables)
    {
        ObjectRow row = tables.Need<ObjectRow>(host);
        return Trees.Of(
            ("res_path", tables.Row<SkinListRow>(outfit)?.SkinResPath ?? row.ResPath),
            ("ride_path", tables.Row<RideRow>(ride)?.ResPath ?? ""),
            ("name", tables.Row<TitleRow>(title)?.Name ?? row.Name),
            ("show_name", tables.Row<TitleRow>(title) is not null));
    }
}
