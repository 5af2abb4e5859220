/*
 * Builds a fighter's skill objects from its property trees and decides which one it may use next.
 * InitSkillObjects fills m_skills with the fighter's own entries, and AddSkillObject turns each
 * permitted entry into an object and files its id for selection. SelectSkill and SelectChargeSkill
 * then propose an id, and UseSkill starts it. GetSkillProp serves all of these by tying an entry
 * to its table row, so an entry must be in m_skills before its object is made.
 */
using System.Collections.Frozen;
using System.Reflection;

namespace Dravo.Client;

/// <summary>
/// Cast straight from the record's SkillAttr number, so the values must match the skill table.
/// </summary>
public enum SKILL_ATTRIBUTE { PHYSICAL = 1, MAGICAL = 2 }

/// <summary>Which skills a fighter has, and which it uses next.</summary>
public sealed partial class CombatController
{
    /// <summary>
    /// Maps a SkillKind name to the constructor of the class that carries it: "state" gives a
    /// StateSkillObject. A new kind needs a constructor taking (CombatController, string).
    /// </summary>
    private static readonly FrozenDictionary<string, ConstructorInvoker> s_createFuncs =
        MarkedTypes.MakersByName<SkillKindAttribute>([typeof(SkillObject).Assembly], typeof(CombatController), typeof(string));

    /// <summary>
    /// May hold more than the id lists below: UseSkill adds objects here that are not up for
    /// selection.
    /// </summary>
    private readonly Dictionary<string, SkillObject> m_skillObjects = [];
    /// <summary>
    /// Also contains the ids in m_bvrSkillIDList; SelectSkill passes over those by their record.
    /// </summary>
    private readonly List<string> m_usableSkillIDList = [];
    private readonly List<string> m_bvrSkillIDList = [];
    private readonly List<SKILL_ATTRIBUTE> m_forbidSkillByAttr = [];
    private readonly List<SKILL_TYPE> m_forbidSkillByType = [];
    /// <summary>
    /// Position to try next; it may equal the list's count until SelectSkill wraps it.
    /// </summary>
    private int m_skillIDListIndex;

    public JsonTree m_skills { get; set; } = new();

    /// <summary>The fighter's rage skill, "" when it has none.</summary>
    public string activeSkillID { get; private set; } = "";

    public void InitSkillObjects()
    {
        m_skillObjects.Clear();
        m_usableSkillIDList.Clear();
        m_bvrSkillIDList.Clear();
        m_skillIDListIndex = 0;
        activeSkillID = "";
        // Works on a clone, because entries are later removed, renamed and given a prototype.
        m_skills = m_propCtrl.GetSubJsonTree("skill")?.Clone() ?? new JsonTree();
        foreach (string more in (string[])["ride_skill", "equip_skill"])
            if (m_propCtrl.GetSubJsonTree(more) is { } added) m_skills.Replace(added.Clone());
        // The ids are copied first, since the loop may remove entries from the tree it walks.
        foreach (string id in m_skills.Select(static s => s.Key).ToArray())
        {
            // A prototype still null after GetSkillProp means that the table has no such row.
            if (GetSkillProp(id) is not { prototype: not null } prop)
            {
                Log.Error($"there is no skill {id}");
                m_skills.Remove(id);
                continue;
            }
            // States report a skill's end by this name; a record that lacks it would leave the skill at work for ever.
            prop.SetString("skill_id", id);
            // A denied skill keeps its entry, so GetSkillCount(true) counts it, but it gets no
            // object and is not selected.
            if (prop.As<SkillRecord>().IsNotDenied) AddSkillObject(id);
        }
    }

    /// <summary>Gives the fighter a skill in the middle of a battle.</summary>
    public SkillObject? CheckAddSkill(string skillID, int level)
    {
        // A skill already held comes back unchanged; the given level is not applied to it.
        if (m_skillObjects.TryGetValue(skillID, out SkillObject? known)) return known;
        m_skills[skillID] = JsonTree.Create("skill_id", skillID, "usable", true, "level", level);
        return AddSkillObject(skillID);
    }

    public JsonTree? GetSkillProp(string skillID)
    {
        if (m_skills.GetSubJsonTree(skillID) is not { } entry)
        {
            Log.Error("fail to find skill, skillID:" + skillID);
            return null;
        }
        // The row is looked up on first use and then kept on the entry.
        entry.prototype ??= ConfigManager.tables.Row<SkillRow>(skillID);
        return entry;
    }

    public SkillObject? GetSkillObject(string skillID) => m_skillObjects.GetValueOrDefault(skillID);

    public IEnumerable<SkillObject> GetSkillObjects() => m_skillObjects.Values;

    /// <summary>
    /// Hands out the live list, so a caller that changes it changes the order of selection.
    /// </summary>
    public List<string> GetSkillIDList() => m_usableSkillIDList;

    public int GetSkillIndex(string skillID) => m_usableSkillIDList.IndexOf(skillID);

    public int GetSkillCount(bool includingNotActivated) =>
        includingNotActivated ? m_skills.Count : m_skills.Count(static s => s.Value is JsonTree entry && entry.As<SkillRecord>().IsNotDenied);

    /// <summary>
    /// Counts through m_skills, denied entries included, whereas GetSkillIndex counts usable ids.
    /// With A denied and B usable, B is 1 here and 0 there.
    /// </summary>
    public JsonTree? GetSkillPropByIndex(int index) => m_skills.Skip(index).Select(s => GetSkillProp(s.Key)).FirstOrDefault();

    public SkillObject? GetSkillObjectByIndex(int index) =>
        GetSkillPropByIndex(index) is { } prop ? GetSkillObject(prop.GetString("id")) : null;

    /// <summary>The next skill to use by itself: the list is gone through in turn, so that no skill crowds out the others.</summary>
    public string? SelectSkill(out JsonTree? skillProp)
    {
        skillProp = null;
        if (!m_behaviorCtrl.isAutoUseSkill) return null;
        for (int steps = m_usableSkillIDList.Count; steps > 0; steps--)
        {
            // With three skills and the index at 2, the tries go 2, 0, 1. If 0 is taken, the next
            // call begins at 1.
            if (m_skillIDListIndex >= m_usableSkillIDList.Count) m_skillIDListIndex = 0;
            string id = m_usableSkillIDList[m_skillIDListIndex++];
            skillProp = GetSkillProp(id);
            if (skillProp is null) return null;
            // IsCanUseSkill comes last because asking it can alter the target or use up chance.
            // When nothing fits, skillProp still holds the last skill tried, so go by the returned
            // id.
            if (!IsBvrSkill(skillProp) && IsChosenByItself(id, skillProp) && IsCanUseSkill(id)) return id;
        }
        return null;
    }

    /// <summary>A skill for a target that is still far, by the rows to it.</summary>
    public string? SelectChargeSkill(float distance, out JsonTree? skillProp)
    {
        skillProp = null;
        if (!m_behaviorCtrl.isAutoUseSkill) return null;
        foreach (string id in m_bvrSkillIDList)
        {
            skillProp = GetSkillProp(id);
            // A band of [3, 6] accepts 3 to 6 inclusive, [3] alone anything from 3 up, and an
            // empty one nothing.
            if (skillProp is not null && IsInBand(skillProp.As<SkillRecord>().BvrSkillDistance, distance)
                && IsChosenByItself(id, skillProp) && IsCanUseSkill(id)) return id;
        }
        return null;
    }

    public bool IsCanUseSkill(string? skillID)
    {
        if (string.IsNullOrEmpty(skillID)) return false;
        if (m_skillObjects.TryGetValue(skillID, out SkillObject? skill)) return skill.IsCanUse();
        Log.Exception(new InvalidOperationException("skill not active, but try to use it.skill id:" + skillID));
        return false;
    }

    /// <summary>For who watches: the same question, but asking it changes nothing of the fight, neither a target nor chance.</summary>
    public bool SeemsUsable(string skillID)
    {
        (SceneObject? target, (uint, uint) chance) = (m_behaviorCtrl.m_refTarget, BattleRandom.State);
        try
        {
            return IsCanUseSkill(skillID);
        }
        finally
        {
            (m_behaviorCtrl.m_refTarget, BattleRandom.State) = (target, chance);
        }
    }

    public SkillObject? UseSkill(string skillID)
    {
        // Without a target nothing is created or started.
        if (m_behaviorCtrl.refTarget is null) return null;
        if (!m_skillObjects.TryGetValue(skillID, out SkillObject? skill))
        {
            // Makes an object on demand but leaves the id lists alone, so automatic selection does
            // not pick it up.
            if (CreateSkillObj(this, skillID) is not { } made) return null;
            m_skillObjects.Add(skillID, skill = made);
        }
        if (!skill.Start()) return null;
        BattleNews.SkillBegun(Object, skill);
        return skill;
    }

    /// <summary>Uses a rage skill whatever the rage. One that is still at work does not begin again.</summary>
    public SkillObject? ForceUseSkill(string skillID)
    {
        SkillObject? skill = GetSkillObject(skillID);
        if (skill is { State: SkillObject.STATE.STARTED }) return null;
        if (skill is { type: SKILL_TYPE.RAGE_SKILL }) FillRage(true);
        return UseSkill(skillID);
    }

    public void StartStateSkill()
    {
        // Iterates over a copy, since adding a skill during a start would break a walk over the
        // live dictionary. HpConditionStateSkillObject derives from StateSkillObject and starts
        // here too.
        foreach (SkillObject skill in m_skillObjects.Values.ToArray())
            if (skill is StateSkillObject) skill.Start();
    }

    public void ResetAllActiveSkillCD()
    {
        foreach (SkillObject skill in m_skillObjects.Values) (skill as ActionSkillObject)?.ResetCD();
    }

    public static bool IsBvrSkill(SkillRecord skillProp) => skillProp.IsBvrSkill;

    public SKILL_TYPE GetSkillType(string skillID) => (SKILL_TYPE)(GetSkillProp(skillID)?.As<SkillRecord>().SkillType ?? 0);

    /// <summary>
    /// An id without an entry gives 0, which is neither PHYSICAL nor MAGICAL.
    /// </summary>
    public SKILL_ATTRIBUTE GetSkillAttributeType(string skillID) => (SKILL_ATTRIBUTE)(GetSkillProp(skillID)?.As<SkillRecord>().SkillAttr ?? 0);

    // A ban is a flag: the first of two effects that ends lifts it.
    public void ForbidSkill(SKILL_ATTRIBUTE attr)
    {
        if (!IsForbidSkill(attr)) m_forbidSkillByAttr.Add(attr);
    }

    public void UnForbidSkill(SKILL_ATTRIBUTE attr) => m_forbidSkillByAttr.Remove(attr);

    public bool IsForbidSkill(SKILL_ATTRIBUTE attr) => m_forbidSkillByAttr.Contains(attr);

    public void ForbidSkillByType(SKILL_TYPE type)
    {
        if (!IsForbidSkillType(type)) m_forbidSkillByType.Add(type);
    }

    public void UnForbidSkillByType(SKILL_TYPE type) => m_forbidSkillByType.Remove(type);

    public bool IsForbidSkillType(SKILL_TYPE type) => m_forbidSkillByType.Contains(type);

    /// <summary>
    /// Only constructs: the caller must put the object into m_skillObjects.
    /// </summary>
    public static SkillObject? CreateSkillObj(CombatController ctrl, string skillID)
    {
        string type = ctrl.GetSkillProp(skillID)?.As<SkillRecord>().SkillConditionType ?? "";
        if (s_createFuncs.TryGetValue(type, out ConstructorInvoker? create)) return (SkillObject)create.Invoke(ctrl, skillID);
        Log.Error("unknown condition type, skill id :" + skillID);
        return null;
    }

    private SkillObject? AddSkillObject(string id)
    {
        if (CreateSkillObj(this, id) is not { skillProp: { } prop } made) return null;
        // Add throws on a duplicate id; InitSkillObjects clears the table beforehand and
        // CheckAddSkill looks the id up first.
        m_skillObjects.Add(id, made);
        m_usableSkillIDList.Add(id);
        if (IsBvrSkill(prop)) m_bvrSkillIDList.Add(id);
        // With several rage skills, the one added last wins.
        if (made.type == SKILL_TYPE.RAGE_SKILL) activeSkillID = id;
        return made;
    }

    private bool IsChosenByItself(string id, SkillRecord skill)
    {
        switch ((SKILL_TYPE)skill.SkillType)
        {
            case SKILL_TYPE.NORMAL_ATTACK:
                return true;
            case SKILL_TYPE.CD_SKILL:
                return m_behaviorCtrl.isAutoUseCDSkill;
            case SKILL_TYPE.RAGE_SKILL:
                return m_behaviorCtrl.isAutoUseRageSkill;
            case SKILL_TYPE.STATE_SKILL:
                // State skills are begun by StartStateSkill, not by selection.
                return false;
            default:
                Log.Exception(new InvalidDataException("skill not config the skill attr. skillID:" + id));
                return false;
        }
    }

    /// <summary>A skill without a band has no reach beyond the ordinary.</summary>
    private static bool IsInBand(List<int> band, float distance) =>
        band.Count > 0 && distance >= band[0] && (band.Count != 2 || distance <= band[1]);
}
