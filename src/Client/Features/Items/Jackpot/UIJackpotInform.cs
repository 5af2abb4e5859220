/*
 * Lists the recent wins in a window of their own, opened from the pot page or from one of its news
 * rows. OnShow asks the controller for the records, and Fill draws them with the helpers of
 * UIJackpot, which in turn takes its times from GetTime here.
 */
namespace Dravo.Client;

/// <summary>Everybody who has won something out of the pot lately.</summary>
[Screen("JackpotInformUI")]
public sealed class UIJackpotInform : XUI
{
    private const float Hour = 60, Day = 1440;

    public static void Show() => UIMgr.instance.ShowUI("JackpotInformUI");

    /// <summary>How long ago it was.</summary>
    public static string GetTime(ItemRecord item)
    {
        float minutes = (float)(GlobalManager.serverUTCTime - item.Tree.GetTime("time")).TotalMinutes;
        // Each step rounds down: 59.9 minutes are 59 minutes, 150 are 2 hours and 1440 are 1 day.
        // A time slightly ahead of the server's clock gives a negative number and so counts as
        // just now.
        return minutes switch
        {
            < 1 => Localization.Get("s_just_time"),
            < Hour => Localization.Get("s_minute", MathF.Floor(minutes)),
            < Day => Localization.Get("s_hours", MathF.Floor(minutes / Hour)),
            _ => Localization.Get("s_days", MathF.Floor(minutes / Day)),
        };
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        GlobalManager.main_actor?.GetJackpotController()!.GetAllRecords(1, WhileShown<JsonTree>(Fill));
    }

    private void Fill(JsonTree reply)
    {
        XList list = xWidget<XList>("list")!;
        list.Fill(UIJackpot.News(reply.GetSubJsonTreeList("list")), static (row, news) =>
        {
            row.Object.Name = $"cell{news.Index}";
            UIJackpot.ShowDrop(row.Object, news.Record.GetSubJsonTree("drop")!, isPotMoney: true);
            row.GetWidget<Label>("words")!.Text = UIJackpot.TextOf(news.Record);
            row.GetWidget<Label>("time")!.Text = GetTime(news.Record);
            row.GetWidget<Label>("num")!.Text = WidgetEx.Times(news.Record.GetInt("drop.count"));
        });
        // Brings the last row into view; an empty list has no such row, and the index would be -1.
        if (list.count > 0) ScrollView.At(xSubObject("info_panel"))?.SetSceneObjectOnView(list[list.count - 1].Object, true);
    }
}
