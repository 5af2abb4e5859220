namespace Dravo.Client;

/// <summary>
/// An effect that has its say in single hits. Its handler runs inside the hit and may change the hit's value; handlers on one
/// fighter run in the order in which their effects started.
/// </summary>
public abstract class HitEffect(EffectRecord prop) : XObjectEffect(prop)
{
    /// <summary>The dealer may still have shields and the like; afterwards comes the bearer's own say in hits that it deals.</summary>
    protected const string BeforeHit = "damage_modify", Dealing = "do_damage_modify", BeforeLoss = "be_damage";

    protected readonly string m_numericType = prop.NumericType;
    private EventController? m_bus;
    private string m_event = "";
    private CsCallbackFunc? m_handler;

    /// <summary>Whose hits it hears of: those that he takes or, with <see cref="Dealing"/>, those that he deals.</summary>
    protected virtual SceneObject? Heard => m_master;

    /// <summary>The moment of a hit in which it has its say, and how.</summary>
    protected abstract (string Moment, CsCallbackFunc Handler) Hearing { get; }

    public override bool Start()
    {
        base.Start();
        if (!Heard.IsAlive() || Heard.GetEventController() is not { } bus) return true;
        (m_bus, (m_event, m_handler)) = (bus, Hearing);
        bus.SetEventListener(m_event, Heard.GetPropController(), m_handler, false);
        return true;
    }

    protected override void OnStop()
    {
        if (m_bus.IsAlive()) m_bus.RemoveEventListener(m_event, m_bus.Object.GetPropController(), m_handler!);
        base.OnStop();
    }

    /// <summary>The hit as it stands; none for an event without one.</summary>
    protected static DamageCalContext? HitOf(XEvent e) => e.ps.GetObject("damage_result") as DamageCalContext;

    /// <summary>The bearer gets HP for a hit, on the sender's account.</summary>
    /// <param name="text">The number's row of the table "effect_flow_tip", if it is told over the bearer.</param>
    protected void HealMaster(int hp, int counted, string text = "")
    {
        m_master!.GetCombatController()!.HealHP(hp);
        BattleNews.Healed(m_master!, m_attackerUID, hp, text, counted);
    }
}
