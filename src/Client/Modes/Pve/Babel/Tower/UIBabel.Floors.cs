/*
 * Draws the ten floors of the chosen area and keeps one of them selected. ShowFloors runs once the
 * request for the masters has been answered or has failed: it fills the list, scrolls to
 * m_target_index and selects that floor. SelectFloor stores the slot, moves the light and lets
 * UpdateInfo redraw the details. ShowFloor and ShowMaster build one row each from m_pass_level and
 * the reply kept in m_ret.
 */
using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>The ten floors of an area, the highest on top, each with whoever climbed it fastest.</summary>
public sealed partial class UIBabel
{
    private const string MasterColour = "[FF6600]";
    private const string OwnColour = "[00FF00]";

    private void ShowFloors()
    {
        XList list = FillFloors();
        // Rows run from slot 10 down to 1, so slot s sits at index 10 - s: slot 10 is row 0, slot
        // 7 is row 3.
        ScrollView.At(xSubObject("panel2"))?.SetSceneObjectOnView(list[FloorsOfArea - m_target_index].Object, true);
        SelectFloor(m_target_index);
    }

    private XList FillFloors()
    {
        XList list = xWidget<XList>("list2")!;
        list.Fill(Enumerable.Range(1, FloorsOfArea).Reverse(), ShowFloor);
        return list;
    }

    private void ShowFloor(Widget row, int slot)
    {
        // Slots count from 1 within the area and floors through the whole tower: area 2, slot 7 is
        // floor 27.
        int floor = m_target_big_area * FloorsOfArea + slot;
        row.Object.Name = BabelController.Key(slot);
        row.Object.SetListener(() => SelectFloor(slot));
        Label title = row.GetWidget<Label>("title")!;
        title.Text = Localization.Get("s_babel_floor", floor);
        // Only floors beyond the next one fade: with 14 passed, 15 is still bright and 16 is
        // dimmed.
        title.Alpha = m_pass_level + 1 < floor ? 0.75f : 1;
        row.Object.FindSubObjectRecursive("passed")!.SetActive(m_pass_level >= floor);
        SceneObject top = row.Object.FindSubObjectRecursive("top")!;
        top.SetActive(slot == FloorsOfArea);
        top.SetListener(() =>
        {
            if (m_babelCtrl.IsCanTakeBigReward(floor)) ShowBigReward(floor);
            else UIBabelBigBoxReward.Show(floor);
        });
        ShowMaster(row, slot, m_ret.GetSubJsonTree("list." + BabelController.Key(floor)));
    }

    private void ShowMaster(Widget row, int slot, JsonTree? master)
    {
        SceneObject head = row.Object.FindSubObjectRecursive("head")!;
        head.SetActive(master is not null);
        Label name = row.GetWidget<Label>("master")!;
        if (master is null)
        {
            name.Text = MasterColour + Localization.Get("s_nation_has_not_king");
            return;
        }
        string uid = master.GetString("uid");
        string colour = uid == m_propCtrl.GetString("uid") ? OwnColour : MasterColour;
        name.Text = $"{colour}{MarkedText.Escape(master.GetString("name"))}[-]  {TimeOf(master.GetFloat("use_time"))}";
        head.GetComponentInChildren<XSpriteTexture>()!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(master.GetString("head_id", "1")));
        head.SetListener(() =>
        {
            SelectFloor(slot);
            UIModeFormationView.Show(row.Object, uid, BabelController.Mode);
        });
    }

    private void SelectFloor(int slot)
    {
        // Has to be set before UpdateInfo, which derives the floor from it through m_target_level.
        m_target_index = slot;
        foreach (Widget row in xWidget<XList>("list2")!) row.Object.Find("light")!.SetActive(row.Object.Name == BabelController.Key(slot));
        UpdateInfo();
    }

    /// <summary>Whole seconds, or that there is no time yet.</summary>
    private static string TimeOf(float seconds) => seconds == 0 ? Localization.Get("s_no_desc") : Localization.Get("s_seconds_n", (int)MathF.Round(seconds));
}
