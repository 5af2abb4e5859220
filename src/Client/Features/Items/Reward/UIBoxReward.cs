namespace Dravo.Client;

/// <summary>
/// What came out of a draw: the things fly to their places one by one, and a hero is presented on the way. A click
/// hurries to the next hero, or to the end.
/// </summary>
[Screen("BoxRewardUI")]
public sealed partial class UIBoxReward : XUI
{
    private const string ScreenName = "BoxRewardUI";

    private JsonTree m_userdata = JsonTree.Empty;
    private JsonTree m_resourceReward = JsonTree.Empty;
    private List<JsonTree> m_itemIDList = [];
    private string m_type = "";
    private Action? m_cb;

    public UIBoxReward()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        m_clickThrough = true;
        holdsNews = true;
    }

    /// <param name="type">"lottery", "culture" or "explore", which offer the same once more.</param>
    /// <param name="itemIDList">Of each thing its "id", "count" and "type": "hero", "hero_stone" or none for an item.</param>
    /// <param name="userdata">What the type tells besides, see <see cref="UpdateFuncBtns"/>.</param>
    public static void OpenBoxRewardUI(string type, List<JsonTree> itemIDList, JsonTree? resourceReward, JsonTree? userdata, Action? cb = null) =>
        UIMgr.instance.ShowUI(ScreenName, JsonTree.Create(
            "type", type, "itemIDList", itemIDList, "resourceReward", resourceReward, "userdata", userdata, "cb", cb));

    /// <summary>The same with each piece by itself, in any order.</summary>
    public static void OpenBoxRewardUI(string type, List<ID_Count> itemIDCountList, JsonTree? resourceReward, JsonTree? userdata, Action? cb = null)
    {
        List<JsonTree> entries = [.. itemIDCountList.SelectMany(static item => Enumerable.Range(0, Math.Max(0, item.count)).Select(_ => JsonTree.Create("id", item.id, "count", 1)))];
        XUtil.Shuffle(entries);
        OpenBoxRewardUI(type, entries, resourceReward, userdata, cb);
    }

    [Sample]
    private static void OpenSample() => OpenBoxRewardUI("lottery",
    [
        JsonTree.Create("id", "5040", "count", 16), JsonTree.Create("id", "invite_wizard_m", "count", 18), JsonTree.Create("id", "GHP1", "count", 35),
        JsonTree.Create("id", "5032", "count", 110),
    ], null, JsonTree.Create("lottery_id", "2", "consec_ten", true, "gifts", new List<JsonTree>()));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_type = e.ps.GetString("type");
        m_userdata = e.ps.GetSubJsonTree("userdata") ?? JsonTree.Empty;
        m_resourceReward = e.ps.GetSubJsonTree("resourceReward") ?? JsonTree.Empty;
        m_itemIDList = e.ps.GetObject("itemIDList") as List<JsonTree> ?? [];
        m_cb = e.ps.GetObject("cb") as Action;
        Object.GetWidget<SpriteWidget>("box_ui")!.SetSpriteName(Chest);
        try
        {
            UpdateTopBar();
            UpdateFuncBtns();
            xWidget<XList>("ItemList")!.Resize(m_itemIDList.Count);
            StartItemAnimation();
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            // Whatever went wrong, there must be a way out.
            Finish();
        }
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        Action? cb = m_cb;
        m_cb = null;
        if (GlobalManager.isQuitting) return;
        FlyHome();
        cb?.Invoke();
    }

    public override void OnClickScreen() => Hurry();

    public override void OnEscape()
    {
        if (xSubObject("FuncBtn")!.ActiveSelf) CloseUI();
        else Hurry();
    }

    private void UpdateTopBar()
    {
        List<JsonTree> gifts = m_type == "lottery" ? m_userdata.GetSubJsonTreeList("gifts") : [];
        int experience = m_type == "culture" ? m_userdata.GetInt("getExp") : 0;
        xSubObject("gain")!.SetActive(experience > 0);
        xLabel("getText")!.Text = $"{Localization.Get("s_culture_value")} +{WidgetEx.Digits(experience)}";
        xSubObject("GiftItems")!.SetActive(gifts.Count > 0);
        xWidget<XList>("GiftItemList")?.Fill(gifts, static (cell, gift) => cell.Object.GetComponent<XViewBox>()!.SetItem(gift.GetString("id"), gift.GetInt("count")));
        ShowAmount("AddMedal", "medal");
        ShowAmount("AddActorExp", "actor_exp");
        xSubObject("ResourceReward")!.SetActive(m_type == "explore" && m_resourceReward.GetInt("medal") + m_resourceReward.GetInt("actor_exp") > 0);
    }

    private void ShowAmount(string part, string key)
    {
        int amount = m_resourceReward.GetInt(key);
        SceneObject row = xSubObject(part)!;
        row.SetActive(amount > 0);
        row.GetWidget<Label>("Value")!.Text = $"+ {WidgetEx.Digits(amount)}";
    }
}
