using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>Fetches the rank lists page by page. It keeps the page that came last.</summary>
[ActorComponent(43)]
public sealed partial class RankController : XActorBehaviour
{
    public const string NATION_CP = "cp";
    public const string WORLD_POWER = "cp";
    public const string NATION_ATTACK = "wz_cp";

    private readonly List<JsonTree> m_rankData = [];
    private PropController m_propCtrl = null!;

    public List<JsonTree> RankData => m_rankData;

    /// <summary>How many players the whole list has.</summary>
    public int rankMaxCount { get; set; }

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
    }

    /// <param name="msg">"category", "rank_type" and "page".</param>
    public void GetRankList(JsonTree msg, Action? callback)
    {
        string type = msg.GetString("rank_type");
        JsonTree body = JsonTree.Create("category", msg.GetString("category"), "rank_type", type, "sub_type", "", "page", msg.GetInt("page"));
        Server.Ask("/rank/getRankList", body, reply =>
        {
            rankMaxCount = reply.GetInt("count");
            FilterRankList(reply, type);
            callback?.Invoke();
        });
    }

    /// <summary>Lists of power leave out whoever is no person.</summary>
    public void FilterRankList(JsonTree data, string rank_type)
    {
        List<JsonTree> rows = data.GetSubJsonTreeList("rank");
        if (rank_type is NATION_CP or NATION_ATTACK) rows.RemoveAll(static row => row.GetBool("is_robot") || row.GetBool("robot"));
        m_rankData.Clear();
        m_rankData.AddRange(rows);
    }

    /// <summary>The highest first. A list of stars stays as the server ranks it.</summary>
    public static void SortRankDataByType(string type, List<JsonTree> data)
    {
        string? key = type switch
        {
            "level" => "level",
            "power" or "attack" or "defend" or "power_status" => "cp",
            "nation_power" => "nation_power",
            _ => null,
        };
        if (key is null) return;
        List<JsonTree> sorted = [.. data.OrderByDescending(row => row.GetInt(key))];
        data.Clear();
        data.AddRange(sorted);
    }

    /// <summary>As it stands behind a name.</summary>
    public static string GetTitleName(string titleID) => TitleController.GetTitleName(titleID) is { Length: > 0 } key ? XColorTable.TintString(Localization.Get(key), Palette.Gold) : "";
}
