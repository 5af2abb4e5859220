/*
 * Wires the settings screen's buttons and check boxes. OnStart attaches the button listeners and
 * fetches the player's PropController, while OnShow calls UpdateUI, which sets the visible buttons
 * and the state of the boxes from what Config, SettingMgr and the player's properties hold now.
 * Logging out and leaving the game both pass through Leave, which closes the screen before it
 * starts the routine.
 */
namespace Dravo.Client;

/// <summary>Preferences of this device, and everything about the player's account.</summary>
[Screen("SettingUI")]
public sealed class UISetting : XUI
{
    /// <summary>Buttons that just open a screen.</summary>
    private static readonly (string Button, string Screen)[] s_roads =
        [("immigration", "ImmigrationUI"), ("gm_mail", "GMMailUI"), ("change_name", "ChangeNameUI"), ("times", "TimeUI"), ("topics", "GetPropsUI")];

    private PropController? m_propCtrl;

    public UISetting() => isNeedGoBack = true;

    private static JsonTree Config => ResourceManager.serverConfig;

    private static void Show() => UIMgr.instance.ShowUI("SettingUI");

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = GlobalManager.main_actor?.GetPropController();
        xButton("exit_game").SetListener(() => Leave(AskToExit));
        xButton("switch_account").SetListener(SwitchAccount);
        xButton("select_language").SetListener(static () => UISelectLang.Show(null));
        foreach ((string button, string screen) in s_roads) xButton(button).SetListener(() => UIMgr.instance.ShowUI(screen));
        xButton("link_switch").SetListener(UILink.ShowUI);
        OpenInstead("change_pp", "PPUI");
        OpenInstead("test", "TestUI");
        OpenInstead("gm_report", "ReportGmUI");
        xButton("switch_server").SetListener(static () =>
        {
            GlobalManager.instance.userInfo.SetBool("change_nation", true);
            UIMgr.instance.ShowUI("SelectServerUI");
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    private void UpdateUI()
    {
        // The buttons for leaving and switching stay visible unless the server's configuration
        // turns them off, as both keys default to true.
        xSubObject("exit_game")!.SetActive(Config.GetBool("show_exit_game_ui", true));
        xSubObject("switch_account")!.SetActive(Config.GetBool("show_switch_account_ui", true));
        Bind("sound_toggle", SettingMgr.sound_on, static on => SettingMgr.sound_on = on);
        Bind("bgm_sound_toggle", SettingMgr.bgm_sound_on, static on => SettingMgr.bgm_sound_on = on);
        Bind("show_battle_log", SettingMgr.show_battle_log, static on => SettingMgr.show_battle_log = on);
        Bind("camera_dynamic_height", SettingMgr.camera_dynamic_height, static on => SettingMgr.camera_dynamic_height = on);
        // Comparing with true turns a missing controller into false, so without a main actor both
        // buttons are hidden.
        xSubObject("test")!.SetActive(m_propCtrl?.GetBool("is_tester") == true);
        xSubObject("gm_report")!.SetActive(m_propCtrl?.GetBool("is_report_gm") == true);
    }

    /// <summary>Setting the box writes nothing; only the player does.</summary>
    private void Bind(string name, bool value, BoolDelegate write)
    {
        XCheckBox box = xWidget<XCheckBox>(name)!;
        box.SetCheck(value, false);
        box.SetListener(write);
    }

    private void OpenInstead(string button, string screen) => xButton(button).SetListener(() =>
    {
        // The other screen gets Show under back_to as a way to reopen the settings, because this
        // screen closes right after.
        UIMgr.instance.ShowUI(screen, JsonTree.Create("back_to", (Action)Show));
        CloseUI();
    });

    private void SwitchAccount()
    {
        bool isGuest = Config.GetString("login_platform") == "qarvo" && QarvoCredentials.login_mode == "guest";
        void LogOut() => Leave(UserPlatformMgr.instance.StartLogout);
        // A guest must confirm before anything closes; everyone else goes to Leave at once.
        if (isGuest) UIMgr.instance.ShowOKCancelMessageBox("s_qarvo_guest_login_cannot_switch_account", LogOut, null);
        else LogOut();
    }

    /// <summary>Whoever stays after all is back in the settings.</summary>
    private static IEnumerator AskToExit()
    {
        // Remembered before the question, so that the answer can be checked against it below.
        GameState? place = GlobalManager.instance.currentState;
        yield return GlobalManager.instance.StartRoutine(UserPlatformMgr.instance.StartExitGame());
        while (GlobalManager.instance.isAskingToQuit) yield return null;
        // The settings return only if the game is not quitting and the state is still the one the
        // question was asked in; otherwise they would open over another state.
        if (!GlobalManager.isQuitting && GlobalManager.instance.currentState == place) Show();
    }

    private void Leave(Func<IEnumerator> how)
    {
        CloseUI();
        // The routine runs on GlobalManager and not on this screen, which has just been closed.
        GlobalManager.instance.StartRoutine(how());
    }
}
