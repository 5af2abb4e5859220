/*
 * Shows a resource field on the map and in lists; both take a money field's picture from Coins,
 * which goes by level, and other pictures from the kind's name.
 */
namespace Dravo.Client;

[MapPlace(nameof(CASTLE_TYPE.RESOURCE))]
internal sealed class FieldPlace : MapPlace
{
    public override string Icon(string kind, int row, int level, string face) => kind == "money" ? Coins(level) : $"chengbao_icon_{kind}";

    public override void Open(string uid) => UIResourceCastle.Show(uid);

    public override void Draw(XMapItem tile, JsonTree place)
    {
        string kind = place.GetString("resource_type");
        tile.ShowCastle(kind == "money" ? Coins(place.GetInt("lvl")) : $"chengbao_{kind}");
        tile.Write($"[EBEB07]{WidgetEx.LevelOf(place.GetInt("lvl"))} {Localization.Get(place.GetString("name"))}[-]", hasPlate: false);
        // An empty owner_name means that nobody holds the field, so the owner's plate isn't asked
        // for.
        if (place.GetString("owner_name") is { Length: > 0 } owner) tile.Show("state")?.GetComponentInChildren<Label>()!.Text = owner;
    }

    private static string Coins(int level) => $"chengbao_money_{CastleController.GetMoneyResourceIcon(level)}";
}
