/*
 * Shows what one sign-in brought, either as a row of goods or as a hero, and lets the goods fly
 * out when the screen closes. OnShow keeps the "rewards" tree in m_rewards and picks the view;
 * OnClose reads the same tree again for the flights. A hero is also presented on a screen of its
 * own, by a routine that OnShow starts last.
 */
namespace Dravo.Client;

/// <summary>What a sign-in has brought.</summary>
[Screen("SignInRewardsUI")]
public sealed class UISignInRewards : XUI
{
    private const float RewardTime = 1.5f;

    private JsonTree m_rewards = JsonTree.Empty;

    public UISignInRewards() => holdsNews = true;

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("SignInRewardsUI", JsonTree.Create(
        "rewards", JsonTree.Create("normal", JsonTree.Create("items", JsonTree.Create(ItemRow.Diamonds, 100))), "signInCfg", ConfigManager.tables.Row<SigninListRow>("114")));

    public override void OnStart()
    {
        base.OnStart();
        xButton("ok").SetListener(CloseUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_rewards = e.ps!.GetSubJsonTree("rewards") ?? JsonTree.Empty;
        JsonTree? normal = m_rewards.GetSubJsonTree("normal"), vip = m_rewards.GetSubJsonTree("vip");
        string hero = normal?.GetString("hero_id") ?? "";
        xLabel("title_text")!.SetTextKey(vip is null ? "s_signin_rewards" : "s_vip_signin_rewards");
        // Goods of the normal part win; the vip part is asked only when that has neither items nor
        // hero stones. Null switches from the row to the hero view.
        JsonTree? things = ThingsOf(normal) ?? vip?.GetSubJsonTree("items");
        xSubObject("Rewards")!.SetActive(things is not null);
        xWidget<XRewardRow>("Rewards")!.SetRewards(things);
        xSubObject("hero")!.SetActive(things is null);
        if (things is null && ConfigManager.tables.Row<ObjectRow>(hero) is { } row) xWidget<XViewBox>("hero")!.SetHero(row.Tree);
        // Without a vip part the label tells which rank would get one. A rank of 0 hides it.
        int rank = vip is null ? e.ps.GetInt("signInCfg.vip") : 0;
        xLabel("vip")!.Object.SetActive(rank > 0);
        xLabel("vip")!.Text = Localization.Get("s_vip_will_get_signin_rewards", rank);
        // A hero id can only come from the normal part, so normal is not null here.
        if (hero.Length > 0) StartRoutine(Present(hero, normal!.GetSubJsonTree("hero_stone")));
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (GlobalManager.isQuitting) return;
        // Both parts fly, even where OnShow had room for the normal one only.
        foreach (JsonTree? things in (JsonTree?[])[ThingsOf(m_rewards.GetSubJsonTree("normal")), m_rewards.GetSubJsonTree("vip.items")])
            if (things is not null) UIFlowTip.FlowGetRewards(Vector3.Zero, JsonTree.Create("items", things), "flow_item", RewardTime, null);
        UIMgr.instance.OnEvent("SignInUI", "ShowConsecSignInAnimation", null);
    }

    private static JsonTree? ThingsOf(JsonTree? normal) => normal?.GetSubJsonTree("items") ?? normal?.GetSubJsonTree("hero_stone");

    /// <summary>Who is here already has sent pieces of the invitation.</summary>
    private static IEnumerator Present(string hero, JsonTree? stones)
    {
        yield return null;
        JsonTree ps = JsonTree.Create("id", hero, "type", stones is null ? "hero" : "hero_stone");
        // Only the first kind of stone counts: {"5021": 30} becomes ["5021", "30"].
        if (stones?.GetKeysArray() is [var item, ..]) ps["decompose_item"] = new List<string> { item, stones.GetString(item) };
        UIGetHero.Show(ps);
    }
}
