/*
 * Shows what the hall gives and, while a drill runs, its picture and countdown. UpdateDetail
 * chooses between the running and the idle area at each draw. When the count ends, the controller
 * is asked to check, and Celebrate redraws the screen.
 */
namespace Dravo.Client;

/// <summary>The Drill Hall: the drill that runs, and the way to all others.</summary>
[Screen("BattleTempleUI")]
public sealed class UIBattleTemple() : UITownBuilding<BattleTempleRow>(BUILD_TYPE.BATTLE_TEMPLE)
{
    public override void OnStart()
    {
        base.OnStart();
        xButton("skillBtn").SetListener(UIBattleSkill.Show);
        Object.GetWidget<XTownJob>("drill")!.SetButtons(() => UIAccelerateMore.ShowUpgradeTech(m_townCtrl.getUpgradingSkill), static () => { });
    }

    protected override void UpdateDetail()
    {
        // The lesson is a percentage of the hall's own value, shown apart from it: 0.2 with a
        // lesson of 10 adds 0.02. At 0 the addition is left out.
        int lesson = m_townCtrl.PercentOf(CollegeSkillRow.Pillows);
        xLabel("hp_recovery")!.Text = LocalizationMgr.Habits.Percent(Row.HpRecovery, "0.00")
            + (lesson > 0 ? $" + {LocalizationMgr.Habits.Percent(Row.HpRecovery * lesson / 100, "0.00")}" : "");
        bool isRunning = m_townCtrl.isBattleTempleSkillUpgrade;
        xSubObject("skillA")!.SetActive(isRunning);
        xSubObject("idle")!.SetActive(!isRunning);
        if (!isRunning) return;
        WarTempleSkillRow drill = ConfigManager.tables.Row<WarTempleSkillRow>(m_townCtrl.getUpgradingSkill) ?? new();
        xWidget<SpriteWidget>("drill_icon")!.SetSpriteName(drill.Icon);
        xLabel("drill_name")!.SetTextKey(drill.Name);
        xWidget<XTownJob>("drill")!.Run(m_townCtrl.upGradeBattleTempleSkillStartCD, m_townCtrl.upGradeBattleTempleSkillCD,
            TownController.GetUpgradeSkillNeedDiamond, () => m_townCtrl.BattleSkillCheckFinish(Celebrate));
    }

    private void Celebrate()
    {
        // The callback may come after the screen was closed; then there is nothing to draw or
        // announce.
        if (!Object.ActiveInHierarchy) return;
        UIMgr.instance.OnEvent("PlayerCastleUI", "CheckHandle", null);
        // Success is told only if the drill has really ended. If not, the redraw below starts the
        // countdown again.
        if (!m_townCtrl.isBattleTempleSkillUpgrade) UIMgr.instance.ShowMessage("s_upgrade_battle_skill_success");
        UpdateUI();
    }
}
