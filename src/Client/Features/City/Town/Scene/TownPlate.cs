namespace Dravo.Client;

/// <summary>Over a building of the castle: how far the builders are, or a call to come and see what they have done.</summary>
public sealed class TownPlate : XUIBehaviour
{
    private TownController m_town = null!;
    private int m_type;
    private DateTime m_shownEnd;

    public static void ShowAll(SceneObject parent, SceneObject city)
    {
        if (GlobalManager.main_actor?.GetTownController() is not { } town) return;
        foreach (TownBuildingView building in city.GetComponentsInChildren<TownBuildingView>())
            if (building.Object.Find("bar_pos") is { } place) XStyleMgr.AddWidget<TownPlate>(parent, "town_plate")?.Show(town, building.m_type, place);
    }

    public override void SmartUpdate()
    {
        bool isGrowing = m_town.GetBuildInUpgradeCD(m_type);
        bool isReady = !isGrowing && m_town.HasNews(m_type) && !Roads.IsClosed(TownBuilding.Feature);
        xSubObject("job")!.SetActive(isGrowing);
        xSubObject("ready")!.SetActive(isReady);
        // An empty one lies over houses that lead elsewhere.
        Object.GetComponent<TouchArea>()!.Enabled = isGrowing || isReady;
        if (isGrowing) ShowJob();
    }

    private void Show(TownController town, int type, SceneObject place)
    {
        (m_town, m_type) = (town, type);
        BuildingPlate plate = Object.GetComponent<BuildingPlate>()!;
        plate.StandAt(place);
        plate.LeadTo(() =>
        {
            if (Roads.CanOpen(TownBuilding.Feature)) m_town.GoToUIByBuildType(m_type);
        });
        StartSmartUpdate();
        SmartUpdate();
    }

    private void ShowJob()
    {
        DateTime end = m_town.GetBuildUpgradeEndCD(m_type);
        if (end == m_shownEnd) return;
        m_shownEnd = end;
        xLabel("building")!.SetTextKey($"s_{TownController.GetBuildName(m_type)}");
        // One that should be over is checked a second later, until the server has finished it.
        int left = Math.Max(1, XDateEx.SecondsTo(end));
        Object.GetWidget<XCountDownSlideBar>("progress")!.StartCountDown(left, (int)(end - m_town.GetBuildUpgradeStartCD(m_type)).TotalSeconds, false);
        Object.GetWidget<XCountdown>("countdown")!.StartCountdown(left, () => m_town.BuildUpgradeFinish(m_type, () => m_shownEnd = default));
    }
}
