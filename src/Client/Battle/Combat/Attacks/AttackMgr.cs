namespace Dravo.Client;

/// <summary>Runs the attacks of a level. Controllers are kept by type and used again.</summary>
public sealed class AttackMgr : XBattleSmartBehaviour
{
    private static AttackMgr? s_instance;

    /// <summary>A controller class for each "attack_type".</summary>
    private static readonly Dictionary<string, Func<SceneObject, AttackController>> s_types = new()
    {
        ["general"] = static root => root.AddComponent<GeneralAttackController>(),
        ["fly"] = static root => root.AddComponent<FlyAttackController>(),
        ["fly_collider"] = static root => root.AddComponent<FlyColliderAttackController>(),
        ["fall"] = static root => root.AddComponent<FallAttackController>(),
        ["chain_many"] = static root => root.AddComponent<ChainManyAttackController>(),
        ["fly_many"] = static root => root.AddComponent<FlyManyAttackController>(),
    };

    private readonly Dictionary<string, List<AttackController>> m_freeList = [];

    public static AttackMgr instance => s_instance ?? throw new InvalidOperationException("no level is loaded");

    /// <summary>The running ones.</summary>
    public List<AttackController> attackCtrls { get; } = [];

    /// <summary>Starts a skill's attack; none for a type that doesn't exist.</summary>
    public AttackController? ExecSkillAttack(in AttackContext cxt)
    {
        if (Alloc(cxt.skillProp.GetString("attack_type")) is not { } attack) return null;
        attack.SetContext(cxt);
        attackCtrls.Add(attack);
        attack.DoAttack();
        return attack;
    }

    public AttackController? Alloc(string attackType)
    {
        if (m_freeList.TryGetValue(attackType, out List<AttackController>? free) && free.Count > 0)
        {
            AttackController last = free[^1];
            free.RemoveAt(free.Count - 1);
            last.Enabled = true;
            return last;
        }
        if (s_types.TryGetValue(attackType, out Func<SceneObject, AttackController>? create)) return create(Object);
        Log.Error("unknown attack type, attack type :" + attackType);
        return null;
    }

    public void Free(string attackType, AttackController obj)
    {
        attackCtrls.Remove(obj);
        obj.Enabled = false;
        if (!m_freeList.TryGetValue(attackType, out List<AttackController>? free)) m_freeList.Add(attackType, free = []);
        free.Add(obj);
    }

    protected override void OnCreated() => s_instance = this;

    protected override void OnDestroyed()
    {
        if (s_instance == this) s_instance = null;
    }
}
