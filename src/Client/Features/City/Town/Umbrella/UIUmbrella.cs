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
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        string item = ConfigManager.misc.CastleProtectItemId;
        int held = GlobalManager.main_actor!.GetItemController()!.GetItemCount(item);
        xWidget<XViewBox>("vb")!.SetItem(item, 1);
        Label need = xLabel("needCount")!;
        need.Text = $"{held}/1";
        need.TextColour = held < 1 ? Palette.Bad : null;
        xLabel("desc")!.Text = Localization.Get("s_use_umbrellas_item", ConfigManager.tables.Row<ItemRow>(item)?.Mins ?? 0);
    }

    private void Buy() => Server.Ask("castle/buyProtect", new JsonTree(), () =>
    {
        // Whoever comes from the map sees the umbrella open over his castle.
        if (UIMgr.instance.FindUI("WorldMapUI") is { ActiveInHierarchy: true }) Roads.Open("WorldMapUI");
        UIMgr.instance.OnEvent("PlayerCastleUI", "SyncData", null);
        CloseUI();
    });
}
