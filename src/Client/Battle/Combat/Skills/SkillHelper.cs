/*
 * Finds the fighters, spots and area that a skill aims at. FindTarget clears the result and
 * chooses by TARGET_TYPE: the range types build a FindParam in Search and let ObjectSearcher look
 * for fighters, while the other types fill the result without such a search. SetArea turns the
 * grid area into world points, and RepeatTargets then lengthens the list for skills with several
 * blows. FindTargetInSmallRange is a search of its own around a given point. Failure is told by
 * the error flag, not by an empty list.
 */
namespace Dravo.Client;

/// <summary>
/// SkillRecord.TargetType is cast straight to these numbers, so changing one changes what existing
/// skills do. A number without a name here, such as 4, ends in the default case with error set.
/// </summary>
public enum TARGET_TYPE
{
    RANGE_BASE_ON_TARGET = 1,
    RANGE_BASE_ON_MYSELF = 2,
    MYSELF = 3,
    /// <summary>
    /// Yields an area and its centre as a spot, but no fighters.
    /// </summary>
    SPOT_FRONT = 6,
    RANDOM_SPOT_AROUND_MYSELF = 7,
    /// <summary>
    /// Centred on the owner like RANGE_BASE_ON_MYSELF, but always a rectangle, with its size from
    /// TargetTypeParams.
    /// </summary>
    RANGE_AROUND_MYSELF = 8,
}

/// <summary>Whom and where a skill hits.</summary>
public sealed class SkillFindTargetsResult
{
    /// <summary>May name a fighter more than once: each entry is a hit.</summary>
    public List<SceneObject> targets = [];

    /// <summary>
    /// FindTarget puts in one point at most: the area's centre, the owner's position or the centre
    /// of a free cell.
    /// </summary>
    public List<Vector3> spots = [];
    /// <summary>
    /// The three area points stay at their default for a random spot and after an error.
    /// </summary>
    public Vector3 areaFront;
    public Vector3 areaCenter;
    public Vector3 areaFar;
    /// <summary>
    /// Set when the owner is dead or has no target, when no free cell is near, or when the type is
    /// unknown. A search that finds nobody leaves it false.
    /// </summary>
    public bool error;
    public XXXZZ xxzz;

    /// <summary>
    /// Empties the same lists instead of making new ones, so whoever still holds targets or spots
    /// from an earlier search sees them change.
    /// </summary>
    public void Clear()
    {
        targets.Clear();
        spots.Clear();
        areaFront = areaCenter = areaFar = default;
        error = false;
        xxzz = default;
    }
}

/// <summary>Turns a skill's target keys into a search of the field, and makes what skills summon.</summary>
public static partial class SkillHelper
{
    /// <summary>Around the owner's current target.</summary>
    public static SkillFindTargetsResult FindTarget(SceneObject? owner, SkillRecord skillProp) =>
        !owner.IsNullOrDead() && owner.GetBehaviorController()?.refTarget is { } target
            ? FindTarget(owner, target.Position, skillProp)
            : new SkillFindTargetsResult { error = true };

    public static SkillFindTargetsResult FindTarget(SceneObject owner, Vector3 refPos, SkillRecord skillProp)
    {
        SkillFindTargetsResult found = new SkillFindTargetsResult();
        FindTarget(owner, refPos, skillProp, found);
        return found;
    }

    /// <summary>The same into a result that is used again.</summary>
    public static void FindTarget(SceneObject owner, Vector3 refPos, SkillRecord skillProp, SkillFindTargetsResult found)
    {
        found.Clear();
        TARGET_TYPE type = (TARGET_TYPE)skillProp.TargetType;
        switch (type)
        {
            case TARGET_TYPE.RANGE_BASE_ON_TARGET:
            case TARGET_TYPE.RANGE_BASE_ON_MYSELF:
            case TARGET_TYPE.RANGE_AROUND_MYSELF:
                ObjectSearcher.FindXObjects(Search(owner, type, refPos, skillProp), found.targets, out found.xxzz);
                SetArea(found);
                break;
            case TARGET_TYPE.SPOT_FRONT:
                // Only the extent is worked out here, so targets stays empty and RepeatTargets has
                // nothing to do.
                FindParam p = Search(owner, type, refPos, skillProp);
                ObjectSearcher.GetXXZZ(p.distanceType, p.attackerPos, p.refPos, p.attackerCamp, p.targetCamp, p.near, p.far, out found.xxzz);
                SetArea(found);
                break;
            case TARGET_TYPE.MYSELF:
                found.targets.Add(owner);
                found.spots.Add(owner.Position);
                found.areaFront = found.areaCenter = found.areaFar = owner.Position;
                break;
            case TARGET_TYPE.RANDOM_SPOT_AROUND_MYSELF:
                int cell = GridManager.instance.FindEmptyGridNearby(owner);
                found.error = cell == GridManagerBase.NO_GRID;
                if (!found.error) found.spots.Add(GridManager.instance.GetGridCenter(cell));
                break;
            default:
                Log.Error($"unknow target_type:{type} skillID:{skillProp.Id}");
                found.error = true;
                break;
        }
        // Runs for MYSELF too: with TargetOverlay 1 and TargetCount 3 the owner is listed three
        // times.
        RepeatTargets(found.targets, skillProp);
    }

    /// <summary>The skill hits around points instead of only whom it found.</summary>
    public static bool IsSkillFindSpot(SkillRecord skillProp) =>
        skillProp.SmallTargetRange.Count == 2 || skillProp.LandmineRange.Count == 2;

    /// <summary>
    /// Searches a rectangle around ref_pos with the skill's SmallTarget settings. Without a range
    /// it returns an empty list and makes no search.
    /// </summary>
    public static List<SceneObject> FindTargetInSmallRange(SkillRecord skillProp, string attackCamp, Vector3 ref_pos)
    {
        List<int> range = skillProp.SmallTargetRange;
        if (range.Count == 0) return [];
        FindParam p = FindParam.New();
        p.attackerCamp = attackCamp;
        p.refPos = ref_pos;
        // The first number is near and the last is far: [1, 3] gives 1 and 3, while [2] gives 2
        // for both.
        p.near = range[0];
        // A single number is a square.
        p.far = range[^1];
        p.num = skillProp.SmallTargetRangeCount;
        p.targetCamp = (TARGET_CAMP)skillProp.SmallTargetRangeCamp;
        p.includeSelf = skillProp.SmallTargetIsIncludeSelf;
        p.distanceType = FindParam.DISTANCES_TYPE.RECT;
        return ObjectSearcher.FindXObjects(p);
    }

    private static FindParam Search(SceneObject owner, TARGET_TYPE type, Vector3 refPos, SkillRecord skill)
    {
        FindParam p = FindParam.New();
        List<int> range = skill.TargetRange;
        // A range that hasn't exactly two numbers leaves near and far as FindParam.New made them.
        if (range.Count == 2) (p.near, p.far) = (range[0], range[1]);
        p.attackerCamp = owner.GetCombatController()!.camp;
        p.attackerPos = owner.Position;
        // The types based on the owner ignore the refPos that the caller passed.
        p.refPos = type is TARGET_TYPE.RANGE_BASE_ON_MYSELF or TARGET_TYPE.RANGE_AROUND_MYSELF ? owner.Position : refPos;
        p.self = owner;
        p.includeSelf = skill.IsIncludeSelf;
        p.num = skill.TargetCount;
        p.targetCamp = (TARGET_CAMP)skill.TargetCamp;
        p.filter = (TARGET_FILTER_TYPE)skill.TargetFilterType;
        p.priorityType = (PRIORITY_TYPE)skill.PriorityType;
        p.priorityParams = skill.PriorityParams;
        // Replaces the range set above: TargetRange [1, 4] with TargetTypeParams [2, 2] searches
        // with 2 and 2. As this branch comes first, RearToFront has no effect on this type.
        if (type == TARGET_TYPE.RANGE_AROUND_MYSELF)
        {
            List<int> size = skill.TargetTypeParams;
            if (size.Count == 2) (p.near, p.far) = (size[0], size[1]);
            p.distanceType = FindParam.DISTANCES_TYPE.RECT;
        }
        else if (skill.RearToFront)
        {
            p.distanceType = FindParam.DISTANCES_TYPE.REAR;
        }
        return p;
    }

    /// <summary>
    /// Needs xxzz to be filled already, as all three points are converted from it.
    /// </summary>
    private static void SetArea(SkillFindTargetsResult found)
    {
        GridManager grid = GridManager.instance;
        found.areaFront = grid.ToWorldCoord(found.xxzz.front);
        found.areaCenter = grid.ToWorldCoord(found.xxzz.center);
        found.areaFar = grid.ToWorldCoord(found.xxzz.rear);
        found.spots.Add(found.areaCenter);
    }

    /// <summary>A skill with more blows than enemies strikes them again in turn.</summary>
    private static void RepeatTargets(List<SceneObject> targets, SkillRecord skill)
    {
        int overlay = skill.TargetOverlay;
        // Counted before the list grows, so that the modulo below picks only from those first
        // found.
        int found = targets.Count;
        if (overlay < 1 || found == 0) return;
        // Two fighters A and B with TargetCount 5 and TargetOverlay 1 become A, B, A, B, A. The
        // larger of the two settings decides, so TargetCount 1 with TargetOverlay 3 gives three
        // entries. A list that is long enough already isn't cut.
        for (int wanted = Math.Max(skill.TargetCount, overlay); targets.Count < wanted;)
            targets.Add(targets[targets.Count % found]);
    }
}
