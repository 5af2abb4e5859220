/*
 * Takes the player into the endless battle and brings the result back. EnterLevel checks tries and
 * stamina on the spot, asks the server, and starts the battle from the reply, which supplies
 * guard, purse, drops and seed. A finished battle comes back through __on_endless_over, one that
 * was walked out of through ReportLeft; both send the same Outcome, which relies on the levelID
 * that EnterLevel stored. OnStart must have run before, since it fetches the three controllers
 * that the rest reads.
 */
namespace Dravo.Client;

/// <summary>The watch over the pie outside its battle: tries, the first wave, the guard, and what a watch has brought.</summary>
[ActorComponent(56)]
public sealed class EndlessController : XActorBehaviour
{
    private PropController m_propCtrl = null!;
    private HeroController m_heroCtrl = null!;
    private MainActorController m_mainActorCtrl = null!;

    /// <summary>The level that was entered last.</summary>
    public int levelID { get; private set; }

    /// <summary>Counts from 0; players read one more.</summary>
    public int start_wave => m_propCtrl.GetInt("endless.start_wave");

    public int endlessBuyTimes => m_mainActorCtrl.buy_endless_times;

    public int endlessMaxBuyTimes => m_mainActorCtrl.max_buy_endless_times;

    public int canCombatTimes => m_propCtrl.GetInt("endless.times");

    public bool canCombat => canCombatTimes > 0;

    public int freeMaxTimes => ConfigManager.misc.EndlessMaxTimes;

    /// <summary>
    /// The fallback of 1 fits a number that is shown as it stands, unlike start_wave, which counts
    /// from 0.
    /// </summary>
    public int WaveMax => m_propCtrl.__GetJsonTree().GetInt("endless.wave_max", 1);

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
        m_heroCtrl = Object.GetHeroController()!;
        m_mainActorCtrl = Object.GetMainActorController()!;
    }

    /// <summary>The weakest hero. He loves pies.</summary>
    public JsonTree? GetGuardHero() => m_heroCtrl.MinBy(HeroController.GetCombatPower);

    public void EnterLevel(int levelID)
    {
        EndlessLevelRow level = ConfigManager.tables.Row<EndlessLevelRow>(levelID.ToString(CultureInfo.InvariantCulture)) ?? new();
        if (!canCombat)
        {
            UIMgr.instance.ShowMessage("s_endless_challenge_times_not_enough");
            return;
        }
        // Holding exactly the needed amount is enough: with 6 needed, 6 passes and 5 does not.
        if (m_propCtrl.GetInt("stamina") < level.NeedStamina)
        {
            UIMgr.instance.ShowMessage("s_stamina_not_enough");
            return;
        }
        this.levelID = levelID;
        // Read before the request, so that a start wave that changes while the server answers does
        // not alter this battle.
        int first = start_wave;
        Server.Ask("endless/enter", JsonTree.Create("level_id", levelID), reply =>
        {
            GlobalManager.instance.StartBattle(GlobalManager.SN_ENDLESS, BattleOf(level, first, reply));
            Object.GetGuideController()?.OnEndlessEnter();
        });
    }

    public static void ResetStartWave(Action? cb) => Server.Ask("/endless/resetStartWave", null, () => cb?.Invoke());

    /// <summary>The player has walked away from the pie.</summary>
    internal void ReportLeft(JsonTree result) => Server.Ask("endless/leave", Outcome(result), reply =>
    {
        // A long watch takes the server longer than the way home.
        UIMgr.instance.OnEvent("EndlessForestUI", "UpdateUI", null);
        StartRoutine(TellKept(reply));
    }, failed: static _ => UIMgr.instance.OnEvent("EndlessForestUI", "UpdateUI", null));

    /// <summary>At home: on the way there all messages are closed.</summary>
    private static IEnumerator TellKept(JsonTree reply)
    {
        if (reply.GetInt("rewards.drop_score") is not (> 0 and int crumbs)) yield break;
        while (GlobalManager.instance.currentState is not { isStartOK: true, name: not GlobalManager.SN_ENDLESS }) yield return null;
        // The loop lets go once a state other than the endless battle has started; while there is
        // no state, or it is still starting, it waits another frame.
        UIMgr.instance.ShowMessage(Localization.Get("s_watch_kept", crumbs));
    }

    /// <summary>
    /// levelID must be set already, as it goes out as forest_id. The start wave is handed over
    /// twice, in side B's record and as StartWave, from which ResetWaves counts.
    /// </summary>
    private BattleParameters BattleOf(EndlessLevelRow level, int first, JsonTree begun) => new()
    {
        APlayer = BattleHelper.InitPkDataByHeroes(Object, BattleHelper.HeroListToCompleteJsonTree([.. m_heroCtrl], m_propCtrl.__GetJsonTree())),
        BPlayer = JsonTree.Create("uid", LocalUIDGenerator.NextUID(), "wave", first, "forest_id", levelID),
        LevelInfo = level,
        SceneName = level.Map,
        CombatName = "s_endless_name",
        MaxBattleTime = level.MaxBattleTime,
        StartWave = first,
        DropInfo = begun.GetSubJsonTree("drop_info"),
        Guard = begun.GetString("guard"),
        Purse = begun.GetInt("purse"),
        Seed = begun.GetUint("seed"),
        Camera = ["side", "side"],
        OnOver = XEventHandler.AllocateHandler(this, __on_endless_over, once: false),
    };

    private void __on_endless_over(XEvent e) => Server.Ask("endless/leave", Outcome(e.ps!), reply =>
    {
        JsonTree rewards = reply.GetSubJsonTree("rewards") ?? JsonTree.Empty;
        // A repeated request goes to the city whatever the rewards say. Otherwise a score or an
        // item is enough for the end screen; with drop_score 0 and no items, or no rewards at all,
        // the fail screen comes.
        if (reply.GetBool("repeat_request")) CityMgr.instance.EnterCity();
        else if (rewards.GetInt("drop_score") != 0 || !JsonTree.IsNullOrEmpty(rewards.GetSubJsonTree("drop_items"))) UIEndlessEnd.ShowEndlessUI(reply);
        else UILevelCombatFail.ShowCombatLevelFail("endless");
    });

    /// <summary>
    /// The id is that of the level entered last, and the playback is fetched when this runs; the
    /// result supplies the rest.
    /// </summary>
    private JsonTree Outcome(JsonTree result) => BattleHelper.Report(JsonTree.Create(
        "id", levelID, "result", result.GetString("result"), "report", PlaybackRecorder.instance.GetPlaybackData(),
        "wave", result.GetInt("wave"), "drop_items", result.GetSubJsonTree("drop_items"), "drop_score", result.GetInt("drop_score")));
}

public static partial class SceneObjectComponentEx
{
    public static EndlessController? GetEndlessController(this SceneObject o) => o.GetComponent<EndlessController>();
}
