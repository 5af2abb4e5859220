/*
 * Start sends one fx for each pair of ally and effect id, and the arrival callback adds the
 * effect; the spreading effect itself stops at once.
 */
namespace Dravo.Client;

/// <summary>Sends effects to the friends around its bearer; each takes hold when it arrives.</summary>
[EffectType("Spread")]
public sealed class SpreadEffect(EffectRecord prop) : XObjectEffect(prop)
{
    public override bool Start()
    {
        base.Start();
        if (m_master.IsAlive()) Spread(m_master);
        Stop();
        return true;
    }

    private void Spread(SceneObject master)
    {
        string fx = m_prop.StartFxId;
        foreach (SceneObject ally in FindAround(master.Position, TARGET_CAMP.MY_TREAM, m_prop.TargetCount, master, out _))
            foreach (string id in m_prop.AttachEffectId)
                SendFx(fx, m_attacker, master.Position, ally, _ =>
                {
                    // Checked on arrival, since the ally may have died while the fx was on its
                    // way.
                    if (!ally.IsNullOrDead()) AddObjectEffectTo(ally, id, null);
                });
    }
}
