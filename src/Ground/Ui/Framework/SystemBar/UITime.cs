/*
 * Shows the server's date and time above a table of daily reset hours. UpdateTime runs on every
 * showing and then repeatedly, while UpdateUI rebuilds the table only when the screen is shown.
 * MiscLayout makes one row from each entry of s_resets, reading its hour from the configuration.
 */
namespace Dravo.Client;

/// <summary>The server's clock, and when its daily limits begin anew, there and here.</summary>
[Screen("TimeUI")]
public sealed class UITime : XUI
{
    /// <summary>
    /// Name is the text key of a row, Hour the key of its hour in the misc configuration. Rows may
    /// share an hour: changing arena_today_reset_time moves three of them.
    /// </summary>
    private static readonly (string Name, string Hour)[] s_resets =
    [
        ("s_stamina_init_time", "vip_daily_reset_time"), ("s_energy_init_time", "vip_daily_reset_time"), ("s_union_init_time", "union_boss_refresh_hour"),
        ("s_twm_reward_time", "arena_today_reset_time"), ("s_arena_reward_time", "arena_today_reset_time"), ("s_king_reward_time", "arena_today_reset_time"),
        ("s_king_init_time", "king_arena_challenge_times_reset_time"),
    ];

    public override void OnStart()
    {
        base.OnStart();
        Repeat(1, UpdateTime);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateTime();
        UpdateUI(); // since the last time the player may have travelled
    }

    public void UpdateTime()
    {
        DateTimeOffset now = GlobalManager.serverLocalTime;
        xLabel("day")!.Text = Localization.Get("s_server_times", now.ToString("d", LocalizationMgr.Habits));
        xLabel("times")!.Text = now.ToString("t", LocalizationMgr.Habits);
    }

    public void UpdateUI()
    {
        XLayout table = xWidget<XLayout>("desc_layout")!;
        // Without this, each showing would add the same rows again.
        table.Clear();
        table.SetCSSTag("memory").auto_adjust_size = true;
        foreach ((string name, string hour) in s_resets) MiscLayout(name, hour, GlobalManager.serverLocalTime, table);
        table.Layout();
    }

    public void MiscLayout(string name, string id, DateTimeOffset svrTime, XLayout xl)
    {
        // Counted from midnight of the server's current day: an hour of 5 gives 05:00 today, even
        // if that has passed. Only the time of day is displayed.
        DateTimeOffset there = svrTime.Midnight().AddHours(ConfigManager.misc.Tree.GetInt(id));
        DateTimeOffset here = TimeMgr.instance!.ServerHoursToLocalHours(there);
        XLayout row = xl.AddHorizontal();
        row.AddHorizontal().SetCSSTag("time_356_66").AddTextKey(name, "lbl_des");
        // The player's local time comes first, the server's second.
        foreach (DateTimeOffset time in (DateTimeOffset[])[here, there])
            row.AddHorizontal().SetCSSTag("time_262_66").AddText(time.ToString("t", LocalizationMgr.Habits));
    }
}
