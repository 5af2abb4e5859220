/*
 * Holds the fighters of one side in m_heros and answers questions about them by walking that list.
 * SmartUpdate first drops destroyed entries and then lets the remaining fighters think, except in
 * a playback. Between two updates the list can hold destroyed entries, and dead fighters stay
 * until they are destroyed, so each walk has to choose between IsAlive, which asks whether the
 * object still exists, and IsNullOrDead. InitFormation fills the list together with
 * m_initHeroData, the records of those who began the battle; adding and removing fighters later
 * changes m_heros alone.
 */
namespace Dravo.Client;

/// <summary>
/// One side of a battle: its fighters in formation order, and what one asks of a side or tells all of it.
/// Its throttled update makes every fighter decide what to do.
/// </summary>
public sealed partial class FormationController : XBattleSmartBehaviour, IEnumerable<SceneObject>
{
    public const float x_span = GridManagerBase.GRID_SIZE_X;
    public const float z_span = GridManagerBase.GRID_SIZE_Z;
    public const int FORMATION_LENGTH = FormationLayout.Rows;

    private readonly List<SceneObject> m_heros = [];
    private readonly List<JsonTree> m_initHeroData = [];
    /// <summary>
    /// Scratch copy for the walk in __UpdateStateImmediately, kept as a field so that an update
    /// needs no new list.
    /// </summary>
    private readonly List<SceneObject> m_thinking = [];
    private PropController? m_propCtrl;

    public int Count => m_heros.Count;

    /// <summary>The entries themselves, destroyed ones included, for walks that must not allocate.</summary>
    internal List<SceneObject> Heros => m_heros;

    private string Camp => Object.GetPropController()?.GetString("camp") ?? "";

    private int AttackDirFactor => GlobalManager.GetCampAttackDirFactor(Object);

    public override void OnStart()
    {
        m_propCtrl = Object.GetPropController();
        StartSmartUpdate();
    }

    public override void SmartUpdate() => __UpdateStateImmediately();

    /// <summary>
    /// Must not be called from within a fighter's Think: the inner call would change m_thinking
    /// while the outer one still walks it.
    /// </summary>
    public void __UpdateStateImmediately()
    {
        m_heros.RemoveAll(static h => !h.IsAlive());
        if (GlobalManager.instance.isPlayback) return;

        // Summons, captures and deaths change the list during the walk.
        m_thinking.AddRange(m_heros);
        // Asked again for each fighter, because one that thought earlier in this walk may have
        // destroyed a later one.
        foreach (SceneObject hero in m_thinking)
            if (hero.IsAlive()) hero.GetBehaviorController()?.Think();
        m_thinking.Clear();
    }

    /// <summary>
    /// Walks by index, so a change of the list doesn't throw as it would with the list's own
    /// enumerator. A removal at or before the current index makes the walk skip a fighter, which is
    /// why commands that can change the list take a snapshot.
    /// </summary>
    public IEnumerator<SceneObject> GetEnumerator()
    {
        for (int i = 0; i < m_heros.Count; i++)
            if (m_heros[i].IsAlive()) yield return m_heros[i];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>
    /// Can return a destroyed entry, unlike the searches by id and uid. A k past the end gives
    /// null, a negative one throws.
    /// </summary>
    public SceneObject? GetHero(int k) => k < m_heros.Count ? m_heros[k] : null;

    public SceneObject? GetHero(string heroID) => FindBy("id", heroID);

    public SceneObject? GetHeroByUID(string uid) => FindBy("uid", uid);

    /// <summary>Replaces an entry; the new fighter takes the old one's place.</summary>
    public void __SetHero(int pos, SceneObject hero)
    {
        // A destroyed predecessor has no place to hand over, so the new fighter then stays where
        // it is. The list isn't sorted again here.
        if (m_heros[pos].IsAlive()) (hero.Position, hero.Rotation) = (m_heros[pos].Position, m_heros[pos].Rotation);
        m_heros[pos] = hero;
    }

    public void AddHero(SceneObject go)
    {
        m_heros.Add(go);
        // Later walks rely on formation order. A newcomer whose key equals another's ends up
        // behind it, as the sort is stable.
        SortHeros(m_heros);
    }

    public void RemoveHero(SceneObject go)
    {
        m_heros.Remove(go);
        SortHeros(m_heros);
    }

    public void ClearHeros() => m_heros.Clear();

    /// <summary>A new list without landmines and artifacts.</summary>
    public List<SceneObject> GetCurrentHeroList(HERO_FILTER f)
    {
        List<SceneObject> found = new List<SceneObject>(m_heros.Count);
        foreach (SceneObject hero in m_heros)
            if (IsCurrent(hero, f)) found.Add(hero);
        return found;
    }

    /// <summary>What <see cref="GetCurrentHeroList"/> lets through.</summary>
    internal static bool IsCurrent(SceneObject hero, HERO_FILTER f) =>
        hero.IsAlive() && !hero.IsLandmine() && !hero.IsArtifactHero()
        && (f != HERO_FILTER.EXCLUDE_SUMMONED || !hero.IsSummonMonster());

    /// <summary>
    /// Hands out the list itself and no copy, so the next InitFormation changes what the caller
    /// holds.
    /// </summary>
    public List<JsonTree> GetInitHeroList() => m_initHeroData;

    /// <summary>
    /// Counts as dead whoever began the battle and can't be found living in m_heros now, so a
    /// fighter taken out by RemoveHero is listed too.
    /// </summary>
    public List<string> GetInitHeroDeadUidList()
    {
        List<string> dead = new List<string>();
        foreach (HeroRecord hero in m_initHeroData)
        {
            string uid = hero.Uid;
            if (GetHeroByUID(uid).IsNullOrDead()) dead.Add(uid);
        }
        return dead;
    }

    public int GetInitHeroDeadCount() => GetInitHeroDeadUidList().Count;

    public int GetCurLivingHeroCount()
    {
        int count = 0;
        foreach (SceneObject hero in m_heros)
            if (!hero.IsNullOrDead() && !hero.IsSummonMonster()) count++;
        return count;
    }

    public int GetHp()
    {
        int sum = 0;
        foreach (SceneObject hero in m_heros)
            if (!hero.IsNullOrDead() && !hero.IsSummonMonster()) sum += hero.GetCombatController()?.GetHP() ?? 0;
        return sum;
    }

    /// <summary>
    /// Unlike GetHp, this includes summons and the dead who aren't destroyed yet: a fighter with 60
    /// of 100 and a dead one with a maximum of 80 give 60 there and 180 here.
    /// </summary>
    public int GetMaxHp()
    {
        int sum = 0;
        foreach (SceneObject hero in m_heros)
            if (hero.IsAlive()) sum += hero.GetCombatController()?.GetMaxHP() ?? 0;
        return sum;
    }

    /// <summary>
    /// A living summon keeps its side in the battle, though GetCurLivingHeroCount leaves it out. An
    /// empty side is all dead.
    /// </summary>
    public bool IsAllDead()
    {
        foreach (SceneObject hero in m_heros)
            if (!hero.IsNullOrDead()) return false;
        return true;
    }

    /// <summary>
    /// Goes by camp and not by membership, so a fighter that isn't in m_heros can belong too;
    /// Contains asks the list.
    /// </summary>
    public bool IsMyHero(SceneObject go) => go.GetPropController()?.GetString("camp") == Camp;

    internal bool Contains(SceneObject go) => m_heros.Contains(go);

    public SceneObject? GetFrontHero() => FurthestAlong(AttackDirFactor, excludeStaticHero: false);

    public SceneObject? GetRearHero(bool excludeStaticHero) => FurthestAlong(-AttackDirFactor, excludeStaticHero);

    /// <summary>
    /// Multiplying z by the direction lets one search serve both ends: of z 4 and 7, direction 1
    /// picks 7, and direction -1 picks 4 because -4 is above -7. On a tie the first in formation
    /// order stays.
    /// </summary>
    private SceneObject? FurthestAlong(int dir, bool excludeStaticHero)
    {
        SceneObject? best = null;
        int bestZ = int.MinValue;
        foreach (SceneObject hero in m_heros)
        {
            if (hero.IsNullOrDead()) continue;
            if (excludeStaticHero && hero.GetPropController()!.GetBool("guardHero")) continue;
            GridManager.instance.GetGridXZ(hero, out _, out int z);
            if (best is not null && z * dir <= bestZ) continue;
            (best, bestZ) = (hero, z * dir);
        }
        return best;
    }

    private SceneObject? FindBy(string key, string value)
    {
        foreach (SceneObject hero in m_heros)
            if (hero.IsAlive() && hero.GetPropController()?.GetString(key) == value) return hero;
        return null;
    }
}

public static partial class BattleComponentEx
{
    public static FormationController? GetFormationController(this SceneObject o) => o.GetComponent<FormationController>();
}
