/*
 * Shows the entry screen of the endless battle and passes its buttons on. OnStart wires the
 * buttons, OnShow fetches the player's EndlessController, and UpdateUI fills the labels from it;
 * the listeners look the controller up when clicked, so the wiring may come first. Buying a try
 * and lowering the start wave both ask for confirmation, wait for the server and then redraw what
 * has changed.
 */
namespace Dravo.Client;

/// <summary>The way to the pie: who guards it, from which wave on, and how often today.</summary>
[Screen("EndlessForestUI")]
public sealed class UIEndlessForest : XUI
{
    private EndlessController m_endlessCtrl = null!;
    private string m_combatID = "";

    public UIEndlessForest()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        isNeedGoBack = true;
    }

    [Road("EndlessForestUI", Feature = "Endless")]
    [Road("endless", Feature = "Endless")]
    public static void Show() => UIMgr.instance.ShowUI("EndlessForestUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("Combat").SetListener(() => m_endlessCtrl.EnterLevel(int.Parse(m_combatID, CultureInfo.InvariantCulture)));
        xButton("buy_times").SetListener(BuyTry);
        xButton("shop").SetListener(static () => UIShop.ShowShop("endless", ""));
        xButton("rank").SetListener(UIEndlessRank.ShowEndlessRankUI);
        // Max throws on an empty table, so at least one wave row must exist when the rules are
        // opened.
        xButton("rule").SetListener(static () => UIRule.Show(UIRule.RULE_TYPE.ENDLESS, ConfigManager.tables.Rows<EndlessMonsterRow>().Max(static row => row.WaveTime)));
        xButton("reset_btn").SetListener(LowerStart);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not { } actor) return;
        m_endlessCtrl = actor.GetEndlessController()!;
        UpdateUI();
    }

    /// <summary>
    /// EndlessController calls this by its name through OnEvent, so renaming it needs a change
    /// there too.
    /// </summary>
    [Message]
    public void UpdateUI()
    {
        UpdateView();
        UpdateCombatTimes();
    }

    private void UpdateView()
    {
        EndlessLevelRow row = ConfigManager.tables.Row<EndlessLevelRow>("1")!;
        int wave = m_endlessCtrl.start_wave + 1;
        xLabel("Level")!.SetInt(wave);
        // With no hero to guard, the text and the portrait keep what they held.
        if (m_endlessCtrl.GetGuardHero() is { } guard)
        {
            xLabel("guard_desc_1")!.Text = Localization.Get("s_endless_guard_hero_desc", Localization.Get(guard.GetString("name2")));
            xWidget<XHeroEndlessView>("guard_hero_area")!.guard_hero = guard;
        }
        xLabel("guard_desc_2")!.Text = Localization.Get("s_endless_promt", wave);
        xLabel("best")!.Text = Localization.Get("s_endless_hestory_highest_wave", m_endlessCtrl.WaveMax);
        // A start_wave of 0 is shown as wave 1 and switches the button off, as there is nothing
        // lower to go back to; 4 is shown as 5 and leaves it on.
        xButton("reset_btn")!.IsInteractable = wave > 1;
        m_combatID = row.Id;
        xSubObject("price")!.SetActive(row.NeedStamina > 0);
        xLabel("need_stamina")!.SetPrice("stamina", row.NeedStamina, $" X {row.NeedStamina}");
        xWidget<XList>("reward")!.Fill(row.Items, static (box, item) => box.Object.GetComponentInChildren<XViewBox>()!.SetItem(item));
    }

    private void UpdateCombatTimes()
    {
        int left = m_endlessCtrl.canCombatTimes;
        xLabel("combat_times")!.Text = Localization.Get("s_endless_buy_times", $"({WidgetEx.Share(left, m_endlessCtrl.freeMaxTimes)})");
        // With 3 free tries and 1 left the button works, yet BuyTry answers with a message; the
        // purchase itself opens at 0.
        xButton("buy_times")!.IsInteractable = left < m_endlessCtrl.freeMaxTimes;
    }

    /// <summary>Another one only when none is left.</summary>
    private void BuyTry()
    {
        if (m_endlessCtrl.canCombat)
        {
            UIMgr.instance.ShowMessage("s_tries_left");
            return;
        }
        (int bought, int allowed) = (m_endlessCtrl.endlessBuyTimes, m_endlessCtrl.endlessMaxBuyTimes);
        if (bought >= allowed)
        {
            UIMgr.instance.ShowMessage(allowed < 1 ? "s_buy_times_used_up_1" : "s_buy_times_used_up");
            return;
        }
        // The price is looked up by the number already bought: after 2 of 5 purchases it is that
        // for 2, and the box shows 3 remaining. Without an entry it shows 0; the request itself
        // carries no price.
        int price = MainActorController.GetBuyResourceCfg(bought)?.BuyEndlessCost ?? 0;
        UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_buy_endless_times_desc", price, allowed - bought), () => Ask("vip/buyEndlessTimes", new JsonTree(), _ =>
        {
            UIMgr.instance.ShowMessage("s_buy_success");
            UpdateCombatTimes();
        }), null);
    }

    private void LowerStart()
    {
        int price = Prices.FirstWave(ConfigManager.tables, m_endlessCtrl.start_wave);
        UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_endless_reduce_diff_prompt", price), () => EndlessController.ResetStartWave(() =>
        {
            UIMgr.instance.ShowMessage("s_watch_from_start");
            // The answer may come after the screen has closed: the message is shown all the same,
            // but a dead screen is not redrawn.
            if (this.IsAlive()) UpdateUI();
        }), null);
    }
}
