/*
 * Fills the middle, right and bottom of the pot page, and holds the helpers that turn a record of
 * a win into an icon and a line of text, which the other pot windows share. UpdateCenter,
 * UpdateRight and UpdateBottom run from UpdateUI once the controller has refreshed its data, so
 * m_jpCtrl is set by then. Each asks the controller for its own list and fills its rows when that
 * answer comes, so the parts of the page don't wait for each other.
 */
namespace Dravo.Client;

/// <summary>Who has tried, who has won, and what has just happened.</summary>
public sealed partial class UIJackpot
{
    private const int LongestCount = 999_999_999;

    /// <summary>Wins of this tier are too many to be news.</summary>
    private const int Everyday = 3;

    /// <summary>
    /// Indexes are taken before the filter, so a win keeps its place in the reply: reward ids 3, 1,
    /// 3, 2 give indexes 1 and 3, and the rows are then named cell1 and cell3.
    /// </summary>
    internal static List<(int Index, JsonTree Record)> News(List<JsonTree> records) =>
        [.. records.Index().Where(static one => one.Item.GetInt("drop.reward_id") != Everyday)];

    /// <summary>What was won, as an icon: things in a box, money as a sprite.</summary>
    internal static void ShowDrop(SceneObject row, JsonTree drop, bool isPotMoney)
    {
        string type = drop.GetString("type");
        bool isThing = type == "item" || (type == "jackpot" && !isPotMoney);
        // A drop of another type stops here and leaves both icons as they were.
        if (!isThing && type is not ("money" or "jackpot")) return;
        row.FindSubObjectRecursive("vb")!.SetActive(isThing);
        row.FindSubObjectRecursive("money")!.SetActive(!isThing);
        if (isThing) row.GetWidget<XViewBox>("vb")!.SetItem(drop.GetString("id"));
        else row.GetWidget<SpriteWidget>("money")!.SetSpriteName(type == "jackpot" ? "Icon_diamond" : "Icon_coin");
    }

    internal static string TextOf(JsonTree record) => Localization.Get($"s_jackpot_inform{record.GetInt("drop.reward_id")}", record.GetString("name"));

    private void UpdateCenter() => m_jpCtrl!.GetLuckList(WhileShown<JsonTree>(reply =>
    {
        List<JsonTree> players = [.. reply.GetSubJsonTreeList("player_list").OrderByDescending(static one => one.GetInt("count", 1))];
        // Goes up by one with each row, so equal counts still get different places: counts 5, 3, 3
        // are ranked 1, 2, 3. A player without a count is taken as having tried once.
        int place = 0;
        xSubObject("center")!.GetWidget<XList>("list")!.Fill(players, (row, player) =>
        {
            row.GetWidget<Label>("rankNo")!.Text = $"{++place}";
            row.GetWidget<Label>("name")!.SetActorName(player.GetString("name"));
            row.GetWidget<Label>("luck")!.Text = $"{player.GetInt("count", 1)}";
        });
    }));

    private void UpdateRight() => m_jpCtrl!.GetLuckHistoryList(WhileShown<JsonTree>(reply =>
    {
        List<JsonTree> rounds = [.. reply.GetSubJsonTreeList("player_list").OrderByDescending(static one => one.GetInt("no"))];
        xSubObject("right")!.GetWidget<XList>("list")!.Fill(rounds, static (row, round) =>
        {
            row.GetWidget<Label>("no")!.Text = Localization.Get("s_no_jackpot_title", round.GetInt("no"));
            row.GetWidget<Label>("name")!.SetActorName(round.GetString("name"));
            SceneObject prize = row.Object.FindSubObjectRecursive("mutex")!;
            ItemRecord? item = round.GetSubJsonTree("item");
            // A round without an item was paid in diamonds, so the null decides which of the two
            // children is shown and filled.
            prize.MutualActivate(item is null ? "diamond" : "item");
            if (item is null) prize.GetWidget<Label>("diamond")!.Text = WidgetEx.Times(round.GetInt("diamond"));
            else prize.GetWidget<XViewBox>("item")!.SetItem(item.Id, item.Amount);
        });
    }));

    private void UpdateBottom()
    {
        UpdateChanceCount();
        XCountdown countdown = xWidget<XCountdown>("countdown")!;
        SceneObject next = xSubObject("nextTime")!;
        DateTime now = GlobalManager.serverUTCTime;
        next.GetWidget<Label>("title")!.SetTextKey(m_jpCtrl!.containsNextTime ? "s_luck_lottery_next_time" : "s_luck_lottery_ready_time");
        // When a next time is known the clock runs down to it and then calls UpdateUI, which
        // fetches the data again and sets the clock anew. Otherwise it counts up from the start
        // time, measured against the server's clock and not the device's.
        if (m_jpCtrl.containsNextTime) countdown.StartCountdown(m_jpCtrl.getLuckNextTime, XCountdown.MODE.D_H_M_S, UpdateUI);
        else countdown.StartIncrease(m_jpCtrl.getLuckStartTime, now, XCountdown.MODE.D_H_M_S, null, LongestCount);
        xSubObject("inform")!.SetListener(UIJackpotInform.Show);
        m_jpCtrl.GetRecentRecords(WhileShown<JsonTree>(reply => xWidget<XList>("Message")!.Fill(News(reply.GetSubJsonTreeList("records")), static (row, news) =>
        {
            row.Object.Name = $"cell{news.Index}";
            ShowDrop(row.Object, news.Record.GetSubJsonTree("drop")!, isPotMoney: false);
            row.GetWidget<Label>("words")!.Text = TextOf(news.Record);
            row.GetWidget<Label>("time")!.Text = UIJackpotInform.GetTime(news.Record);
            row.GetWidget<Label>("num")!.Text = WidgetEx.Times(news.Record.GetInt("drop.count"));
            row.Object.SetListener(UIJackpotInform.Show);
        })));
    }
}
