/*
 * Ranks two fighters by the rule that the filter names. Compare picks the rule and reads cells,
 * health, rage or combat properties afresh on each call, so a ranking holds just as long as the
 * fighters don't change. The distance rules measure from the cell frontX, frontZ, and dir gives
 * the direction for the rule on z.
 */
namespace Dravo.Client;

/// <summary>Compares two fighters for a search: below 0 when the first is preferred.</summary>
internal readonly struct FighterOrder(TARGET_FILTER_TYPE filter, int frontX, int frontZ, int dir)
{
    /// <summary>
    /// Compare calls any two fighters equal under this filter, so the caller has to do the drawing
    /// itself.
    /// </summary>
    public bool IsRandom => filter == TARGET_FILTER_TYPE.RANDOM;

    /// <summary>
    /// The rules for a maximum swap the two fighters: with 300 health against 200, MAX_HP compares
    /// 200 to 300 and gets a value below 0, so the first wins.
    /// </summary>
    public int Compare(SceneObject a, SceneObject b) => filter switch
    {
        TARGET_FILTER_TYPE.CLOSET => ByDistance(a, b),
        TARGET_FILTER_TYPE.FARTHEST => -ByDistance(a, b),
        TARGET_FILTER_TYPE.TREAM_ATTACKER_DIR_MAX_Z => (Cell(b).z - Cell(a).z) * dir,
        TARGET_FILTER_TYPE.MAX_HP => Combat(b).GetHP().CompareTo(Combat(a).GetHP()),
        TARGET_FILTER_TYPE.MIN_HP => Combat(a).GetHP().CompareTo(Combat(b).GetHP()),
        TARGET_FILTER_TYPE.MAX_MAX_HP => Combat(b).GetMaxHP().CompareTo(Combat(a).GetMaxHP()),
        TARGET_FILTER_TYPE.MIN_MAX_HP => Combat(a).GetMaxHP().CompareTo(Combat(b).GetMaxHP()),
        TARGET_FILTER_TYPE.MAX_HP_PERCENT => HpShare(b).CompareTo(HpShare(a)),
        TARGET_FILTER_TYPE.MIN_HP_PERCENT => HpShare(a).CompareTo(HpShare(b)),
        TARGET_FILTER_TYPE.MAX_ATTACK => By(b, a, "attack"),
        TARGET_FILTER_TYPE.MAX_PHYSICAL_DEFENSE => By(b, a, "physical_defense"),
        TARGET_FILTER_TYPE.MIN_PHYSICAL_DEFENSE => By(a, b, "physical_defense"),
        TARGET_FILTER_TYPE.MAX_MAGICAL_DEFENSE => By(b, a, "magical_defense"),
        TARGET_FILTER_TYPE.MIN_MAGICAL_DEFENSE => By(a, b, "magical_defense"),
        TARGET_FILTER_TYPE.MAX_RAGE => Combat(b).GetRage().CompareTo(Combat(a).GetRage()),
        _ => 0,
    };

    /// <summary>
    /// Fighters without a combat controller must be sorted out before the comparison.
    /// </summary>
    private static CombatController Combat(SceneObject fighter) => fighter.GetCombatController()!;

    private static float HpShare(SceneObject fighter) => BattleHelper.Share(Combat(fighter).GetHP(), Combat(fighter).GetMaxHP());

    /// <summary>Differences below 1 don't count.</summary>
    private static int By(SceneObject a, SceneObject b, string property) =>
        Numbers.ToInt(Combat(a).GetCombatProps().GetFloat(property) - Combat(b).GetCombatProps().GetFloat(property));

    private static XGridPos Cell(SceneObject fighter) => GridManager.instance.GetGridPos(fighter.Position);

    private int ByDistance(SceneObject a, SceneObject b)
    {
        (XGridPos ca, XGridPos cb) = (Cell(a), Cell(b));
        // Rows decide and columns just break a tie. Seen from x 5, z 10, a fighter at 9, 11 is
        // nearer than one at 5, 12, because 1 row beats 2 whatever the columns say.
        int rows = Math.Abs(ca.z - frontZ) - Math.Abs(cb.z - frontZ);
        return rows != 0 ? rows : Math.Abs(ca.x - frontX) - Math.Abs(cb.x - frontX);
    }
}
