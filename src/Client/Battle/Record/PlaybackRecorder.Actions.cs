/*
 * Turns each thing seen in a battle into one flat list of keys and values, which Note makes a tree
 * of and passes to RecordAction; there it gets its type and its step, and its keys are shortened.
 * Fighters are written by Key, which may hand out a new short name, and parameters by
 * PropObjectToString. Each method asks isNeedRecord itself, although RecordAction asks again,
 * because arguments are worked out before a call: without the early question an unrecorded battle
 * would still pay for them. Health goes through NoteHealth, which it shares with the comparison at
 * the end of a step.
 */
namespace Dravo.Client;

/// <summary>What the battle reports. Nothing is made or read before it is clear that somebody wants it.</summary>
public sealed partial class PlaybackRecorder
{
    public void RecordAnimation(SceneObject actor, string name, bool restartSame, JsonTree? cfg)
    {
        if (isNeedRecord) Note("animation", "uid", Key(actor), "animation", name, "restart", restartSame, "ps", PropObjectToString(cfg));
    }

    /// <summary>
    /// Needs at least one victim, since the first is read without a check. He is told as "target";
    /// "others" is written only when there are more. Victims with the short names 2, 3 and 5 give
    /// target "2" and others "3" and "5".
    /// </summary>
    public void RecordLeap(SceneObject actor, IReadOnlyList<SceneObject> victims)
    {
        if (!isNeedRecord) return;
        if (victims.Count == 1) Note("leap", "uid", Key(actor), "target", Key(victims[0]));
        else Note("leap", "uid", Key(actor), "target", Key(victims[0]), "others", victims.Skip(1).Select(Key).ToList());
    }

    public void RecordAnimPause(SceneObject actor) => RecordActor("anim_pause", actor);

    public void RecordAnimResume(SceneObject actor) => RecordActor("anim_resume", actor);

    public void RecordCreateFx(JsonTree ps)
    {
        if (isNeedRecord) Note("fx", "ps", PropObjectToString(ps));
    }

    public void RecordDestroyFx(string fxUID)
    {
        if (isNeedRecord) Note("del_fx", "uid", fxUID);
    }

    /// <summary>
    /// Tells the share of health that is left, not the size of the blow, so it must be called after
    /// the health has changed: 300 of 1200 is noted as 0.25. NoteHealth also remembers the share,
    /// and so Follow does not tell the same loss again at the end of the step.
    /// </summary>
    public void RecordDamage(SceneObject actor)
    {
        if (isNeedRecord) NoteHealth("dmg", actor, HpShare(actor));
    }

    public void RecordHeal(SceneObject actor)
    {
        if (isNeedRecord) NoteHealth("heal", actor, HpShare(actor));
    }

    public void RecordRage(SceneObject actor)
    {
        // An actor without a combat controller is passed over here, while HpShare would tell 0 for
        // him.
        if (!isNeedRecord || actor.GetCombatController() is not { } combat) return;
        Note("rage", "uid", Key(actor), "value", BattleHelper.Share(combat.GetRage(), combat.GetMaxRage()));
    }

    // Whoever looks at the replay may speak another language than whoever has fought: texts of the game are told by their keys.
    public void RecordFlowTextByID(SceneObject actor, string flow_id, string text, float delay)
    {
        if (isNeedRecord) Note("flow_tip_id", "uid", Key(actor), "flow_id", flow_id, "text", text, "delay", delay);
    }

    public void RecordFlowBuffText(SceneObject actor, string flow_id, bool positive, string prefix_text, float value, float delay)
    {
        if (isNeedRecord)
            Note("flow_tip_buf", "uid", Key(actor), "flow_id", flow_id, "positive", positive, "prefix_text", prefix_text, "value", value, "delay", delay);
    }

    public void RecordFlowObjectEffectText(SceneObject actor, string name, string color, float delay)
    {
        if (isNeedRecord) Note("flow_tip_eff", "uid", Key(actor), "name", name, "color", color, "delay", delay);
    }

    public void RecordFlowText(SceneObject actor, string text, string template, string color, int font_size, float delay)
    {
        if (isNeedRecord)
            Note("flow_text", "uid", Key(actor), "text", text, "template", template, "color", color, "font_size", font_size, "delay", delay);
    }

    public void RecordChangedSides(SceneObject actor) => RecordActor("change_camp", actor);

    public void RecordHidden(SceneObject actor) => RecordActor("hidden", actor);

    public void RecordCancelHidden(SceneObject actor) => RecordActor("cancel_hidden", actor);

    public void RecordScale(SceneObject actor, float scale, float speed, string uid)
    {
        // The scaling has a uid of its own, kept as "s_uid" because "uid" already names the
        // fighter. RecordCancelScale must be given the same one to refer to it.
        if (isNeedRecord) Note("scale", "scale", scale, "speed", speed, "s_uid", uid, "uid", Key(actor));
    }

    public void RecordCancelScale(SceneObject actor, string uid)
    {
        if (isNeedRecord) Note("cancel_scale", "uid", Key(actor), "s_uid", uid);
    }

    public void RecordOverlay(SceneObject actor, int overlay)
    {
        if (isNeedRecord) Note("overlay", "uid", Key(actor), "ol", overlay);
    }

    public void RecordDimm(bool dimm)
    {
        if (isNeedRecord) Note("dimm", "dimm", dimm);
    }

    public void RecordCamera(string state, JsonTree? ps)
    {
        if (isNeedRecord) Note("camera", "state", state, "ps", PropObjectToString(ps));
    }

    /// <summary>Somebody joins the battle after its start.</summary>
    public void RecordCreateXViewObject(SceneObject master, JsonTree ps, Vector3 pos, Quaternion orient)
    {
        // The newcomer's tree carries the full uid and not the short name, and its keys stay long,
        // as it lies within the action.
        if (!isNeedRecord) return;
        HeroRecord hero = JsonTree.Create(
            "id", ps.GetString("id"), "uid", ps.GetString("uid"), "level", ps.GetString("level"),
            "quality", ps.GetInt("quality"), "sub_quality", ps.GetInt("sub_quality"), "skill", ps.GetSubJsonTree("skill"));
        // Left out when empty, so that the key is there only for a hero with a ride.
        string ride = ps.GetString("ride_path");
        if (ride.Length > 0) hero.Tree["ride_path"] = ride;
        Note("xobject", "ps", hero, "master", Side(master), "pos", Place(pos));
    }

    public void RecordHeroDeath(SceneObject actor, bool isNeedReborn)
    {
        if (isNeedRecord) Note("death", "uid", Key(actor), "is_reborn", isNeedReborn);
    }

    public void RecordCreateCorpse(Vector3 pos)
    {
        if (isNeedRecord) Note("create_corpse", "pos", Place(pos));
    }

    public void RecordDestroyCorpse(int idx)
    {
        if (isNeedRecord) Note("destroy_corpse", "idx", idx);
    }

    /// <summary>
    /// RecordAction dates this action later than the current step: a battle decided at step 400 has
    /// its result at 415.
    /// </summary>
    public void RecordBattleResult(SceneObject? winner, SceneObject? loser)
    {
        if (isNeedRecord) Note("result", "winner", Side(winner));
    }

    /// <summary>
    /// A missing second side is told as a share of 0.
    /// </summary>
    public void RecordBattleTotalHp(FormationController a, FormationController? b)
    {
        if (isNeedRecord) Note("total_hp", "a", HpShare(a), "b", HpShare(b));
    }

    /// <summary>
    /// For actions that need nothing but their type and the fighter.
    /// </summary>
    private void RecordActor(string recordType, SceneObject actor)
    {
        if (isNeedRecord) Note(recordType, "uid", Key(actor));
    }

    /// <summary>
    /// Keys and values alternate, so their number must be even and each key must stand right before
    /// its value.
    /// </summary>
    private void Note(string recordType, params ReadOnlySpan<object?> keysAndValues) => RecordAction(recordType, JsonTree.Create(keysAndValues));
}
