using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>What a fight against a boss of the guild has brought, and where the player stands among the members.</summary>
[Screen("UnionBossResultUI")]
public sealed class UIUnionBossResult : XUI
{
    public UIUnionBossResult() => holdsNews = true;

    /// <summary>Waits until the player is back, then sums up.</summary>
    public static IEnumerator ShowInCity(JsonTree team, JsonTree reply)
    {
        while (GlobalManager.instance.currentState?.name != GlobalManager.SN_CITY) yield return null;
        yield return UIMgr.instance.WaitForQuiet();
        if (reply.HaveProperty("rank"))
            UIMgr.instance.ShowUI("UnionBossResultUI", JsonTree.Create("team", team, "get_money", reply.GetInt("get_money"), "total_money", reply.GetInt("total_money"), "rank", reply.GetInt("rank")));
    }

    [Sample]
    private static void OpenSample()
    {
        JsonTree team = new JsonTree();
        foreach (HeroRecord hero in GlobalManager.main_actor!.GetHeroController()!.Take(6)) team[hero.Uid] = new JsonTree();
        UIMgr.instance.ShowUI("UnionBossResultUI", JsonTree.Create("team", team, "get_money", 680, "total_money", 2040, "rank", 2));
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("FuncBtns").SetListener(() =>
        {
            if (GlobalManager.instance.currentState?.name == GlobalManager.SN_CITY) CloseUI();
            else CityMgr.instance.EnterCity();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI(e.ps);
        UpdateCombatStat();
    }

    public void UpdateUI(JsonTree data)
    {
        HeroController heroes = GlobalManager.main_actor!.GetHeroController()!;
        xWidget<XHeroViewList>("MyHeroList")!.hero_list = [.. (data.GetSubJsonTree("team") ?? JsonTree.Empty).Keys.Where(heroes.IsOwnHeroByUID).Select(uid => heroes.GetHeroByUID(uid)!)];
        foreach ((string name, int value) in (ReadOnlySpan<(string, int)>)[("GetMoney", data.GetInt("get_money")), ("TotalGetMoney", data.GetInt("total_money"))])
            xSubObject(name)!.GetWidget<Label>("Value")!.Text = LocalizationMgr.FormatNumber(value);
        xSubObject("Rank")!.GetWidget<Label>("Value")!.Text = WidgetEx.Digits(data.GetInt("rank") + 1);
    }

    public void UpdateCombatStat()
    {
        SceneObject statistics = xSubObject("CombatStat")!;
        statistics.SetActive(ConfigManager.misc.SupportCombatStat);
        statistics.SetListener(UICombatStat.Show);
    }
}
