/*
 * Shows all levels of the march as a list, with the new start and the sweep beside it. OnShow
 * fetches the controllers that the other methods need and then calls UpdateUI, which first has the
 * current level checked for an opponent and only then fills the list. UpdateLevelList redraws the
 * rest as well, while a new day or a change of items redraws just the small parts. The rules
 * themselves lie in BloodBattleController.
 */
namespace Dravo.Client;

/// <summary>The road of the march with everybody who stands on it, and what can be done about its end.</summary>
[Screen("BloodBattleUI")]
public sealed class UIBloodBattle : XUI
{
    private BloodBattleController m_bloodBattleCtrl = null!;
    private MainActorController m_mainActorCtrl = null!;

    /// <summary>Where the player stood when the road was last moved for him.</summary>
    private int m_place;

    public UIBloodBattle()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        modal = MODAL_TYPE.MODAL_WITH_BLUR;
        isNeedGoBack = true;
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("Shop").SetListener(static () => UIShop.ShowShop("blood_battle_shop", ""));
        xButton("Rule").SetListener(static () => UIMgr.instance.ShowUI("BloodBattleRuleUI"));
        // Sweeps are paid with an item, so a change of the bag renews the count without building
        // the road again.
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["items"], this, UpdateSweepsInfo);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UISystemBar.ShowSystemBar();
        if (GlobalManager.main_actor is not { } actor) return;
        m_bloodBattleCtrl = actor.GetBloodBattleController()!;
        m_mainActorCtrl = actor.GetMainActorController()!;
        // No index in the list is -1, so each opening scrolls to the current level again.
        m_place = -1;
        UpdateUI();
    }

    /// <summary>The march itself goes on.</summary>
    public override void OnNewDay()
    {
        UpdateResetInfo();
        UpdateSweepsInfo();
    }

    /// <summary>
    /// Also called by its name from UIBloodBattleReset, so a new name has to be changed there too.
    /// The answer may come after the screen was closed, hence the test before drawing.
    /// </summary>
    [Message]
    public void UpdateUI() => m_bloodBattleCtrl.CheckInitCurrentLevel(_ =>
    {
        if (this.IsAlive() && IsActive()) UpdateLevelList();
    });

    private void UpdateLevelList()
    {
        List<string> levels = ConfigManager.tables.Table<BloodBattleRow>().GetKeys();
        XList list = xWidget<XList>("LevelList")!;
        list.Fill(levels, (box, id) => ShowLevel(box.Object.GetComponent<XBloodBattleLevel>()!, m_bloodBattleCtrl.GetLevelData(id)!));
        int current = levels.IndexOf(m_bloodBattleCtrl.Cur_Level.ToString(CultureInfo.InvariantCulture));
        // Scrolls only when the player has moved on, so that other updates leave the list where he
        // put it. If the current level isn't in the list, IndexOf gives -1 and nothing scrolls.
        if (current >= 0 && current != m_place) ScrollView.At(xSubObject("LevelListArea"))?.SetSceneObjectOnView(list[current].Object, true);
        m_place = current;
        UpdateResetInfo();
        UpdateSweepsInfo();
        UpdateMode();
    }

    private void ShowLevel(XBloodBattleLevel box, JsonTree data)
    {
        box.SetLevel(data);
        int id = data.GetInt("id");
        // A current level that is already won gets no mark, as there is nothing left to fight on
        // it.
        box.SetCurrent(id == m_bloodBattleCtrl.Cur_Level && !BloodBattleController.IsLevelPass(data));
        // The reasons are tested in order: too low a level, then a level further on than the
        // current one. What remains opens the list of opponents, and a level without a stored
        // match does nothing when pressed.
        box.SetListener(data, _ =>
        {
            if (!m_bloodBattleCtrl.IsLevelActivate(data))
                UIMgr.instance.ShowMessage(Localization.Get("s_blood_battle_n_level_activate", data.GetInt("activate_level")));
            else if (id > m_bloodBattleCtrl.Cur_Level) UIMgr.instance.ShowMessage("s_blood_battle_pass_last_level_first");
            else if (data.GetSubJsonTree("match") is { Count: > 0 } opponent)
                UIBloodBattleHeroList.ShowBloodBattleHeroListUI(data.GetString("id"), data, opponent, box.Object, null, showCombatPower: true, showLevel: true, hiddenCount: 0, showHeroPower: true);
        });
    }

    private void UpdateResetInfo()
    {
        int left = m_bloodBattleCtrl.resetTimes;
        // One button has two uses. With no start left and purchases allowed it buys one; in all
        // other cases, even with none left and none for sale, it opens the choice of the new
        // march. Text and listener have to change together.
        bool isBuying = left < 1 && m_mainActorCtrl.max_buy_reset_blood_battle_times > 0;
        Button button = xButton("ResetBtn")!;
        button.SetTextKey(isBuying ? "s_buy" : "s_march_new");
        button.SetListener(isBuying ? BuyReset : UIBloodBattleReset.Show);
        xLabel("ResetTimes")!.Text = WidgetEx.Share(left, m_bloodBattleCtrl.maxResetTimes);
    }

    private void BuyReset()
    {
        int bought = m_mainActorCtrl.buy_reset_blood_battle_times;
        // The number bought so far also selects the price row for the next purchase; without such
        // a row the price is 0.
        if (bought >= m_mainActorCtrl.max_buy_reset_blood_battle_times) UIMgr.instance.ShowMessage("s_buy_times_used_up");
        else UIRestock.ShowBloodBattle("2", MainActorController.GetBuyResourceCfg(bought)?.BuyResetBloodBattle ?? 0, bought);
    }

    private void UpdateSweepsInfo()
    {
        SceneObject sweeps = xSubObject("Sweeps")!;
        sweeps.SetActive(m_bloodBattleCtrl.IsShowSweepsBtn);
        string ticket = ConfigManager.misc.SweepsUseItemId;
        sweeps.GetWidget<XViewBox>("vb")!.SetItem(ticket);
        int have = Goods.Owned(ticket), need = m_bloodBattleCtrl.LevelsToSweep;
        // With levels to sweep it shows tickets owned against tickets needed, say 3 and 8;
        // otherwise only what is owned.
        sweeps.GetWidget<Label>("SweepsItemCount")!.Text = need > 0 ? WidgetEx.Share(have, need) : WidgetEx.Times(have);
        xButton("SweepsBtn").SetListener(() => m_bloodBattleCtrl.Sweeps(reply =>
        {
            // The reply may find this screen gone. Only the redraw depends on it; the rewards are
            // shown either way.
            if (this.IsAlive()) UpdateUI();
            UISweepsLevelReward.ShowBloodBattle(JsonTree.Create("rewards", reply.GetSubJsonTree("rewards")));
        }));
    }

    private void UpdateMode()
    {
        xLabel("Mode")!.SetTextKey(m_bloodBattleCtrl.isNightmare ? "s_blood_battle_nightmare_title" : "s_blood_battle_normal_title");
        xLabel("activityLbl")!.SetTextKey(GlobalManager.main_actor!.GetPropController()!.GetString("slogan.blood_battle_reward_tip"));
    }
}
