namespace Dravo.Client;

/// <summary>
/// All that can happen in a battle. The rules tell each thing here, once, and know nobody who shows it, counts it or writes it
/// down; what those do with it changes no fight. Texts and effects that a fighter's view shows are in the replay by themselves.
/// </summary>
public static partial class BattleNews
{
    private static readonly string[] s_damageTexts =
    [
        .. from kind in (string[])["_physical", "_magical"]
           from result in (string[])["_dmg", "_critical_dmg", ""]
           from whom in (string[])["_to_me", "_to_enemy"]
           select "flow" + kind + result + whom,
    ];

    private static PlaybackRecorder Recorder => PlaybackRecorder.instance;

    private static CombatStatMgr Statistics => CombatStatMgr.instance;

    /// <summary>A hit has come through, though shields may have left nothing of it.</summary>
    /// <param name="by">The uid of its dealer, who may be gone.</param>
    public static void Damaged(SceneObject who, string by, DamageCalContext hit)
    {
        if (hit.final_dmg_hp > 0)
        {
            Recorder.RecordDamage(who);
            Say(who, TextOf(hit, who), '-', hit.final_dmg_hp);
        }
        Statistics.PushElementDamage(by, UidOf(who), hit.e_val);
        Statistics.PushCombatDamage(by, UidOf(who), hit.damageType, hit.value);
    }

    /// <param name="by">The uid of the one on whose account it goes.</param>
    /// <param name="text">The number's row of the table "effect_flow_tip"; "" for a heal too small to be told.</param>
    /// <param name="credit">What counts for the healer, if not all of it.</param>
    public static void Healed(SceneObject who, string by, int hp, string text, int? credit = null)
    {
        Statistics.PushCombatHeal(by, UidOf(who), credit ?? hp);
        if (text.Length > 0) Say(who, text, '+', hp);
        Recorder.RecordHeal(who);
    }

    /// <summary>A fighter has recovered by himself.</summary>
    public static void Recovered(SceneObject who, int hp, int gained)
    {
        Say(who, "auto_recover_hp", '+', hp);
        Statistics.PushAutoRestore(UidOf(who), gained);
    }

    public static void RageChanged(SceneObject who) => Recorder.RecordRage(who);

    public static void RageGainedByHitting(SceneObject who, int rage) => Statistics.PushHitRestoreRage(UidOf(who), rage);

    public static void RageGainedByPain(SceneObject who, int rage) => Statistics.PushBeHitRestoreRage(UidOf(who), rage);

    public static void RageGainedByKill(SceneObject who, int rage)
    {
        Statistics.AddKillRecoverRage(UidOf(who), rage);
        Say(who, "flow_kill_recover_rage", rage);
    }

    public static void RagePaid(SceneObject who, int rage) => Statistics.AddRageSkill(who, rage);

    public static void SkillBegun(SceneObject who, SkillObject skill)
    {
        string name = skill.skillProp!.Name;
        if (skill.type == SKILL_TYPE.RAGE_SKILL) SayChange(who, "active_skill", true, 0, name);
        else if (skill.type == SKILL_TYPE.CD_SKILL) SayChange(who, "auto_skill", true, 0, name);
    }

    public static void Fallen(SceneObject who) => Statistics.PushDeath(UidOf(who));

    public static void Died(SceneObject? who, SceneObject? killer) => BattleView.instance.Died(who, killer);

    /// <summary>Nobody will call him back to life any more.</summary>
    public static void Vanished(SceneObject who, float time)
    {
        ViewOf(who)?.RemoveAllFX();
        ViewOf(who)?.FadeOut(time);
        Recorder.RecordHeroDeath(who, false);
    }

    public static void Reborn(SceneObject who) => BattleView.instance.Reborn(who);

    public static void ChangedSides(SceneObject who)
    {
        BattleView.instance.ChangedSides(who);
        Recorder.RecordChangedSides(who);
    }

    /// <summary>Somebody comes into a battle, or into one that begins.</summary>
    public static void Joined(SceneObject master, JsonTree who, Vector3 pos, Quaternion orient) =>
        Recorder.RecordCreateXViewObject(master, who, pos, orient);

    public static void GraveLeft(Vector3 pos) => Recorder.RecordCreateCorpse(pos);

    public static void GraveGone(int index) => Recorder.RecordDestroyCorpse(index);

    private static IAvatarController? ViewOf(SceneObject? who) => who.IsAlive() ? who.GetAvatarController() : null;

    private static string UidOf(SceneObject who) => who.GetPropController()!.GetString("uid");

    private static string TextOf(DamageCalContext hit, SceneObject who)
    {
        int kind = hit.damageType == DAMAGE_TYPE.PHYSICAL_ATTACK ? 0 : 1;
        int result = hit.type == DMG_RESULT.NORMAL ? 0 : hit.type == DMG_RESULT.CRITICAL ? 1 : 2;
        return s_damageTexts[(kind * 3 + result) * 2 + (who.GetCombatController()!.isMainPlayer ? 0 : 1)];
    }
}
