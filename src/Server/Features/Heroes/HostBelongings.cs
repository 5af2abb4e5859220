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
        JsonTree? worn = player.Tables.Row("skinList", player.Text("skin.current"));
        player.Set($"hero.{uid}.res_path", (worn ?? player.Tables.Need("object", player.Text("master_hero"))).GetString(worn is null ? "res_path" : "skin_res_path"));
        player.RefreshHero(uid);
    }
}
