/*
 * Plays a recorded battle in place of a real one. Start hands the recorded sequence to the
 * PlaybackRunner and loads the scene, StartLoad creates both parties, and LateStart sets up
 * camera, music and clock and marks the battle as started. Each Tick then lets the runner carry
 * out its recorded step around the normal tick. A battle that ends with a winner opens the result
 * window for the current record.
 */
namespace Dravo.Client;

/// <summary>A recorded battle: the fighters are only figures, and the runner moves them step by step.</summary>
[GameState(GlobalManager.SN_PLAYBACK)]
public class PlayBackBattleState(string name, XSmartBehaviour owner) : BattleState(name, owner)
{
    public override bool isNeedRecord => false;

    public override bool IsPlayBackState => true;

    /// <summary>
    /// The own uid must not be empty; otherwise a player and a record that both lack one would
    /// match.
    /// </summary>
    public override bool IsSeenFromSideB => GlobalManager.main_actor?.GetPropController()?.GetString("uid") is { Length: > 0 } own && B_Init_PKData?.GetString("uid") == own;

    private static PlaybackRunner Runner => PlaybackRunner.instance;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        Runner.Init(Ps.Seq);
        LoadingMgr.instance.LoadScene(m_scene_name, this);
    }

    public override IEnumerator StartLoad(string name, JsonTree ps)
    {
        m_progress = 0;
        yield return InitAPlayerParty();
        yield return InitBPlayerParty();
    }

    /// <summary>Nobody here decides anything, so nobody is told that it begins.</summary>
    public override void LateStart()
    {
        BatteryMgr.instance.StartHighPerfMode();
        SetBattleCamera();
        GlobalManager.instance.globalProperties.SetBool("show_grid", true, false);
        // Music named by the record wins; the configured piece only fills a gap.
        if (m_bgm.Length == 0) m_bgm = ConfigManager.misc.BgmBattle;
        BattleView.instance.PlayMusic(m_bgm);
        InitBattleTime();
        m_battleState = BATTLE_STATE.START;
        m_startOK = true;
        if (IsPause()) Resume();
        GlobalManager.instance.eventService.FireEvent("battle_start", JsonTree.Empty);
        BattleView.instance.BattleStarted(this, Ps);
    }

    public override void OnBattleOver(SceneObject? winner, SceneObject? loser)
    {
        base.OnBattleOver(winner, loser);
        if (winner is not null) UIPlaybackResult.Show(PlaybackMgr.instance.CurPlayback);
    }

    /// <summary>Whatever is wrong with a record, it is only a picture: the player goes home.</summary>
    public override void OnNetworkError(JsonTree cfg, Action? handleOverCb)
    {
        // An error that carries a request is left to the base class. Any other is taken as a fault
        // of the record: the player gets a message and returns to the city.
        if (cfg.GetSubJsonTree("req") is not null)
        {
            base.OnNetworkError(cfg, handleOverCb);
            return;
        }
        UIMgr.instance.ShowMessage("s_has_not_playback_seq");
        CityMgr.instance.EnterCity();
    }

    public override bool SwitchTeamAutoUseActiveSkill() => true;

    protected override void Tick()
    {
        // The count is read before anything runs, so the fighters are placed for the tick that
        // this step began with, even if the base tick moves the count on.
        int tick = m_tickCount;
        Runner.DoAction();
        base.Tick();
        Runner.PlaceFighters(tick);
    }

    protected override WaitForCreateXObjects MakeFighters(SceneObject side, List<JsonTree> records)
    {
        // The prototype is looked up by id only where the record has none, and before the view
        // objects are made from the records.
        foreach (JsonTree record in records) record.prototype ??= ConfigManager.tables.Row<ObjectRow>(record.GetString("id"));
        return new WaitForCreateXViewObjects(side, records);
    }

    protected override bool IsReady(SceneObject hero, bool isSideA)
    {
        TakeCarriedState(hero);
        PropController prop = hero.GetPropController()!;
        // The event comes after the carried state is taken over, so listeners get the health the
        // hero enters with; without hp_percent he counts as full, at 1.
        prop.FirePropertyChangeEvent("hp", JsonTree.Create("percent", prop.GetFloat("hp_percent", 1)));
        return true;
    }
}
