/*
 * Shows the tower on the map at a fixed size, with a plate for the top text if there is one.
 */
namespace Dravo.Client;

[MapPlace(nameof(CASTLE_TYPE.BABEL))]
internal sealed class TowerPlace : MapPlace
{
    public override string Icon(string kind, int row, int level, string face) => "";

    public override void Draw(XMapItem tile, JsonTree place)
    {
        tile.ShowCastle("babel_tower");
        Widget picture = tile.Object.Find("castle")!.GetComponent<Widget>()!;
        (picture.Width, picture.Height) = (200, 198);
        tile.Write($"[FF6600]{Localization.Get("s_babel_name")}[-]");
        if (place.GetString("top") is not { Length: > 0 } top || tile.Object.Find("babel") is not { } plate) return;
        plate.SetActive(true);
        Label label = plate.GetComponentInChildren<Label>()!;
        // One above the plate's own depth, so that the text isn't hidden behind it.
        label.Depth = plate.GetComponent<Widget>()!.Depth + 1;
        // Drops the last character; the check above guarantees that there is one.
        label.Text = top[..^1];
    }
}
