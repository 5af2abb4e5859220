/*
 * Holds the player's state on the march and sends his wishes to the server. OnStart fetches the
 * property tree "blood_battle", and nearly all getters read from it on each call, so OnStart has
 * to run before they mean anything. GetLevelData joins the player's record of a level with its
 * table row, and the checks for open, passed and fightable levels build on that. The methods that
 * change something ask the server and run their callback after the reply.
 */
namespace Dravo.Client;

/// <summary>The march: level after level with one team, whose wounds come along.</summary>
[ActorComponent(19)]
public sealed partial class BloodBattleController : XActorBehaviour
{
    /// <summary>
    /// The numbers are part of the exchange with the server: Reset sends them and mode reads them
    /// back, so they can't be renumbered here alone.
    /// </summary>
    public enum BLOODBATTLE_MODE { NORMAL = 1, NIGHTMARE = 2 }

    public const string Formation = "blood";

    private JsonTree m_bloodBattleProp = JsonTree.Empty;
    private PropController m_propCtrl = null!;

    /// <summary>The level to fight next.</summary>
    public int Cur_Level => m_bloodBattleProp.GetInt("current_challenge_level");

    public bool IsAllLevelPass => m_bloodBattleProp.GetBool("all_level_pass");

    public int resetTimes => m_bloodBattleProp.GetInt("reset_times");

    public int topScoreCount => m_bloodBattleProp.GetInt("top_score_count");

    public int maxResetTimes => ConfigManager.misc.BloodBattleMaxResetTimes;

    public BLOODBATTLE_MODE mode => m_bloodBattleProp.GetEnum<BLOODBATTLE_MODE>("mode");

    public bool isNightmare => mode == BLOODBATTLE_MODE.NIGHTMARE;

    /// <summary>How the player's heroes came out of the battles before, by uid.</summary>
    public JsonTree herosState => m_bloodBattleProp.GetSubJsonTree("hero_state") ?? JsonTree.Empty;

    /// <summary>Who fought last and can go on.</summary>
    public JsonTree team
    {
        get
        {
            JsonTree ready = new JsonTree();
            // A hero without a stored state hasn't been hurt yet and counts as ready; only those
            // whose state says dead are left out.
            foreach ((string uid, object? hero) in Object.GetModeFormationController()!.GetHeroTeam(Formation, 0))
                if (herosState.GetSubJsonTree(uid) is not { } state || !HeroStates.IsDead(state)) ready[uid] = hero;
            return ready;
        }
    }

    /// <summary>The last level of the row of open ones that begins with the first; 0 when none is open.</summary>
    public int maxChallengeLevel
    {
        get
        {
            int highest = 0;
            foreach (string id in ConfigManager.tables.Table<BloodBattleRow>().Keys)
            {
                // Stops at the first closed level, even if a later one would be open. If levels 1
                // to 4 ask for 10, 20, 35 and 30, a player of level 32 gets 2. This relies on the
                // table giving its keys in ascending order.
                if (!IsLevelActivate(GetLevelData(id)!)) break;
                highest = int.Parse(id, CultureInfo.InvariantCulture);
            }
            return highest;
        }
    }

    /// <summary>Open levels that have not been won since the last new start.</summary>
    public int LevelsLeft => ConfigManager.tables.Table<BloodBattleRow>().Keys.Select(GetLevelData).Count(level => IsLevelActivate(level!) && !IsLevelPass(level!));

    public bool IsShowSweepsBtn
    {
        // Two thresholds: below the first the button is hidden, from the second on it is shown,
        // and between them only after all levels are passed. With 3 and 5, VIP 4 has to finish the
        // march first. Seeing it isn't enough to use it, as Sweeps asks for the second threshold
        // again.
        get
        {
            int vip = m_propCtrl.GetInt("vip_level");
            return vip >= ConfigManager.misc.BloodBattleSweepShowVipLevel
                && (vip >= ConfigManager.misc.BloodBattleSweepVipLevel || IsAllLevelPass);
        }
    }

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
        m_bloodBattleProp = m_propCtrl.GetSubJsonTree("blood_battle") ?? JsonTree.Empty;
    }

    /// <summary>The player's record of a level with the row behind it; the row alone before he was there.</summary>
    public JsonTree? GetLevelData(string level_id)
    {
        // An unknown id is logged and gives null. Callers that go through the table's own keys
        // can't meet that case, but those that pass Cur_Level can.
        if (ConfigManager.tables.Row<BloodBattleRow>(level_id) is not { } row)
        {
            Log.Error("unknown blood battle level , id:" + level_id);
            return null;
        }
        if (m_bloodBattleProp.GetSubJsonTree("levels." + level_id) is not { } record) return row;
        // Renewed on each read, so that a record which holds only the player's part still answers
        // for values of the row, such as activate_level.
        record.prototype = row;
        return record;
    }

    public bool IsLevelActivate(JsonTree prop) => m_propCtrl.GetInt("level") >= prop.GetInt("activate_level");

    public static bool IsLevelPass(JsonTree prop) => prop.GetBool("pass");

    /// <summary>
    /// An unknown level is refused rather than failing. The comparison with maxChallengeLevel also
    /// refuses a level that is open itself but lies behind a closed one.
    /// </summary>
    public bool IsLevelCanBattle(int level) =>
        GetLevelData(level.ToString(CultureInfo.InvariantCulture)) is { } data && IsLevelActivate(data) && level <= maxChallengeLevel && !IsLevelPass(data);

    public static int GetRewardScore(JsonTree? prop) => prop?.GetInt("battle_base_score") ?? 0;

    public int GetRewardMoney(JsonTree prop) => Prices.MarchMoney(ConfigManager.tables, prop.GetInt("id"), m_propCtrl.GetInt("level"));

    /// <summary>Makes sure that somebody stands in the way.</summary>
    public void CheckInitCurrentLevel(Action<JsonTree> cb)
    {
        // With an opponent already there the callback runs at once, before this method returns;
        // otherwise it waits for the server. The tree it gets is empty both times and only says
        // that the check is done.
        JsonTree? match = GetLevelData(Cur_Level.ToString(CultureInfo.InvariantCulture))?.GetSubJsonTree("match");
        if (!JsonTree.IsNullOrEmpty(match?.GetSubJsonTree("team"))) cb(new JsonTree());
        else Server.Ask("/blood_battle/checkAndMatchCurrentLevelArmy", null, () => cb(new JsonTree()));
    }

    /// <summary>How many levels were won on an earlier march and not yet on this one.</summary>
    public int LevelsToSweep => IsLevelCanBattle(Cur_Level) ? Math.Max(0, m_bloodBattleProp.GetInt("top_level") - Cur_Level + 1) : 0;

    /// <summary>Passes all of them.</summary>
    public void Sweeps(Action<JsonTree> cb)
    {
        // The count includes the current level: with top_level 12 and level 5 to fight next, 12 -
        // 5 + 1 = 8 are swept. It is 0 too when the current level can't be fought, which is why
        // that case is tested first and gets its own message. The request is sent from the
        // callback of PaySweeps.
        int needed = ConfigManager.misc.BloodBattleSweepVipLevel, count = LevelsToSweep;
        if (m_propCtrl.GetInt("vip_level") < needed) UIMgr.instance.ShowMessage(Localization.Get("s_blood_battle_sweeps_need_vip_level", needed));
        else if (!IsLevelCanBattle(Cur_Level)) UIMgr.instance.ShowMessage("s_reset_blood_battle_first");
        else if (count < 1) UIMgr.instance.ShowMessage("s_blood_battle_sweep_own_way");
        else Object.GetMainlineController()!.PaySweeps(count, () => Server.Ask("blood_battle/sweepsAll", null, reply => cb(reply)));
    }

    public static void UpdateTeam(JsonTree? team, Action? cb)
    {
        // An empty team only brings a message; nothing is sent and cb doesn't run.
        if (JsonTree.IsNullOrEmpty(team)) UIMgr.instance.ShowMessage("s_at_last_select_a_hero");
        else Server.Ask("/blood_battle/updateTeam", JsonTree.Create("team", team), () => cb?.Invoke());
    }

    /// <summary>One more new start, for whoever has none left.</summary>
    public void BuyReset(Action? cb)
    {
        // With a new start left this returns silently, without running cb.
        if (resetTimes >= 1) return;
        MainActorController player = Object.GetMainActorController()!;
        if (player.max_buy_reset_blood_battle_times < 1) UIMgr.instance.ShowMessage("s_blood_battle_reset_time_use_up");
        else player.BuyResetBloodBattleTimes(() =>
        {
            UIMgr.instance.ShowMessage("s_buy_success");
            cb?.Invoke();
        });
    }

    /// <summary>
    /// The parameter hides the property of the same name, so the mode sent is the chosen one and
    /// not the one now running. Nothing is sent before the player confirms.
    /// </summary>
    public void Reset(BLOODBATTLE_MODE mode, Action? cb) => UIMgr.instance.ShowOKCancelMessageBox("s_make_sure_reset_blood_battle",
        () => Server.Ask("/blood_battle/reset", JsonTree.Create("mode", (int)mode), () =>
        {
            UIMgr.instance.ShowMessage("s_blood_battle_reset_success");
            cb?.Invoke();
        }), null);
}

public static partial class SceneObjectComponentEx
{
    public static BloodBattleController? GetBloodBattleController(this SceneObject o) => o.GetComponent<BloodBattleController>();
}
