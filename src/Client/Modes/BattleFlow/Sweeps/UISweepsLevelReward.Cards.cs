/*
 * Fills in one sweep's card and keeps the running totals. The time sequence planned in the other
 * half calls AddCard once per reward; it fills the card by sweep type, scrolls to it and passes
 * its items to AddToTotal. Count moves the totals of experience, score and money, while the
 * rewards field holds the sum of each item. The extra items of a mainline sweep go through
 * FillItems and AddToTotal too.
 */
namespace Dravo.Client;

/// <summary>The card of one sweep, and the items gathered so far.</summary>
public sealed partial class UISweepsLevelReward
{
    private const float PopScale = 1.5f;

    private void AddCard(string key, int index, JsonTree reward)
    {
        XList list = xWidget<XList>("RewardList")!;
        Widget card = list.AddElement()!;
        if (m_type == SWEEP_TYPE.MAINLINE) FillMainline(card, index, reward);
        else FillBloodBattle(card, key, reward);
        JsonTree? items = reward.GetSubJsonTree("drop_items");
        // Either the item list or the line saying that nothing was found is visible, never both.
        bool hasItems = !JsonTree.IsNullOrEmpty(items);
        card.Object.FindSubObjectRecursive("ItemList")!.SetActive(hasItems);
        Label tips = card.GetWidget<Label>("Tips")!;
        tips.Object.SetActive(!hasItems);
        if (hasItems) FillItems(card.GetWidget<XList>("ItemList")!, items!);
        else tips.SetTextKey("s_this_sweeps_not_get_items");
        // The list is laid out before scrolling, so that the new card has its place when the view
        // moves to it.
        list.Layout(true);
        m_sc?.SetSceneObjectOnView(card.Object, false);
        if (hasItems) AddToTotal(items!);
    }

    private void FillMainline(Widget card, int index, JsonTree reward)
    {
        card.Object.FindSubObjectRecursive("Score")!.SetActive(false);
        card.GetWidget<Label>("Title")!.Text = Localization.Get("s_the_n_sweeps", index + 1);
        card.GetWidget<Label>("ActorExpAddValue")!.Text = Localization.Get("s_add_value", WidgetEx.Digits(reward.GetInt("actor_exp")));
        card.GetWidget<Label>("MoneyAddValue")!.Text = Localization.Get("s_add_value", WidgetEx.Digits(reward.GetInt("money")));
        // The new sum is worked out from the field before Count overwrites it.
        Count("TotalEXP", ref curEXP, curEXP + reward.GetInt("actor_exp"));
        Count("TotalCoin", ref m_cur_money, m_cur_money + reward.GetInt("money"));
    }

    private void FillBloodBattle(Widget card, string level, JsonTree reward)
    {
        float share = reward.GetFloat("nightmare_money_add_factor");
        // The share is what comes on top of the base: 0.5 is shown as " X 1.5". The card shows
        // base and factor, while the totals below add the amount with the share already in it.
        string times = " X " + (share + 1).ToString(LocalizationMgr.Habits);
        card.Object.FindSubObjectRecursive("Score")!.SetActive(true);
        card.Object.FindSubObjectRecursive("ActorExp")!.SetActive(false);
        card.GetWidget<Label>("Title")!.Text = Localization.Get("s_blood_battle_name", level);
        card.GetWidget<Label>("ScoreAddValue")!.Text = WidgetEx.Digits(reward.GetInt("base_b_score")) + times;
        card.GetWidget<Label>("MoneyAddValue")!.Text = WidgetEx.Digits(reward.GetInt("base_money")) + times;
        Count("TotalScore", ref m_cur_score, m_cur_score + Prices.WithShare(reward.GetInt("base_b_score"), share));
        Count("TotalCoin", ref m_cur_money, m_cur_money + Prices.WithShare(reward.GetInt("base_money"), share));
    }

    /// <summary>
    /// The field takes the new sum at once, without waiting for the counter on screen. After 100 to
    /// 150, a card with 30 more counts from 150 to 180 even if the first count is still running.
    /// </summary>
    private void Count(string total, ref int from, int to)
    {
        xSubObject(total)!.GetComponentInChildren<XCounter>()!.StartCount(from, to, CountTime);
        from = to;
    }

    private void FillItems(XList list, JsonTree items)
    {
        List<ID_Count> pairs = JsonTree.ToID_CountArray(items);
        list.Resize(pairs.Count);
        for (int i = 0; i < list.count; i++)
        {
            XViewBox box = list[i].Object.GetComponent<XViewBox>()!;
            box.showCount = true;
            box.SetItem(pairs[i].id, pairs[i].count);
            // The box is declared inside the loop, so each delayed call pops its own box and not
            // the last one.
            NextFrame(_ => PopIn.Begin(box.Object, PopScale, speed));
        }
    }

    /// <summary>Slots are named by their item, so that more of it finds them.</summary>
    private void AddToTotal(JsonTree items)
    {
        XList list = xWidget<XList>("TotalRewardList")!;
        foreach (ID_Count item in JsonTree.ToID_CountArray(items))
        {
            // Must be read before AddInt, which puts the item into rewards and would make each one
            // look known.
            bool isKnown = rewards.ContainsKey(item.id);
            int count = rewards.AddInt(item.id, item.count);
            // A known item only gets a new number: 3 and then 2 more shows 5. A new item needs
            // another slot, so the whole list is filled again.
            if (isKnown) list.Object.Find(item.id)?.GetComponent<XViewBox>()?.SetRbText(WidgetEx.Digits(count));
            else ShowTotal(list);
        }
    }

    private void ShowTotal(XList list)
    {
        xSubObject("TotalTitle")!.SetActive(true);
        // Read from rewards, which already includes the new item, so every slot gets the full sum
        // so far.
        List<ID_Count> all = JsonTree.ToID_CountArray(rewards);
        list.Resize(all.Count);
        for (int i = 0; i < list.count; i++)
        {
            XViewBox box = list[i].Object.GetComponent<XViewBox>()!;
            box.showCount = true;
            box.SetItem(all[i].id, all[i].count);
            // AddToTotal finds the slot by this name when more of the item comes.
            box.Object.Name = all[i].id;
        }
    }
}
