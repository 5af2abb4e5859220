/*
 * Does all its work inside Start: it strikes each enemy the search finds once and stops, and a
 * dead bearer strikes nobody and makes Start return false.
 */
namespace Dravo.Client;

/// <summary>Takes a share of every enemy's full HP, larger each time its skill is used.</summary>
[EffectType("SweepingStrike")]
public sealed class SweepingStrikeEffect(EffectRecord prop) : XObjectEffect(prop)
{
    public override bool Start()
    {
        base.Start();
        bool isAble = !m_master.IsNullOrDead();
        if (isAble) Strike(m_master!);
        Stop();
        return isAble;
    }

    /// <summary>The last share goes on for all further uses.</summary>
    public float GetDirectDmgPercent(int useCount)
    {
        List<float> shares = m_prop.Shares;
        // With shares 0.1, 0.2 and 0.3, a count of 0 gives 0.1 and a count of 5 gives 0.3. The
        // empty list is caught first, because Clamp throws when its upper bound is -1.
        return shares.Count == 0 ? 0 : shares[Math.Clamp(useCount, 0, shares.Count - 1)];
    }

    private void Strike(SceneObject master)
    {
        // A skill that the bearer doesn't have counts as never used and so gets the first share.
        int uses = master.GetCombatController()!.GetSkillObject(m_skillProp.Id)?.useCount ?? 0;
        float share = GetDirectDmgPercent(uses);
        BattleNews.Say(master, "flow_mieshi_atk", uses);
        FindParam everybody = FindParam.New();
        everybody.attackerPos = everybody.refPos = master.Position;
        everybody.attackerCamp = m_camp;
        everybody.self = master;
        foreach (SceneObject enemy in ObjectSearcher.FindXObjects(everybody))
        {
            // Measured by full HP, so a wounded enemy loses as much as a fresh one.
            DoDirectDamage(enemy, Numbers.ToInt(share * enemy.GetCombatController()!.GetMaxHP()), GetDamageType(), 0);
            BattleNews.Say(enemy, "flow_mieshi_dmg");
        }
    }
}
