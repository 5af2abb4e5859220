/*
 * Shows what a fight has brought when the boss still stands. The static Show joins the server's
 * reply with the team and the boss in one tree, and OnShow passes that to UpdateUI, which fills
 * the lines by name through Write. Button and escape both end in Leave, which chooses the way out
 * by the current state.
 */
namespace Dravo.Client;

/// <summary>The end of a fight against a boss who is still standing: what the team has done to him, where the player is among all who fight him, and what it has brought.</summary>
[Screen("UnionBossResultUI")]
public sealed class UIUnionBossResult : XUI
{
    /// <summary>What only a boss pays with.</summary>
    private static readonly string[] s_scores = ["w_boss_score", "union_score"];

    public UIUnionBossResult() => holdsNews = true;

    /// <param name="reply">The server's, with the damage that counts.</param>
    public static void Show(JsonTree team, JsonTree boss, JsonTree reply)
    {
        // Works on a copy, so that the team and boss added below don't end up in the caller's
        // reply.
        JsonTree ps = reply.CopyTrees();
        ps["team"] = team;
        ps["boss"] = boss;
        UIMgr.instance.ShowUI("UnionBossResultUI", ps);
    }

    [Sample]
    private static void OpenSample()
    {
        JsonTree team = new JsonTree();
        foreach (HeroRecord hero in GlobalManager.main_actor!.GetHeroController()!.Take(6)) team[hero.Uid] = new JsonTree();
        Show(team, JsonTree.Create("monster_id", "373", "name", "s_world_boss_4"), JsonTree.Create(
            "damage", 616_402, "rank", 2, "get_money", 680, "total_money", 2040, "w_boss_score", 4, "boss_state", JsonTree.Create("hp_percent", 0.62f)));
    }

    public override void OnStart()
    {
        base.OnStart();
        // FuncBtns is itself the button here, and it is the way out.
        xButton("FuncBtns").SetListener(Leave);
    }

    public override void OnEscape() => Leave();

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI(e.ps);
        UpdateCombatStat();
    }

    /// <summary>
    /// Places count from zero in the data, so a rank of 0 is written as 1 and 2 as 3. Only negative
    /// ranks get the dash.
    /// </summary>
    public void UpdateUI(JsonTree data)
    {
        // Without a health value in the reply the boss is shown whole.
        ShowBoss(data.GetSubJsonTree("boss") ?? JsonTree.Empty, data.GetFloat("boss_state.hp_percent", 1));
        HeroController heroes = GlobalManager.main_actor!.GetHeroController()!;
        // The filter comes before the lookup, so that uids that are not the player's own heroes
        // are skipped and GetHeroByUID is asked only for those he has.
        xWidget<XHeroViewList>("MyHeroList")!.hero_list = [.. (data.GetSubJsonTree("team") ?? JsonTree.Empty).Keys.Where(heroes.IsOwnHeroByUID).Select(uid => heroes.GetHeroByUID(uid)!)];
        Write("Damage", WidgetEx.Digits(data.GetInt("damage")));
        Write("GetMoney", WidgetEx.Digits(data.GetInt("get_money")));
        Write("TotalGetMoney", WidgetEx.Digits(data.GetInt("total_money")));
        // Whoever has not hit him yet has no place.
        Write("Rank", data.GetInt("rank") < 0 ? "–" : WidgetEx.Digits(data.GetInt("rank") + 1));
        // Takes the first score the reply contains, with w_boss_score ahead of union_score. If it
        // has neither, the line still appears under w_boss_score.
        ShowScore(Array.Find(s_scores, data.HaveProperty) ?? s_scores[0], data);
    }

    public void UpdateCombatStat()
    {
        SceneObject statistics = xSubObject("CombatStat")!;
        statistics.SetActive(ConfigManager.misc.SupportCombatStat);
        statistics.SetListener(UICombatStat.Show);
    }

    private void ShowBoss(JsonTree boss, float health)
    {
        SceneObject shown = xSubObject("Boss")!;
        shown.GetWidget<SpriteWidget>("icon")!.SetSpriteName(BossView.IconOf(boss));
        shown.GetWidget<Label>("name")!.SetTextKey(boss.GetString("name"));
        BossView.ShowHealth(shown, health);
    }

    /// <summary>
    /// The property's name serves for the icon, the count and the text key: union_score is labelled
    /// with s_union_score.
    /// </summary>
    private void ShowScore(string score, JsonTree data)
    {
        SceneObject line = xSubObject("Score")!;
        line.GetWidget<SpriteWidget>("icon")!.SetSpriteName(Goods.IconOf(score));
        line.GetWidget<Label>("name")!.SetTextKey($"s_{score}");
        Write("Score", WidgetEx.Digits(data.GetInt(score)));
    }

    private void Write(string line, string text) => xSubObject(line)!.GetWidget<Label>("Value")!.Text = text;

    private void Leave()
    {
        // In the city there is no battle to leave, as when the sample is opened there, so closing
        // is enough. Elsewhere the current state has to lead back to its last UI.
        if (GlobalManager.instance.currentState?.name == GlobalManager.SN_CITY) CloseUI();
        else GlobalManager.instance.currentState?.ReturnToLastUI();
    }
}
