/*
 * Runs a healing through three states that are worked out from TownController at each
 * UpdateDetail: idle, healing and over. While idle, the player ticks hurt heroes, and the sum of
 * their missing health sets price and time; Heal sends that sum with the chosen uids. While
 * healing, the ticks are fixed and a progress area offers to hurry for diamonds. Once it is over,
 * the same button collects the result, lets the bars fill and then redraws.
 */
using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>The Broth House: who is hurt, what his broth takes, and how long it simmers.</summary>
[Screen("BloodPoolUI")]
public sealed class UIBloodPool() : UITownBuilding<BloodPoolRow>(BUILD_TYPE.BLOOD_POOL)
{
    public enum STATE { IDLE = 0, HEALING = 1, HEAL_OVER = 2 }

    /// <summary>Long enough for the bars to fill.</summary>
    private const float HealingShown = 1.2f;

    /// <summary>
    /// The ticked heroes by uid, each with its row in the list. ShowHeroes clears and refills it;
    /// Heal sends the keys, and Collect uses the rows to move the bars.
    /// </summary>
    private readonly Dictionary<string, SceneObject> m_cur_selection = [];
    private CastleController m_castleCtrl = null!;
    private HeroController m_heroCtrl = null!;
    private STATE m_heal_state;
    /// <summary>
    /// While idle, the missing health of all ticked heroes; otherwise the amount that the running
    /// or finished healing was started with, as TownController tells it.
    /// </summary>
    private int m_need_hp;

    /// <summary>Until the server has told how the heroes are, nobody is said to be well.</summary>
    private bool m_hasLooked;

    public override void OnStart()
    {
        SceneObject actor = GlobalManager.main_actor!;
        (m_castleCtrl, m_heroCtrl) = (actor.GetCastleController()!, actor.GetHeroController()!);
        base.OnStart();
    }

    public override void OnShow(XEvent e)
    {
        m_hasLooked = false;
        base.OnShow(e);
        m_castleCtrl.GetAllHeroState((int)CASTLE_TYPE.PLAYER, WhileShown<JsonTree>(_ =>
        {
            m_hasLooked = true;
            UpdateUI();
        }));
    }

    public bool IsInHealList(string uid) => m_cur_selection.ContainsKey(uid);

    protected override void UpdateDetail()
    {
        // Patients are looked for first, because the remaining time only means something when
        // there are some. Less than one second left counts as over. The steps below need this
        // state, and ShowHeroes must come before ShowPrice, since it adds up the health that is
        // priced.
        m_heal_state = m_townCtrl.GetHeroesInHeal().Count == 0 ? STATE.IDLE : m_townCtrl.GetProduceBloodRemainSeconds() < 1 ? STATE.HEAL_OVER : STATE.HEALING;
        ShowHeroes();
        xSubObject("consume_area")!.SetActive(m_heal_state == STATE.IDLE);
        if (m_heal_state == STATE.IDLE) ShowPrice();
        ShowProgress();
        ShowButton();
    }

    private void ShowHeroes()
    {
        m_cur_selection.Clear();
        // While idle the sum starts at 0, because ShowHero adds each hero's share as the list is
        // filled.
        m_need_hp = m_heal_state == STATE.IDLE ? 0 : m_townCtrl.bloodPoolProduce;
        JsonTree hurt = m_castleCtrl.GetHeroesNeedHeal();
        xSubObject("cantHeal")!.SetActive(m_hasLooked && hurt.Count == 0 && m_heal_state == STATE.IDLE);
        xWidget<XList>("list")!.Fill(hurt.Keys, (row, uid) => ShowHero(row.Object, uid, hurt.GetSubJsonTree(uid)!));
    }

    private void ShowHero(SceneObject row, string uid, JsonTree state)
    {
        XViewBox box = row.GetWidget<XViewBox>("vb")!;
        box.showTip = false;
        box.SetHero(m_heroCtrl.GetHeroByUID(uid)!);
        row.GetWidget<Slider>("hp")!.Value = state.GetFloat("hp_percent", 1);
        // While idle each hurt hero starts ticked, so the first offer is to heal them all. Later
        // only those who are being healed are ticked.
        bool isPatient = m_heal_state == STATE.IDLE || m_townCtrl.GetHeroesInHeal().ContainsKey(uid);
        box.SetTick(isPatient);
        if (isPatient) m_cur_selection[uid] = row;
        int missing = state.GetInt("max_hp") - state.GetInt("hp");
        if (m_heal_state != STATE.IDLE)
        {
            // An empty listener takes the place of Toggle, so that neither the ticks nor the sum
            // can change once healing has begun.
            box.SetListener(null, static _ => { });
            return;
        }
        m_need_hp += missing;
        box.SetListener(null, _ => Toggle(box, row, uid, missing));
    }

    private void Toggle(XViewBox box, SceneObject row, string uid, int missing)
    {
        // Remove tells whether the hero was ticked, and that decides the sign. With 300 and 500
        // missing the sum is 800; a click on the first makes it 500, another 800 again. The same
        // missing value goes in and out, so the sum keeps matching the ticks.
        bool isChosen = m_cur_selection.Remove(uid);
        if (!isChosen) m_cur_selection[uid] = row;
        m_need_hp += isChosen ? -missing : missing;
        box.SetTick(!isChosen);
        ShowPrice();
    }

    private void ShowPrice()
    {
        (int wood, int water, int crystal) = TownPrices.Broth(ConfigManager.tables, m_need_hp);
        foreach ((string resource, int amount) in (ReadOnlySpan<(string, int)>)[("wood", wood), ("water", water), ("crystal", crystal)])
        {
            Label value = xLabel($"{resource}/value")!;
            value.Text = LocalizationMgr.FormatPrice(amount);
            // Only an amount above what the player owns is marked; one that he can just pay is
            // not.
            value.TextColour = amount > Goods.Owned(resource) ? Palette.Bad : null;
        }
        xLabel("time")!.Text = XCountdown.FormatTimeString(m_townCtrl.ProduceNeedSecond(m_need_hp));
    }

    private void ShowProgress()
    {
        xSubObject("heal_progress_area")!.SetActive(m_heal_state == STATE.HEALING);
        if (m_heal_state != STATE.HEALING) return;
        XTownJob job = xWidget<XTownJob>("heal_progress_area")!;
        job.Run(m_townCtrl.AltarHealStartTime, m_townCtrl.AltarHealEndTime, TownController.GetProduceNeedDiamond, UpdateUI);
        // The price is read when the button is pressed, so the question names what the job costs
        // by then.
        job.SetButtons(() => UIDiamondMessageBox.ShowOKCancelDiamondMessageBox(Localization.Get("s_speed_upgrade_build_need_diamond_tip", job.price), Hurry, null, ""));
    }

    private void ShowButton()
    {
        Button heal = xButton("heal_btn")!;
        heal.IsInteractable = m_heal_state != STATE.HEALING;
        heal.Object.GetWidget<Label>("Text")!.SetTextKey(m_heal_state == STATE.HEAL_OVER ? "s_finish_heal" : "s_heal");
        // One button serves both ends of the healing. While it runs, Heal is set as well, but the
        // button can't be pressed.
        heal.SetListener(m_heal_state == STATE.HEAL_OVER ? Collect : Heal);
    }

    private void Heal()
    {
        if (m_cur_selection.Count == 0 || m_need_hp == 0)
        {
            UIMgr.instance.ShowMessage("s_at_last_select_a_hero");
            return;
        }
        m_townCtrl.StartHeal(m_need_hp, [.. m_cur_selection.Keys], () =>
        {
            UIMgr.instance.ShowMessage("s_successful_operation");
            TownController.TellMaps();
            UIMgr.instance.OnEvent("PlayerCastleUI", "CheckHandle", null);
            UpdateUI();
        });
    }

    private void Hurry() => Ask("altar/speedupHeal", new JsonTree(), () =>
    {
        TownController.TellMaps();
        UpdateUI();
    });

    private void Collect() => m_townCtrl.FinishHeal(WhileShown<JsonTree>(states =>
    {
        UIMgr.instance.ShowMessage("s_successful_operation");
        TownController.TellMaps();
        // The rows must still be those of the patients, so the redraw, which clears the selection,
        // waits until the bars have moved. A hero missing from the reply is shown with full
        // health.
        foreach ((string uid, SceneObject row) in m_cur_selection)
            row.GetWidget<XSmoothSlideBar>("hp")!.SetTargetValue(states.GetFloat($"{uid}.hp_percent", 1));
        DelayCall(HealingShown, _ => UpdateUI());
    }));
}
