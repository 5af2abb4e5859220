namespace Dravo.Client;

/// <summary>Sends every hit on its bearer back to the dealer.</summary>
[EffectType("ReflectDamage")]
public class ReflectDamageEffect(EffectRecord prop) : HitEffect(prop)
{
    private readonly float m_depth = prop.Depth;

    protected override (string, CsCallbackFunc) Hearing => (BeforeHit, do_reflect_damage);

    public virtual void do_reflect_damage(XEvent e)
    {
        // Two mirrors would pass one hit back and forth without end.
        if (HitOf(e) is not { isAnswer: false } hit) return;
        int back = Numbers.ToInt(MathF.Round(m_depth * hit.value));
        if (e.ps.GetObject("attacker") is SceneObject dealer && !dealer.IsNullOrDead())
        {
            DoDirectDamage(dealer, back, hit.damageType, 0, isAnswer: true);
            CastEffects(m_prop.AttachEffectId, dealer);
        }
        hit.value = 0;
        BattleNews.Say(m_master, "flow_reflect_dmg", back);
    }
}
