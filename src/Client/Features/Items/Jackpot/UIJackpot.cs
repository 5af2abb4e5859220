/*
 * Runs the main page of the pot: it shows the chances of each tier, the pot itself and the tries
 * left, and sends the player's draws. OnStart gets the controller once, and UpdateUI refreshes its
 * data before the four parts of the page are drawn from it. A draw goes through the controller to
 * OnDrawn, which updates what the draw has changed on the left and opens the shaking pot with the
 * reply. Without a main actor there is no controller, and the page stays as it is.
 */
namespace Dravo.Client;

/// <summary>The Lucky Pot: what can be won, who has tried, who has won it.</summary>
[Screen("JackpotUI")]
public sealed partial class UIJackpot : XUI
{
    private JackpotController? m_jpCtrl;

    public UIJackpot()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    public static void Show() => UIMgr.instance.ShowUI("JackpotUI");

    /// <summary>As the board writes chances.</summary>
    internal static string Percent(float share) => LocalizationMgr.Habits.Percent(share, "0.00");

    public override void OnStart()
    {
        base.OnStart();
        m_jpCtrl = GlobalManager.main_actor?.GetJackpotController();
        xButton("luckBtn").SetListener(() => m_jpCtrl?.LuckDraw(OnDrawn));
        xButton("ruleBtn").SetListener(static () => UIRule.Show(UIRule.RULE_TYPE.JACKPORT));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    /// <summary>
    /// The reward window also calls this by name through UIMgr.OnEvent, so a new name must be
    /// changed there too.
    /// </summary>
    [Message]
    public void UpdateUI() => m_jpCtrl?.RefreshLuckData(() =>
    {
        // The data may come after the window was hidden or destroyed, when its widgets must not be
        // touched.
        if (!this.IsAlive() || !IsActive()) return;
        UpdateLeft();
        UpdateCenter();
        UpdateRight();
        UpdateBottom();
    });

    private void OnDrawn(JsonTree reply)
    {
        // The result is shown even if the page was left meanwhile; only the redrawing depends on
        // it.
        if (IsActive())
        {
            UpdateLeft();
            UpdateChanceCount();
        }
        UILuckSuccess.Show(reply);
    }

    private void UpdateLeft()
    {
        SceneObject left = xSubObject("left")!;
        left.GetWidget<Label>("no")!.Text = Localization.Get("s_jackpot_no_title", m_jpCtrl!.getLuckNo);
        List<JackpotRow> tiers = [.. ConfigManager.tables.Rows<JackpotRow>()];
        // What the tiers so far have left over, shown as the last tier's chance. With 0.01, 0.09
        // and 0.9 in the table and a luck of 0.02, the pot shows 0.03, the next tier 0.09 and the
        // last 0.88; once the pot is won, the last shows 0.91.
        float rest = 1;
        for (int i = 0; i < tiers.Count; i++)
        {
            SceneObject panel = left.Find($"{i}")!;
            panel.GetWidget<Label>("name")!.SetTextKey(tiers[i].Name);
            // A pot that is won can't be won again, and luck takes its share from the last tier.
            float chance = i > 0 ? tiers[i].WinProb : m_jpCtrl.getJackpotWinnerName.Length > 0 ? 0 : tiers[i].WinProb + m_jpCtrl.LuckRate;
            if (i == 0) ShowPot(panel, chance);
            else ShowTier(panel, i, i == tiers.Count - 1 ? rest : chance);
            rest -= chance;
        }
    }

    private void ShowPot(SceneObject panel, float chance)
    {
        string winner = m_jpCtrl!.getJackpotWinnerName;
        if (m_jpCtrl.JackpotItem is { } pot) panel.GetWidget<XViewBox>("item_vb")!.SetItem(pot);
        panel.FindSubObjectRecursive("percent")!.SetActive(winner.Length == 0);
        panel.GetWidget<Label>("percent")!.Text = Percent(chance);
        panel.GetWidget<Label>("winner")!.Text = winner.Length > 0 ? winner : Localization.Get("s_jackpot_empty");
    }

    private void ShowTier(SceneObject panel, int tier, float chance)
    {
        panel.GetWidget<Label>("desc")!.Text = Localization.Get("s_luck_prize_count", m_jpCtrl!.GetLuckPrizeCount(tier));
        panel.GetWidget<Label>("percent")!.Text = Percent(chance);
        // The tier's position in the table serves as its row id here, so the rows must stay in the
        // order of their ids, from 0.
        panel.GetWidget<Button>("pondBtn")?.SetListener(() => UILotteryPond.Show($"{tier}", UILotteryPond.LOTTERY_TYPE.JACKPOT));
    }

    private void UpdateChanceCount() => xLabel("chanceCount")!.Text = Localization.Get("s_luck_chance_times", m_jpCtrl!.getLuckChance);
}
