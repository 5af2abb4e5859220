using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>The name over a building of the city; it follows the building as the camera turns, and leads to it.</summary>
public sealed class BuildingPlate : XUIBehaviour
{
    /// <summary>Room for the buttons at both edges of the screen.</summary>
    private const float Edge = 96;

    private SceneObject? m_place;

    /// <summary>One plate over each building that has a place for it.</summary>
    public static void ShowAll(SceneObject parent)
    {
        foreach (SceneObject old in parent.Children.ToArray()) XStyleMgr.DestroyWidget(old);
        SceneObject? city = GlobalManager.FindObject("/zhucheng_logic");
        foreach (CityBuildingController building in city?.GetComponentsInChildren<CityBuildingController>() ?? [])
            if (building.Object.Find("name_pos") is { } place) XStyleMgr.AddWidget<BuildingPlate>(parent, "building_plate")?.Show(building, place);
    }

    public override void OnLateRenderFrameUpdate() => Follow();

    private void Show(CityBuildingController building, SceneObject place)
    {
        m_place = place;
        string own = "s_building_" + building.m_uiName;
        xLabel("name")!.SetTextKey(LocalizationMgr.Exists(own) ? own : ConfigManager.GetConfig("feature", building.m_uiName)?.GetString("name"));
        xSubObject("lock")!.SetActive(GlobalManager.main_actor?.GetComponent<FeatureController>()?.IsFeatureOpen(building.m_uiName) == false);
        Object.SetListener(building.OnClick);
        Follow();
    }

    private void Follow()
    {
        if (!m_place.IsAlive()) return;
        Object.Position = UIMgr.WorldPosToUIWorldPos(m_place.Position);
        float limit = (Object.Parent!.GetComponent<Widget>()!.Width - Object.GetComponent<Widget>()!.Width) / 2f - Edge;
        Vector3 at = Object.LocalPosition;
        Object.LocalPosition = at with { X = Math.Clamp(at.X, -limit, Math.Max(-limit, limit)) };
    }
}
