/*
 * Init sorts the tips of the config tables by category and adds up the categories' weights; it
 * must run before SelectOneTip. SelectOneTip then draws a category with SelectCategory and one tip
 * from that category's list, both by way of Choose.
 */
namespace Dravo.Client;

/// <summary>Chooses the tips of the loading screens: a category by weight, then one of its tips.</summary>
public sealed class TipManager : XSmartBehaviour
{
    private const string ItemTips = "4";
    private const int LeastQuality = 4;

    private readonly Dictionary<string, List<JsonTree>> m_tipMap = [];
    /// <summary>
    /// Summed in Init, while SelectCategory reads the weights anew; after a change of the tables
    /// Init must run again.
    /// </summary>
    private int m_totalProb;

    public static TipManager instance { get; private set; } = null!;

    public void Init()
    {
        m_tipMap.Clear();
        m_totalProb = Rows("tip_category").Sum(static row => row.GetInt("prob"));
        foreach (JsonTree tip in Rows("tip"))
        {
            string type = tip.GetString("t_type");
            if (!m_tipMap.TryGetValue(type, out List<JsonTree>? tips)) m_tipMap.Add(type, tips = []);
            tips.Add(tip);
        }
        // Replaces any list that the tip table gave this category: its tips are the items of
        // quality 4 and up.
        List<JsonTree> items = m_tipMap[ItemTips] = [];
        foreach (ItemRecord item in Rows("item"))
        {
            if (item.Quality < LeastQuality) continue;
            JsonTree tip = JsonTree.Create("t_type", ItemTips);
            tip.prototype = item;
            items.Add(tip);
        }
    }

    /// <summary>None when the chosen category has no tips.</summary>
    public JsonTree? SelectOneTip()
    {
        try
        {
            if (SelectCategory() is not { } category) return null;
            if (!m_tipMap.TryGetValue(category.GetString("t_type"), out List<JsonTree>? tips) || tips.Count == 0) return null;
            return tips[Choose(tips.Count)];
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return null;
        }
    }

    protected override void OnCreated() => instance = this;

    private JsonTree? SelectCategory()
    {
        // With weights 10, 30 and 60 the draw is 0 to 99. A 25 is not below 10 but is below 10 +
        // 30, so the second category is taken.
        int chosen = Choose(m_totalProb);
        int sum = 0;
        JsonTree? last = null;
        foreach (JsonTree row in Rows("tip_category"))
        {
            sum += row.GetInt("prob");
            last = row;
            if (chosen < sum) break;
        }
        // The last row also serves when no sum exceeds the draw, as when all weights are zero.
        // Null means that there are no categories.
        return last;
    }

    /// <summary>
    /// Gives 0 to count - 1, both included: for a count of 3, a random value of 0.6 gives 1.2,
    /// rounded to 1.
    /// </summary>
    private static int Choose(int count) => count < 1 ? 0 : (int)MathF.Round(RandomSource.Shared.Value * (count - 1));

    /// <summary>
    /// A missing table counts as empty, and values that are not trees are passed over.
    /// </summary>
    private static IEnumerable<JsonTree> Rows(string table) =>
        (ConfigManager.GetConfig(table) ?? JsonTree.Empty).Select(static row => row.Value).OfType<JsonTree>();
}
