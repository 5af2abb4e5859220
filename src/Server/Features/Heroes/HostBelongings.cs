namespace Dravo.Server.Features;

/// <summary>What belongs to the player and shows on his own figure.</summary>
internal static class HostBelongings
{
    /// <summary>After any change of title, mounts or outfits: the figure wears it and gains by it.</summary>
    public static void DressHost(this PlayerWriter player)
    {
        if (player.FindHero(player.Text("master_hero")) is not { } uid) return;
        JsonTree mounts = new JsonTree(), outfits = new JsonTree();
        foreach (var kind in player.Keys("mount.list")) mounts[kind] = player.Text($"mount.list.{kind}.id");
        foreach (var outfit in player.Keys("skin.skins")) outfits[outfit] = player.Int($"skin.skins.{outfit}.stage");
        player.Set($"hero.{uid}.{Belongings.Path}", Trees.Of(("title", player.Text("title.activated")), ("mounts", mounts), ("outfits", outfits)));
        player.Set($"hero.{uid}.ride_skill", player.Tree("ride_skill") ?? new JsonTree());
        JsonTree looks = Looks(player.Text("master_hero"), player.Text("title.activated"), player.Text("ride"), player.Text("skin.current"), player.Tables);
        foreach (var part in looks.Keys) player.Set($"hero.{uid}.{part}", looks[part]!);
        player.RefreshHero(uid);
    }

    /// <summary>What everybody sees of a figure, in battles as well: its clothes, its mount, and the title in place of its byname.</summary>
    public static JsonTree Looks(string host, string title, string ride, string outfit, GameTables tables)
    {
        JsonTree row = tables.Need("object", host);
        return Trees.Of(
            ("res_path", tables.Row("skinList", outfit)?.GetString("skin_res_path") ?? row.GetString("res_path")),
            ("ride_path", tables.Row("ride", ride)?.GetString("res_path") ?? ""),
            ("name", tables.Row("title", title)?.GetString("name") ?? row.GetString("name")),
            ("show_name", tables.Row("title", title) is not null));
    }
}
