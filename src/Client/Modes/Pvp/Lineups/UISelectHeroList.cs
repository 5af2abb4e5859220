/*
 * Lays out three groups, each with a row for the enemy ("e") and one for the player ("s").
 * ShowHeroListUI packs teams and callbacks into one tree; OnShow copies the teams into fields,
 * hooks up the buttons and draws. Later changes arrive through SetMessageAndUpdata, which replaces
 * the fields and redraws but leaves the buttons with the callbacks from the opening. The fields
 * are the only source for drawing, so SetMessage must come before UpdateUI.
 */
using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>
/// Up to three of the player's teams beside those of the enemy, before a battle of several teams. It only shows: whoever opens it
/// edits the teams, and sends them back here when they are saved.
/// </summary>
[Screen("BabelSelectHeroListUI")]
public sealed class UISelectHeroList : XUI
{
    private const int Groups = 3;
    private const string ScreenName = "BabelSelectHeroListUI";

    /// <summary>
    /// The position is the group's number: entry 0 belongs to the button of Group_0, and so on.
    /// There must be as many entries as Groups, because OnShow indexes them in its loop.
    /// </summary>
    private static readonly string[] s_adjust = ["adjust_cb", "adjust1_cb", "adjust2_cb"];

    private int m_show_listCount = 1;
    private JsonTree m_a_formation = JsonTree.Empty;
    private JsonTree m_b_formation = JsonTree.Empty;
    private bool m_showCombatPower;
    private bool m_showLevel;
    private int m_hiddenHeroCount = 1;

    public UISelectHeroList() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="heroList_setting">Nobody reads it.</param>
    public static void ShowHeroListUI(int showList_Count, JsonTree? a_formation, JsonTree? b_formation, UIEventCallback? ok_cb, UIEventCallback? adjust_cb,
        UIEventCallback? adjust1_cb, UIEventCallback? adjust2_cb, JsonTree? heroList_setting = null)
    {
        // This tree names only the count and the two formations, so on this way in the hidden
        // count falls back to 1.
        JsonTree ps = CreateAllHeroListInfo(showList_Count, a_formation, b_formation);
        ps["ok_cb"] = ok_cb;
        ps["adjust_cb"] = adjust_cb;
        ps["adjust1_cb"] = adjust1_cb;
        ps["adjust2_cb"] = adjust2_cb;
        UIMgr.instance.ShowUI(ScreenName, ps);
    }

    /// <summary>What the open screen gets as "SetMessageAndUpdata" when teams have changed.</summary>
    public static JsonTree CreateAllHeroListInfo(int showList_Count, JsonTree? a_formation, JsonTree? b_formation) =>
        JsonTree.Create("showList_Count", showList_Count, "a_formation", a_formation, "b_formation", b_formation);

    [Sample]
    private static void OpenSample()
    {
        JsonTree? teams = GlobalManager.main_actor!.GetModeFormationController()!.GetCompleteModeFormation("nobility");
        ShowHeroListUI(Groups, teams, teams, null, null, null, null);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Guard.Run(this, ui =>
        {
            ui.SetMessage(e.ps);
            // The callback is looked up here, not when the button is pressed, so the button does
            // not depend on the loop variable.
            for (int i = 0; i < Groups; i++) Listen(ui.Part<Button>("s", i, "Ajuest"), e.ps.GetUIEventCallback(s_adjust[i]));
            Listen(ui.xButton("btn_Confirm")!, e.ps.GetUIEventCallback("ok_cb"));
            ui.UpdateUI();
        });
    }

    public override void OnClickScreen()
    {
        base.OnClickScreen();
        CloseUI();
    }

    [Message]
    public void SetMessageAndUpdata(JsonTree message)
    {
        SetMessage(message);
        UpdateUI();
    }

    /// <summary>
    /// Each call replaces the whole state. A message that leaves out a value resets it: the count
    /// of teams and the hidden count go back to 1, a missing formation becomes empty. A sender must
    /// therefore repeat what should stay.
    /// </summary>
    public void SetMessage(JsonTree ps)
    {
        m_show_listCount = ps.GetInt("showList_Count", 1);
        m_a_formation = ps.GetSubJsonTree("a_formation") ?? JsonTree.Empty;
        m_b_formation = ps.GetSubJsonTree("b_formation") ?? JsonTree.Empty;
        m_showCombatPower = ps.GetBool("show_combat_power");
        m_showLevel = ps.GetBool("show_level");
        m_hiddenHeroCount = ps.GetInt("hidden_count", 1);
        // All three groups get the settings, even those beyond the count, before UpdateUI hands
        // them heroes.
        for (int i = 0; i < Groups; i++)
        {
            SettingHeroList(Part<XHeroViewList>("e", i, "hero_list"));
            SettingHeroList(Part<XHeroViewList>("s", i, "hero_list"));
        }
    }

    public void UpdateUI() => Guard.Run(this, static ui =>
    {
        for (int i = 0; i < Groups; i++) ui.ShowGroup(i);
    });

    /// <summary>
    /// A missing callback leaves a button that can be pressed and does nothing.
    /// </summary>
    private static void Listen(Button button, UIEventCallback? cb) => button.SetListener(() => cb?.Invoke(JsonTree.Empty));

    private static void UpdateTeamList(XHeroViewList hero_list_ctrl, JsonTree team, SceneObject power_wg)
    {
        List<JsonTree> heroes = HeroController.ConvertToHeroList(team.GetSubJsonTree("heroes"));
        hero_list_ctrl.hero_list = heroes;
        // Only a team with a monsterQuality other than 0 changes the border; the others keep what
        // the row has.
        if (team.GetInt("monsterQuality") is not 0 and int quality) hero_list_ctrl.SetBorderSpriteName(XViewBox.GetMonsterQualityBorder(quality));
        UpdateTeamPowerInfo(power_wg, HeroController.GetTeamCombatPower(heroes));
    }

    private static void UpdateTeamPowerInfo(SceneObject power_wide, int power)
    {
        // A power of 0, as for a team without strength, hides the whole field instead of showing a
        // zero.
        power_wide.SetActive(power >= 1);
        if (power >= 1) power_wide.GetComponentInChildren<Label>()!.SetInt(power);
    }

    private void SettingHeroList(XHeroViewList hero_list)
    {
        hero_list.showTips = m_showCombatPower;
        hero_list.showLevel = m_showLevel;
        hero_list.hiddenHeroCount = m_hiddenHeroCount;
    }

    private void ShowGroup(int i)
    {
        // With a count of 2 the buttons of groups 0 and 1 can be pressed and that of group 2
        // cannot.
        Part<Button>("s", i, "Ajuest").IsInteractable = i < m_show_listCount;
        // The b formation goes to the enemy's side and the a formation to the player's.
        ShowTeam("e", i, m_b_formation);
        ShowTeam("s", i, m_a_formation);
    }

    private void ShowTeam(string side, int i, JsonTree formation)
    {
        XHeroViewList row = Part<XHeroViewList>(side, i, "hero_list");
        SceneObject power = xSubObject($"{side}_hero_area/Group_{i}/combat_power")!;
        // The row is emptied and its power hidden first, because a formation may have no team
        // under this number; heroes from the last drawing would otherwise remain.
        row.hero_list = [];
        row.Clean();
        power.SetActive(false);
        row.SetEnabled(i < m_show_listCount);
        // Teams are kept under the keys "0", "1" and "2". The invariant culture keeps the key the
        // same whatever language the device uses.
        if (formation.GetSubJsonTree(i.ToString(CultureInfo.InvariantCulture)) is { } team) UpdateTeamList(row, team, power);
    }

    private T Part<T>(string side, int i, string name) where T : class => Object.GetWidget<T>($"{side}_hero_area/Group_{i}/{name}")!;
}
