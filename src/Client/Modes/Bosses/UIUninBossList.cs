/*
 * Lists the guild's bosses and leads to the castle screen of the one picked. The static Show asks
 * the server first and opens the screen with the reply; OnShow keeps that in m_bossData, and
 * UpdateUI draws from it. A new day fetches the list again and redraws it if the screen is still
 * shown.
 */
namespace Dravo.Client;

/// <summary>The bosses of the player's guild, the weakest first.</summary>
[Screen("UnionBossListUI")]
public sealed class UIUninBossList : GuildScreen
{
    private JsonTree m_bossData = JsonTree.Empty;

    public UIUninBossList()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        isNeedGoBack = true;
    }

    [Road("union_boss", Feature = "GuildMainUI")]
    public static void Show() => Server.Ask("monster/getUnionBossList", JsonTree.Create("union_uid", GlobalManager.main_actor!.GetMainActorController()!.gid), static reply =>
        UIMgr.instance.ShowUI("UnionBossListUI", JsonTree.Create("boss_data", reply)));

    [Sample]
    private static void OpenSample()
    {
        if (GlobalManager.main_actor!.GetMainActorController()!.gid.Length > 0) Show();
        else UIMgr.instance.ShowUI("UnionBossListUI", new JsonTree());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UISystemBar.ShowWith(this);
        m_bossData = e.ps.GetSubJsonTree("boss_data") ?? JsonTree.Empty;
        UpdateUI();
    }

    /// <summary>Others have come.</summary>
    public override void OnNewDay() => GlobalManager.main_actor!.GetMonsterController()!.GetUnionBossList(GlobalManager.main_actor!.GetMainActorController()!.gid, WhileShown<JsonTree>(reply =>
    {
        m_bossData = reply;
        UpdateUI();
    }));

    public void UpdateUI()
    {
        JsonTree[] bosses = [.. m_bossData.GetSubJsonTreeList("list").OrderBy(static boss => boss.GetInt("level"))];
        // Picks the lowest level still alive; when all are dead, the highest. With levels 20 dead,
        // 22 and 24 alive it is 22. An empty list gives null, and ShowChosen then hides the place.
        BossView.ShowChosen(this, GlobalManager.SN_UNION_BOSS, bosses.FirstOrDefault(static boss => HealthOf(boss) > 0) ?? bosses.LastOrDefault());
        xWidget<XList>("list")!.Fill(bosses, ShowBoss);
    }

    private void ShowBoss(Widget row, JsonTree boss)
    {
        row.GetWidget<XTextureWithMask>("icon")!.SetTextureBySpriteName(BossView.IconOf(boss));
        row.GetWidget<Label>("name")!.SetTextKey(boss.GetString("name"));
        row.GetWidget<Label>("level")!.SetInt(boss.GetInt("level"));
        BossView.ShowHealth(row.Object, HealthOf(boss));
        row.GetWidget<Button>("move")!.SetListener(() =>
        {
            CloseUI();
            // Put into the boss's record because that same record becomes the castle screen's
            // parameters.
            boss.SetObject("back_to", (Action)Show);
            UIUnionBossCastle.Show(boss);
        });
    }

    /// <summary>
    /// A killed boss has 0 whatever his state says, and one without a recorded state is whole, so
    /// 1. Otherwise the last hero's share counts.
    /// </summary>
    private static float HealthOf(JsonTree boss) => boss.GetBool("kill") ? 0
        : boss.GetSubJsonTree("hero_state")?.Values.OfType<JsonTree>().LastOrDefault()?.GetFloat("hp_percent") ?? 1;
}
