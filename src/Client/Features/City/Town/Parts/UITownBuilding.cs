namespace Dravo.Client;

/// <summary>The screen of one of the castle's buildings. Its template includes "building_panel" as "info"; the rest shows what the building does.</summary>
/// <typeparam name="TLevel">The rows of the building's table.</typeparam>
public abstract class UITownBuilding<TLevel>(BUILD_TYPE building) : XUI where TLevel : BuildingRow, new()
{
    private XBuildingPanel m_panel = null!;

    protected TownController m_townCtrl { get; private set; } = null!;

    protected PropController m_propCtrl { get; private set; } = null!;

    /// <summary>The row of the building's present level; empty where nothing stands yet.</summary>
    protected TLevel Row => ConfigManager.tables.Row<TLevel>(m_townCtrl.LevelOf((int)building)) ?? new();

    public override void OnStart()
    {
        base.OnStart();
        SceneObject actor = GlobalManager.main_actor!;
        (m_townCtrl, m_propCtrl) = (actor.GetTownController()!, actor.GetPropController()!);
        m_panel = xWidget<XBuildingPanel>("info")!;
        m_panel.Bind(building, UpdateUI);
        m_propCtrl.SetPropertyChangeEventListener($"{TownBuilding.Find((int)building)!.Path}.level", this, _ => UpdateUI());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        m_panel.UpdateUI();
        m_townCtrl.LookAt((int)building);
        UpdateDetail();
    }

    /// <summary>Draws what the building does at its level.</summary>
    protected abstract void UpdateDetail();
}
