/*
 * Shows the world bosses as a list and leads from a row to the screen of one boss. Show asks the
 * server for the list first and opens the screen with the reply under "boss_data"; OnShow keeps it
 * in m_bossData, and UpdateUI draws the countdown, the chosen boss and the rows from that field.
 * Reload, the callback of the countdown, replaces the field with a new reply before it redraws, so
 * the parts of the screen agree with one another.
 */
namespace Dravo.Client;

/// <summary>All world bosses: who is out, how he feels, and who leads against him.</summary>
[Screen("WorldBossUI")]
public sealed class UIWorldBoss : XUI
{
    private JsonTree m_bossData = JsonTree.Empty;

    public UIWorldBoss()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        isNeedGoBack = true;
    }

    [Road("WorldBossMainUI")]
    [Road("WorldBossUI", Feature = "WorldBoss")]
    public static void Show() => GlobalManager.main_actor!.GetMonsterController()!.GetWorldBossList(static reply =>
        UIMgr.instance.ShowUI("WorldBossUI", JsonTree.Create("boss_data", reply)));

    [Sample]
    private static void OpenSample()
    {
        if (Roads.IsClosed("WorldBossUI")) UIMgr.instance.ShowUI("WorldBossUI", new JsonTree());
        else Show();
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("shopBtn").SetListener(static () => UIShop.ShowShop("world_boss_shop", ""));
        xButton("record").SetListener(static () => UIBattleReport.Show("world_boss"));
        xButton("rules").SetListener(static () => UIUnionMineRule.Show(UIUnionMineRule.TYPE.TYPE_WORLD_BOSS));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UISystemBar.ShowWith(this);
        m_bossData = e.ps.GetSubJsonTree("boss_data") ?? JsonTree.Empty;
        UpdateUI();
    }

    public void UpdateUI()
    {
        List<JsonTree> bosses = m_bossData.GetSubJsonTreeList("boss_list");
        // The countdown follows the first boss in the server's order, not the first by rank as in
        // the list below. With no bosses it is left untouched.
        if (bosses.Count > 0) ShowTime(bosses[0]);
        int level = GlobalManager.main_actor!.GetMainActorController()!.level;
        // Picks the first boss whose level band holds the player, both ends included: at level 41,
        // bands 1-40 and 41-60 give the second. If none fits, the boss with the lowest rank value
        // stands in; an empty list gives null.
        BossView.ShowChosen(this, GlobalManager.SN_WORLD_BOSS, bosses.Find(boss => boss.GetInt("min_level") <= level && level <= boss.GetInt("max_level")) ?? bosses.MinBy(static boss => boss.GetInt("rank")));
        xWidget<XList>("list")!.Fill([.. bosses.OrderBy(static boss => boss.GetInt("rank"))], ShowBoss);
    }

    private static bool IsOut(JsonTree boss) => boss.GetString("event_state") == "on";

    private void ShowTime(JsonTree boss)
    {
        bool isOut = IsOut(boss);
        xLabel("timeLbl")!.SetTextKey(isOut ? "s_world_boss_suicide_time" : "s_world_boss_born_time");
        // Counts to the end of the event while the boss is out, otherwise to the start of the next
        // one. Either moment changes the state, hence the reload.
        xWidget<XCountdown>("time")!.StartCountdown(boss.GetTime(isOut ? "event_time.et" : "next_event_time.st"), Reload);
    }

    private void Reload()
    {
        Action<JsonTree> show = WhileShown<JsonTree>(reply =>
        {
            m_bossData = reply;
            UpdateUI();
        });
        GlobalManager.main_actor!.GetMonsterController()!.GetWorldBossList(show);
    }

    private void ShowBoss(Widget row, JsonTree boss)
    {
        bool isOut = IsOut(boss);
        (int lowest, int highest) = (boss.GetInt("min_level"), boss.GetInt("max_level"));
        int level = GlobalManager.main_actor!.GetMainActorController()!.level;
        row.GetWidget<XTextureWithMask>("icon")!.SetTextureBySpriteName(BossView.IconOf(boss));
        row.GetWidget<Label>("name")!.Text = $"{Localization.Get(boss.GetString("name"))} {ConfigManager.tables.Row<WorldBossRow>(boss.GetString("boss_id"))?.LevelTag}";
        Label band = row.GetWidget<Label>("level")!;
        band.Text = $"{lowest}-{highest}";
        band.TextColour = XColorTable.NameToColor(level >= lowest && level <= highest ? "green" : "white");
        row.GetWidget<Label>("first")!.Text = isOut && boss.GetString("rank_one") is { Length: > 0 } first ? Localization.Get("s_chat_portable", Localization.Get("s_first"), first) : "";
        SceneObject health = row.Object.FindSubObjectRecursive("hp_progress")!;
        health.SetActive(isOut);
        if (isOut) BossView.ShowHealth(row.Object, boss.GetFloat("state.hp_percent"));
        // The handler keeps the isOut of the moment the row was filled, so the button changes its
        // answer only when the list is drawn again.
        row.GetWidget<Button>("move")!.SetListener(() =>
        {
            if (!isOut)
            {
                UIMgr.instance.ShowMessage("s_not_right_time");
                return;
            }
            CloseUI();
            // Show is handed over as the way back, so that returning asks for a fresh list instead
            // of reopening this one.
            UIWorldBossCastle.Show(boss.GetString("uid"), Show);
        });
    }
}
