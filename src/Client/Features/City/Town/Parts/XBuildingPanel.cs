/*
 * Draws a building's level and either its running upgrade, the button for the next one or the sign
 * of the top level. UITownBuilding calls Bind once in OnStart and then UpdateUI at each draw; Bind
 * has to come first, as it sets the controller and the redraw action. When an upgrade ends,
 * Celebrate calls that action, which draws the screen and, through it, this panel.
 */
namespace Dravo.Client;

/// <summary>
/// The side of a building's screen that all buildings share: picture, level, the upgrade that runs or the button to start
/// one. The screen beside it says what the building does.
/// </summary>
public sealed class XBuildingPanel : XPart
{
    private TownBuilding m_building = TownBuilding.Store;
    private TownController m_town = null!;
    private Action m_redraw = null!;

    /// <param name="redraw">Draws the whole screen, this panel included.</param>
    public void Bind(BUILD_TYPE building, Action redraw)
    {
        m_building = TownBuilding.Find((int)building)!;
        m_town = GlobalManager.main_actor!.GetTownController()!;
        m_redraw = redraw;
        Part<XPlace>("house").picture = m_building.Name;
        Part<Label>("about").SetTextKey($"s_{m_building.Name}_tip_desc");
        Part<Button>("detailBtn").SetListener(() => UIWorldBuildingDetail.Show(m_building.Type));
        Part<Button>("upgradeBtn").SetListener(Upgrade);
        // The first action opens the screen to speed the upgrade up, the second asks the
        // controller to finish it for free.
        Part<XTownJob>("accelerateArea").SetButtons(() => UIAccelerateMore.ShowUpgradeBuild(m_building.Type), () => m_town.FinishFree(m_building.Type, Celebrate));
    }

    public void UpdateUI()
    {
        int level = m_town.LevelOf(m_building.Type);
        Slider progress = Part<Slider>("level_progress");
        (progress.Value, progress.Text) = (level / (float)Highest, WidgetEx.Share(level, Highest));
        bool isGrowing = m_town.GetBuildInUpgradeCD(m_building.Type);
        // Just one of the three areas is active. With a highest level of 10, level 4 shows the
        // button, level 10 the top sign, and a running upgrade hides both.
        xSubObject("accelerateArea")!.SetActive(isGrowing);
        xSubObject("upgradeBtn")!.SetActive(!isGrowing && level < Highest);
        xSubObject("top")!.SetActive(!isGrowing && level >= Highest);
        xSubObject("upgradeBtn")!.ShowGuidePoint(m_town.CheckAllHandele().GetBool(m_building.Name));
        if (isGrowing)
        {
            Part<XTownJob>("accelerateArea").Run(m_town.GetBuildUpgradeStartCD(m_building.Type), m_town.GetBuildUpgradeEndCD(m_building.Type),
                TownController.CalUpgradeNeedDiamonds, () => m_town.BuildUpgradeFinish(m_building.Type, Celebrate));
        }
    }

    private static int Highest => ConfigManager.misc.WorldBuildMaxLevel;

    private void Upgrade()
    {
        // Asks again at the press, as the level may have risen since the button was drawn.
        if (m_town.LevelOf(m_building.Type) < Highest) UIWorldBuildUpgrade.Show(m_building.Type);
        else UIMgr.instance.ShowMessage("s_world_build_max");
    }

    private void Celebrate()
    {
        // The controller may call back when the screen is closed already; the next OnShow draws it
        // anew.
        if (!Object.ActiveInHierarchy) return;
        UIMgr.instance.OnEvent("PlayerCastleUI", "UpdateMyInfoArea", null);
        // The message waits until the upgrade is really over, but the redraw comes either way and
        // starts the countdown again if it still runs.
        if (!m_town.GetBuildInUpgradeCD(m_building.Type)) UIMgr.instance.ShowMessage("s_castle_upgrade_success");
        m_redraw();
    }
}
