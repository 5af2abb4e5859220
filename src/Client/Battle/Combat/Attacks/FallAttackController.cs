/*
 * Schedules a skill's effects and turns each landing into hits around a point. StartAttack calls
 * PlayFx, which reads the rows of ExecuteFx; Schedule picks by target type where and when each one
 * drops, and CreateFx shows it. A falling effect carries m_land and raises m_wait_attack_fx, which
 * on_fx_hit_target lowers when it lands. Effects of other types get no callback and so cause no
 * hits here.
 */
namespace Dravo.Client;

/// <summary>Things fall onto places; each hits whoever stands around where it lands, and may use up the grave there.</summary>
[AttackType("fall")]
public sealed class FallAttackController : AttackController
{
    private readonly CsCallbackFunc m_land;

    /// <summary>Landings so far.</summary>
    private int m_idx;

    public FallAttackController() => m_land = on_fx_hit_target;

    private bool TakesCorpses => (TARGET_CAMP)m_attackCxt.skillProp.Camp == TARGET_CAMP.CORPSE;

    protected override void StartAttack()
    {
        base.StartAttack();
        if (state == STATE.END) return;
        // Controllers are used again, so a count left from the last attack would keep this one
        // from creating its land mine.
        m_idx = 0;
        PlayFx();
    }

    private void PlayFx()
    {
        if (m_attackCxt.skillProp.ExecuteFx is not { } table) return;
        foreach ((string _, object? value) in table)
            if (value is JsonTree row) Schedule(row.GetString("id"), row.GetFloat("begin_time"), row.GetFloat("interval"), (FX_TARGET_TYPE)row.GetInt("target_type"));
    }

    private void Schedule(string fx, float begin, float interval, FX_TARGET_TYPE where)
    {
        switch (where)
        {
            case FX_TARGET_TYPE.SELF:
                DelayCall(begin, _ => DropOnAttacker(fx));
                break;
            case FX_TARGET_TYPE.TARGET:
                // These are put on the target directly and not through CreateFx, so no landing
                // follows and nothing is hit by them here.
                EachTarget(begin, interval, target =>
                {
                    if (!target.IsNullOrDead()) BattleNews.PutOn(target, m_attackCxt.attacker, fx);
                });
                break;
            case FX_TARGET_TYPE.TARGET_POINT:
                EachTarget(begin, interval, target =>
                {
                    // A corpse is passed as itself, so that the landing can check it again and use
                    // it up. For others the place is fixed at the drop, wherever they go
                    // afterwards.
                    if (!target.IsNullOrNotActivate()) CreateFx(fx, target.Position, target.IsCorpse() ? target : target.Position, target);
                });
                break;
            case FX_TARGET_TYPE.AREA_FRONT:
                DropLater(begin, fx, m_attackCxt.areaFront);
                break;
            case FX_TARGET_TYPE.AREA_CENTER:
                DropLater(begin, fx, m_attackCxt.areaCenter);
                break;
            case FX_TARGET_TYPE.AREA_FAR:
                DropLater(begin, fx, m_attackCxt.areaFar);
                break;
            case FX_TARGET_TYPE.AREA_SELECTED_POINT:
                // With begin 0.5 and interval 0.2, the third spot gets its effect at 0.5 + 0.2 * 2
                // = 0.9.
                for (int k = 0; k < m_attackCxt.spots.Count; k++) DropLater(begin + interval * k, fx, m_attackCxt.spots[k]);
                break;
        }
    }

    private void EachTarget(float begin, float interval, Action<SceneObject> act)
    {
        for (int k = 0; k < m_attackCxt.targets.Count; k++)
        {
            // Read now and not in the lambda, which would share k and see its value after the
            // loop. Whether the target still lives is left to act, when its time comes.
            SceneObject target = m_attackCxt.targets[k];
            DelayCall(begin + interval * k, _ => act(target));
        }
    }

    private void DropLater(float delay, string fx, Vector3 point) => DelayCall(delay, _ => CreateFx(fx, point, point));

    private void DropOnAttacker(string fx)
    {
        if (IsAttackerDead()) return;
        SceneObject attacker = m_attackCxt.attacker!;
        if (FxHelper.IsFallFx(ConfigManager.tables.Row<FxRow>(fx)?.Type ?? "")) CreateFx(fx, attacker.Position, attacker.Position);
        else BattleNews.PutOn(attacker, attacker, fx);
    }

    /// <param name="over">Whoever is seen below it; it hits the place.</param>
    private void CreateFx(string fxID, Vector3 pos, object userdata, SceneObject? over = null)
    {
        if (ConfigManager.tables.Row<FxRow>(fxID) is not { } row)
        {
            Log.Exception(new InvalidOperationException("unknown fx ,id:" + fxID));
            return;
        }
        FxRecord ps = JsonTree.Create("fx_id", fxID, "sender", m_attackCxt.attacker, "src_pos", pos, "userdata", userdata, "on_hit", null, "over_object", over);
        if (FxHelper.IsFallFx(row.Type))
        {
            // Only these report back; the attack stays open for them, or its context would serve the next one by then.
            m_wait_attack_fx++;
            ps.OnHit = m_land;
        }
        BattleNews.Show(ps);
    }

    private void on_fx_hit_target(XEvent e)
    {
        // Lowered before any early return, so that a landing that hits nothing also counts as
        // reported.
        m_wait_attack_fx--;
        object? aim = e.ps.GetObject("userdata");
        if (aim is SceneObject corpse)
        {
            // The corpse may have gone while the effect fell; then there is no hit and the landing
            // isn't counted.
            if (corpse.IsNullOrNotActivate()) return;
            aim = corpse.Position;
            if (TakesCorpses) GlobalManager.instance.currentBattleState?.DestroyCorpse(corpse);
        }
        else if (TakesCorpses)
        {
            // A skill that takes corpses does nothing where it was aimed at a bare place.
            return;
        }
        if (aim is not Vector3 point) return;
        HitAround(point);
        // Only the first landing that gets this far creates the land mine; those that returned
        // above leave m_idx at 0 for the next.
        if (m_idx++ == 0) CreateLandMine();
    }
}
