namespace Dravo.Client;

/// <summary>A building of the city that can be entered.</summary>
public sealed class CityBuildingController : XSmartBehaviour
{
    /// <summary>The building's feature, and what it opens.</summary>
    [Layout] public string m_uiName = "";

    [Message]
    public void OnClick()
    {
        if (GlobalManager.instance.currentState?.name != GlobalManager.SN_CITY) return;
        if (GlobalManager.main_actor?.GetComponent<FeatureController>() is { } features && !features.IsFeatureOpen(m_uiName))
        {
            UIMgr.instance.ShowMessage(features.GetFeatureOpenStr(m_uiName));
            return;
        }
        if (m_uiName.Length == 0 || !Roads.CanOpen(ScreenOf(m_uiName))) return;
        GlobalManager.mainCamera?.Object.GetComponent<CameraController>()?.GotoState("CityBuilding", JsonTree.Create("building", Object));
    }

    private static string ScreenOf(string building) => building switch
    {
        "goblin" => "ShopUI",
        "actLottery" => "MajorFestivalsUI",
        "alchemy" => "AlchemyUI",
        "pantheon" => "PantheonUI",
        "Castle" => "CastleUI",
        _ => building,
    };

    public void OpenUI()
    {
        switch (m_uiName)
        {
            case "goblin": UIShop.ShowShop("goblin", ""); break;
            case "actLottery": UIMajorFestivals.Show(); break;
            // The castle controller of the player asks once more whether the feature is open.
            case "Castle": GlobalManager.main_actor?.SendMessage("OpenCastleUI"); break;
            default: UIMgr.instance.ShowUI(ScreenOf(m_uiName), new JsonTree()); break;
        }
    }
}
