namespace Dravo.Client;

/// <summary>What fights need to know of effects: which of them travel, and the way from an attacker to whom it hits.</summary>
public static class FxHelper
{
    public static bool IsFlyColliderFx(JsonTree? fxCfg)
    {
        if (fxCfg is not null) return IsFlyColliderFx(fxCfg.GetString("type"));
        Log.Error("unknown fx ");
        return false;
    }

    public static bool IsFlyColliderFx(string type) => type is "fly_collider";

    public static bool IsSceneFx(string type) => type is "scene";

    public static bool IsFlyFx(string type) => type is "fly" or "fly_surround" or "spline_fly" or "fly_chain";

    public static bool IsChainFx(string type) => type is "chain";

    public static bool IsFallFx(string type) => type is "fall";

    /// <summary>Whether an effect is on its way for a while, and may hit somebody there.</summary>
    public static bool Travels(string fxID) =>
        ConfigManager.tables.Row<FxRow>(fxID)?.Type is { } type && (TravelsTo(type) || IsFallFx(type) || type == "fly_sin");

    /// <summary>Something that flies between fighters or points; none for an effect that doesn't fly.</summary>
    public static Flight? CreateFlyFx(string fxID, SceneObject? src_object, Vector3 src_pos, SceneObject? target, Vector3 tgt_pos)
    {
        if (ConfigManager.tables.Row<FxRow>(fxID) is not { } row || !TravelsTo(row.Type)) return null;
        FxRecord ps = JsonTree.Create("fx_id", fxID, "sender", src_object);
        if (src_object.IsAlive()) ps.SrcObject = src_object;
        else ps.SrcPos = src_pos;
        if (target.IsAlive()) ps.TargetObject = target;
        else ps.TgtPos = tgt_pos;
        return Flights.instance.Launch(ps);
    }

    /// <summary>An effect from an attacker to a target, or to a point; those that fly report hits and their end, and are returned.</summary>
    public static Flight? CreateAttackFx(
        SceneObject? attacker, string belong_skill_id, string fxID, SceneObject? target, Vector3 tgt_pos, object? userdata,
        CsCallbackFunc? on_hit, CsCallbackFunc? on_over)
    {
        if (attacker.IsNullOrDead()) return null;
        if (ConfigManager.tables.Row<FxRow>(fxID) is not { } row)
        {
            Log.Error("unknown fx ,id:" + fxID);
            return null;
        }
        string type = row.Type;
        if (!TravelsTo(type))
        {
            if (!target.IsNullOrDead()) BattleNews.PutOn(target, attacker, fxID, belong_skill_id);
            else ShowAt(tgt_pos, attacker, fxID, belong_skill_id);
            return null;
        }
        FxRecord ps = Flights.instance.Parameters.Take();
        ps.FxId = fxID;
        ps.Sender = attacker;
        ps.SrcObject = attacker;
        ps.Userdata = userdata;
        ps.BelongSkillId = belong_skill_id;
        Aim(ps, type, target, tgt_pos);
        ps.OnHit = on_hit;
        ps.OnOver = on_over;
        ChooseSourceBone(ps, row, attacker, belong_skill_id);
        return Flights.instance.Launch(ps);
    }

    private static void ShowAt(Vector3 place, SceneObject attacker, string fx, string skill)
    {
        if (!BattleNews.IsWanted(fx)) return;
        FxRecord ps = Flights.instance.Parameters.Take();
        ps.FxId = fx;
        ps.Sender = attacker;
        ps.SrcObject = attacker;
        ps.SrcPos = place;
        ps.BelongSkillId = skill;
        BattleNews.Show(ps);
    }

    /// <summary>What follows a fighter needs no point.</summary>
    private static void Aim(FxRecord ps, string type, SceneObject? target, Vector3 point)
    {
        ps.TargetObject = target;
        if (!target.IsAlive()) ps.TgtPos = point;
        else if (IsFlyColliderFx(type)) ps.TgtPos = point == Vector3.Zero ? target.Position : point;
    }

    /// <summary>From somebody to somebody, and not from above.</summary>
    private static bool TravelsTo(string type) => IsFlyFx(type) || IsFlyColliderFx(type) || IsChainFx(type);

    /// <summary>A fighter with several muzzles uses them in turn, for each skill anew.</summary>
    private static void ChooseSourceBone(FxRecord ps, FxRow row, SceneObject attacker, string skill)
    {
        string format = row.SrcBone;
        if (format.Contains("{0}"))
        {
            ps.Muzzle = format.Replace("{0}", "0");
            return;
        }
        if (row.SrcBones is not { Count: > 0 } bones) return;
        PropController memory = attacker.GetPropController()!;
        string key = skill + "_last_bon_index";
        int next = (memory.GetInt(key, -1) + 1) % bones.Count;
        memory.SetInt(key, next, false);
        ps.Muzzle = bones[next];
    }
}
