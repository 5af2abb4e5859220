namespace Dravo.Client;

/// <summary>Heroes who wait to be called, the energy that it takes, and the places where they may stand.</summary>
public partial class EndlessBattleState
{
    public const int MOST_ENERGY = 100;

    /// <summary>Rows before and behind the middle of the places.</summary>
    public const int PLACE_ROWS = 32;

    private readonly List<JsonTree> m_heroList = [];
    private readonly List<SceneObject> m_prepareHeroList = [];
    private int m_useBattleTime_tmp;

    public int m_energy { get; private set; }

    /// <summary>The free columns of each row.</summary>
    public JsonTree m_hero_xz { get; private set; } = new();

    /// <summary>Those who wait, in their order. It shrinks with each one who comes.</summary>
    public List<JsonTree> battle_heros => m_heroList;

    public int heros_totalNum { get; private set; }

    /// <summary>Who fights beside the guard because he was called: no guest who has come over.</summary>
    public List<SceneObject> Helpers => m_aPlayerFormation.GetCurrentHeroList(HERO_FILTER.EXCLUDE_SUMMONED)
        .FindAll(hero => hero != m_guardHero && !hero.IsDead() && hero.GetPropController()!.GetString("type") != "monster");

    public int PlacedHeroes => Helpers.Count;

    /// <summary>What the next helper takes.</summary>
    public int NextCost => CostOf(PlacedHeroes);

    public static int CostOf(int placed)
    {
        List<int> costs = ConfigManager.misc.EndlessScoreCost;
        return costs[Math.Clamp(placed, 0, costs.Count - 1)];
    }

    /// <summary>Makes the figure that the player drags to a place, once. Whoever fights is made when he is called.</summary>
    public IEnumerator PrepareHero(HeroRecord hero)
    {
        string id = hero.Id;
        if (!IsWaiting(id) || GetPrepareHero(id) is not null) yield break;
        if (ViewBuilder.CreateXViewObject(m_aPlayer!, hero, s_outOfSight, Quaternion.Identity) is not { } figure) yield break;
        figure.SetActive(false);
        figure.SetForward(GridManager.instance.GetForwardDirection());
        m_prepareHeroList.Add(figure);
    }

    public SceneObject? GetPrepareHero(string hero_id) =>
        m_prepareHeroList.Find(figure => figure.IsAlive() && figure.GetPropController()!.GetString("id") == hero_id);

    /// <param name="cb">Called only when the hero stands on the field.</param>
    public void EnterHero(string hero_id, int x, int z, Action<SceneObject>? cb)
    {
        if (m_battleState != BATTLE_STATE.START || GetPrepareHero(hero_id) is not { } figure || m_aPlayerFormation.GetCurLivingHeroCount() < 1) return;
        figure.Position = s_outOfSight;
        if (WhyNot() is { } reason) UIMgr.instance.ShowMessage(reason);
        else if (Order("call", FormattableString.Invariant($"{hero_id},{x},{z}")))
        {
            m_prepareHeroList.Remove(figure);
            ObjectBuilder.instance.DestroyXObject(figure);
            cb?.Invoke(m_aPlayerFormation.GetHero(hero_id)!);
        }
    }

    /// <summary>A place is taken once.</summary>
    private bool Call(string hero_id, int x, int z)
    {
        string row = z.ToString(CultureInfo.InvariantCulture);
        List<int> free = [.. m_hero_xz.GetIntList(row)];
        int waiting = m_heroList.FindIndex(hero => hero.As<HeroRecord>().Id == hero_id);
        if (waiting < 0 || WhyNot() is not null || m_aPlayerFormation.GetCurLivingHeroCount() < 1 || !free.Remove(x)) return false;
        JsonTree record = new JsonTree { prototype = m_heroList[waiting], ["behavior_id"] = hero_behavior_id };
        if (ObjectBuilder.instance.CreateXObject(m_aPlayer!, record, s_outOfSight, Quaternion.Identity) is not { } hero) return false;
        ReduceEnergy(NextCost);
        m_heroList.RemoveAt(waiting);
        m_hero_xz.SetIntList(row, free);
        BehaviorController behavior = hero.GetBehaviorController()!;
        behavior.SetAutoUseRageSkill(true);
        // Whoever has waited comes rested.
        hero.GetCombatController()!.ResetAllActiveSkillCD();
        Enter(hero, x, z);
        behavior.GotoState("Alert", new JsonTree());
        return true;
    }

    /// <summary>Why no further helper may come now; null when one may.</summary>
    public string? WhyNot() =>
        PlacedHeroes >= UIAdjustTeam.TEAM_HERO_COUNT_MAX ? Localization.Get("s_team_max_tip_2", UIAdjustTeam.TEAM_HERO_COUNT_MAX)
        : m_energy < NextCost ? Localization.Get("s_engine_not_enough") : null;

    public bool ReduceEnergy(int num)
    {
        if (m_energy < num) return false;
        m_energy -= num;
        return true;
    }

    /// <summary>The skills that the player can buy for the guard.</summary>
    public List<JsonTree> GetEndlessSkill() =>
        m_levelInfo.GetStringList("manual_skills").ConvertAll(static id => new JsonTree { prototype = ConfigManager.tables.Row<SkillRow>(id) });

    private bool IsWaiting(string id) => m_heroList.Exists(waiting => waiting.GetString("id") == id);

    private void ResetReserve()
    {
        m_heroList.Clear();
        m_prepareHeroList.Clear();
        m_heroList.AddRange(Team.Values.OfType<JsonTree>().Where(hero => hero.As<HeroRecord>().Uid != GuardUid));
        XUtil.Shuffle(m_heroList);
        (m_energy, m_useBattleTime_tmp, heros_totalNum) = (MOST_ENERGY, 0, m_heroList.Count);
    }

    private void GrantEnergy()
    {
        int elapsed = useBattleTime - m_useBattleTime_tmp;
        if (elapsed < 1) return;
        m_useBattleTime_tmp += elapsed;
        m_energy = Math.Min(m_energy + elapsed * ConfigManager.misc.EndlessScoreAdd, MOST_ENERGY);
    }

    private void __init_hero_xz(int guard_x, int guard_z)
    {
        m_hero_xz = new JsonTree();
        int middle = guard_z + ConfigManager.misc.EndlessCameraOffset;
        for (int z = middle - PLACE_ROWS; z <= middle + PLACE_ROWS; z++)
            m_hero_xz.SetIntList(z.ToString(CultureInfo.InvariantCulture), [guard_x - 1, guard_x, guard_x + 1]);
    }
}
