/*
 * Makes the fighters and mines that a skill calls into battle. CreateSummonMonster looks up the
 * monster's row and the summoner's master, has SummonRecord derive the record from the summoner's
 * numbers, and builds the object from that record at a place on the field. A mine then goes to the
 * battle's mine manager, a fighter to the master's formation. The result is null when the row, the
 * master or the built object is missing.
 */
namespace Dravo.Client;

public static partial class SkillHelper
{
    /// <summary>A monster, or a mine, made of a share of its summoner's strength.</summary>
    public static SceneObject? CreateSummonMonster(SceneObject summoner, SkillRecord skillProp, Vector3 pos, string monster_id)
    {
        BattleState battle = GlobalManager.instance.currentBattleState!;
        if (ConfigManager.tables.Row<ObjectRow>(monster_id) is not { } row || battle.GetMasterPlayer(summoner) is not { } master) return null;
        JsonTree record = SummonRecord(summoner, skillProp, row, monster_id);
        Vector3 place = GridManager.instance.PutInField(pos);
        // The cell is read from the corrected place, not from pos, so the record agrees with where
        // the object is put.
        GridManager.instance.GetGridXZ(place, out int x, out int z);
        // A fighter walks in the column of its first place.
        record["init_x"] = GridManager.instance.NearestColumn(x);
        record["init_z"] = z;
        if (ObjectBuilder.instance.CreateXObject(master, record, place, summoner.Rotation) is not { } made) return null;

        made.GetComponent<SummonMonsterController>()?.Init(summoner, skillProp.SummonKeepTime);
        foreach (string effect in skillProp.SummonEffectIds)
            made.GetEffectController()?.AddEffect(summoner, skillProp, JsonTree.Create("effect_id", effect));
        if (skillProp.SummonNonTrackable) made.GetPropController()!.SetBool("non_trackable", true, false);
        bool hasSkills = row.Skill is { Count: > 0 };
        // A row whose skill list is null or empty makes a summon that only idles.
        if (hasSkills) made.GetBehaviorController()?.Alert();
        else made.GetBehaviorController()?.Idle();
        made.Name = row.Id;
        if (made.IsLandmine())
        {
            // A mine leaves here, so it gets neither a slot in the formation nor the "die"
            // listener below.
            battle.LandmineMgr.AddLinemine(made);
            return made;
        }
        master.GetFormationController()?.AddHero(made);
        made.GetEventController()!.SetEventListener("die", made.GetPropController(), battle.OnDie, false);
        return made;
    }

    private static JsonTree SummonRecord(SceneObject summoner, SkillRecord skillProp, ObjectRow row, string monster_id)
    {
        CombatController combat = summoner.GetCombatController()!;
        PropController prop = summoner.GetPropController()!;
        float share = skillProp.SummonPropPercent;
        JsonTree cp = new JsonTree();
        cp.AddNumberic(combat.GetCombatProps(), true);
        // Multiplies the numbers gathered in cp. Hit points are scaled separately below and cut to
        // a whole number: a share of 0.5 of 1001 gives 500.
        cp.EachMulNumber(share);
        JsonTree record = JsonTree.Create(
            "level", prop.As<HeroRecord>().Level,
            "n_cp", cp,
            "hp", (int)(share * combat.GetMaxHP()),
            "camp", combat.camp,
            "id", monster_id,
            "is_summon", true,
            "is_landmine", monster_id == "landmine",
            "summoner", summoner,
            "summoner_uid", prop.GetString("uid"));
        // The row gives only the skill ids; their level is that of the summoning skill.
        JsonTree skills = new JsonTree();
        foreach ((string id, object? _) in row.Skill ?? JsonTree.Empty)
            skills[id] = JsonTree.Create("skill_id", id, "level", skillProp.Level, "usable", true);
        record["skill"] = skills;
        return record;
    }
}
