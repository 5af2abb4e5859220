using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>The picture of the land with what is known of it: the player's castle, the tower, the guest of the day and all that was found.</summary>
public sealed partial class UIWorldMap
{
    private const int Sway = 34;

    private void ShowLand()
    {
        MainActorController player = GlobalManager.main_actor!.GetMainActorController()!;
        List<JsonTree> places =
        [
            JsonTree.Create("uid", player.uid, "castle_type", (int)CASTLE_TYPE.PLAYER, "lvl", player.level, "name", m_psCtrl.GetString("name"), "protect_time", m_psCtrl.GetString("town.protect_time")),
            JsonTree.Create("uid", "babel", "castle_type", (int)CASTLE_TYPE.BABEL, "top", ""),
            .. m_castleCtrl.SearchList,
        ];
        xWidget<XList>("places")!.Fill(places, (tile, place) =>
        {
            tile.Object.GetComponent<XMapItem>()!.UpdateUI(place);
            // Nobody builds in rows out here.
            int lot = (int)(Hash(place.GetString("uid")) % 1000);
            tile.Shift = new Vector2(lot % 2 * Sway - Sway / 2, lot / 2 % 2 * Sway - Sway / 2);
            StdCallbackFunc? own = (CASTLE_TYPE)place.GetInt("castle_type") switch
            {
                CASTLE_TYPE.BABEL => static () => Enter("babel", "BabelUI"),
                CASTLE_TYPE.PLAYER when place.GetString("uid") == player.uid => static () => Roads.Open("Castle"),
                _ => null,
            };
            if (own is not null) tile.Object.Find("castle")!.SetListener(own);
        });
    }

    private static uint Hash(string text) => text.Aggregate(17u, static (sum, letter) => sum * 31 + letter);
}
