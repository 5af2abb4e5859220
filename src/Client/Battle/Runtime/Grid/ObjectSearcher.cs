/*
 * Answers a FindParam in fixed steps: gather candidates by side, compute the box of cells, drop
 * who is not reached, order, promote, cut to the wanted number and shrink the box to those left.
 * The candidates must be gathered before the box, because a band is measured against the furthest
 * living one within DeepestRow. The rectangle methods build a FindParam for the same path, while
 * GetXXZZ stops once the box is known. No state is kept between calls, but GridManager must have
 * started and a battle must be current.
 */
namespace Dravo.Client;

/// <summary>Finds the fighters that an action reaches: whose side, which cells, in which order, how many.</summary>
public static class ObjectSearcher
{
    /// <summary>Enemies further beyond the reference row than this neither deepen a band nor are reached by it.</summary>
    private const int DeepestRow = 18;

    /// <summary>
    /// Reaches so far to both sides of the reference column that a band is in effect limited by
    /// rows.
    /// </summary>
    private const int AllColumns = 100;

    public static List<SceneObject> FindXObjects(in FindParam p) => FindXObjects(p, out _);

    /// <param name="xxzz">The cells searched, cut down to where those found stand.</param>
    public static List<SceneObject> FindXObjects(in FindParam p, out XXXZZ xxzz)
    {
        List<SceneObject> found = new List<SceneObject>();
        FindXObjects(p, found, out xxzz);
        return found;
    }

    /// <summary>The same into a list that is used again.</summary>
    public static void FindXObjects(in FindParam p, List<SceneObject> found, out XXXZZ xxzz)
    {
        // Clears the list first, so whatever the caller left in it is gone.
        FillCandidates(found, p.attackerCamp, p.targetCamp);
        GridManager.instance.GetGridXZ(p.refPos, out int frontX, out int frontZ);
        int dir = Direction(p.attackerPos, frontZ, p.attackerCamp, p.self);
        xxzz = Area(p.distanceType, found, frontX, frontZ, dir, p.near, p.far);
        KeepReached(found, p, xxzz);
        // Who is promoted is the last in order, so then all must be in it.
        if (found.Count > 1 && p.num != 0) TryOrder(found, new FighterOrder(p.filter, frontX, frontZ, dir), onlyBest: p.num == 1 && p.priorityType == PRIORITY_TYPE.INVALID);
        // Runs even when num is 0 and nothing was ordered. It must precede the cut below, or a
        // promoted fighter could already have been dropped.
        if (p.priorityType != PRIORITY_TYPE.INVALID) Promote(found, p.priorityType, p.priorityParams);
        if (p.num != 0 && found.Count > p.num) found.RemoveRange(p.num, found.Count - p.num);
        // When nobody is found, the caller gets the searched area as it was.
        if (found.Count > 0) xxzz.CutTo(BoxOf(found));
    }

    public static List<SceneObject> FindXObjectsByRect(
        string attackerCamp, TARGET_CAMP targetCamp, Vector3 refPos, int width, int length, Predicate<SceneObject>? pred, int num, SceneObject? self) =>
        FindXObjectsByRect2(attackerCamp, targetCamp, refPos, width, length, pred, num, self, out _);

    public static List<SceneObject> FindXObjectsByRect2(
        string attackerCamp, TARGET_CAMP targetCamp, Vector3 refPos, int width, int length, Predicate<SceneObject>? pred, int num, SceneObject? self,
        out XXXZZ xxzz)
    {
        FindParam p = FindParam.New();
        // Both places are the same, so Direction falls back on where self looks or on the camp;
        // the rectangle's extent does not depend on it.
        p.attackerPos = p.refPos = refPos;
        (p.near, p.far, p.num) = (width, length, num);
        (p.attackerCamp, p.targetCamp) = (attackerCamp, targetCamp);
        (p.pred, p.self) = (pred, self);
        p.distanceType = FindParam.DISTANCES_TYPE.RECT;
        // Otherwise self would be dropped in IsReached.
        p.includeSelf = true;
        return FindXObjects(p, out xxzz);
    }

    /// <summary>The cells with which a search of these values begins.</summary>
    public static void GetXXZZ(
        FindParam.DISTANCES_TYPE distanceType, Vector3 attackerPos, Vector3 ref_pos, string attackerCamp, TARGET_CAMP targetCamp, int near, int far,
        out XXXZZ xxzz)
    {
        GridManager.instance.GetGridXZ(ref_pos, out int frontX, out int frontZ);
        // With no fighter given, the camp's attack direction decides when attacker and reference
        // share a row.
        int dir = Direction(attackerPos, frontZ, attackerCamp, null);
        List<SceneObject> candidates = new List<SceneObject>();
        FillCandidates(candidates, attackerCamp, targetCamp);
        xxzz = Area(distanceType, candidates, frontX, frontZ, dir, near, far);
    }

    private static void FillCandidates(List<SceneObject> found, string attackerCamp, TARGET_CAMP targetCamp)
    {
        BattleState battle = GlobalManager.instance.currentBattleState!;
        // Comparing two booleans picks the side: an attacker of side B asking for ENEMY gives
        // false == false in the first test, which adds side A, and false == true in the second,
        // which leaves B out.
        bool isA = attackerCamp == battle.aPlayerCamp;
        found.Clear();
        // Corpses are taken from one list, whatever the attacker's camp.
        if (targetCamp == TARGET_CAMP.CORPSE)
        {
            found.AddRange(battle.GetCorpseList);
            return;
        }
        bool isForBoth = targetCamp == TARGET_CAMP.ENEMY_AND_MY_TEAM;
        if (isForBoth || isA == (targetCamp == TARGET_CAMP.MY_TREAM)) AddFighters(found, battle.aPlayerFormation);
        if (isForBoth || isA == (targetCamp == TARGET_CAMP.ENEMY)) AddFighters(found, battle.bPlayerFormation);
    }

    private static void AddFighters(List<SceneObject> found, FormationController? side)
    {
        if (side is null) return;
        foreach (SceneObject hero in side.Heros)
            if (FormationController.IsCurrent(hero, HERO_FILTER.EXCLUDE_NONE)) found.Add(hero);
    }

    /// <summary>Along or against the rows: away from the attacker, or where it looks when it stands in the same row.</summary>
    private static int Direction(Vector3 attackerPos, int frontZ, string attackerCamp, SceneObject? self)
    {
        GridManager.instance.GetGridXZ(attackerPos, out _, out int attackerZ);
        if (attackerZ != frontZ) return attackerZ < frontZ ? 1 : -1;
        return self is null ? GlobalManager.GetCampAttackDirFactor(attackerCamp) : GlobalManager.IsPositiveAttackDirection(self) ? 1 : -1;
    }

    private static XXXZZ Area(FindParam.DISTANCES_TYPE type, List<SceneObject> candidates, int frontX, int frontZ, int dir, int near, int far)
    {
        XXXZZ box = XXXZZ.None;
        // Starting at 0 keeps the bounds in Band valid when nobody is ahead, since Math.Clamp
        // throws if its maximum is below its minimum.
        int depth = 0;
        foreach (SceneObject candidate in candidates)
        {
            if (!candidate.IsAlive()) continue;
            GridManager.instance.GetGridXZ(candidate, out int x, out int z);
            // Positive means ahead in the search direction: with reference row 10, dir -1 and a
            // candidate in row 6 it is 4. Candidates behind are negative; they widen the box but
            // not the depth.
            int beyond = (z - frontZ) * dir;
            if (beyond > DeepestRow) continue;
            box.Add(x, z);
            depth = Math.Max(depth, beyond);
        }
        // For a rectangle, near and far are width and length, halved with rounding down: widths 2
        // and 3 both span frontX - 1 to frontX + 1.
        XXXZZ area = type switch
        {
            FindParam.DISTANCES_TYPE.DIRECTION or FindParam.DISTANCES_TYPE.REAR => Band(type, frontX, frontZ, dir, depth, near, far),
            FindParam.DISTANCES_TYPE.RECT => new XXXZZ(frontX - near / 2, frontZ - far / 2, frontX + near / 2, frontZ + far / 2, dir),
            _ => new XXXZZ(0, 0, 0, 0, dir),
        };
        area.CutTo(box);
        return area;
    }

    /// <summary>A band that reaches past the last candidate slides back until its far edge lies there.</summary>
    private static XXXZZ Band(FindParam.DISTANCES_TYPE type, int frontX, int frontZ, int dir, int depth, int near, int far)
    {
        int c = Math.Clamp(far, 0, depth);
        // Moves the near edge back by as much as the far edge was cut. With depth 3, near 4 and
        // far 6, c is 3 and n is 4 + 3 - 6 = 1, so the band covers rows 1 to 3 and is as deep as
        // asked.
        int n = Math.Clamp(near + c - far, 0, c);
        bool fromRear = type == FindParam.DISTANCES_TYPE.REAR;
        // REAR counts back from here: reference row 5, dir 1, depth 10, near 0 and far 2 give rear
        // 15 and rows 13 to 15.
        int rear = frontZ + dir * depth;
        int z1 = fromRear ? rear - dir * c : frontZ + dir * n;
        int z2 = fromRear ? rear - dir * n : frontZ + dir * c;
        // With dir -1 the edges come out reversed, hence Min and Max.
        return new XXXZZ(frontX - AllColumns, Math.Min(z1, z2), frontX + AllColumns, Math.Max(z1, z2), dir);
    }

    private static void KeepReached(List<SceneObject> found, in FindParam p, in XXXZZ area)
    {
        // Packs those kept to the front of the same list without changing their order, then cuts
        // off the tail.
        int kept = 0;
        for (int i = 0; i < found.Count; i++)
            if (IsReached(found[i], p, area)) found[kept++] = found[i];
        found.RemoveRange(kept, found.Count - kept);
    }

    private static bool IsReached(SceneObject candidate, in FindParam p, in XXXZZ area)
    {
        if (!candidate.IsAlive()) return false;
        // Corpses are excused from the tracking test and from the exclusion of self.
        if (p.targetCamp != TARGET_CAMP.CORPSE && (!candidate.IsTrackable() || (candidate == p.self && !p.includeSelf))) return false;
        // A negative far means the whole field, so the area is not consulted.
        if (p.far >= 0)
        {
            GridManager.instance.GetGridXZ(candidate, out int x, out int z);
            if (!area.IsIn(x, z)) return false;
        }
        // The caller's test comes last and sees just those who passed the others.
        return p.pred is null || p.pred(candidate);
    }

    /// <summary>Who can't be compared (a grave has no strength) stays where he is in the list.</summary>
    private static void TryOrder(List<SceneObject> found, FighterOrder order, bool onlyBest)
    {
        // A comparison that throws ends the sorting but not the search. Order compares before it
        // removes anything, so nobody is lost and the moves already made stay.
        try
        {
            Order(found, order, onlyBest);
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    private static void Order(List<SceneObject> found, FighterOrder order, bool onlyBest)
    {
        if (order.IsRandom)
        {
            BattleRandom.Shuffle(found);
            return;
        }
        // One pass brings the best to the front, which is enough when a single fighter is wanted.
        int sorted = onlyBest ? 1 : found.Count;
        for (int i = 0; i < sorted; i++)
        {
            int best = i;
            for (int k = i + 1; k < found.Count; k++)
                if (order.Compare(found[k], found[best]) < 0) best = k;
            // Moved, not swapped: equal ones keep their order.
            SceneObject first = found[best];
            found.RemoveAt(best);
            found.Insert(i, first);
        }
    }

    /// <summary>
    /// Each match goes to the very front, so later matches end up before earlier ones: A, B, C with
    /// B and C matching becomes C, B, A.
    /// </summary>
    private static void Promote(List<SceneObject> found, PRIORITY_TYPE type, string wanted)
    {
        for (int i = 1; i < found.Count; i++)
        {
            SceneObject fighter = found[i];
            // A fighter without an effect controller gives null > 0, which is false.
            bool matches = type == PRIORITY_TYPE.EFFECT_ID
                ? fighter.GetEffectController()?.GetEffectCount(wanted) > 0
                : fighter.GetPropController()?.GetString("talent") == wanted;
            if (!matches) continue;
            // Taking out at i and putting in at 0 leaves the entries after i in place, so the loop
            // skips nobody.
            found.RemoveAt(i);
            found.Insert(0, fighter);
        }
    }

    private static XXXZZ BoxOf(List<SceneObject> found)
    {
        XXXZZ box = XXXZZ.None;
        foreach (SceneObject fighter in found)
        {
            GridManager.instance.GetGridXZ(fighter, out int x, out int z);
            box.Add(x, z);
        }
        return box;
    }
}
