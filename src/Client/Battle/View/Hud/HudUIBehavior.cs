/*
 * Ties together the parts over one fighter's head: health bar, name, floating texts and the
 * component that follows him. Init looks the parts up once and points them at a fighter; enabling
 * and disabling enter the widget in BarRoom's list and take it out.
 */
namespace Dravo.Client;

/// <summary>The widget over a fighter's head. It is pooled, and binds to a fighter each time one takes it.</summary>
public sealed class HudUIBehavior : XUIBehaviour
{
    private XMultiSmoothSlideBar? m_bloodBar;
    private UIFollowTarget? m_followCtrl;
    private FlowTextController? m_flowCtrl;
    private Label? m_nameLbl;

    /// <summary>
    /// This and the other parts are null until Init has run.
    /// </summary>
    public XMultiSmoothSlideBar bloodBar => m_bloodBar!;

    public Label nameLbl => m_nameLbl!;

    public FlowTextController flowCtrl => m_flowCtrl!;

    public UIFollowTarget Follow => m_followCtrl!;

    public bool IsBarShown => m_bloodBar!.Object.ActiveInHierarchy;

    public void Init(SceneObject hero)
    {
        Object.Name = "hud-" + hero.Name;
        // Must be read before the next line fills the field. A new widget enters BarRoom here, a
        // reused one in OnEnabled, so that it is not listed twice.
        bool isNew = m_followCtrl is null;
        m_followCtrl ??= Object.CheckAddComponent<UIFollowTarget>();
        (m_followCtrl.target, m_followCtrl.fighter) = (hero.GetAnimationController()?.attach_top ?? hero, hero);
        m_bloodBar ??= Object.GetComponentInChildren<XMultiSmoothSlideBar>(includeInactive: true);
        m_nameLbl ??= Object.GetComponentInChildren<Label>(includeInactive: true);
        m_flowCtrl ??= Object.GetComponentInChildren<FlowTextController>(includeInactive: true);
        if (isNew) BarRoom.instance.Enter(this);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (m_followCtrl is not null) BarRoom.instance.Enter(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // Asking for the instance could add a component to the HUD root while the game shuts down.
        if (!GlobalManager.isQuitting) BarRoom.instance.Leave(this);
    }

    public void Reset() { }
}
