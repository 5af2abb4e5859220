/*
 * Ties a fighter's HUD and drawn body to its properties and events. OnStart gathers the components
 * and then builds the HUD unless IsUnread is set, so that flag has to be set before. From then on
 * listeners keep bar and name up to date, while SmartUpdate runs down the timers of bar and flash.
 * In a live battle the bar's share is worked out from the CombatController; in a replay it is read
 * from properties and events.
 */
namespace Dravo.Client;

/// <summary>
/// What one sees of a fighter besides its body: health bar, name, floating texts, and the effects that hang on it. The
/// battle speaks to it and never reads anything back that could change a fight.
/// </summary>
public sealed partial class AvatarController : XFreezableBehaviour, IAvatarController
{
    private const float FlashTime = 0.4f;

    private float m_combatBloodBarShowTime;
    /// <summary>
    /// Above 0 while the flash of a hit is on; SmartUpdate takes the overlay off when it runs out.
    /// </summary>
    private float m_beHitFlashTime;
    private int m_overlay;
    private PropController m_propCtrl = null!;
    private CombatController? m_combatCtrl;
    private XMultiSmoothSlideBar? m_bloodBar;
    private Label? m_nameLbl;
    /// <summary>
    /// Null when IsUnread is set, when the widget could not be made, and after destruction; the
    /// texts then show nothing.
    /// </summary>
    private HudUIBehavior? m_hud;
    private FighterBody m_body = null!;

    /// <summary>Bars and texts are only written down for a replay.</summary>
    public bool IsUnread { get; set; }

    /// <summary>What a battle needs of this, gathered before it begins.</summary>
    public static void GetPreLoadResource(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads, int xobjectCount)
    {
        preloads["cssRoot/flow_buf"] = preloads["cssRoot/Hud"] = WaitForLoadLevel.enProloadTypes.Template;
        // Six texts for each object, but from 20 to 80: 3 objects give 20, 10 give 60, 20 give 80.
        UIObjectPool.instance.PreAllocate("cssRoot/flow_buf", Math.Min(80, Math.Max(6 * xobjectCount, 20)));
    }

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
        m_combatCtrl = Object.GetCombatController();
        m_body = Object.CheckAddComponent<FighterBody>();
        // Needs the controllers fetched above, as the first values of bar and name are read from
        // them at once.
        if (!IsUnread) InitHud(GlobalManager.instance.isPlayback);
        InitFx();
        ListenToFreeze();
        StartSmartUpdate();
    }

    public override void OnRenderFrameUpdate() => m_body.BeginStep();

    public override void Pause()
    {
        base.Pause();
        // While held, a fallen body stops sinking, and a striker who lingers at his victim stays
        // there.
        m_body.IsHeld = true;
    }

    public override void Resume()
    {
        base.Resume();
        m_body.IsHeld = false;
    }

    public override void SmartUpdate()
    {
        // The time runs only while the bar is active, because the pattern is tested before the
        // subtraction.
        if (m_bloodBar is { Object.ActiveSelf: true } && (m_combatBloodBarShowTime -= BattleTime.deltaTime) <= 0) HiddenCombatBloodBar();
        if (m_beHitFlashTime <= 0) return;
        m_beHitFlashTime -= BattleTime.deltaTime;
        if (m_beHitFlashTime > 0) return;
        m_beHitFlashTime = 0;
        SetOverlay(false);
    }

    /// <param name="show_time">0 for the usual time.</param>
    public void ShowCombatBloodBar(float show_time)
    {
        // A new call replaces the time that is left and doesn't add to it.
        m_combatBloodBarShowTime = show_time == 0 ? ConfigManager.misc.CombatBloodBarShowTime : show_time;
        // Only the property is set here; RefreshBar, which listens to it, switches the bar itself.
        m_propCtrl.SetBool("show_blood_bar", true, true);
    }

    public void HiddenCombatBloodBar() => m_propCtrl.SetBool("show_blood_bar", false, true);

    /// <summary>
    /// The HUD hangs under hudRoot and not under the fighter, so it has to be switched along with
    /// him.
    /// </summary>
    protected override void OnEnabled() => m_hud?.Object.SetActive(true);

    protected override void OnDisabled()
    {
        if (!GlobalManager.isQuitting) m_hud?.Object.SetActive(false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (GlobalManager.isQuitting || m_hud is null) return;
        // This listener sits in the global event service, unlike those that Listen puts on the
        // fighter's own event controller.
        GlobalManager.instance.eventService.RemoveEventListener("battle_start", this, ShowHealth);
        XStyleMgr.DestroyWidget(m_hud.Object);
        m_hud = null;
    }

    private void InitHud(bool isReplay)
    {
        m_hud = XStyleMgr.AddWidget<HudUIBehavior>(GlobalManager.hudRoot, "Hud");
        if (m_hud is null) return;
        m_hud.Init(Object);
        (m_bloodBar, m_nameLbl) = (m_hud.bloodBar, m_hud.nameLbl);
        ShowSide();
        Listen("property_change.camp", _ =>
        {
            FigureClips.ShowSide(Object);
            ShowSide();
        });
        if (isReplay)
        {
            m_bloodBar.SetTargetValue(m_propCtrl.GetFloat("percent", 1), false);
            Listen("property_change.hp", e => m_bloodBar.SetTargetValue(e.ps.GetFloat("percent"), true));
        }
        else
        {
            ShowHealth(XEvent.Empty);
            // Who comes hurt from an earlier fight, or has grown before this one, doesn't lose it with the first blow.
            GlobalManager.instance.eventService.SetEventListener("battle_start", this, ShowHealth, false);
            Listen("property_change.hp", _ => m_bloodBar.SetTargetValue(HpShare, true));
            Listen("e_cp.max_hp", ShowHealth);
            Listen("property_change.name", _ => m_nameLbl.SetTextKey(m_propCtrl.As<HeroRecord>().Name));
            Listen("property_change.show_name", _ => RefreshName());
        }
        Listen("die", static _ => Impact.Show());
        Listen("property_change.show_blood_bar", _ => RefreshBar());
        // Listeners only tell of changes, so the first state is set by hand.
        RefreshBar();
        // A replay passes true here and has no listener for "show_name", so its name label stays
        // off.
        RefreshName(isReplay);
    }

    private void ShowSide() => m_bloodBar!.SetBarForegroundSprite(Object.IsOnOwnSide() ? "ProgressBar8_Green" : "ProgressBar8_Red");

    private void ShowHealth(XEvent e) => m_bloodBar!.SetTargetValue(HpShare, false);

    /// <summary>
    /// The cast keeps the fraction, 30 of 120 being 0.25, and the 1 guards against dividing by
    /// zero. Without a CombatController the bar is full.
    /// </summary>
    private float HpShare => m_combatCtrl is { } combat ? combat.GetHP() / (float)Math.Max(1, combat.GetMaxHP()) : 1;

    private void RefreshBar() => m_bloodBar!.Object.SetActive(m_propCtrl.As<HeroRecord>().ShowBloodBar);

    private void RefreshName(bool isHidden = false)
    {
        m_nameLbl!.Enabled = !isHidden && m_propCtrl.As<HeroRecord>().ShowName;
        m_nameLbl.SetTextKey(m_propCtrl.As<HeroRecord>().Name);
        m_nameLbl.TextColour = XColorTable.QualityToColor(m_propCtrl.As<HeroRecord>().Quality);
    }

    private void Listen(string name, CsCallbackFunc f) => Object.GetEventController()?.SetEventListener(name, this, f, once: false);
}
