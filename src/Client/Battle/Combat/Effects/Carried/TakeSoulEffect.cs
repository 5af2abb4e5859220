namespace Dravo.Client;

/// <summary>Takes the graves around its bearer; each soul that reaches the sender gives the bearer an effect.</summary>
[EffectType("TakeSoul")]
public sealed class TakeSoulEffect(EffectRecord prop) : XObjectEffect(prop)
{
    private const int MostSouls = 100;

    public override bool Start()
    {
        base.Start();
        if (m_master.IsNullOrDead())
        {
            Stop();
            return false;
        }
        if (m_prop.AttachEffectId is [{ } effect, ..]) TakeSouls(m_master, effect);
        return true;
    }

    private void TakeSouls(SceneObject master, string effect)
    {
        foreach (SceneObject corpse in FindAround(master.Position, TARGET_CAMP.CORPSE, MostSouls, null, out _))
        {
            BattleNews.Show(m_prop.StartFxId, corpse.Position, m_attacker);
            SendFx(m_prop.CompleteFxId, m_attacker, corpse.Position, m_attacker, _ =>
            {
                if (!master.IsNullOrDead() && AddObjectEffectTo(master, effect, null).Length == 0) Log.Error("fail to add effect " + effect);
            });
            // At once, so that nobody else takes it.
            GlobalManager.instance.currentBattleState?.DestroyCorpse(corpse);
        }
    }
}
