using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>
/// The ways from the hub. A road that is still closed says from which level it opens, one that is being built says so: no
/// button stays silent.
/// </summary>
public static class Roads
{
    /// <param name="feature">What has to be open for the player; empty when nothing has.</param>
    public static void Open(string screen, JsonTree? ps = null, string feature = "")
    {
        if (IsClosed(feature)) UIMgr.instance.ShowMessage(GlobalManager.main_actor!.GetComponent<FeatureController>()!.GetFeatureOpenStr(feature));
        else if (CanOpen(screen)) UIMgr.instance.ShowUI(screen, ps ?? new JsonTree());
    }

    public static bool IsClosed(string feature) =>
        feature.Length > 0 && GlobalManager.main_actor?.GetComponent<FeatureController>()?.IsFeatureOpen(feature) == false;

    /// <summary>Tells the player when there is no such screen yet.</summary>
    public static bool CanOpen(string screen)
    {
        bool exists = UiTemplates.Has(screen);
        if (!exists) UIMgr.instance.ShowMessage("s_feature_no_open");
        return exists;
    }
}
