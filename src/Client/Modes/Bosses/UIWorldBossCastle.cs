/*
 * Presents one world boss and starts the fight against him. The static Show fetches the details by
 * uid and opens the screen with the reply; OnShow notes the player's level and passes the tree to
 * Fill, which stores it in m_boss_info before the four drawing steps read it. OnRestore asks the
 * server again and goes through the same Fill. ShowFight also serves as the callback of the
 * event's countdown, so the button is judged anew without a full redraw.
 */
namespace Dravo.Client;

/// <summary>One world boss: his strength, the ranking against him, what there is to win, and the way into the fight.</summary>
[Screen("WorldBossCastleUI")]
public sealed class UIWorldBossCastle : XUI
{
    private JsonTree m_boss_info = JsonTree.Empty;
    /// <summary>
    /// Read in OnShow and compared with the boss's level band when the fight button is pressed.
    /// </summary>
    private int my_level;

    public UIWorldBossCastle()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        isNeedGoBack = true;
    }

    private int Lowest => m_boss_info.GetInt("min_level");

    private int Highest => m_boss_info.GetInt("max_level");

    /// <param name="back">Leads to where the player has chosen him.</param>
    public static void Show(string castle_uid, Action? back = null) => MonsterController.GetWorldBossDetailInfo(castle_uid, reply =>
    {
        // The way back travels inside the reply, because that tree becomes the parameters of the
        // screen.
        reply.SetObject("back_to", back);
        UIMgr.instance.ShowUI("WorldBossCastleUI", reply);
    });

    [Sample]
    private static void OpenSample()
    {
        if (Roads.IsClosed("WorldBossUI")) UIMgr.instance.ShowUI("WorldBossCastleUI", JsonTree.Create("name", "s_world_boss_1", "level", 42, "monster_id", "323"));
        else GlobalManager.main_actor!.GetMonsterController()!.GetWorldBossList(static reply => Show(reply.GetSubJsonTreeList("boss_list")[0].GetString("uid")));
    }

    public JsonTree GetBossInfo() => BossView.Find(m_boss_info);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        my_level = GlobalManager.main_actor!.GetMainActorController()!.level;
        Fill(e.ps);
    }

    public override void OnRestore(XEvent e)
    {
        base.OnRestore(e);
        // Only the uid is taken from the old parameters. Health, ranking and the player's own
        // result can have changed in the meantime, so the rest comes from a new reply.
        Ask("/monster/getWorldBossDetailInfo", JsonTree.Create("boss_uid", e.ps.GetString("uid")), Fill);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // The world map gets its event on an ordinary close only; while the game is quitting it is
        // left alone.
        if (!GlobalManager.isQuitting) UIMgr.instance.OnEvent("WorldMapUI", "OnEvent", null);
    }

    private void Fill(JsonTree info)
    {
        m_boss_info = info;
        ShowBoss();
        ShowRanking();
        ShowPrizes();
        ShowFight();
    }

    private void ShowBoss()
    {
        xLabel("title")!.SetTextKey(m_boss_info.GetString("name"));
        SceneObject info = xSubObject("worldBossInfo")!;
        info.FindSubObjectRecursive("boss_level")!.GetWidget<Label>("level")!.Text = WidgetEx.Level(m_boss_info.GetInt("level"));
        bool isDead = m_boss_info.GetString("S") == "D";
        SceneObject state = info.FindSubObjectRecursive("boss_state")!;
        state.FindSubObjectRecursive("dead")!.SetActive(isDead);
        state.FindSubObjectRecursive("hp_progress")!.SetActive(!isDead);
        if (!isDead) BossView.ShowHealth(state, m_boss_info.GetFloat("state.hp_percent"));
        BossView.ShowFigure(this, GlobalManager.SN_WORLD_BOSS, m_boss_info);
        xLabel("boss_power")!.SetInt(ModeFormationController.GetFormationCombatPower(m_boss_info.GetSubJsonTree("formation")));
        // A missing end time is read as the earliest possible date, so there is nothing left to
        // count. ShowFight runs as the callback and hides the button once the server's time has
        // reached the end.
        xWidget<XCountdown>("suicideTime")!.StartCountdown(m_boss_info.GetTime("event_time.et", DateTime.MinValue), ShowFight);
    }

    private void ShowRanking()
    {
        // Highest damage first. The sort is stable, so attackers with equal damage keep the order
        // in which the server sent them.
        List<JsonTree> attackers = [.. m_boss_info.GetSubJsonTreeList("attackers").OrderByDescending(static one => one.GetInt("dmg_hp"))];
        xSubObject("rank")!.GetWidget<XList>("list")!.Fill(attackers, (row, one) =>
        {
            // The place comes from the position in the sorted list, which counts from 0: the first
            // attacker gets 1.
            row.GetWidget<XRankNo>("rankNo")!.SetNo(attackers.IndexOf(one) + 1);
            row.GetWidget<Label>("name")!.SetActorName(one.GetString("name"));
            row.GetWidget<Label>("value")!.SetInt(one.GetInt("dmg_hp"));
        });
    }

    private void ShowPrizes()
    {
        SceneObject detail = xSubObject("detail")!;
        detail.GetWidget<XList>("list")!.Fill(JsonTree.ToID_CountArray(m_boss_info.GetStringList("items")), static (row, item) =>
        {
            row.GetWidget<XViewBox>("vb")!.SetItem(item.id, item.count);
            row.GetWidget<Label>("count")!.SetInt(item.count);
        });
        JsonTree? mine = m_boss_info.GetSubJsonTree("my_info");
        // The server's rank counts from 0, so rank 0 is shown as 1. Without "my_info" the player
        // has no result yet: a text replaces the rank, and the score below is 0.
        detail.GetWidget<Label>("my_rank")!.Text = mine is null ? Localization.Get("s_temporary_have_rank") : WidgetEx.Digits(mine.GetInt("rank") + 1);
        detail.GetWidget<Label>("my_score")!.Text = WidgetEx.Digits(mine?.GetInt("dmg_hp") ?? 0);
    }

    private void ShowFight()
    {
        xLabel("today")!.Text = Localization.Get("s_today_fights", GlobalManager.main_actor!.GetMonsterController()!.WorldBossFightsLeft);
        Button fight = xButton("btn")!;
        // The end itself no longer counts as open, since the comparison is strict. A missing end
        // time is read here as the latest possible date and so does not hide the button.
        fight.Object.SetActive(m_boss_info.GetString("state.S") != "D" && GlobalManager.serverUTCTime < m_boss_info.GetTime("event_time.et", DateTime.MaxValue));
        fight.SetListener(() =>
        {
            // Fetched on each press, so the fights left are those of that moment and not of the
            // last drawing. The level is checked before the fights, and both ends of the band may
            // enter: 30-50 admits 30 and 50. The team is read inside the last callback, after the
            // player has had the chance to change it.
            MonsterController bosses = GlobalManager.main_actor!.GetMonsterController()!;
            if (my_level < Lowest || my_level > Highest)
                UIMgr.instance.ShowMessage(Localization.Get("s_union_boss_level_fail", Localization.Get(m_boss_info.GetString("name")), Lowest, Highest));
            else if (bosses.WorldBossFightsLeft < 1) UIMgr.instance.ShowMessage("s_boss_times_used_up");
            else UIAdjustTeam.ShowAdjustTeamUI(bosses.ReadyTeam(GlobalManager.SN_WORLD_BOSS), bosses.WorldBossHerosState, null, _ => bosses.StartWorldBossBattle(UIAdjustTeam.GetTeam(), m_boss_info), null);
        });
    }
}
