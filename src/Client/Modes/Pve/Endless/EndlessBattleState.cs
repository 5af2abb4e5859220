namespace Dravo.Client;

/// <summary>
/// One long battle over a pie: a guard who must not fall, waves of guests that come by the clock, and heroes whom the player
/// calls from his reserve for energy.
/// </summary>
[GameState(GlobalManager.SN_ENDLESS)]
public sealed partial class EndlessBattleState(string name, XSmartBehaviour owner) : BattleState(name, owner)
{
    public const string hero_behavior_id = "endless_a";
    public const string monster_behavior_id = "11";
    public const string guard_behavior_id = "12";

    /// <summary>Behind everybody, whatever else he is.</summary>
    private const int GuardRow = 999;

    private static readonly Vector3 s_outOfSight = new(0, -100, 0);

    private JsonTree m_levelInfo = JsonTree.Empty;
    private JsonTree m_dropInfo = JsonTree.Empty;
    private HeroRecord? m_guard_hero;
    private int m_guard_x, m_guard_z;

    /// <summary>What was begun for an earlier battle must not end in this one.</summary>
    private int m_run;

    /// <summary>The fighter who stands before the pie.</summary>
    public SceneObject? m_guardHero { get; private set; }

    public override bool isNeedRecord => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_run++;
        m_levelInfo = Ps.GetSubJsonTree("level_info") ?? JsonTree.Empty;
        m_dropInfo = Ps.GetSubJsonTree("drop_info") ?? JsonTree.Empty;
        m_guardHero = null;
        m_guard_hero = GlobalManager.main_actor!.GetEndlessController()!.GetGuardHero();
        ResetWaves(Ps.GetInt("start_wave"));
        ResetDrops();
        ResetReserve();
        LoadingMgr.instance.LoadScene(m_scene_name, this);
    }

    public override void End()
    {
        m_run++;
        UIMgr.instance.CloseUI("WaveCountDown");
        m_preLoadAsync?.Dispose();
        m_preLoadAsync = null;
        base.End();
    }

    public override IEnumerator StartLoad(string name, JsonTree ps)
    {
        m_progress = 0;
        yield return m_owner.StartRoutine(__create_guard_hero());
        m_progress = 1;
    }

    public override void LateStart()
    {
        base.LateStart();
        m_nextWaveTime = WaveTime(0);
    }

    public override void SetBattleCamera() => BattleView.instance.Camera("Endless", JsonTree.Create(
        "from", ConfigManager.tables.Row<SceneCameraRow>("back_endless"), "to", ConfigManager.tables.Row<SceneCameraRow>("side_endless")), null);

    /// <summary>Helpers always use their rage skills by themselves here.</summary>
    public override bool SwitchTeamAutoUseActiveSkill() => true;

    protected override void Tick()
    {
        base.Tick();
        if (m_battleState != BATTLE_STATE.START) return;
        DriveWaves();
        GrantEnergy();
    }

    private IEnumerator __create_guard_hero()
    {
        if (World.Current.Find(MP_SPAWN_POINT2) is not { } spawn)
        {
            Log.Error($"fail to find the guard's place in {m_scene_name}");
            yield break;
        }
        GridManager.instance.GetGridXZ(spawn, out m_guard_x, out m_guard_z);
        JsonTree record = new JsonTree { prototype = m_guard_hero, ["skill"] = new JsonTree(), ["guardHero"] = true, ["behavior_id"] = guard_behavior_id };
        WaitForCreateXObjects job = new WaitForCreateXObjects(m_aPlayer!, [record]);
        ResourceManager.ScheduleWaitForRequest(job);
        while (!job.isLoadOver) yield return null;
        if (job.GetResults()[0].xo is not { } guard) yield break;
        m_guardHero = guard;
        Enter(guard, m_guard_x, m_guard_z);
        int level = m_guard_hero?.Level ?? 1;
        foreach (string skill in m_levelInfo.GetStringList("manual_skills")) guard.GetCombatController()!.CheckAddSkill(skill, level);
        guard.GetPropController()!.SetInt("formation_row", GuardRow, false);
        BehaviorController behavior = guard.GetBehaviorController()!;
        behavior.SetAutoUseSkill(false);
        behavior.Alert();
        __init_hero_xz(m_guard_x, m_guard_z);
    }

    /// <summary>Puts a fighter of side A on the field.</summary>
    private void Enter(SceneObject hero, int x, int z)
    {
        PropController prop = hero.GetPropController()!;
        hero.GetEventController()!.SetEventListener("die", prop, OnDie, false);
        m_aPlayerFormation.AddHero(hero);
        hero.Position = GridManager.instance.GetGridCenter(x, z);
        hero.SetForward(GridManager.instance.GetForwardDirection());
        prop.SetInt("init_x", x, false);
        prop.SetInt("init_z", z, false);
        hero.GetCombatController()!.StartStateSkill();
    }
}
