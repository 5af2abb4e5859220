namespace Dravo.Client;

/// <summary>Fighting for a level: may the player enter, the battle itself, and what the server says of its end.</summary>
public sealed partial class MainlineController
{
    private const string LevelMap = "LevelMapUI";

    /// <summary>Wins over bosses beyond this player level are kept as replays.</summary>
    private const int RecordedAboveLevel = 40;

    /// <summary>The ids of the level that was entered last; a retry needs them.</summary>
    public JsonTree levelInfo => m_levelInfo;

    /// <summary>What every loading screen begins with as long as it helps him more than chance would; else null.</summary>
    internal TipRow? UrgentTip { get; private set; }

    /// <param name="level_req">area_id, dungeon_id and level_id.</param>
    public void EnterMainlineLevel(JsonTree level_req)
    {
        m_curLevel = GetLevel(level_req.GetString("level_id"));
        if (!IsCanEnterLevel(level_req, out string error))
        {
            UIMgr.instance.ShowMessage(error);
            return;
        }
        m_need_record = TypeOf(m_curLevel!) == MAINLINE_LEVEL_TYPE.Boss && m_propCtrl.GetInt("level") > RecordedAboveLevel;
        Server.Ask("/mainline/enter", IDs(level_req), reply =>
        {
            m_levelInfo = level_req;
            BattleParameters battle = BattleOf(m_curLevel!, level_req.GetString("level_id"));
            battle.Seed = reply.GetUint("seed");
            if (IsBeginner) LeaveSkillsToPlayer();
            if (!IsLevelPass(m_curLevel!)) GlobalManager.instance.eventService.SetEventListener("battle_start", this, _ => ExpectNextPlace(battle.LevelId), once: true);
            GlobalManager.instance.StartBattle(GlobalManager.SN_MAINLINE, battle);
        });
    }

    /// <summary>Behind the last level of an area the player comes to another place, and a fight is long enough to build it.</summary>
    private static void ExpectNextPlace(string fought)
    {
        if (ConfigManager.tables.Rows<LevelsRow>().SkipWhile(level => level.Id != fought).ElementAtOrDefault(1) is { } next) ResourceManager.ExpectLevel(next.Map);
    }

    /// <summary>He has won nothing yet. Who plays by himself, for pictures and tests, wants no hands.</summary>
    private bool IsBeginner => !GuideManager.instance.isMuted && !IsLevelPass(GetLevel(ConfigManager.tables.Rows<LevelsRow>().First().Id)!);

    /// <summary>Nobody would look for what to press while it presses itself. "Auto" waits beside the clock for those who want it.</summary>
    private static void LeaveSkillsToPlayer() => ((BattleState)GlobalManager.instance.m_fsm.GetState(GlobalManager.SN_MAINLINE)!).SaveAutoBattleSetting(Mode, false);

    /// <param name="error">"ok", or the key of the text that says what is missing.</param>
    public bool IsCanEnterLevel(JsonTree levelInfo, out string error)
    {
        string id = levelInfo.GetString("level_id");
        JsonTree level = GetLevel(id) ?? JsonTree.Empty;
        error = !IsMainlineLevelActivate(id) ? "s_level_not_activate"
            : TypeOf(level) == MAINLINE_LEVEL_TYPE.Boss && GetBossLevelRemainingTimes(level) < 1 ? GetBossLevelCurResetTimes(level) < GetBossLevelMaxResetTimes() ? "s_mainline_not_enough_times" : "s_buy_times_used_up"
            : m_propCtrl.GetInt("stamina") < level.GetInt("need_stamina") ? "s_stamina_not_enough"
            : JsonTree.IsNullOrEmpty(team) ? "s_no_enough_team_hero"
            : SpawnMgr.IsSpawnNotConfigOrNull(level.GetString("spawn_id")) ? "s_error_no_spawn_monster"
            : "ok";
        if (error == "s_error_no_spawn_monster") Log.Exception(new InvalidDataException($"mainline level id:{id} not config spawn monster"));
        return error == "ok";
    }

    public void __on_battle_over(XEvent e)
    {
        string result = e.ps!.GetString("result");
        JsonTree body = BattleHelper.Report(IDs(m_levelInfo));
        body.SetString("result", result);
        body.SetInt("dead_count", GlobalManager.instance.currentBattleState?.aPlayerFormation.GetInitHeroDeadUidList().Count ?? 0);
        if (m_need_record && result == "success") body.SetSubJsonTree("report", PlaybackRecorder.instance.GetPlaybackData());
        Server.Ask("/mainline/leave", body, reply => OnLeaveMainlineReturn(BattleHelper.Verdict(reply, result), reply));
    }

    /// <summary>Who walks away has lost. The server gives back at once what a lost fight doesn't cost.</summary>
    private void __on_battle_left(XEvent e)
    {
        JsonTree body = BattleHelper.Report(IDs(m_levelInfo));
        body.SetString("result", "fail");
        Server.Ask("/mainline/leave", body, static () => { }, failed: static _ => { });
    }

    /// <summary>The win is in the player's record by now.</summary>
    public void OnLeaveMainlineReturn(string result, JsonTree reply)
    {
        // The server has closed this fight already, say after a lost connection: there is nothing to show.
        if (reply.GetBool("repeat_request"))
        {
            CityMgr.instance.EnterCity();
            return;
        }
        ExpectNextLevel(result == "success");
        bool isStuck = result != "success" && TypeOf(GetLevel(m_levelInfo.GetString("level_id"))!) == MAINLINE_LEVEL_TYPE.Boss;
        UrgentTip = isStuck ? ConfigManager.tables.Row<TipRow>(ConfigManager.misc.TipAfterLostBoss) : null;
        bool isShown = !TestManager.instance.isTesting;
        GuideController? guide = Object.GetGuideController();
        if (result == "success")
        {
            if (isShown)
            {
                JsonTree rewards = reply.GetSubJsonTree("rewards") ?? new JsonTree();
                rewards.SetBool("first_pass", GetLevelPassCount(m_levelInfo.GetString("level_id")) == 1);
                UILevelCombatSuccess.ShowCombatLevelSuccessUI(Mode, rewards);
                StartRoutine(PresentHero(rewards));
            }
            guide?.OnMainlineLevelWin();
        }
        else
        {
            if (isShown) UILevelCombatFail.ShowCombatLevelFail(Mode);
            guide?.OnMainlineLevelFail();
        }
        UIMgr.instance.eventService.FireEvent("mainline_combat_over", JsonTree.Create("result", result));
    }

    /// <summary>
    /// Fight follows fight: whoever struggled for a new level comes back to the window of the one that is to be won now. Where none is open
    /// yet, he comes back to the map, and not to the one that he has just won. A winner whom the guide would lead home is there at once.
    /// </summary>
    private void ExpectNextLevel(bool isWon)
    {
        string fought = m_levelInfo.GetString("level_id");
        GuideHand.instance.NoteEnd(isWon, ConfigManager.tables.Need<LevelsRow>(fought));
        bool isNew = isWon ? GetLevelPassCount(fought) == 1 : !IsLevelPass(GetLevel(fought)!);
        if (!isNew || GetLastActivateLevelID() is not { } next) return;
        JsonTree place = PlaceOf(next);
        if (NewLevel is null) place.SetString("sub_ui", "");
        if (isWon && GuideHand.instance.LeadsHome) UIOpenRecordMgr.instance.ClearUIRecord();
        else UIOpenRecordMgr.instance.Find(LevelMap)?.Change(place);
    }

    private static JsonTree PlaceOf(string level)
    {
        LevelsRow row = ConfigManager.tables.Need<LevelsRow>(level);
        return JsonTree.Create("areaID", row.AreaId, "dungeonID", row.DungeonId, "sub_ui", level);
    }

    private static IEnumerator PresentHero(JsonTree rewards)
    {
        yield return UIMgr.instance.WaitForQuiet();
        UIGetHero.ShowGetHeroRewards(rewards);
    }

    /// <summary>Where the level that a quest is about is still closed, the way to it leads through the next one.</summary>
    [Road("level")]
    private static IEnumerator OpenLevel(JsonTree ps)
    {
        (MainlineController campaign, string level) = (GlobalManager.main_actor!.GetMainlineController()!, ps.GetString("param_1"));
        return campaign.ShowLevelUIAsync(campaign.IsMainlineLevelActivate(level) ? level : "", false);
    }

    public void ShowLevelUI(string levelID, bool isCheckLevelActivate) => StartRoutine(ShowLevelUIAsync(levelID, isCheckLevelActivate));

    /// <summary>Opens the map at a level; without an id at the furthest one that is open.</summary>
    public IEnumerator ShowLevelUIAsync(string levelID, bool isCheckLevelActivate)
    {
        if (string.IsNullOrEmpty(levelID)) levelID = GetLastActivateLevelID() ?? "";
        if (ConfigManager.tables.Row<LevelsRow>(levelID) is null)
        {
            Log.Exception(new KeyNotFoundException("level not exist.level id:" + levelID));
            yield break;
        }
        if (isCheckLevelActivate && !IsMainlineLevelActivate(levelID))
        {
            UIMgr.instance.ShowMessage("s_level_not_activate");
            yield break;
        }
        yield return StartRoutine(UIMgr.instance.ShowUIAsync(LevelMap, PlaceOf(levelID)));
    }

    internal static MAINLINE_LEVEL_TYPE TypeOf(JsonTree level) => (MAINLINE_LEVEL_TYPE)level.GetInt("type");

    private static JsonTree IDs(JsonTree level) => JsonTree.Create(
        "area_id", level.GetString("area_id"), "dungeon_id", level.GetString("dungeon_id"), "level_id", level.GetString("level_id"));

    private static string MusicOf(JsonTree level)
    {
        string land = "bgm_area_" + level.GetString("area_id");
        return TypeOf(level) == MAINLINE_LEVEL_TYPE.Boss ? "bgm_boss" : ConfigManager.misc.Tree.HaveProperty(land) ? land : "bgm_battle";
    }

    private BattleParameters BattleOf(JsonTree level, string id) => new()
    {
        APlayer = BattleHelper.InitMainPlayerPkDataByFormation(Mode, 0),
        BPlayer = BattleHelper.InitLevelPkData(level.GetString("spawn_id"), level.GetInt("level")),
        SceneName = level.GetString("map"),
        CombatName = GetLevelName(id),
        LevelId = id,
        MaxBattleTime = level.GetInt("max_battle_time"),
        Camera = level.GetStringList("camera"),
        BgmName = MusicOf(level),
        OnOver = XEventHandler.AllocateHandler(this, __on_battle_over, once: false),
        OnLeave = XEventHandler.AllocateHandler(this, __on_battle_left, once: false),
        NeedRecord = m_need_record,
    };
}
