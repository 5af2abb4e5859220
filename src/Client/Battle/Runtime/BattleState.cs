using Dravo.Engine.Scenes;

namespace Dravo.Client;

public enum BATTLE_STATE { IDLE = 0, START = 1, END = 2 }

/// <summary>
/// One battle, from the moment a mode switches to it until the player leaves: its sides, its clock and its outcome.
/// Each mode runs it, or a subclass, under its own name; the same object serves every battle of its mode.
/// </summary>
public partial class BattleState : GameState, ILoadLevelCallback
{
    public const string MP_SPAWN_POINT = "HeroSpawnPoint";
    public const string MP_SPAWN_POINT2 = "HeroSpawnPoint_2";
    public const string OPP_SPAWN_POINT = "OpponentSpawnPoint";
    public const string OPP_SPAWN_POINT_2 = "OpponentSpawnPoint_2";

    protected int m_battle_index;
    protected string m_scene_name = "";
    protected string m_bgm = "";
    protected JsonTree? m_a;
    protected JsonTree? m_b;
    protected SceneObject? m_aPlayer;
    protected SceneObject? m_bPlayer;
    protected JsonTree m_heroState = new();
    protected FormationController m_aPlayerFormation = null!;
    protected FormationController? m_bPlayerFormation;
    protected XEventHandler? m_onOverCb;
    protected float m_progress;
    protected readonly float m_perA = 0.5f;
    protected readonly float m_perB = 0.5f;
    private readonly Dictionary<string, JsonTree> m_heroPropList = [];
    private List<string> m_cameraCfg = [];
    private string m_aPlayerCamp = "";
    private string m_bPlayerCamp = "";

    public BattleState(string name, XSmartBehaviour owner) : base(name, owner) { }

    public string BattleName { get; set; } = "";

    /// <summary>The key of the music in the "misc" table.</summary>
    public string BgmName { get; set; } = "";

    public int BattleNo => m_battle_index + 1;
    public string SceneName => m_scene_name;

    /// <summary>Places that a scene must have for this battle, besides those where both sides begin.</summary>
    protected virtual string[] Places => [];
    public uint combatSeed { get; private set; }

    /// <summary>Whether the server has handed out the seed, and fights this battle again.</summary>
    public bool IsJudged => !IsPlayBackState && Ps.Seed > 0;

    public JsonTree? A_Init_PKData => m_a;
    public JsonTree? B_Init_PKData => m_b;
    public SceneObject? GetAPlayer => m_aPlayer;
    public SceneObject? GetBPlayer => m_bPlayer;
    public FormationController aPlayerFormation => m_aPlayerFormation;
    public FormationController? bPlayerFormation => m_bPlayerFormation;
    public LandmineMgr LandmineMgr { get; } = new();
    public List<string> CameraConfig => m_cameraCfg;

    /// <summary>How heroes came out of the battles before this one of a series, by uid.</summary>
    public JsonTree CarriedStates => m_heroState;

    public string LevelID => Ps.LevelId;
    public bool show_b_hp_number => Ps.ShowBHpNumber;
    public bool can_exit_battle => Ps.CanExitBattle;

    /// <summary>Whether the recorder notes this battle.</summary>
    public virtual bool isNeedRecord => Ps.NeedRecord;

    /// <summary>The player himself was side B of what is shown.</summary>
    public virtual bool IsSeenFromSideB => false;

    public virtual bool IsPlayBackState => false;

    public override bool isBattle => true;

    public override void LoseFocus() => BattleView.instance.LoseFocus();

    public string aPlayerCamp => CampOf(m_aPlayer, ref m_aPlayerCamp);
    public string bPlayerCamp => CampOf(m_bPlayer, ref m_bPlayerCamp);

    protected BattleParameters Ps => state_ps ?? JsonTree.Empty;

    /// <summary>Who shows this battle to the player.</summary>
    protected virtual IBattleView ChooseView() => BattleView.Usual;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_startOK = false;
        m_battleState = BATTLE_STATE.IDLE;
        m_isCallbattleOverCb = false;
        m_orders.Clear();
        (m_hasLoadFailed, m_openParties) = (false, 0);
        (m_winner, m_loser, m_result) = (null, null, "");
        (m_aPlayerCamp, m_bPlayerCamp) = ("", "");
        // Whatever starts from here on counts its intervals in steps of the battle, not in frames of the screen.
        BattleTime.instance!.BeginSteps();
        CombatFreezeManager.instance?.StartStep();
        CombatFreezeManager.instance?.Init();
        BattleView.instance = ChooseView();
        BattleView.instance.BattleEntered(this);
        ReadParameters();
        (m_aPlayer, m_a) = TakeSide(Ps.APlayer);
        (m_bPlayer, m_b) = TakeSide(Ps.BPlayer);
        m_aPlayerFormation = m_aPlayer.CheckAddComponent<FormationController>();
        m_bPlayerFormation = m_bPlayer.CheckAddComponent<FormationController>();
        m_aPlayerFormation.StartStep();
        m_bPlayerFormation.StartStep();
        SeedChance(Ps.Seed);
        if (GlobalManager.main_actor.IsAlive()) World.Current.Clock.TimeScale = World.Current.Device.Store.GetFloat("battle_time_scale", 1);
        SpawnMgr.instance.Init();
        BattleNews.Announced();
    }

    public override void End()
    {
        m_exiting = true;
        BattleView.instance.BattleLeft(this);
        if (GlobalManager.sceneRoot.IsAlive()) ClearField();
        m_heroPropList.Clear();
        m_aPlayerFormation.Destroy();
        m_bPlayerFormation?.Destroy();
        BattleView.instance.Camera("Idle", null, null);
        BattleNews.Forgotten(useBattleTime);
        base.End();
        World.Current.Clock.TimeScale = 1;
        BattleTime.instance!.EndSteps();
        m_tickCount = 0;
        if (m_aPlayer.IsAlive() && m_aPlayer != GlobalManager.main_actor) m_aPlayer.DestroyNow();
        if (m_bPlayer.IsAlive()) m_bPlayer.DestroyNow();
        m_exiting = false;
    }

    /// <summary>
    /// An order, too, since it may change a fight: at its end everything looks again whether a rage skill holds it, also what the caster
    /// has begun with another skill since the last time.
    /// </summary>
    public override void Pause()
    {
        if (IsPause()) return;
        if (m_battleState == BATTLE_STATE.START) Note("pause");
        base.Pause();
        Log.Info($"battle state: Pause{World.Current.Clock.FrameCount}");
        GlobalManager.instance.eventService.FireEvent("battle_pause", JsonTree.Empty);
    }

    public override void Resume()
    {
        if (!IsPause()) return;
        if (m_battleState == BATTLE_STATE.START) Note("resume");
        Log.Info($"battle state: Resume{World.Current.Clock.FrameCount}");
        base.Resume();
        GlobalManager.instance.eventService.FireEvent("battle_resume", JsonTree.Empty);
    }

    public override void OnServerReturnError(string errorCode, JsonTree resp) =>
        BattleView.instance.ShowError(Localization.Get(errorCode), ReturnToLastUI);

    public override void ReturnToLastUI() => GlobalManager.GoHome();

    /// <summary>Registers a fighter's properties; the first of a uid stays.</summary>
    public void AddHeroProp(JsonTree ps) => m_heroPropList.TryAdd(ps.GetString("uid"), ps);

    public JsonTree? GetHeroProp(string uid)
    {
        if (m_heroPropList.TryGetValue(uid, out JsonTree? found)) return found;
        Log.Error($"can not found hero uid:{uid}, hero_count:{m_heroPropList.Count} ");
        return null;
    }

    private void ReadParameters()
    {
        BattleName = Ps.CombatName;
        m_scene_name = Ps.SceneName.Length > 0 ? SceneLibrary.Shared.FieldFor(Ps.SceneName, Places) : "";
        BgmName = Ps.BgmName;
        m_bgm = ConfigManager.misc.Tree.GetString(BgmName);
        m_heroState = Ps.HeroState ?? new JsonTree();
        m_maxBattleTime = Ps.MaxBattleTime;
        m_battle_index = Ps.BattleIndex;
        m_onOverCb = Ps.OnOver;
        m_cameraCfg = [.. Ps.Camera];
        if (m_cameraCfg.Count == 0) m_cameraCfg.AddRange(["arena_side", "arena_side"]);
        if (!BattleView.instance.PrefersSide45) return;
        for (int i = 0; i < m_cameraCfg.Count; i++)
            if (m_cameraCfg[i] is "side" or "arena_side") m_cameraCfg[i] = "side_45";
    }

    /// <summary>A side comes as an object that exists already, or as its record.</summary>
    private (SceneObject, JsonTree?) TakeSide(object? side)
    {
        if (side is SceneObject given) return (given, null);
        JsonTree? record = side as JsonTree;
        return (ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, record ?? new JsonTree()), record);
    }

    private void SeedChance(uint seed)
    {
        if (seed == 0) seed = GlobalManager.combatRandom.InitSeed();
        else GlobalManager.combatRandom.SetSeed(seed);
        combatSeed = seed;
        BattleRandom.SetSeed(seed);
    }

    private void ClearField()
    {
        DestroyAllCorpse();
        LandmineMgr.DestroyAll();
        if (!IsPlayBackState)
        {
            m_aPlayerFormation.SendLivingTo("CombatOver");
            m_bPlayerFormation?.SendLivingTo("CombatOver");
        }
        foreach (SceneObject fighter in World.Current.FindByTag(GlobalManager.TAG_LOGIC_OBJECT)) fighter.DestroyNow();
    }

    private static string CampOf(SceneObject? side, ref string cache)
    {
        if (cache.Length == 0 && side.IsAlive()) cache = side.GetPropController()?.GetString("camp") ?? "";
        return cache;
    }
}
