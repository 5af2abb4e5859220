/*
 * Tells which side a fighter is on, finds its enemies, moves a captured hero across and switches
 * side A between automatic and manual skill use. Side is judged in two ways: the lookups go by
 * membership in the two formations, while the search for enemies goes by the fighter's "camp"
 * property, so a change of side has to update both, as CaptureHero does. Side B's formation may be
 * null, which the lookups allow for. The choice of auto or manual is stored per player and mode,
 * and LateStart brings it back through ResumeAuotBattleSetting.
 */
namespace Dravo.Client;

/// <summary>Who fights on which side, and what side A does by itself.</summary>
public partial class BattleState
{
    /// <summary>Only in these modes does a rage skill hold the battle, and may the player pause and fight by hand.</summary>
    public virtual bool CanRageSkillFreezeBattle => m_name is "mainline" or "blood_battle" or "Skill";

    public bool CanPause => CanRageSkillFreezeBattle;

    public virtual bool IsCanManaulBattle() => CanRageSkillFreezeBattle;

    public bool IsTeamAutoUseActiveSkill => m_aPlayerFormation.IsTeamAutoUseActiveSkill();

    /// <summary>Side A's fighters and then side B's, as they are now.</summary>
    public SceneObject[] GetAllHeros() => m_aPlayerFormation.Concat(m_bPlayerFormation ?? Enumerable.Empty<SceneObject>()).ToArray();

    public bool IsAPlayerHero(SceneObject go) => m_aPlayerFormation.Contains(go);

    public bool IsBPlayerHero(SceneObject go) => m_bPlayerFormation?.Contains(go) ?? false;

    public FormationController? GetFormationController(SceneObject go) =>
        IsAPlayerHero(go) ? m_aPlayerFormation : IsBPlayerHero(go) ? m_bPlayerFormation : null;

    /// <summary>
    /// A fighter that is in neither formation also gets side B's player here, whereas
    /// GetFormationController answers null for it.
    /// </summary>
    public SceneObject? GetMasterPlayer(SceneObject go) => IsAPlayerHero(go) ? m_aPlayer : m_bPlayer;

    public List<SceneObject>? GetEnemyHeroList(SceneObject go) => EnemiesOf(go)?.GetCurrentHeroList(HERO_FILTER.EXCLUDE_NONE);

    /// <param name="side">"1" is side A, as guide scripts write it.</param>
    public SceneObject? GetHero(string heroID, string side) =>
        (side == "1" ? m_aPlayerFormation : m_bPlayerFormation)?.GetHero(heroID);

    public SceneObject? GetHeroByUID(string uid) => m_aPlayerFormation.GetHeroByUID(uid) ?? m_bPlayerFormation?.GetHeroByUID(uid);

    public SceneObject? FindEnemy(SceneObject me, float view_dist) => FindClosestEnemy(me, view_dist);

    /// <summary>Fewest rows away, then fewest columns, then first in the enemy's order.</summary>
    public SceneObject? FindClosestEnemy(SceneObject me, float view_dist)
    {
        if (EnemiesOf(me) is not { } enemies) return null;
        GridManager.instance.GetGridXZ(me, out int x, out int z);
        SceneObject? best = null;
        (int bestZ, int bestX) = (int.MaxValue, int.MaxValue);
        foreach (SceneObject enemy in enemies.Heros)
        {
            if (!FormationController.IsCurrent(enemy, HERO_FILTER.EXCLUDE_NONE) || !enemy.IsTrackable()) continue;
            GridManager.instance.GetGridXZ(enemy, out int ex, out int ez);
            (int dz, int dx) = (Math.Abs(ez - z), Math.Abs(ex - x));
            // view_dist limits rows only, and columns just break a tie between equal rows. With
            // view_dist 3, an enemy 4 rows away is skipped, one at 2 rows and 4 columns is taken,
            // one at 2 rows and 1 column replaces it, and one at 1 row and 6 columns replaces
            // that. On a full tie the earlier one stays.
            if (dz < bestZ ? dz > view_dist : dz != bestZ || dx >= bestX) continue;
            (best, bestZ, bestX) = (enemy, dz, dx);
        }
        return best;
    }

    /// <summary>The hero changes sides. In a replay he is only a figure.</summary>
    public virtual void CaptureHero(SceneObject hero)
    {
        PropController prop = hero.GetPropController()!;
        string old = prop.GetString("camp");
        // Whatever is not side A's camp counts as side B, so the hero then goes over to side A.
        bool wasA = old == aPlayerCamp;
        string camp = wasA ? bPlayerCamp : aPlayerCamp;
        (wasA ? m_aPlayerFormation : m_bPlayerFormation)?.RemoveHero(hero);
        (wasA ? m_bPlayerFormation : m_aPlayerFormation)?.AddHero(hero);
        if (hero.GetCombatController() is { } combat) combat.SetCamp(camp);
        else prop.SetString("camp", camp, true);
        prop.SetString("old_camp", old, false);
        prop.SetBool("is_captive", true, false);
        // Has to follow the change of camp: the search picks the opposing formation by camp, and
        // done earlier it would choose from the hero's former enemies.
        hero.GetBehaviorController()?.RefreshEnemy();
        Log.Info($"{hero.Name} change camp {old}->{camp}");
        BattleNews.ChangedSides(hero);
    }

    public virtual void OnDie(XEvent e) =>
        BattleNews.Died(e.ps.GetObject("gameObject") as SceneObject, e.ps.GetObject("killer") as SceneObject);

    public JsonTree GetHeroState()
    {
        JsonTree states = GetHeroState(m_aPlayerFormation);
        if (m_bPlayerFormation is not null) states.Merge(GetHeroState(m_bPlayerFormation));
        return states;
    }

    /// <summary>How every fighter that was there at the start has come through.</summary>
    public static JsonTree GetHeroState(FormationController formation)
    {
        JsonTree states = new JsonTree();
        foreach (HeroRecord hero in formation.GetInitHeroList()) states.SetSubJsonTree(hero.Uid, BattleHelper.GetXObjectState(hero));
        return states;
    }

    /// <summary>The text between two battles of a series.</summary>
    public static string GetBattleEndFlowStr(bool win, int curBattleIndex) => Localization.Get(
        "s_chat_portable", Localization.Get("s_castle_battle_times", curBattleIndex), Localization.Get(win ? "s_combat_success" : "s_combat_fail"));

    public virtual bool SwitchTeamAutoUseActiveSkill()
    {
        // Worked out before the order is given; the same value is ordered, stored and returned,
        // without asking the formation again.
        bool isAuto = !IsTeamAutoUseActiveSkill;
        Order(isAuto ? "auto" : "manual");
        SaveAutoBattleSetting(m_name, isAuto);
        return isAuto;
    }

    public void SaveAutoBattleSetting(string type, bool isAutoBattle)
    {
        // 1 stands for auto and 2 for manual, which leaves 0 to mean that nothing has been stored
        // yet.
        if (AutoBattleKey(type) is { } key) World.Current.Device.Store.SetInt(key, isAutoBattle ? 1 : 2);
    }

    public void ResumeAuotBattleSetting(string type)
    {
        if (AutoBattleKey(type) is not { } key) return;
        // Manual needs both a stored 2 and a mode that allows it; a stored 1, or the default 0,
        // gives auto.
        bool isManual = World.Current.Device.Store.GetInt(key, 0) == 2 && IsCanManaulBattle();
        Order(isManual ? "manual" : "auto");
    }

    /// <summary>
    /// Player id, then "auto_battle_", then mode: id "7" in "mainline" gives
    /// "7auto_battle_mainline". Without a living main actor there is no key, and the callers then
    /// neither store nor order anything.
    /// </summary>
    private static string? AutoBattleKey(string type) =>
        GlobalManager.main_actor.IsAlive() ? GlobalManager.main_actor.GetPropController()?.GetString("id") + "auto_battle_" + type : null;

    /// <summary>
    /// Goes by camp, not by membership. A fighter without a PropController has no camp to match
    /// side A's, so side A is its enemy; a fighter of side A gets null when there is no side B.
    /// </summary>
    private FormationController? EnemiesOf(SceneObject go) =>
        go.GetPropController()?.GetString("camp") != aPlayerCamp ? m_aPlayerFormation : m_bPlayerFormation;
}
