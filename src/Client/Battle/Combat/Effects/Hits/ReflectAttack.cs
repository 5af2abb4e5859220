namespace Dravo.Client;

/// <summary>Strikes back at whoever hurts the bearer, at once or with something that flies.</summary>
[EffectType("ReflectAttack")]
public class ReflectAttack(EffectRecord prop) : HitEffect(prop)
{
    private readonly float m_depth = prop.CounterDepth;

    protected override (string, CsCallbackFunc) Hearing => (BeforeLoss, __check_do_counter_attack);

    public void __check_do_counter_attack(XEvent e)
    {
        // Two such fighters would strike back at each other's blows until one is dead.
        if (HitOf(e) is not { isAnswer: false } hit) return;
        List<int> answered = m_prop.InDamageType;
        if (answered.Count > 0 && !answered.Contains((int)hit.damageType)) return;
        string id = m_prop.HitFxId;
        if (ConfigManager.tables.Row<FxRow>(id) is not { } row)
        {
            Log.Error("unknown fx ,id:" + id);
            return;
        }
        if (!FxHelper.IsFlyFx(row.Type)) __counter_attack(e);
        else if (e.ps.GetSceneObject("attacker") is { IsDestroyed: false } enemy) Send(id, enemy);
    }

    public virtual void __counter_attack(XEvent e)
    {
        if (e.ps.GetSceneObject("attacker") is { } enemy && !enemy.IsNullOrDead()) StrikeNextStep(enemy);
    }

    // Methods of their own: closures cost nothing where no blow is answered.
    private void Send(string fx, SceneObject enemy) => Flights.instance.Launch(JsonTree.Create(
        "fx_id", fx, "sender", m_master, "src_object", m_master, "target_object", enemy,
        "on_hit", (CsCallbackFunc)(_ => __counter_attack(XEvent.Create("be_damage", "attacker", enemy)))));

    private void StrikeNextStep(SceneObject enemy) => enemy.GetEffectController()?.NextFrame(_ =>
    {
        DoEffectDamage(enemy, m_depth, GetDamageType(), 0, isAnswer: true);
        BattleNews.Say(m_master, "flow_reflect_attack");
    });
}
