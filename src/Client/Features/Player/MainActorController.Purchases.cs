namespace Dravo.Client;

/// <summary>What the player buys for himself.</summary>
public sealed partial class MainActorController
{
    private const string UsedUp = "s_buy_times_used_up";

    public void BuyEnergy() => Buy("energy", buy_energy_times, max_buy_energy_times, "s_buy_energy_prompt", "/vip/buyEnergy");

    public void BuyStamina() => Buy("stamina", buy_stamina_times, max_buy_stamina_times, "s_buy_stamina_prompt2", "/vip/buyStamina");

    public void ShowBuyStaminaMessageBox() => UIMgr.instance.ShowOKCancelMessageBox("s_buy_stamina_tip", BuyStamina, null);

    public void BuyResetBloodBattleTimes(StdCallbackFunc? cb)
    {
        int bought = buy_reset_blood_battle_times;
        if (bought >= max_buy_reset_blood_battle_times)
        {
            UIMgr.instance.ShowMessage(UsedUp);
            return;
        }
        string price = GetBuyResourceCfg(bought)?.GetString("buy_reset_blood_battle") ?? "";
        UIMgr.instance.ShowOKCancelMessageBox(
            string.Format(Localization.Get("s_buy_reset_blood_battle_times_prompt"), price, bought),
            () => GlobalManager.requestMgr.Request("/vip/buyResetBloodBattleTimes", new JsonTree(), (_, _, _, _) => cb?.Invoke()), null);
    }

    /// <summary>Shortens a work of the town; the screen that asks knows which.</summary>
    public void SpeedUp(JsonTree msg, StdCallbackFunc? cb) =>
        GlobalManager.requestMgr.Request("speed_up/speedUp", msg, (_, _, _, _) => cb?.Invoke());

    public void UnBindActor(string uid, StdCallbackFunc? callback) =>
        GlobalManager.requestMgr.Request("nation/unbindActor", JsonTree.Create("uid", uid), (_, _, error, _) =>
        {
            if (error == "ok") callback?.Invoke();
        });

    private void Buy(string what, int bought, int allowed, string prompt, string url)
    {
        if (bought >= allowed)
        {
            UIMgr.instance.ShowMessage(UsedUp);
            return;
        }
        JsonTree row = GetBuyResourceCfg(bought) ?? JsonTree.Empty;
        int amount = row.GetInt($"buy_{what}_count");
        int price = (int)MathF.Round(m_psCtrl.GetFloat($"vip.buy_{what}_discount", 1) * row.GetInt("buy_" + what));
        UIMgr.instance.ShowOKCancelMessageBox(string.Format(Localization.Get(prompt), price, amount, bought),
            () => GlobalManager.requestMgr.Request(url, new JsonTree(), (_, _, _, _) =>
            {
                UIFlowTip.FlowGetRewards(Vector3.Zero, JsonTree.Create(what, amount), "flow_item", 1.5f, null);
                GlobalManager.instance.eventService.FireEvent("buy_" + what, JsonTree.Empty);
            }), null, m_psCtrl.GetString($"slogan.buy_{what}_tip"));
    }
}
