/*
 * Runs a battle in which a guard on side A holds out against timed waves while the player spends
 * energy on helpers and orders the guard's skills. Start fills the wave list, drops and reserve,
 * then loads the scene; StartLoad puts the guard on the field and waits for the first wave's
 * assets; LateStart sets the clock for that wave. From then on Tick drives waves and energy while
 * the battle state is START, and player actions reach Obey as text orders. The guard's cell
 * anchors the table of free places, which CreateGuard builds.
 */
namespace Dravo.Client;

/// <summary>
/// One long battle over a pie: a guard who must not fall, waves of guests that come by the clock, and heroes whom the player
/// calls from his reserve for energy.
/// </summary>
[GameState(GlobalManager.SN_ENDLESS)]
public partial class EndlessBattleState(string name, XSmartBehaviour owner) : BattleState(name, owner)
{
    public const string hero_behavior_id = "endless_a";
    public const string monster_behavior_id = "11";
    public const string guard_behavior_id = "12";

    /// <summary>Behind everybody, whatever else he is.</summary>
    private const int GuardRow = 999;

    private static readonly Vector3 s_outOfSight = new(0, -100, 0);

    private JsonTree m_levelInfo = JsonTree.Empty;
    private JsonTree m_dropInfo = JsonTree.Empty;
    private int m_guard_x, m_guard_z;

    /// <summary>All heroes of the player: the one who guards, and those who wait.</summary>
    private JsonTree Team => m_aPlayer!.GetPropController()!.GetSubJsonTree("team") ?? JsonTree.Empty;

    private string GuardUid => Ps.Guard;

    /// <summary>The fighter who stands before the pie.</summary>
    public SceneObject? m_guardHero { get; private set; }

    public override bool isNeedRecord => false;

    protected override string[] Places => [MP_SPAWN_POINT2, OPP_SPAWN_POINT_2];

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        // The level comes before the resets: ResetWaves takes its list of waves from m_levelInfo
        // and would otherwise read what the field held before.
        m_levelInfo = Ps.LevelInfo ?? JsonTree.Empty;
        m_dropInfo = Ps.DropInfo ?? JsonTree.Empty;
        m_guardHero = null;
        ResetWaves(Ps.StartWave);
        ResetDrops();
        ResetReserve();
        LoadLevel();
    }

    public override void End()
    {
        foreach (string screen in (ReadOnlySpan<string>)["WaveCountDown", "EndlessUseSkill"]) UIMgr.instance.CloseUI(screen);
        m_preLoadAsync?.Dispose();
        m_preLoadAsync = null;
        base.End();
    }

    public override IEnumerator StartLoad(string name, JsonTree ps)
    {
        m_progress = 0;
        CreateGuard();
        // When the start wave has no row, Foresee leaves m_preLoadAsync null and the wait below
        // ends at once.
        Foresee(m_nextWaveIdx);
        while (m_preLoadAsync is { isLoadOver: false }) yield return null;
        m_progress = 1;
    }

    public override void LateStart()
    {
        base.LateStart();
        // The first wait is taken from row 0 whatever StartWave is; DoNextWave then adds the time
        // of the wave that follows. With 20 seconds in row 0 and 30 in row 5, a battle that starts
        // at index 4 gets that wave at 20 and index 5 at 50.
        m_nextWaveTime = WaveTime(0);
    }

    public override void SetBattleCamera() => BattleView.instance.Camera("Endless", JsonTree.Create(
        "from", ConfigManager.tables.Row<SceneCameraRow>("back_endless"), "to", ConfigManager.tables.Row<SceneCameraRow>("side_endless")), null);

    /// <summary>Helpers always use their rage skills by themselves here.</summary>
    public override bool SwitchTeamAutoUseActiveSkill() => true;

    protected virtual void LoadLevel() => LoadingMgr.instance.LoadScene(m_scene_name, this);

    protected override void Tick()
    {
        base.Tick();
        if (m_battleState != BATTLE_STATE.START) return;
        DriveWaves();
        GrantEnergy();
    }

    protected override bool Obey(string order, string whom)
    {
        switch (order)
        {
            case "call":
                // EnterHero writes this text as hero, x and z, for example "h7,12,30". Another
                // number of parts refuses the order, while an x or z that is no whole number makes
                // Number throw.
                return whom.Split(',') is [var hero, var x, var z] && Call(hero, Number(x), Number(z));
            case "skill":
                // The tests run from left to right, so the cast is forced only once the guard
                // lives, the skill is usable and CanPay agrees. A null from ForceUseSkill still
                // counts as refused.
                return m_guardHero is { } guard && !guard.IsNullOrDead() && guard.GetCombatController()!.IsCanUseSkill(whom) && CanPay(whom)
                    && guard.GetCombatController()!.ForceUseSkill(whom) is not null;
            default:
                return base.Obey(order, whom);
        }

        static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
    }

    private void CreateGuard()
    {
        if (World.Current.Find(MP_SPAWN_POINT2) is not { } spawn)
        {
            Log.Error($"fail to find the guard's place in {m_scene_name}");
            return;
        }
        GridManager.instance.GetGridXZ(spawn, out m_guard_x, out m_guard_z);
        // The empty skill tree covers the hero's own, so the guard's skills are those added from
        // manual_skills below. The level is not set here; it is read through the prototype.
        JsonTree record = new JsonTree { prototype = Team.GetSubJsonTree(GuardUid), ["skill"] = new JsonTree(), ["guardHero"] = true, ["behavior_id"] = guard_behavior_id };
        if (ObjectBuilder.instance.CreateXObject(m_aPlayer!, record, Vector3.Zero, Quaternion.Identity) is not { } guard) return;
        m_guardHero = guard;
        Enter(guard, m_guard_x, m_guard_z);
        foreach (string skill in m_levelInfo.GetStringList("manual_skills")) guard.GetCombatController()!.CheckAddSkill(skill, record.GetInt("level"));
        guard.GetPropController()!.SetInt("formation_row", GuardRow, false);
        guard.GetEventController()!.SetEventListener("skill_exe_state_end", guard.GetPropController()!, CountCast, false);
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
        // ClampToGuard and ShowMarks read the guard's cell back from these two, so they must hold
        // grid numbers, not a world position.
        prop.SetInt("init_x", x, false);
        prop.SetInt("init_z", z, false);
        hero.GetCombatController()!.StartStateSkill();
    }
}
