namespace Dravo.Client;

/// <summary>
/// An effect on a fighter. It shows itself on the bearer and casts its end effects when it stops. By itself it changes
/// nothing; what it can do in the sender's name is in XObjectEffect.Deeds.cs.
/// </summary>
[EffectType("Basic")]
[EffectType("Flag")]
public partial class XObjectEffect : XEffect
{
    protected readonly string m_attackerUID;
    protected readonly string m_attackerID;

    /// <summary>The bearer.</summary>
    protected readonly SceneObject? m_master;

    /// <summary>The sender's numbers. The tree is his own, so they change with him, and it outlives him.</summary>
    protected readonly JsonTree? m_attacker_cp;

    protected readonly int m_attackerLevel;
    protected readonly SkillRecord m_skillProp;
    protected readonly string m_camp;
    private string m_fxUID = "";
    private Flight? m_flight;

    public XObjectEffect(EffectRecord prop) : base(prop)
    {
        m_master = prop.Master;
        m_attackerUID = prop.AttackerUid;
        m_attackerID = prop.AttackerId;
        m_attacker_cp = prop.AttackerCp;
        m_attackerLevel = prop.AttackerLevel;
        m_skillProp = prop.SkillProp ?? JsonTree.Empty;
        m_camp = prop.Camp;
    }

    public override bool Start()
    {
        if (!base.Start()) return false;
        AddFx();
        FlowTip();
        return true;
    }

    protected override void OnStop()
    {
        RemoveFx();
        CastEffects(m_prop.EndEffect, m_master, m_prop);
        CastEffects(m_prop.EndEffectSender, m_attacker, m_prop);
        base.OnStop();
    }

    /// <summary>One that flies comes from the sender; any other stays on the bearer.</summary>
    public virtual void AddFx()
    {
        string id = m_prop.FxId;
        if (id.Length == 0 || !m_master.IsAlive()) return;
        Vector3 from = m_attacker.IsAlive() ? m_attacker.Position : m_master.Position;
        m_flight = FxHelper.CreateFlyFx(id, m_attacker, from, m_master, m_master.Position);
        if (m_flight is not null) m_flight.IsKept = true;
        else m_fxUID = BattleNews.PutOn(m_master, m_attacker, id, m_belongSkillID, time: 0); // a great skill holds the effect's clock, not the picture's
    }

    public void RemoveFx()
    {
        BattleNews.TakeOff(m_master, m_fxUID); // also off the fallen, who may rise again
        m_flight?.Cancel();
        (m_fxUID, m_flight) = ("", null);
    }

    public virtual void FlowTip()
    {
        if (m_prop.NotFlowTip) return;
        string id = m_prop.FlowId;
        string text = m_prop.FlowTip;
        if (id.Length > 0) BattleNews.Say(m_master, id);
        else if (text.Length > 0) BattleNews.SayName(m_master, text, m_prop.FlowColor);
    }
}
