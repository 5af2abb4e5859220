namespace Dravo.Client;

/// <summary>What the player buys for himself.</summary>
public sealed partial class MainActorController
{
    private const string UsedUp = "s_buy_times_used_up";

    public void BuyEnergy() => Buy("energy", "s_buy_energy_prompt");

    public void BuyStamina() => Buy("stamina", "s_buy_stamina_prompt2");

    public void ShowBuyStaminaMessageBox() => UIMgr.instance.ShowOKCancelMessageBox("s_buy_stamina_tip", BuyStamina, null);

    public void BuyResetBloodBattleTimes(Action? cb)
    {
        int bought = buy_reset_blood_battle_times;
        if (bought >= max_buy_reset_blood_battle_times)
        {
            UIMgr.instance.ShowMessage(UsedUp);
            return;
        }
        int price = GetBuyResourceCfg(bought)?.BuyResetBloodBattle ?? 0;
        UIMgr.instance.ShowOKCancelMessageBox(
            Localization.Get("s_buy_reset_blood_battle_times_prompt", price, bought),
            () => Server.Ask("/vip/buyResetBloodBattleTimes", null, () => cb?.Invoke()), null);
    }

    /// <summary>Shortens a work of the town; the screen that asks knows which.</summary>
    public void SpeedUp(JsonTree msg, Action? cb) =>
        Server.Ask("speed_up/speedUp", msg, () => cb?.Invoke());

    public void UnBindActor(string uid, Action? callback) =>
        Server.Ask("nation/unbindActor", JsonTree.Create("uid", uid), () => callback?.Invoke());

    /// <summary>How often the player has bought an amount such as "stamina" or "money" today, and how often he may.</summary>
    internal (int Bought, int Allowed) CountPurchases(string what) => (Bought($"buy_{what}_times"), Allowed($"buy_{what}_times"));

    /// <summary>How much coins, wood, water or crystal the next purchase gives.</summary>
    internal int NextAmount(string what) => Amount(what, CountPurchases(what).Bought);

    /// <summary>What stamina or energy costs in diamonds after so many purchases, and how much of it there is for that.</summary>
    internal (int Price, int Amount) GetOffer(string what, int bought)
    {
        BuyResourceRow row = GetBuyResourceCfg(bought) ?? new();
        return (Prices.Discounted(row.Tree.GetInt("buy_" + what), m_psCtrl.GetFloat($"vip.buy_{what}_discount", 1)), row.Tree.GetInt($"buy_{what}_count"));
    }

    /// <summary>Buys without asking.</summary>
    internal void RequestPurchase(string what, Action? cb) =>
        Server.Ask(what == "energy" ? "/vip/buyEnergy" : "/vip/buyStamina", null, () =>
        {
            // The reply has counted this purchase already.
            int amount = GetOffer(what, CountPurchases(what).Bought - 1).Amount;
            UIFlowTip.FlowGetRewards(Vector3.Zero, JsonTree.Create(what, amount), "flow_item", 1.5f, null);
            GlobalManager.instance.eventService.FireEvent("buy_" + what, JsonTree.Empty);
            cb?.Invoke();
        });

    private void Buy(string what, string prompt)
    {
        (int bought, int allowed) = CountPurchases(what);
        if (bought >= allowed)
        {
            UIMgr.instance.ShowMessage(UsedUp);
            return;
        }
        (int price, int amount) = GetOffer(what, bought);
        UIMgr.instance.ShowOKCancelMessageBox(Localization.Get(prompt, price, amount, bought),
            () => RequestPurchase(what, null), null, m_psCtrl.GetString($"slogan.buy_{what}_tip"));
    }
}
