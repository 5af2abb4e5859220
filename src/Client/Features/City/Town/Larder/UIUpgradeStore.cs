/*
 * Shows how much of each resource the player has against the capacity at the store's present
 * level.
 */
namespace Dravo.Client;

/// <summary>The Larder, which holds what the garden yields.</summary>
[Screen("UpgradeStoreUI")]
public sealed class UIUpgradeStore() : UITownBuilding<StoreRow>(BUILD_TYPE.STORE)
{
    public static void ShowUpgradeStoreUI() => UIMgr.instance.ShowUI("UpgradeStoreUI", new JsonTree());

    public override void OnStart()
    {
        base.OnStart();
        // Calls UpdateDetail alone, since a resource that changes leaves the shared panel's level
        // and upgrade as they are.
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["wood", "water", "crystal"], this, UpdateDetail);
    }

    protected override void UpdateDetail()
    {
        foreach (string resource in (ReadOnlySpan<string>)["wood", "water", "crystal"])
        {
            (int have, int room) = (m_propCtrl.GetInt(resource), Row.Tree.GetInt($"{resource}_capacity"));
            xLabel($"{resource}_capacity")!.SetInt(room);
            // A capacity of 0 gives an empty bar instead of a division by zero, and 120 of 100
            // still gives 1.
            xWidget<Slider>($"have_{resource}")!.Value = room > 0 ? Math.Min(1, have / (float)room) : 0;
            xLabel($"count_{resource}")!.SetInt(have);
        }
    }
}
