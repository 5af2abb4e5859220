/*
 * Hears the hits its bearer deals and heals him by a share of each until its count is used up.
 */
namespace Dravo.Client;

/// <summary>Heals its bearer by a share of what its next hits deal.</summary>
[EffectType("SuckBlood")]
public sealed class SuckBloodEffect : HitEffect
{
    private readonly float m_percent;
    private int m_count;

    public SuckBloodEffect(EffectRecord prop) : base(prop)
    {
        m_percent = GetEffectAddValue(m_attacker_cp, prop);
        m_count = prop.Times;
    }

    protected override (string, CsCallbackFunc) Hearing => (Dealing, DoDamage);

    public void DoDamage(XEvent e)
    {
        if (m_count < 1 || HitOf(e) is not { } hit) return;
        // Spent before the healing is known, so a hit too small to heal a point also uses up one
        // of the count.
        m_count--;
        int healed = Numbers.ToInt(m_percent * hit.value);
        if (healed < 1) return;
        // Counted in full, even where the bearer's HP is nearly full.
        HealMaster(healed, counted: healed);
        BattleNews.Say(m_attacker, "flow_suck_blood", healed);
    }
}
