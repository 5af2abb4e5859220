/*
 * Draws one of two skill trees at a time and lets the player learn from it or reset what is
 * learned. OnShow leads through the base's UpdateUI to UpdateDetail, which draws the points and
 * passes the tab's name to UpdateSkillArea, where ShowSkill fills the cells; a tab change enters
 * at UpdateSkillArea. Learn and Reset hand the town controller callbacks that end in UpdateUI, so
 * levels are read from it anew.
 */
namespace Dravo.Client;

/// <summary>The Wits College: two trees of lessons, for war and for work, and the points to learn them.</summary>
[Screen("WarCollegeUI")]
public sealed class UIWarCollege() : UITownBuilding<CollegeRow>(BUILD_TYPE.COLLEGE)
{
    private const string NeedPoint = "1";
    private const float TipTime = 2.2f;

    private UIToggleEx m_funcTab = null!;
    private string m_curTabName = "war";

    public override void OnStart()
    {
        m_funcTab = xWidget<UIToggleEx>("tab")!;
        base.OnStart();
        m_funcTab.SetListener(() => UpdateSkillArea(m_curTabName = m_funcTab.currentTab!.Name));
        xButton("resetBtn").SetListener(Reset);
    }

    public override void OnShow(XEvent e)
    {
        // Set before the base call, which already draws through UpdateDetail; otherwise that draw
        // would use the tab left from last time.
        m_curTabName = "war";
        base.OnShow(e);
        m_funcTab.SetTab(m_curTabName, true);
    }

    public void UpdateSkillArea(string skillType)
    {
        ShowSkill(xSubObject("prepose_skill")!, m_townCtrl.PreposeSkill(skillType), isLast: false);
        UpdateList(m_townCtrl.GetSkillList(skillType, isRight: false), xWidget<XList>("leftList")!);
        UpdateList(m_townCtrl.GetSkillList(skillType, isRight: true), xWidget<XList>("rightList")!);
    }

    public void UpdateList(List<JsonTree> skills, XList list) =>
        list.Fill(skills, (row, skill) => ShowSkill(row.Object, skill, skill == skills[^1]));

    protected override void UpdateDetail()
    {
        // The total is one less than the college's level: level 5 gives 4, and level 0 gives 0,
        // not -1.
        xLabel("skillPoint")!.Text = WidgetEx.Share(m_townCtrl.collegePoint, Math.Max(0, m_townCtrl.collegeLevel - 1));
        xButton("resetBtn")!.IsInteractable = m_townCtrl.canResetCollegePoint && !m_townCtrl.isCollegeUpgrade;
        UpdateSkillArea(m_curTabName);
    }

    private void ShowSkill(SceneObject place, JsonTree skill, bool isLast)
    {
        // Done before the row is looked up, so it is set even for an id the table lacks, where the
        // rest of the cell stays as it was.
        place.FindSubObjectRecursive("craft")?.SetActive(!isLast);
        if (ConfigManager.tables.Row<CollegeSkillRow>(skill.GetString("id")) is not { } row) return;
        (int level, int most) = (skill.GetInt("level"), row.NeedPoint);
        string before = row.PreId;
        // Open without a predecessor, or once the predecessor has reached level 1; its last level
        // isn't needed.
        bool isOpen = before.Length == 0 || m_townCtrl.GetSkillBySkillID(before).GetInt("level") > 0;
        place.GetWidget<Label>("name")!.SetTextKey(row.Name);
        place.GetWidget<Label>("needPoint")!.Text = NeedPoint;
        place.GetWidget<Label>("Label")!.Text = WidgetEx.Share(level, most);
        // A skill not learned yet shows what level 1 would give.
        place.GetWidget<Label>("value")!.Text = Localization.Get(row.LevelupDesc, TownController.GetSkillValue(row, Math.Max(1, level)));
        XViewBox box = place.GetWidget<XViewBox>("vb")!;
        box.SetTownSkill(row);
        box.SetGray(!isOpen);
        place.FindSubObjectRecursive("add")!.SetActive(isOpen && level != most);
        place.GetWidget<Button>("add")!.SetListener(() => Learn(row));
    }

    private void Learn(CollegeSkillRow row)
    {
        string id = row.Id;
        // Asks for the level at the click, since the cell may have been drawn before it rose.
        if (m_townCtrl.GetSkillBySkillID(id).GetInt("level") >= row.NeedPoint)
        {
            UIMgr.instance.ShowMessage("s_town_skill_max_desc");
            return;
        }
        m_townCtrl.UpdateCollegeSkill(() =>
        {
            // Read inside the callback, so the tip shows the value of the level held by then.
            string gain = TownController.GetSkillValue(row, m_townCtrl.GetSkillBySkillID(id).GetInt("level"));
            UIFlowTip.FlowTip(Vector3.Zero, Localization.Get(row.LevelupDesc, gain), TipTime, "flow_tip", "sound/ui_skill_upgrade");
            UpdateUI();
        }, id);
    }

    private void Reset()
    {
        string question = Localization.Get("is_whether_reset", ConfigManager.misc.ResetCollegeSkillNeedDiamond);
        // Whoever doesn't want to be asked about diamonds still learns for weeks.
        UIMgr.instance.ShowOKCancelMessageBox(question, () => m_townCtrl.ResetCollegeSkill(UpdateUI), null);
    }
}
