/*
 * Shows one building's next level and starts the upgrade. Show passes the type, OnShow keeps it
 * with the building's name, and UpdateMain reads the level and redraws the price, conditions, time
 * and gains. A change of resources or of any building's level runs UpdateMain again. Upgrade
 * relies on the level that UpdateMain read last.
 */
using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>What the next level of a building costs, needs and gives, and the button that starts it.</summary>
[Screen("WorldBuildUpgradeUI")]
public sealed partial class UIWorldBuildUpgrade : XUI
{
    /// <summary>
    /// The resource's name goes into the gap, so wood is looked up as wood_consume.
    /// </summary>
    private const string Prices = "{0}_consume";

    private BUILD_TYPE m_type = BUILD_TYPE.STORE;
    private PropController m_propCtrl = null!;
    private int m_buildLevel;
    private TownController m_townCtrl = null!;
    private string build_name = "";

    public static void Show(int type) => UIMgr.instance.ShowUI("WorldBuildUpgradeUI", JsonTree.Create("type", type));

    [Sample]
    private static void OpenSample() => Show((int)BUILD_TYPE.NATURE_TEMPLE);

    public override void OnStart()
    {
        base.OnStart();
        (m_townCtrl, m_propCtrl) = (GlobalManager.main_actor!.GetTownController()!, GlobalManager.main_actor!.GetPropController()!);
        xButton("upgradeBtn").SetListener(Upgrade);
        // Another building, for which this one has waited, may be ready meanwhile.
        m_propCtrl.SetPropertyChangeEventListener(["wood", "water", "crystal", .. TownBuilding.All.Select(static building => building.LevelPath)], this, UpdateMain);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_type = (BUILD_TYPE)e.ps.GetInt("type", (int)BUILD_TYPE.STORE);
        build_name = TownController.GetBuildName((int)m_type);
        UpdateMain();
    }

    public void UpdateMain()
    {
        // The name is empty before a building has been chosen, when a property change may already
        // call this, and also for a type that no building has.
        if (build_name.Length == 0) return;
        m_buildLevel = m_townCtrl.LevelOf((int)m_type);
        // Null after the last level; the time then reads as 0 and the list of conditions is
        // hidden.
        BuildingRow? next = RowAt(m_buildLevel + 1);
        xLabel("title")!.SetTextKey($"s_{build_name}");
        xLabel("levels")!.Text = $"{WidgetEx.Level(m_buildLevel)}  ▸  {WidgetEx.Level(m_buildLevel + 1)}";
        XResourceNeed.ShowAll(xSubObject("left")!, next, Prices);
        ShowConditions(next);
        Object.GetWidget<XPlace>("right/house")!.picture = build_name;
        xLabel("cd")!.Text = Localization.Get("s_build_upgrade_need_time", XCountdown.FormatTimeString(next?.NeedTime ?? 0));
        ShowGains(RowAt(m_buildLevel), next);
    }

    private BuildingRow? RowAt(int level) => ConfigManager.tables.Row<BuildingRow>(build_name, level);

    private void ShowConditions(BuildingRow? next)
    {
        // The list is flat, with a building type followed by the level it must have: [1, 5, 3, 2]
        // makes the rows (1, 5) and (3, 2). Halving the count drops an odd number at the end.
        List<int> needs = next?.PreBuildCondition ?? [];
        xSubObject("conditions")!.SetActive(needs.Count > 1);
        Object.GetWidget<XList>("list")!.Fill(Enumerable.Range(0, needs.Count / 2).ToList(), (row, i) => ShowCondition(row, needs[2 * i], needs[2 * i + 1]));
    }

    private void ShowCondition(Widget row, int type, int level)
    {
        // A type without a building comes back with an empty name and level 1.
        JsonTree condition = m_townCtrl.GetBuildCondition(type);
        string name = condition.GetString("build_name");
        row.GetWidget<Label>("name")!.SetTextKey($"s_{name}");
        row.GetWidget<SpriteWidget>("icon")!.SetSpriteName(name);
        Label needed = row.GetWidget<Label>("level")!;
        needed.Text = WidgetEx.Level(level);
        // Reaching the level exactly is enough; only a lower one is marked.
        needed.TextColour = condition.GetInt("cur_level") < level ? Palette.Bad : null;
        // A click leads to the building that is needed, so this screen closes before the other
        // opens.
        row.Object.SetListener(() =>
        {
            CloseUI();
            m_townCtrl.GoToUIByBuildType(type);
        });
    }

    private void Upgrade()
    {
        // Without a next row there is nothing to start, so the button does nothing at the last
        // level.
        if (RowAt(m_buildLevel + 1) is not { } next) return;
        // FindShort gives the message for what is lacking, or null when the resources suffice, and
        // only then is the server asked.
        if (XResourceNeed.FindShort(next, Prices) is { } missing)
        {
            UIMgr.instance.ShowMessage(missing);
            return;
        }
        // Runs when the server has replied. The building's screen, the castle and the maps are
        // told to redraw before this one closes; the end time handed over isn't used here.
        m_townCtrl.UpgradeBuild((int)m_type, _ =>
        {
            UIMgr.instance.ShowMessage("s_successful_operation");
            TownController.UpdateBuild((int)m_type);
            UIMgr.instance.OnEvent("PlayerCastleUI", "UpdateMyInfoArea", null);
            TownController.TellMaps();
            CloseUI();
        });
    }
}
