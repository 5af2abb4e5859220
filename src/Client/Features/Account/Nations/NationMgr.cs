namespace Dravo.Client;

/// <summary>The game's servers, which players know as nations.</summary>
public sealed class NationMgr
{
    private const int NoOrder = 100000;

    private JsonTree? m_nationData;

    public static NationMgr instance { get; } = new();

    public JsonTree? GetAllNations() => GlobalDataMgr.instance.GetData("nation");

    /// <summary>An empty record for an id that there isn't.</summary>
    public JsonTree GetNationData(string nation_id) =>
        Nations.FirstOrDefault(n => n.GetString("nation_id") == nation_id) ?? new JsonTree();

    public string GetNationName(string nationID) => GetNationData(nationID).GetString("name") is { Length: > 0 } name ? Localization.Get(name) : "";

    /// <summary>The servers that players may see, in their order when sorted: the newest open ones come first.</summary>
    public List<JsonTree> GetNationList(bool includeNotOpen, bool isSort)
    {
        List<JsonTree> nations = [.. Nations.Where(n => includeNotOpen || IsListed(n))];
        return isSort ? [.. nations.Order(Comparer<JsonTree>.Create(Compare))] : nations;
    }

    /// <summary>Where a new role begins; none when no server takes one.</summary>
    public JsonTree? GetLastCanEnterNation() => GetNationList(false, true).Find(static n => !IsHidden(n));

    /// <summary>The server may keep some of its ids to those who have a role there.</summary>
    internal static bool IsHidden(JsonTree nation) =>
        ResourceManager.serverConfig.GetIntList("hide_ids") is [int lowest, int highest]
        && nation.GetInt("nation_id") >= lowest && nation.GetInt("nation_id") <= highest;

    public void IsCanEnterNation(string nationID, bool haveRole, Action cb)
    {
        if (haveRole)
        {
            cb();
            return;
        }
        JsonTree user = GlobalManager.instance.userInfo;
        JsonTree request = JsonTree.Create("nation_id", nationID, "userID", user.GetString("userID"), "login_platform_id", user.GetString("login_platform_id"));
        Server.Ask("/nationMgr/isCanEnterNation", request, () => cb());
    }

    private IEnumerable<JsonTree> Nations
    {
        get
        {
            if (JsonTree.IsNullOrEmpty(m_nationData)) m_nationData = GetAllNations();
            return m_nationData?.Values.OfType<JsonTree>() ?? [];
        }
    }

    /// <summary>Another client has another server.</summary>
    internal void Forget() => m_nationData = null;

    private static bool IsListed(JsonTree nation)
    {
        DateTime now = GlobalManager.serverUTCTime;
        DateTime opens = nation.GetTime("open_time", DateTime.MaxValue);
        return nation.GetBool("is_open") && (now >= opens || now >= nation.GetTime("pre_show_time", opens));
    }

    private static int Compare(JsonTree a, JsonTree b)
    {
        int byOrder = a.GetInt("order", NoOrder).CompareTo(b.GetInt("order", NoOrder));
        if (byOrder != 0) return byOrder;
        (bool isAOpen, bool isBOpen) = (IsOpen(a), IsOpen(b));
        if (isAOpen != isBOpen) return isAOpen ? -1 : 1;
        return isAOpen ? OpenTime(b).CompareTo(OpenTime(a)) : 0;
    }

    private static bool IsOpen(JsonTree nation) =>
        nation.GetBool("is_open") && OpenTime(nation) < GlobalManager.serverUTCTime && nation.GetString("status") != "full";

    private static DateTime OpenTime(JsonTree nation) => nation.GetTime("open_time", World.Current.Clock.UtcNow);
}
