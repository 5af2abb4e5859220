/*
 * Shows the item that protection costs, how many the player holds and how long it lasts, and asks
 * the server for it. UpdateUI draws on each show and again when the items change; once the server
 * agrees, Buy leads to the player's castle on the map.
 */
using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>Opens an umbrella over the castle, so that nobody attacks it for a while.</summary>
[Screen("UmbrellaUI")]
public sealed class UIUmbrella : XUI
{
    public UIUmbrella() => isNeedGoBack = true;

    public override void OnStart()
    {
        base.OnStart();
        xButton("umbrellaBtn").SetListener(Buy);
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["items"], this, UpdateUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    private void UpdateUI()
    {
        string item = ConfigManager.misc.CastleProtectItemId;
        int held = GlobalManager.main_actor!.GetItemController()!.GetItemCount(item);
        xWidget<XViewBox>("vb")!.SetItem(item, 1);
        Label need = xLabel("needCount")!;
        need.Text = $"{held}/1";
        need.TextColour = held < 1 ? Palette.Bad : null;
        // An item without a row counts as 0 minutes. The text gets minutes and whole hours, so 90
        // gives 90 and 1.
        int minutes = ConfigManager.tables.Row<ItemRow>(item)?.Mins ?? 0;
        xLabel("desc")!.Text = Localization.Get("s_use_umbrellas_item", minutes, minutes / 60);
    }

    /// <summary>
    /// The count isn't checked before asking. On failure a lack of the item is named first, and
    /// otherwise the server's error is shown.
    /// </summary>
    private void Buy() => Server.Ask("castle/buyProtect", new JsonTree(), () =>
    {
        CastleController castle = GlobalManager.main_actor!.GetCastleController()!;
        UIWorldMap.ShowAndGoto(castle.myPosx, castle.myPosy);
        UIMgr.instance.OnEvent("PlayerCastleUI", "SyncData", null);
        CloseUI();
    }, failed: static error => UIMgr.instance.ShowMessage(Goods.LackOf(ConfigManager.misc.CastleProtectItemId, 1) ?? error));
}
