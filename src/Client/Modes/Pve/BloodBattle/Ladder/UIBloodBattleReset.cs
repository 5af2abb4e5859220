/*
 * Lets the player choose the mode of a new march and hands the choice to
 * BloodBattleController.Reset, which asks for confirmation. OnShow sets up both buttons anew each
 * time, and Finish closes the window after the server has agreed.
 */
namespace Dravo.Client;

/// <summary>A new march, with snacks or without.</summary>
[Screen("BloodBattleResetUI")]
public sealed class UIBloodBattleReset : XUI
{
    private const string Nightmare = "bloodbattle_nightmare";

    public static void Show() => UIMgr.instance.ShowUI("BloodBattleResetUI");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not { } actor) return;
        BloodBattleController march = actor.GetBloodBattleController()!;
        FeatureController features = actor.GetFeatureController()!;
        float hunger = ConfigManager.tables.Formula.BloodBattleNightmareReduceHpPercent;
        xLabel("NightmareRule/Text")!.Text = Localization.Get("s_blood_battle_nightmare_rule", LocalizationMgr.Habits.Percent(hunger));
        bool isOpen = features.IsFeatureOpen(Nightmare);
        // Serves twice: as the label of the button and, while the mode is closed, as the message
        // when it is pressed. Both use the state found on opening.
        string text = isOpen ? Localization.Get("s_blood_battle_reset_nightmare") : features.GetFeatureOpenStr(Nightmare);
        Button nightmare = xButton("ResetNightmare")!;
        nightmare.SetText(text);
        nightmare.SetListener(() =>
        {
            if (isOpen) march.Reset(BloodBattleController.BLOODBATTLE_MODE.NIGHTMARE, Finish);
            else UIMgr.instance.ShowMessage(text);
        });
        xButton("ResetNormal").SetListener(() => march.Reset(BloodBattleController.BLOODBATTLE_MODE.NORMAL, Finish));
    }

    /// <summary>
    /// Runs only as the callback of a successful reset, so after a cancel the window stays open.
    /// The road is told by name to draw itself again, since its levels and mode have changed.
    /// </summary>
    private void Finish()
    {
        CloseUI();
        UIMgr.instance.OnEvent("BloodBattleUI", "UpdateUI", null);
    }
}
