/*
 * Draws the month's sign-in calendar and handles taking today's gift and the series box. UpdateUI
 * redraws the cells and the series from the sign-in controller; it runs on showing, by message and
 * after a reward was taken. A click on today's cell goes to Take, on another one only to a tip.
 * The reward windows are opened from the callbacks handed to the controller.
 */
namespace Dravo.Client;

/// <summary>The gifts of the month, a cell for each visit, and the box for coming several days in a row.</summary>
[Screen("SignInUI")]
public sealed class UISignIn : XUI
{
    private const int SeriesLength = 3;

    private SignInController m_signInCtrl = null!;

    public UISignIn() => isNeedGoBack = true;

    public override void OnStart()
    {
        base.OnStart();
        m_signInCtrl = GlobalManager.main_actor!.GetSignInController()!;
        xSubObject("box")!.SetListener(() => m_signInCtrl.GetConsecSignInRewards(WhileShown<JsonTree>(TakeSeries).Invoke));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (!GlobalManager.isQuitting) UIMgr.instance.OnEvent("MainUI", "UpdatePower", null);
    }

    [Message]
    public void UpdateUI()
    {
        int today = m_signInCtrl.todaySignInDate, count = m_signInCtrl.signInCount;
        xLabel("month")!.Text = Localization.Get("s_signin_month", Localization.Get($"s_month_{m_signInCtrl.todayZeroTime.Month}"), $"{m_signInCtrl.todayZeroTime.Year}");
        int day = 0;
        // Cells are numbered by counting the calls, from 0, so the numbers hold only if Fill
        // visits the rows once and in order. A missing row still gets its cell and number.
        xWidget<XList>("ItemList")!.Fill(m_signInCtrl.GetSignInList(), (cell, row) => FillCell(cell, row ?? JsonTree.Empty, day++, today, count));
        UpdateSeries();
    }

    [Message]
    public void ShowConsecSignInAnimation()
    {
        int series = m_signInCtrl.consecSignInCount;
        // Picks the stamp of the latest day: a series of 1 gives index 0, a series of 5 is capped
        // to the last one, 2. Without a series there is nothing to animate.
        if (series < 1 || xSubObject($"ConsecSignin/{Math.Min(series, SeriesLength) - 1}/checked") is not { } stamp) return;
        stamp.SetActive(true);
        UIMgr.StampEffect(stamp, () => { if (IsActive()) UpdateSeries(); });
    }

    private void UpdateSeries()
    {
        int series = m_signInCtrl.consecSignInCount;
        for (int n = 0; n < SeriesLength; n++) xSubObject($"ConsecSignin/{n}/checked")!.SetActive(n < series);
        XBox box = xWidget<XBox>("box")!;
        box.SetBoxOpen(false);
        box.SetHighlight(series >= SeriesLength);
    }

    private void FillCell(Widget cell, JsonTree row, int day, int today, int count)
    {
        XViewBox box = cell.GetWidget<XViewBox>("vb")!;
        List<string> item = row.GetStringList("rewards");
        string hero = row.GetString("hero_id");
        (box.showTip, box.showCount) = (false, hero.Length == 0);
        if (hero.Length > 0) box.SetHero(ConfigManager.tables.Row<ObjectRow>(hero)!.Tree);
        else if (item.Count > 1) box.SetItem(item[0], int.Parse(item[1], CultureInfo.InvariantCulture));
        // Days count from 0 here: with a count of 4, cells 0 to 3 are ticked.
        box.SetTick(day < count);
        cell.GetWidget<Label>("day")!.SetInt(day + 1);
        cell.GetWidget<SpriteWidget>("RewardHeroSprite")!.Object.SetActive(hero.Length > 0);
        cell.IsSelected = day == today;
        cell.Alpha = day < count && day != today ? 0.75f : 1;
        int vip = row.GetInt("vip");
        SceneObject twice = cell.Object.FindSubObjectRecursive("vip")!;
        twice.SetActive(vip > 0);
        // With no vip the object was just switched off, so its label is found only with inactive
        // ones included.
        twice.GetComponentInChildren<Label>(includeInactive: true)!.Text = Localization.Get("s_vip_signin_get_double_rewards", vip);
        cell.Object.SetListener(() =>
        {
            if (day == today) Take(row, day);
            else ShowTip(row, day);
        });
    }

    private static void ShowTip(JsonTree row, int day)
    {
        if (row.GetString("hero_id") is { Length: > 0 } hero) UISignInTip.ShowSignTip(hero, "hero", day + 1);
        else if (row.GetStringList("rewards") is [var item, ..]) UISignInTip.ShowSignTip(item, "item", day + 1);
    }

    private void Take(JsonTree row, int day)
    {
        int rank = GlobalManager.main_actor!.GetPropController()!.GetInt("vip_level");
        // Decides in this order: sign in if a normal or a vip sign-in is open, else show the tip,
        // or offer the recharge shop where the controller allows the prompt.
        if (m_signInCtrl.IsCanNormalSignIn() || m_signInCtrl.IsCanVipSignIn(rank))
        {
            m_signInCtrl.SignIn(reply =>
            {
                UIMgr.instance.ShowUI("SignInRewardsUI", JsonTree.Create("rewards", reply, "signInCfg", row));
                UIMgr.instance.PlaySound("sound/ui_signin_success");
                // The page may have been closed before the answer came; the reward window opens
                // all the same.
                if (IsActive()) UpdateUI();
            });
        }
        else if (!m_signInCtrl.IsCanPromptVipSignIn()) ShowTip(row, day);
        else UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_signin_recharge_vip_tip", row.GetInt("vip")), static () => Roads.Open("RechargeShopUI"), null);
    }

    private void TakeSeries(JsonTree reply)
    {
        UpdateUI();
        UIMgr.instance.ShowUI("ConsecSignInRewardsUI", reply);
    }
}
