/*
 * Places one monster on an empty grid near the bearer and ends within Start, so the effect doesn't
 * last as long as the monster.
 */
namespace Dravo.Client;

/// <summary>Calls its skill's monster to the bearer's side.</summary>
[EffectType("Summon")]
public sealed class SummonEffect(EffectRecord prop) : XObjectEffect(prop)
{
    public override bool Start()
    {
        base.Start();
        // A dead bearer calls nobody, yet Start still returns true.
        if (!m_master.IsNullOrDead()) Summon(m_master);
        Stop();
        return true;
    }

    private void Summon(SceneObject master)
    {
        GridManager grid = GridManager.instance;
        Vector3 place = grid.GetGridCenter(grid.FindEmptyGridNearby(master));
        string monster = m_skillProp.SummonMonsterId;
        if (SkillHelper.CreateSummonMonster(master, m_skillProp, place, monster) is null) Log.Error("fail to summon monster " + monster);
    }
}
