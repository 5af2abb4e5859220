/*
 * Shows one drill and leads the player through two presses of the same button: the first shows the
 * price, the second pays. m_state decides what a press does. UpdateSkillArea sets it to CHECK or
 * UPGRADING, UpdateNeedArea to UPGRADE, and Study acts on it. Once the controller has begun the
 * drill, Begin redraws this screen and the two that show drills as well; when the countdown ends,
 * Finish closes the screen or waits on.
 */
using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>One drill: what it gives now, what the next level takes and gives, and the button to begin.</summary>
[Screen("BattleSkillStudyUI")]
public sealed class UIBattleSkillStudy : XUI
{
    /// <summary>
    /// Used both to draw the price and to look for what is short, so the two read the same columns.
    /// </summary>
    private const string Costs = "cost_{0}";

    /// <summary>
    /// CHECK shows what is learned, and a press asks for the price. UPGRADE shows the price, and a
    /// press pays. UPGRADING shows the countdown, and a press opens the screen to speed it up.
    /// </summary>
    public enum State { CHECK = 0, UPGRADE = 1, UPGRADING = 2 }

    private TownController m_townCtrl = null!;
    /// <summary>
    /// An empty row until OnShow brings a drill; UpdateSkillArea draws nothing while it is empty.
    /// </summary>
    private Drill m_drill = new(new WarTempleSkillRow());
    private State m_state;

    public static void Show(WarTempleSkillRow skill, int level, int maxLevel) =>
        UIMgr.instance.ShowUI("BattleSkillStudyUI", JsonTree.Create("skill", skill, "skill_level", level, "skill_max_level", maxLevel));

    [Sample]
    private static void OpenSample() => Show(ConfigManager.tables.Row<WarTempleSkillRow>("1002")!, 0, 10);

    private static void Toast(string text, params object[] parts) => UIMgr.instance.ShowMessage(Localization.Get(text, parts));

    public override void OnStart()
    {
        base.OnStart();
        m_townCtrl = GlobalManager.main_actor!.GetTownController()!;
        xButton("studyBtn").SetListener(Study);
        xButton("detailBtn").SetListener(() => UIBattleSkillDetail.Show(m_drill.Id));
        xButton("build").SetListener(() =>
        {
            CloseUI();
            UIMgr.instance.CloseUI("BattleSkillUI");
        });
        GlobalManager.main_actor!.GetPropController()!.SetPropertyChangeEventListener(["war_temple", "wood", "water", "crystal"], this, UpdateInfo);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Only the row is taken from the parameters. The level is read through Drill at each draw,
        // so it follows what the controller knows. Without a "skill" the drill shown before stays.
        if (e.ps.GetSubJsonTree("skill") is { } skill) m_drill = new Drill(skill.As<WarTempleSkillRow>());
        UpdateSkillArea();
    }

    /// <summary>What is learned already; the drill may have ended since the screen was opened.</summary>
    [Message]
    public void UpdateSkillArea()
    {
        if (m_drill.Row.Tree.IsEmpty()) return;
        (int level, int most) = (m_drill.Level, m_drill.MaxLevel);
        xWidget<SpriteWidget>("icon")!.SetSpriteName(m_drill.Row.Icon);
        xWidget<SpriteWidget>("talent")!.SetSpriteName(HeroController.GetClassIconName(m_drill.Row.Talent));
        xLabel("name")!.SetTextKey(m_drill.Row.Name);
        Slider progress = xWidget<Slider>("progress")!;
        (progress.Value, progress.Text) = (level / (float)most, WidgetEx.Share(level, most));
        xLabel("effectTitle")!.SetTextKey("s_war_temple_skill_cur_effect");
        xLabel("effectDesc")!.Text = m_drill.EffectAt(level);
        // True only if the drill that runs is this one. If another runs, the screen stays in CHECK
        // and IsRefused turns the player away later.
        bool isRunning = m_townCtrl.isBattleTempleSkillUpgrade && m_townCtrl.getUpgradingSkill == m_drill.Id;
        // Each call leaves the price view, so the player has to see the price again before a press
        // can pay.
        m_state = isRunning ? State.UPGRADING : State.CHECK;
        xSubObject("needArea")!.SetActive(false);
        xSubObject("upgradeTime")!.SetActive(isRunning);
        xWidget<Label>("studyBtn/Text")!.SetTextKey(isRunning ? "s_battle_skill_upgrading" : "s_study");
        if (!isRunning) return;
        xLabel("upgradeTime/title")!.SetTextKey("s_battle_skill_upgrade_countdown");
        // At least one second, so that the countdown has an end to reach and asks the controller
        // again. If the drill still counts as running then, Finish comes back here and another
        // second passes.
        int left = Math.Max(1, m_townCtrl.GetUpgradeBattleTempleSkillRemainingCD());
        xWidget<XCountdown>("countdown")!.StartCountdown(left, () => m_townCtrl.BattleSkillCheckFinish(Finish));
    }

    /// <summary>
    /// Needs the row of the level after the present one; both callers take it from m_drill.Next,
    /// which is null at the last level. So the level + 1 shown below never passes the highest: at 3
    /// of 10 it shows the effect of 4.
    /// </summary>
    public void UpdateNeedArea(WarTempleSkillUpgradeRow next)
    {
        m_state = State.UPGRADE;
        xSubObject("needArea")!.SetActive(true);
        xSubObject("upgradeTime")!.SetActive(true);
        xLabel("upgradeTime/title")!.SetTextKey("s_battle_skill_upgrade_time");
        XResourceNeed.ShowAll(xSubObject("needArea")!, next, Costs);
        Label hall = xLabel("hall_level")!;
        hall.Text = WidgetEx.Level(next.NeedBuildingLevel);
        hall.TextColour = m_townCtrl.battleTempleLevel < next.NeedBuildingLevel ? Palette.Bad : null;
        xLabel("preDesc")!.Text = string.Join('\n', Drill.Before(next).Select(static need =>
            Localization.Get(need.Drill.Row.Name) + (need.Drill.Level < need.Level ? $"  [FF0000]{WidgetEx.Level(need.Level)}[-]" : $"  {WidgetEx.Level(need.Level)}")));
        XCountdown time = xWidget<XCountdown>("countdown")!;
        // The label of the countdown shows the fixed duration here, so a count still running has
        // to stop first or it could write over it.
        time.StopCountDown();
        time.Object.GetComponent<Label>()!.Text = XCountdown.FormatTimeString(next.NeedTime);
        xLabel("effectTitle")!.SetTextKey("s_war_temple_skill_next_effect");
        xLabel("effectDesc")!.Text = m_drill.EffectAt(m_drill.Level + 1);
    }

    /// <summary>The player has won or spent something, or what had to come first is ready.</summary>
    public void UpdateInfo()
    {
        // Redraws the price view only. In the other two states a change of resources must not
        // switch the screen to UPGRADE, where a press pays.
        if (Object.ActiveInHierarchy && m_state == State.UPGRADE && m_drill.Next is { } next) UpdateNeedArea(next);
    }

    /// <summary>
    /// The order matters: a running drill comes first, then the last level, which has no price,
    /// then the price, and only then the payment, if IsRefused finds nothing against it.
    /// </summary>
    private void Study()
    {
        if (m_state == State.UPGRADING) UIAccelerateMore.ShowUpgradeTech(m_townCtrl.getUpgradingSkill);
        else if (m_drill.Next is not { } next) UIMgr.instance.ShowMessage("s_war_temple_skill_max");
        else if (m_state == State.CHECK) ShowPrice(next);
        else if (!IsRefused(next)) m_townCtrl.UpgradeBattleSkillTemple(m_drill.Id, _ => Begin());
    }

    private void ShowPrice(WarTempleSkillUpgradeRow next)
    {
        UpdateNeedArea(next);
        UiInput.Current?.NoteChange(Object); // the same button pays now
    }

    /// <summary>
    /// Shows one message, for the first obstacle found: a running drill, a missing resource, the
    /// hall's level, then a drill that must come first. In that last test FirstOrDefault gives a
    /// pair with level 0 when nothing is missing, so "Level: &gt; 0" tells a real find from none; a
    /// needed level above the present one is at least 1.
    /// </summary>
    private bool IsRefused(WarTempleSkillUpgradeRow next)
    {
        if (m_townCtrl.isBattleTempleSkillUpgrade)
            Toast("s_battle_skill_upgrade_fail", Localization.Get(ConfigManager.tables.Row<WarTempleSkillRow>(m_townCtrl.getUpgradingSkill)?.Name ?? ""));
        else if (XResourceNeed.FindShort(next, Costs) is { } missing) UIMgr.instance.ShowMessage(missing);
        else if (m_townCtrl.battleTempleLevel < next.NeedBuildingLevel)
            Toast("s_building_level_no_enough", Localization.Get("s_battle_temple"), next.NeedBuildingLevel);
        else if (Drill.Before(next).FirstOrDefault(static need => need.Drill.Level < need.Level) is { Level: > 0 } before)
            Toast("s_battle_skill_level_no_enough", Localization.Get(before.Drill.Row.Name), before.Level);
        else return false;
        return true;
    }

    /// <summary>
    /// Runs as the controller's callback. Drawing this screen again moves it from UPGRADE to
    /// UPGRADING if the drill now runs, so that the next press doesn't pay again.
    /// </summary>
    private void Begin()
    {
        UpdateSkillArea();
        TownController.TellMaps();
        UIMgr.instance.OnEvent("BattleTempleUI", "UpdateUI", null);
        UIMgr.instance.OnEvent("BattleSkillUI", "UpdateUI", null);
    }

    private void Finish()
    {
        if (m_townCtrl.isBattleTempleSkillUpgrade)
        {
            // The server's clock is not there yet.
            UpdateSkillArea();
            return;
        }
        // Only reached once the drill no longer runs; the grid is closed along with this screen.
        UIMgr.instance.ShowMessage("s_upgrade_battle_skill_success");
        UIMgr.instance.OnEvent("BattleTempleUI", "UpdateUI", null);
        CloseUI();
        UIMgr.instance.CloseUI("BattleSkillUI");
    }
}
