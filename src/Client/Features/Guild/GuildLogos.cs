namespace Dravo.Client;

/// <summary>The signs that a guild can choose from.</summary>
internal static class GuildLogos
{
    public static List<string> All => ConfigManager.misc.UnionDefaultSetIcon;

    /// <param name="marked">The one that is chosen already.</param>
    public static void Fill(XList list, string marked, Action<string> choose) => list.Fill(All, (row, logo) =>
    {
        row.GetWidget<SpriteWidget>("union_icon")!.SetSpriteName(logo);
        row.IsSelected = logo == marked;
        row.Object.SetListener(() =>
        {
            foreach (Widget other in list) other.IsSelected = other == row;
            choose(logo);
        });
    });
}
