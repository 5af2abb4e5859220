/*
 * Gives typed access to an activity row: each property looks up its own column in Tree whenever it
 * is read, so nothing is copied and the key strings must match the data. Schedule, rewards and
 * draws lie side by side in the row, and the attributes state which values are bounded, are prices
 * or point to other tables. The class isn't sealed, so other rows can build on it.
 */
namespace Dravo.Rules;

/// <summary>An activity: when it runs, what it asks for and gives.</summary>
[Table("activity")]
public class ActivityRow : TableRow
{
    public int Type => Tree.GetInt("type");
    public int Order => Tree.GetInt("order");
    public string Deed => Tree.GetString("deed");
    public List<string> Reward => Tree.GetStringList("reward");
    /// <summary>
    /// The subtree holds several gifts, each read as a GiftRow, whereas Reward above is a plain
    /// list of strings.
    /// </summary>
    [Holds<GiftRow>(IsMany = true)] public JsonTree? MailReward => Tree.GetSubJsonTree("mail_reward");
    /// <summary>
    /// Zero lies inside this range and those of Day and WeekDay, so a row may carry 0 beside the
    /// real values, such as 1 to 12 here.
    /// </summary>
    [Within(0, 12)] public int Month => Tree.GetInt("month");
    [Within(0, 31)] public int Day => Tree.GetInt("day");
    public int Days => Tree.GetInt("days");
    [Within(0, 7)] public int WeekDay => Tree.GetInt("week_day");
    public string Of => Tree.GetString("of");
    public int Level => Tree.GetInt("level");
    /// <summary>
    /// Falls back to 1, which changes nothing when multiplied.
    /// </summary>
    public float Factor => Tree.GetFloat("factor", 1);
    /// <summary>What the player's record says below "slogan" while it is on: lines that other screens show, and prices that are lower.</summary>
    public JsonTree? Slogan => Tree.GetSubJsonTree("slogan");
    public int Tag => Tree.GetInt("tag");
    public int Announce => Tree.GetInt("announce");
    public int Typical => Tree.GetInt("typical");
    public bool HideOnUi => Tree.GetBool("hide_on_ui");
    public string ModelPreview => Tree.GetString("model_preview");
    [Refers<ObjectRow>] public string ModelId => Tree.GetString("model_id");
    public int ScoreType => Tree.GetInt("score_type");
    public List<string> ScoreReward => Tree.GetStringList("score_reward");
    [Holds<GiftRow>(IsMany = true)] public JsonTree? ScoreMailReward => Tree.GetSubJsonTree("score_mail_reward");
    public JsonTree? Entity => Tree.GetSubJsonTree("entity");
    /// <summary>
    /// From here on, columns come in pairs ending in 1 and 2: price, free, culture, limit and pond
    /// of the same number belong together.
    /// </summary>
    [Price] public int Price1 => Tree.GetInt("price_1");
    [Price] public int Price2 => Tree.GetInt("price_2");
    public int Free1 => Tree.GetInt("free_1");
    public int Free2 => Tree.GetInt("free_2");
    public int Culture1 => Tree.GetInt("culture_1");
    public int Culture2 => Tree.GetInt("culture_2");
    public int MaxLotteryTimes1 => Tree.GetInt("max_lottery_times_1");
    public int MaxLotteryTimes2 => Tree.GetInt("max_lottery_times_2");
    [Refers<ItemGroupRow>] public string Pond1 => Tree.GetString("pond_1");
    [Refers<ItemGroupRow>] public string Pond2 => Tree.GetString("pond_2");
    public string Name => Tree.GetString("name");
    public string Desc => Tree.GetString("desc");
}
