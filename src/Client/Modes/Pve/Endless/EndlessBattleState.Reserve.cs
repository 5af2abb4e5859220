namespace Dravo.Client;

/// <summary>Heroes who wait to be called, the energy that it takes, and the places where they may stand.</summary>
public sealed partial class EndlessBattleState
{
    public const int MOST_ENERGY = 100;

    /// <summary>Rows before and behind the middle of the places.</summary>
    public const int PLACE_ROWS = 32;

    private readonly List<JsonTree> m_heroList = [];
    private readonly List<SceneObject> m_prepareHeroList = [];
    private readonly HashSet<string> m_preparing = [];
    private int m_useBattleTime_tmp;

    public int m_energy { get; private set; }

    /// <summary>The free columns of each row.</summary>
    public JsonTree m_hero_xz { get; private set; } = new();

    /// <summary>Those who wait, in their order. It shrinks with each one who comes.</summary>
    public List<JsonTree> battle_heros => m_heroList;

    public int heros_totalNum { get; private set; }

    /// <summary>Living helpers on the field, without the guard.</summary>
    public int PlacedHeroes => Math.Max(0, m_aPlayerFormation.GetCurLivingHeroCount() - 1);

    /// <summary>What the next helper takes.</summary>
    public int NextCost => CostOf(PlacedHeroes);

    public static int CostOf(int placed)
    {
        List<int> costs = ConfigManager.misc.EndlessScoreCost;
        return costs[Math.Clamp(placed, 0, costs.Count - 1)];
    }

    /// <summary>Builds a waiting hero's fighter out of sight, once.</summary>
    public IEnumerator PrepareHero(HeroRecord hero)
    {
        string id = hero.Id;
        int run = m_run;
        if (!IsWaiting(id) || GetPrepareHero(id) is not null || !m_preparing.Add(id)) yield break;
        JsonTree record = new JsonTree { prototype = hero, ["behavior_id"] = hero_behavior_id };
        WaitForCreateXObjects job = new WaitForCreateXObjects(m_aPlayer!, [record], s_outOfSight, Quaternion.Identity);
        ResourceManager.ScheduleWaitForRequest(job);
        while (!job.isLoadOver) yield return null;
        if (run == m_run) m_preparing.Remove(id);
        if (job.GetResults()[0].xo is not { IsDestroyed: false } fighter) yield break;
        if (run != m_run || !IsWaiting(id))
        {
            ObjectBuilder.instance.DestroyXObject(fighter);
            yield break;
        }
        fighter.SetActive(false);
        fighter.SetForward(GridManager.instance.GetForwardDirection());
        m_prepareHeroList.Add(fighter);
    }

    public SceneObject? GetPrepareHero(string hero_id) =>
        m_prepareHeroList.Find(fighter => fighter.IsAlive() && fighter.GetPropController()!.GetString("id") == hero_id);

    /// <param name="cb">Called only when the hero stands on the field.</param>
    public void EnterHero(string hero_id, int x, int z, Action<SceneObject>? cb)
    {
        if (m_battleState != BATTLE_STATE.START || GetPrepareHero(hero_id) is not { } hero || m_aPlayerFormation.GetCurLivingHeroCount() < 1) return;
        if (WhyNot() is { } reason || !ReduceEnergy(NextCost))
        {
            UIMgr.instance.ShowMessage(WhyNot() ?? "");
            hero.Position = s_outOfSight;
            return;
        }
        m_prepareHeroList.Remove(hero);
        m_heroList.RemoveAt(m_heroList.FindIndex(waiting => waiting.GetString("id") == hero_id));
        hero.SetActive(true);
        BehaviorController behavior = hero.GetBehaviorController()!;
        behavior.SetBehaviorID(hero_behavior_id);
        behavior.SetAutoUseRageSkill(true);
        Enter(hero, x, z);
        string row = z.ToString(CultureInfo.InvariantCulture);
        List<int> free = [.. m_hero_xz.GetIntList(row)];
        free.Remove(x);
        m_hero_xz.SetIntList(row, free);
        behavior.GotoState("Alert", new JsonTree());
        cb?.Invoke(hero);
    }

    /// <summary>Why no further helper may come now; null when one may.</summary>
    public string? WhyNot() =>
        PlacedHeroes >= UIAdjustTeam.TEAM_HERO_COUNT_MAX ? string.Format(Localization.Get("s_team_max_tip_2"), UIAdjustTeam.TEAM_HERO_COUNT_MAX)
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
        m_preparing.Clear();
        string guard = m_guard_hero?.Uid ?? "";
        m_heroList.AddRange(GlobalManager.main_actor!.GetHeroController()!.GetOwnHeros(hero => hero.As<HeroRecord>().Uid != guard));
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
