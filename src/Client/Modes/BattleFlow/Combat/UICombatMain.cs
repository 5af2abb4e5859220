/*
 * Opens the combat screen and keeps it in step with the running battle. OnStart registers the
 * listeners and starts the periodic update; OnShow then copies players, formations and battle name
 * out of the current battle and calls UpdateUI, which fills each area. The stored m_battleType
 * decides there between the endless, normal and skill layouts, so it must be set first. From then
 * on SmartUpdate refreshes what is polled, while events bring in rewards, screen dimming and the
 * final fade.
 */
namespace Dravo.Client;

/// <summary>
/// The screen over every running battle. Each battle opens it anew, and it reads everything from the battle that runs; the
/// fighters' own events keep it up to date.
/// </summary>
[Screen("CombatUI")]
public sealed partial class UICombatMain : XUI
{
    private const float UpdatePeriod = 0.4f;
    private const float TipTime = 2;
    private const float FadeTime = 0.35f;

    private SceneObject? m_a_player, m_b_player;
    private FormationController? m_a_form_ctrl, m_b_form_ctrl;
    private string m_battleType = "";

    public UICombatMain()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    private static BattleState? Battle => GlobalManager.instance.currentBattleState;

    public static void Show(JsonTree ps) => UIMgr.instance.ShowUI("CombatUI", ps);

    public override void OnStart()
    {
        base.OnStart();
        EventController bus = GlobalManager.instance.eventService;
        bus.SetEventListener("rage_skill_start", this, ActiveSkillStart, false);
        bus.SetEventListener("rage_skill_end", this, ActiveSkillEnd, false);
        UIMgr.instance.eventService.SetEventListener("refresh_reward", this, e => UpdateDropInfo(e.ps!), false);
        // The last picture belongs to the winners.
        UIMgr.instance.eventService.SetEventListener("battle_over", this, _ => TweenAlpha.Begin(topFrame!, FadeTime, 0), false);
        xWidget<XList>("SkillBtnList")!.Generate();
        xWidget<XList>("defense")!.Generate();
        xButton("buffBook").SetListener(UIBuffBook.Show);
        m_waitInterval = UpdatePeriod;
        StartSmartUpdate();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (Battle is not { } battle) return;
        // The battle_over listener fades this same frame to 0, so it is set back to full at once;
        // otherwise a screen that is shown again would stay invisible.
        TweenAlpha.Begin(topFrame!, 0, 1);
        topFrame!.GetComponent<UIEventForward>()!.target = GlobalManager.mainCamera?.Object; // touches beside the buttons turn it
        (m_a_player, m_b_player) = (battle.GetAPlayer, battle.GetBPlayer);
        (m_a_form_ctrl, m_b_form_ctrl) = (battle.aPlayerFormation, battle.bPlayerFormation);
        (m_a_max_hp, m_b_max_hp) = (0, 0);
        m_battleType = battle.name;
        m_is_1v1 = false;
        UpdateUI();
    }

    public override void OnEscape() => UIBattlePause.Show();

    /// <summary>
    /// Choice windows are noticed here by polling, not by an event, so the skill show can run on
    /// for up to one UpdatePeriod before WaitForChoice pauses it.
    /// </summary>
    public override void SmartUpdate()
    {
        RefreshUsable(m_skillBtnList);
        RefreshUsable(b_playerSkillBtnList);
        LetLostHealthFade();
        __update_energy();
        MarkPrices();
        WaitForChoice();
    }

    public void UpdateUI()
    {
        __update_time_scale();
        UpdateArenaInfo();
        __update_pause_btn();
        xSubObject("endless")!.SetActive(false);
        ResetDrops();
        if (m_battleType == GlobalManager.SN_ENDLESS) __update_endless();
        else __update_skill_btn_normal_mode();
        UpdateTimeInfo();
        UIFlowTip.FlowTip(Vector3.Zero, Localization.Get("s_start_combat"), TipTime, "flow_combat_tip", "");
        if (m_battleType != GlobalManager.SN_ENDLESS) __update_b_team();
        __update_battle_index();
        ResetLog();
        // Skill battles also take the normal branch above. Coming after it, this call can hide
        // SkillBtnList and show the skill boxes in its place.
        ShowSkillMode(m_battleType == GlobalManager.SN_SKILL);
    }

    private static void ActiveSkillStart(XEvent e) => ScreenEffectManager.instance.ShowScreenDimmed(true);

    private static void ActiveSkillEnd(XEvent e) => ScreenEffectManager.instance.ShowScreenDimmed(false);
}
