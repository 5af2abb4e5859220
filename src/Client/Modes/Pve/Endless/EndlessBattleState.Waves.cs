namespace Dravo.Client;

/// <summary>The guests: when they come, who they are and where they stand.</summary>
public partial class EndlessBattleState
{
    private const int LongestCountDown = 10;

    private int m_curWaveIdx;
    private int m_nextWaveIdx;
    private int m_nextWaveTime;
    private List<string> m_waves = [];
    private WaitForPreLoadAssets? m_preLoadAsync;

    /// <summary>The wave that came last, counted from 1.</summary>
    public int Wave => m_curWaveIdx + 1;

    private static UIWaveCountDown? CountDownScreen => UIMgr.instance.FindUI("WaveCountDown")?.GetComponent<UIWaveCountDown>();

    /// <summary>For who watches: a wave has come.</summary>
    protected virtual void Announce(int wave)
    {
        UIWaveCountDown.Show(wave + 1);
        Foresee(wave + 1);
    }

    /// <summary>For who watches: what a wave will need is there before it comes, so that no blow waits for it.</summary>
    protected virtual void Foresee(int wave)
    {
        m_preLoadAsync?.Dispose();
        m_preLoadAsync = null;
        if (RowOf(wave) is not { } row) return;
        Dictionary<string, WaitForLoadLevel.enProloadTypes> names = [];
        foreach (string guest in SpawnMgr.instance.getSpawnConfig(row.SpawnId).hero_ids) PreloadController.GetSummonMonsterSkillFxResource(guest, names);
        ResourceManager.ScheduleWaitForRequest(m_preLoadAsync = new WaitForPreLoadAssets(names));
    }

    /// <summary>For who watches: so long until the next wave; 0 or less while it is far or there is none.</summary>
    protected virtual void CountDown(int seconds) => CountDownScreen?.StartCountDown(seconds);

    private void ResetWaves(int first)
    {
        m_waves = m_levelInfo.GetStringList("monster");
        (m_curWaveIdx, m_nextWaveIdx, m_nextWaveTime) = (first, first, 0);
    }

    /// <summary>Battle seconds from the wave before it to a wave.</summary>
    private int WaveTime(int wave) => RowOf(wave)?.WaveTime ?? 0;

    private EndlessMonsterRow? RowOf(int wave) => wave < m_waves.Count ? ConfigManager.tables.Row<EndlessMonsterRow>(m_waves[wave]) : null;

    private void DriveWaves()
    {
        int t = useBattleTime;
        if (t >= m_nextWaveTime && m_nextWaveIdx < m_waves.Count) DoNextWave();
        if (t >= m_nextWaveTime - LongestCountDown) CountDown(m_nextWaveIdx < m_waves.Count ? m_nextWaveTime - t : 0);
    }

    /// <summary>The whole wave comes in this step, whatever has been loaded: the same watch goes the same way again.</summary>
    private void DoNextWave()
    {
        int wave = m_nextWaveIdx++;
        m_curWaveIdx = wave;
        if (m_nextWaveIdx < m_waves.Count) m_nextWaveTime += WaveTime(m_nextWaveIdx);
        if (RowOf(wave) is not { } row)
        {
            Log.Error($"endless wave {m_waves[wave]} has no row and is left out");
            return;
        }
        (List<JsonTree> records, string boss) = Describe(row, wave);
        List<SceneObject> guests = [.. records.Select(record => ObjectBuilder.instance.CreateXObject(m_bPlayer!, record, s_outOfSight, Quaternion.Identity)).OfType<SceneObject>()];
        Guard.Run(() => Let(guests, row.Id, boss));
        Announce(wave);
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
