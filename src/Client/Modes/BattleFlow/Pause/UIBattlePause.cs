namespace Dravo.Client;

/// <summary>The dialog that holds a battle still. It always acts on the battle that runs; modes that can't wait offer to leave.</summary>
[Screen("BattlePauseUI")]
public sealed class UIBattlePause : XUI
{
    private const string ScreenName = "BattlePauseUI";

    private static bool s_isAsking;

    private static BattleState? Battle => GlobalManager.instance.currentBattleState;

    public static bool IsShown => UIMgr.instance.IsUIActive(ScreenName);

    /// <summary>Does nothing while the battle still loads or is over.</summary>
    public static void Show()
    {
        if (Battle is not { battleState: BATTLE_STATE.START } battle) return;
        if (battle.CanPause) UIMgr.instance.ShowUI(ScreenName);
        else if (battle.can_exit_battle) AskToLeave();
        else UIMgr.instance.ShowMessage("s_castle_combatting_tip");
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("ContinueBtn").SetListener(OnContinue);
        xButton("ExitBtn").SetListener(OnExit);
        xButton("SettingSounds").SetListener(OnSettingSounds);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Battle?.Pause();
        UpdateUI();
    }

    /// <summary>Whatever closes it, the battle must not stay held, unless it was before: a lesson's words still wait to be read.</summary>
    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (!GlobalManager.isQuitting) GoOn();
    }

    public override void OnEscape() => OnContinue();

    public static void OnExit()
    {
        // The battle may have ended while the question stood there.
        if (Battle is not { battleState: BATTLE_STATE.START } battle) UIMgr.instance.CloseUI(ScreenName);
        else if (battle.can_exit_battle) _OnExit(battle);
        else UIMgr.instance.ShowMessage("s_castle_combatting_tip");
    }

    private static void _OnExit(BattleState battle)
    {
        GuideManager.instance.Init(); // its lesson comes again with the next fight
        battle.Resume();
        battle.ForceLeaveBattlefield();
        GlobalManager.instance.ResumeBackGroundMusic();
        UIMgr.instance.CloseUI(ScreenName);
        battle.ReturnToLastUI();
    }

    /// <summary>The window may lose the focus again and again; one question is enough.</summary>
    private static void AskToLeave()
    {
        if (s_isAsking && UIMgr.instance.IsUIActive("MessageBox")) return;
        s_isAsking = true;
        UIMgr.instance.ShowMessageBox("s_this_battle_mode_not_support_pause", MessageBoxMode.CUSTOM, ["s_leave", "s_stay"],
            result => Answer(result.GetInt("btnIndex") == 1 ? OnExit : null), static () => GlobalManager.instance.isBattleStart);
    }

    private static void Answer(Action? then)
    {
        s_isAsking = false;
        then?.Invoke();
    }

    private void UpdateUI() => xButton("SettingSounds")!.SetTextKey(SettingMgr.sound_on ? "s_mute_on" : "s_mute_off");

    private void OnContinue()
    {
        GoOn();
        CloseUI();
    }

    private static void GoOn()
    {
        if (!GuideManager.instance.HoldsBattle) Battle?.Resume();
    }

    private void OnSettingSounds()
    {
        SettingMgr.SwitchSounds();
        UpdateUI();
    }
}
