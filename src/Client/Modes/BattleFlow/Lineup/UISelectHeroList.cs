/*
 * Lists up to three own teams against up to three others and passes button presses back to whoever
 * opened it. ShowHeroListUI puts the data and the callbacks into one tree; OnShow reads the data
 * through SetMessage, binds the buttons and draws. After a team was changed, the opener sends a
 * new tree to SetMessageAndUpdata, which replaces the data and draws again but leaves the buttons
 * bound as they were.
 */
namespace Dravo.Client;

/// <summary>The player's teams beside those they will meet, before a battle of up to three teams. It only shows and calls back.</summary>
[Screen("BabelSelectHeroListUI")]
public sealed class UISelectHeroList : XUI
{
    private const string ScreenName = "BabelSelectHeroListUI";
    /// <summary>
    /// Rows on each side of the screen, named Group_0 to Group_2. All of them are filled each time,
    /// however few teams take part.
    /// </summary>
    private const int Groups = 3;

    private int m_show_listCount = 1;
    private JsonTree m_a_formation = JsonTree.Empty;
    private JsonTree m_b_formation = JsonTree.Empty;

    public UISelectHeroList() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="a_formation">Own teams by number from "0", each with its "heroes" by uid.</param>
    /// <param name="b_formation">The others; monsters have a "monsterQuality" for their frames.</param>
    public static void ShowHeroListUI(int showList_Count, JsonTree a_formation, JsonTree b_formation, Action<JsonTree>? ok_cb,
        Action<JsonTree>? adjust_cb, Action<JsonTree>? adjust1_cb, Action<JsonTree>? adjust2_cb)
    {
        // The callbacks join the data under the keys that OnShow looks up. A null one is allowed:
        // its button then does nothing.
        JsonTree ps = CreateAllHeroListInfo(showList_Count, a_formation, b_formation);
        (ps["ok_cb"], ps["adjust_cb"], ps["adjust1_cb"], ps["adjust2_cb"]) = (ok_cb, adjust_cb, adjust1_cb, adjust2_cb);
        UIMgr.instance.ShowUI(ScreenName, ps);
    }

    /// <summary>What the open screen takes by "SetMessageAndUpdata" after a team was changed.</summary>
    public static JsonTree CreateAllHeroListInfo(int showList_Count, JsonTree a_formation, JsonTree b_formation) =>
        JsonTree.Create("showList_Count", showList_Count, "a_formation", a_formation, "b_formation", b_formation);

    [Sample]
    private static void OpenSample()
    {
        JsonTree own = GlobalManager.main_actor!.GetModeFormationController()!.GetCompleteModeFormation("babel") ?? JsonTree.Empty;
        ShowHeroListUI(Groups, own, own, null, null, null, null);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        SetMessage(e.ps);
        // The position is the group's number, so "adjust1_cb" belongs to Group_1.
        string[] buttons = ["adjust_cb", "adjust1_cb", "adjust2_cb"];
        for (int i = 0; i < Groups; i++) Bind(xButton($"s_hero_area/Group_{i}/Ajuest")!, e.ps.GetUIEventCallback(buttons[i]));
        Bind(xButton("btn_Confirm"), e.ps.GetUIEventCallback("ok_cb"));
        UpdateUI();
    }

    /// <summary>
    /// A click on the screen closes it without calling any callback, so the opener doesn't hear of
    /// it.
    /// </summary>
    public override void OnClickScreen()
    {
        base.OnClickScreen();
        CloseUI();
    }

    [Message]
    public void SetMessageAndUpdata(JsonTree message)
    {
        // Callbacks in this tree are ignored, since only OnShow binds them.
        SetMessage(message);
        UpdateUI();
    }

    private void SetMessage(JsonTree ps)
    {
        // A tree without a count means one team, and a missing formation counts as empty.
        m_show_listCount = ps.GetInt("showList_Count", 1);
        m_a_formation = ps.GetSubJsonTree("a_formation") ?? JsonTree.Empty;
        m_b_formation = ps.GetSubJsonTree("b_formation") ?? JsonTree.Empty;
        for (int i = 0; i < Groups; i++)
        {
            foreach (string side in (ReadOnlySpan<string>)["e", "s"])
            {
                XHeroViewList row = Row(side, i);
                row.showTips = ps.GetBool("show_combat_power");
                row.showLevel = ps.GetBool("show_level");
                // Everybody knows his own heroes.
                row.hiddenHeroCount = ps.GetInt("hidden_count", side == "e" ? 1 : 0);
            }
        }
    }

    private void UpdateUI() => Guard.Run(this, static ui =>
    {
        ui.xLabel("how")!.Text = Localization.Get(ui.m_show_listCount == 1 ? "s_lineup_one" : "s_lineup_three");
        for (int i = 0; i < Groups; i++)
        {
            // With a count of 1 only group 0 is active; groups 1 and 2 are still filled, but their
            // rows and their adjust buttons are disabled.
            bool isActive = i < ui.m_show_listCount;
            ui.UpdateTeamList("e", i, ui.m_b_formation, isActive);
            ui.UpdateTeamList("s", i, ui.m_a_formation, isActive);
            ui.xButton($"s_hero_area/Group_{i}/Ajuest")!.IsInteractable = isActive;
        }
    });

    private void UpdateTeamList(string side, int i, JsonTree formation, bool isActive)
    {
        // Teams are keyed by plain digits, so row 0 reads "0". A number that is absent leaves team
        // null.
        JsonTree? team = formation.GetSubJsonTree(i.ToString(CultureInfo.InvariantCulture));
        List<JsonTree> heroes = HeroController.ConvertToHeroList(team?.GetSubJsonTree("heroes"));
        XHeroViewList row = Row(side, i);
        row.hero_list = heroes;
        // A missing team gives null here, which fails the pattern just as zero does, so only a
        // positive quality sets a frame.
        if (team?.GetInt("monsterQuality") is > 0 and int quality) row.SetBorderSpriteName(XViewBox.GetMonsterQualityBorder(quality));
        row.SetEnabled(isActive);
        int power = HeroController.GetTeamCombatPower(heroes);
        SceneObject shown = xSubObject($"{side}_hero_area/Group_{i}/combat_power")!;
        // A power below 1, as with nobody in the team, hides the number instead of showing 0.
        shown.SetActive(power >= 1);
        // The object may just have been switched off, and without includeInactive its label would
        // not be found.
        shown.GetComponentInChildren<Label>(includeInactive: true)!.SetInt(power);
    }

    private XHeroViewList Row(string side, int i) => xWidget<XHeroViewList>($"{side}_hero_area/Group_{i}/hero_list")!;

    /// <summary>
    /// The handler gets an empty tree and can't tell from it which button was pressed; hence one
    /// callback for each group.
    /// </summary>
    private static void Bind(Button? button, Action<JsonTree>? cb) => button.SetListener(() => cb?.Invoke(JsonTree.Empty));
}
