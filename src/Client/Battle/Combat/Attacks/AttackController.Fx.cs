/*
 * Turns the rows of a skill's effect table into launches. AttackTargets walks the table,
 * __play_single_exec_fx chooses what a row aims at, and an AttackFx from FxFor does the waiting
 * and counts the effects in flight. Aims come from the attack's context, so SetContext has to run
 * first.
 */
namespace Dravo.Client;

/// <summary>Which of a skill's effects are shown, when and where.</summary>
public abstract partial class AttackController
{
    /// <summary>
    /// Kept from one attack to the next: a launcher reads the context through its controller at
    /// launch, so it holds nothing of an earlier attack.
    /// </summary>
    private readonly List<AttackFx> m_fx = [];

    /// <summary>Shows the skill's effects; those that fly report whom they hit, and the last one's end.</summary>
    public virtual void AttackTargets(CsCallbackFunc? on_fx_hit_target, CsCallbackFunc? on_over)
    {
        if (m_attackCxt.skillProp.ExecuteFx is not { } table) return;
        foreach ((string _, object? value) in table)
            if (value is JsonTree row) __play_single_exec_fx(row, on_fx_hit_target, on_over);
    }

    public void __play_single_exec_fx(JsonTree exec_fx_cfg, CsCallbackFunc? on_fx_hit_target, CsCallbackFunc? on_over)
    {
        string id = exec_fx_cfg.GetString("id");
        // An unknown id costs only this row; AttackTargets goes on with the next.
        if (ConfigManager.tables.Row<FxRow>(id) is not { } row)
        {
            Log.Error("unknown fx ,id:" + id);
            return;
        }
        AttackFx fx = FxFor(id, row, on_fx_hit_target, on_over);
        float begin = exec_fx_cfg.GetFloat("begin_time");
        // Spreads the launches over the targets or spots: with a begin of 0.5 and the default
        // interval, the third starts at 0.5 + 0.2 * 2 = 0.9.
        float interval = exec_fx_cfg.GetFloat("interval", 0.2f);
        switch ((FX_TARGET_TYPE)exec_fx_cfg.GetInt("target_type"))
        {
            case FX_TARGET_TYPE.SELF:
                fx.ShowOnAttacker(begin);
                break;
            case FX_TARGET_TYPE.TARGET:
                for (int k = 0; k < m_targets.Count; k++) fx.LaunchAt(begin + interval * k, m_targets[k]);
                break;
            // The place is read when the delay is up, so the effect goes to where the target
            // stands then.
            case FX_TARGET_TYPE.TARGET_POINT:
                for (int k = 0; k < m_targets.Count; k++) fx.LaunchAtPlaceOf(begin + interval * k, m_targets[k]);
                break;
            case FX_TARGET_TYPE.AREA_FRONT:
                fx.LaunchAtPoint(begin, m_attackCxt.areaFront);
                break;
            case FX_TARGET_TYPE.AREA_CENTER:
                fx.LaunchAtPoint(begin, m_attackCxt.areaCenter);
                break;
            case FX_TARGET_TYPE.AREA_FAR:
                fx.LaunchAtPoint(begin, m_attackCxt.areaFar);
                break;
            case FX_TARGET_TYPE.AREA_SELECTED_POINT:
                for (int k = 0; k < m_spots.Count; k++) fx.LaunchAtPoint(begin + interval * k, m_spots[k]);
                break;
        }
    }

    /// <summary>A controller serves many attacks, so what launches its effects is kept with it.</summary>
    private AttackFx FxFor(string id, FxRow row, CsCallbackFunc? on_hit, CsCallbackFunc? on_over)
    {
        // Delegates are equal when method and object are the same. A caller that passes a new
        // closure each time gets a new launcher each time, and the list grows.
        foreach (AttackFx known in m_fx)
            if (known.Serves(id, on_hit, on_over)) return known;
        AttackFx fx = new AttackFx(this, id, row.Type, on_hit, on_over);
        m_fx.Add(fx);
        return fx;
    }
}
