/*
 * Tallies the running battle as a tree with the two sides "a" and "b", below them one record per
 * fighter uid, and in a record one entry per kind of deed. The push methods pass a uid and a kind
 * to AddCombatStat, which has __get_hero_stat_info find or create the record and then adds to the
 * entry. StartCombat must come first, since without the two sides a push is logged as an error and
 * dropped.
 */
namespace Dravo.Client;

/// <summary>What each fighter did in the running battle. A summon's deeds are its summoner's.</summary>
public sealed class CombatStatMgr
{
    /// <summary>How much, and how often.</summary>
    private static readonly JsonTree s_entry = JsonTree.Create("val", 0, "n", 0);

    private JsonTree m_combatStat = new();

    public static CombatStatMgr instance { get; } = new();

    public void StartCombat(JsonTree? checkInfo) => m_combatStat = JsonTree.Create("a", new JsonTree(), "b", new JsonTree());

    /// <summary>
    /// Puts a new tree in place instead of emptying the old one, so a tree taken from GetCombatStat
    /// before this call keeps its numbers.
    /// </summary>
    public void EndCombat(float useTime) => m_combatStat = new JsonTree();

    public JsonTree GetCombatStat() => m_combatStat;

    public void PushCombatDamage(string attackerUID, string targetUID, DAMAGE_TYPE damageType, int val)
    {
        // A blow of 0 would add nothing to "val" but would still raise "n" on both fighters.
        if (val == 0) return;
        AddCombatStat(attackerUID, "dmg", val);
        AddCombatStat(targetUID, "be_dmg", val);
    }

    public void PushElementDamage(string attackerUID, string targetUID, int val) => AddCombatStat(attackerUID, "e_dmg", val);
    public void PushCombatHeal(string attackerUID, string targetUID, int val) => AddCombatStat(attackerUID, "heal", val);
    public void PushDeath(string targetUID) => AddCombatStat(targetUID, "death", 1);
    public void AddKillRecoverRage(string targetUID, int val) => AddCombatStat(targetUID, "kill_r_rage", val);
    public void PushHitRestoreRage(string targetUID, int val) => AddCombatStat(targetUID, "hit_r_rage", val);
    public void PushBeHitRestoreRage(string targetUID, int val) => AddCombatStat(targetUID, "be_hit_r_rage", val);
    public void PushAutoRestore(string targetUID, int val) => AddCombatStat(targetUID, "restore", val);
    public void PushAutoRestoreRage(string targetUID, int val) => AddCombatStat(targetUID, "auto_r_rage", val);
    public void AddRageSkill(SceneObject hero, int max_rage) => AddCombatStat(hero.GetPropController()!.GetString("uid"), "rs", max_rage);

    /// <summary>
    /// Sums the value and counts the calls: pushes of 30 and 50 under "dmg" leave "val" 80 and "n"
    /// 2. The entry of a kind appears with its first push, so readers must expect records that lack
    /// some kinds.
    /// </summary>
    public void AddCombatStat(string attackerUID, string type, int value)
    {
        if (__get_hero_stat_info(attackerUID) is not { } record)
        {
            Log.Error($"AddCombatStat not found,attacker_uid {attackerUID}, type {type},val {value}");
            return;
        }
        if (record.GetSubJsonTree(type) is not { } entry) record[type] = entry = s_entry.CreateAlike();
        entry.AddInt("val", value);
        entry.AddInt("n", 1);
    }

    /// <summary>
    /// Climbs from a summon to its summoner until it meets a uid that has a record or a fighter
    /// that is no summon, whose record is then made. The side is looked up anew at each step from
    /// that fighter's camp. Null means that no battle runs, the uid is unknown to it, or the side
    /// trees are missing.
    /// </summary>
    public JsonTree? __get_hero_stat_info(string uid)
    {
        while (GlobalManager.instance.currentBattleState is { } battle && battle.GetHeroProp(uid)?.As<HeroRecord>() is { } hero)
        {
            if (m_combatStat.GetSubJsonTree(hero.Camp == battle.aPlayerCamp ? "a" : "b") is not { } side) return null;
            if (side.GetSubJsonTree(uid) is { } record) return record;
            if (!hero.IsSummon)
            {
                side[uid] = record = NewRecord(hero, battle.GetHeroByUID(uid));
                return record;
            }
            uid = hero.SummonerUid;
        }
        return null;
    }

    private static JsonTree NewRecord(HeroRecord hero, SceneObject? fighter) => JsonTree.Create(
        "id", hero.Id,
        "name", Localization.Get(hero.Name2),
        "level", hero.Level,
        "quality", hero.Quality,
        "sub_quality", hero.SubQuality,
        "awake", JsonTree.Create("star", hero.AwakeStar, "breach", hero.AwakeBreach),
        "t_cp", CombatPower.Of(hero, ConfigManager.tables),
        "cp", hero.Cp ?? new JsonTree(),
        "cp2", fighter?.GetCombatController()?.GetCombatProps() ?? new JsonTree(),
        "type", hero.Type);
}
