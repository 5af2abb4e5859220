/*
 * Prepares what the test controllers share: a second player cloned from the owner, a battle
 * between the two, and heroes for either side. EnterBatteleState has to come first, because side B
 * is read from the running battle and no B hero is made without one. Heroes are built over several
 * frames and kept in fields, so derived tests start these methods as routines and wait for them.
 * DoDamage and DoHeal then let one fighter act on another directly.
 */
namespace Dravo.Client;

/// <summary>Base of the controllers that only testers use: a battle of the player against a copy of himself.</summary>
public abstract class TestControllerBase : XActorBehaviour
{
    public void __Test() => StartRoutine(Test());

    protected readonly List<SceneObject> m_bHeros = [];
    protected SceneObject? m_aHero, m_bHero, m_bPlayer;

    protected static SceneObject aPlayer => GlobalManager.main_actor!;

    /// <summary>
    /// Null while no battle runs; the clone itself stays in m_bPlayer.
    /// </summary>
    protected static SceneObject? bPlayer => GlobalManager.instance.currentBattleState?.GetBPlayer;

    public IEnumerator EnterBatteleState()
    {
        InitBPlayer();
        yield return StartRoutine(GlobalManager.instance.StartBattleAsync(GlobalManager.SN_COMBAT_TEST, new BattleParameters { APlayer = aPlayer, BPlayer = m_bPlayer }));
    }

    public void InitBPlayer()
    {
        // A clone that is still alive serves for further battles.
        if (m_bPlayer.IsAlive()) return;
        // Cloned so that changes to the opponent do not reach the player's own record. The copy
        // needs its own uid to be told apart, and that is set before the key is frozen.
        JsonTree copy = Object.GetPropController()!.__GetJsonTree().Clone();
        copy.SetString("uid", LocalUIDGenerator.NextUID());
        copy.FreezeKey("uid");
        copy.SetString("name", copy.GetString("name") + "_clone");
        m_bPlayer = ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, copy);
    }

    public IEnumerator CreateAHero()
    {
        // A living hero is kept; only a missing or dead one is replaced.
        if (!m_aHero.IsNullOrDead()) yield break;
        yield return StartRoutine(CreateHero(aPlayer, hero => m_aHero = hero));
    }

    public IEnumerator CreateBHero()
    {
        if (!m_bHero.IsNullOrDead() || bPlayer is not { } other) yield break;
        yield return StartRoutine(CreateHero(other, hero => m_bHero = hero));
    }

    /// <summary>So many copies of one hero in place of those made before.</summary>
    public IEnumerator CreateBHeros(int count)
    {
        // The old ones go even if no battle runs and no new ones can be made.
        foreach (SceneObject hero in m_bHeros) hero.Destroy();
        m_bHeros.Clear();
        if (bPlayer is not { } other) yield break;
        for (int i = 0; i < count; i++) yield return StartRoutine(CreateHero(other, m_bHeros.Add));
    }

    /// <summary>One hit of a fighter on another.</summary>
    public static DamageCalResult DoDamage(SceneObject a, SceneObject b, float depth, DAMAGE_TYPE damageType, SkillRecord skillProp)
    {
        // Level, camp and combat values are read at the moment of the hit, so changes a test has
        // just made to the attacker count.
        PropController attacker = a.GetPropController()!;
        return CombatController.DoDamage(b, new DamageContext
        {
            attackerUID = attacker.GetString("uid"),
            attacker = a,
            attackerLevel = attacker.GetInt("level"),
            attacker_cp = a.GetCombatController()!.GetCombatProps(),
            skillProp = skillProp,
            damageType = damageType,
            camp = attacker.GetString("camp"),
        }, depth);
    }

    public static void DoHeal(SceneObject a, SceneObject b, float depth, SkillRecord? skillProp)
    {
        HealContext heal = new HealContext();
        heal.Init(a, skillProp);
        CombatController.DoHeal(b, heal, depth);
    }

    public IEnumerator WaitForNextFrame()
    {
        // If called in frame 100, it goes on at the end of frame 101 at the earliest, when that
        // frame's updates have run.
        int frame = World.Current.Clock.FrameCount;
        while (World.Current.Clock.FrameCount <= frame) yield return null;
        yield return WaitEndOfFrame.Instance;
    }

    /// <summary>The player's first hero, as one more fighter of a side.</summary>
    private IEnumerator CreateHero(SceneObject side, Action<SceneObject> made)
    {
        // Without any hero in the side's record this ends quietly and made is not called, so the
        // caller's field keeps its old value.
        if (side.GetPropController()!.__GetJsonTree().GetSubJsonTree("hero")?.Values.OfType<JsonTree>().FirstOrDefault() is not { } record) yield break;
        AsyncRoutine<SceneObject> building = this.StartRoutine<SceneObject>(ObjectBuilder.instance.CreateXObjectAsync(Object, record));
        // Building may finish at once, and then there is nothing to wait for.
        if (!building.isOver) yield return building.routineHandle;
        if (building.Value is not { } hero) yield break;
        // An iterator cannot have out parameters, so the hero is handed over through this
        // callback. That happens before he joins the formation, and also when the side has none.
        made(hero);
        side.GetFormationController()?.AddHero(hero);
    }
}
