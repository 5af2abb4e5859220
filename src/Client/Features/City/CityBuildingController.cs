namespace Dravo.Client;

/// <summary>A building of the city that can be entered.</summary>
public sealed class CityBuildingController : XSmartBehaviour
{
    /// <summary>The road that leads on from the building, which is also its feature.</summary>
    [Layout] public string m_uiName = "";

    public static CityBuildingController? UnderPointer => GlobalManager.RaycastByScreenPos("3DUI")?.GetComponent<CityBuildingController>();

    [Message]
    public void OnClick()
    {
        if (GlobalManager.instance.currentState?.name != GlobalManager.SN_CITY || m_uiName.Length == 0 || !Roads.CanOpen(m_uiName)) return;
        // Who thinks better of it on the way goes to the other building.
        GlobalManager.mainCamera?.Object.GetComponent<CameraController>()?.GotoState("CityBuilding", restartSame: true, pauseCurrent: true, JsonTree.Create("building", Object));
    }

    public void OpenUI() => Roads.Open(m_uiName);
}
