namespace Dravo.Client;

/// <summary>The guests: when they come, who they are and where they stand.</summary>
public sealed partial class EndlessBattleState
{
    private const int CountDown = 10;

    private int m_curWaveIdx;
    private int m_nextWaveIdx;
    private int m_nextWaveTime;

    /// <summary>A wave is being made: no other one begins, and nobody has won yet.</summary>
    private bool m_isCreating;

    private WaitForPreLoadAssets? m_preLoadAsync;

    /// <summary>The wave that came last, counted from 1.</summary>
    public int Wave => m_curWaveIdx + 1;

    private List<string> Waves => m_levelInfo.GetStringList("monster");

    private static UIWaveCountDown? CountDownScreen => UIMgr.instance.FindUI("WaveCountDown")?.GetComponent<UIWaveCountDown>();

    private void ResetWaves(int first) => (m_curWaveIdx, m_nextWaveIdx, m_nextWaveTime, m_isCreating) = (first, first, 0, false);

    /// <summary>Battle seconds from the wave before it to a wave.</summary>
    private int WaveTime(int wave) => RowOf(wave)?.WaveTime ?? 0;

    private EndlessMonsterRow? RowOf(int wave)
    {
        List<string> waves = Waves;
        return wave < waves.Count ? ConfigManager.tables.Row<EndlessMonsterRow>(waves[wave]) : null;
    }

    private void DriveWaves()
    {
        int t = useBattleTime;
        if (t >= m_nextWaveTime && m_nextWaveIdx < Waves.Count && !m_isCreating) DoNextWave();
        if (t < m_nextWaveTime - CountDown || CountDownScreen is not { } screen) return;
        screen.StartCountDown(m_nextWaveIdx < Waves.Count ? m_nextWaveTime - t : 0);
    }

    private void DoNextWave()
    {
        int wave = m_nextWaveIdx++;
        m_curWaveIdx = wave;
        if (m_nextWaveIdx < Waves.Count) m_nextWaveTime += WaveTime(m_nextWaveIdx);
        if (RowOf(wave) is not { } row)
        {
            Log.Error($"endless wave {Waves[wave]} has no row and is left out");
            return;
        }
        m_isCreating = true;
        m_owner.StartRoutine(CreateWave(wave, row, m_run));
    }

    private IEnumerator CreateWave(int wave, EndlessMonsterRow row, int run)
    {
        m_preLoadAsync?.Dispose();
        m_preLoadAsync = null;
        UIWaveCountDown.Show(wave + 1);
        (List<JsonTree> records, string boss) = Describe(row, wave);
        WaitForCreateXObjects job = new WaitForCreateXObjects(m_bPlayer!, records, s_outOfSight, Quaternion.Identity);
        ResourceManager.ScheduleWaitForRequest(job);
        while (!job.isLoadOver) yield return null;
        List<SceneObject> made = [.. job.GetResults().Select(static one => one.xo).OfType<SceneObject>()];
        if (run == m_run)
        {
            m_preLoadAsync = Preload(made);
            ResourceManager.ScheduleWaitForRequest(m_preLoadAsync);
            while (run == m_run && m_preLoadAsync is { isLoadOver: false }) yield return null;
        }
        if (run != m_run)
        {
            foreach (SceneObject late in made.Where(static one => one.IsAlive())) ObjectBuilder.instance.DestroyXObject(late);
            yield break;
        }
        Guard.Run(() => Let(made, row.Id, boss));
        m_isCreating = false;
    }

    /// <summary>The records of a wave, and the uid of whoever leads it.</summary>
    private (List<JsonTree>, string) Describe(EndlessMonsterRow row, int wave)
    {
        WaveConfig config = SpawnMgr.instance.getSpawnConfig(row.SpawnId);
        int level = m_aPlayer!.GetPropController()!.GetInt("level");
        string boss = "";
        List<JsonTree> records = config.hero_ids.ConvertAll(id =>
        {
            HeroRecord monster = JsonTree.Create("id", id, "wave_id", wave, "level", level, "monster_factor", config.monster_factor, "behavior_id", monster_behavior_id);
            ObjectBuilder.instance.CalMonsterProp(monster);
            if (id == config.monster_id) monster.Uid = boss = LocalUIDGenerator.NextUID();
            return monster.Tree;
        });
        return (records, boss);
    }

    private static WaitForPreLoadAssets Preload(List<SceneObject> fighters)
    {
        Dictionary<string, WaitForLoadLevel.enProloadTypes> names = [];
        foreach (SceneObject fighter in fighters) fighter.GetPreloadController()?.GetPreLoadSkillFxResource(names);
        return new WaitForPreLoadAssets(names);
    }

    /// <summary>Lets a wave in, with what it carries.</summary>
    private void Let(List<SceneObject> wave, string id, string boss)
    {
        if (wave.Count == 0) return;
        if (World.Current.Find(OPP_SPAWN_POINT_2) is not { } spawn)
        {
            Log.Error($"fail to find the guests' place in {m_scene_name}");
            return;
        }
        GiveDrops(wave, id, boss);
        string halo = ConfigManager.misc.BossGuanghuanFxId;
        foreach (SceneObject fighter in wave)
        {
            PropController prop = fighter.GetPropController()!;
            fighter.GetEventController()!.SetEventListener("die", prop, OnDie, false);
            fighter.GetBehaviorController()!.SetAutoUseRageSkill(true);
            if (boss.Length > 0 && prop.GetString("uid") == boss) fighter.GetAvatarController()?.AddFX(fighter, halo, "");
        }
        FormationController.Lineup(m_bPlayer!, GridManager.instance.GetGridID(spawn), wave);
        foreach (SceneObject fighter in wave)
        {
            m_bPlayerFormation!.AddHero(fighter);
            fighter.GetCombatController()!.StartStateSkill();
            fighter.GetBehaviorController()!.GotoState("AlertWait", new JsonTree());
        }
    }
}
