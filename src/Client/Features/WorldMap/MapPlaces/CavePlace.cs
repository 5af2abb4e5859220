/*
 * Shows a monster cave on the map, named in the colour of its quality, and picks its list picture
 * by what it yields.
 */
namespace Dravo.Client;

[MapPlace(nameof(CASTLE_TYPE.CAVE_MONSTER))]
internal sealed class CavePlace : MapPlace
{
    public override string Icon(string kind, int row, int level, string face) => kind switch
    {
        "exp" or "money" or "spirit" => $"icon_cave_{kind}",
        "elite" => "chengbao_icon_monster",
        _ => "",
    };

    public override void Open(string uid) => UIMonsterCastle.Show(uid);

    public override void Draw(XMapItem tile, JsonTree place)
    {
        tile.ShowCastle("chengbao_monster");
        tile.Object.FindSubObjectRecursive("texture")?.SetActive(false);
        // A state without hp_percent counts as full, so one at 0.5 and one without give 0.75. A
        // mean of zero goes on as null, and without states no health is set.
        if (XMapItem.States(place) is { Count: > 0 } states && states.Average(static state => state.GetFloat("hp_percent", 1)) is var mean) tile.ShowHealth(mean > 0 ? mean : null);
        string colour = XColorTable.ItemQualityToColor(place.GetInt("quality", 1)).ToString()[3..].ToUpperInvariant();
        tile.Write($"[{colour}]{WidgetEx.LevelOf(place.GetInt("lvl"))} {Localization.Get(place.GetString("name"))}[-]");
    }
}
