namespace Dravo.Server.Content;

/// <summary>The game worlds of this server, which clients show as servers to choose from.</summary>
internal sealed class NationList(List<JsonTree> records, ServerClock clock)
{
    private readonly List<string> _ids = records.ConvertAll(static record => record.GetString("nation_id"));

    public IReadOnlyList<JsonTree> All => records;

    public IReadOnlyList<string> Ids => _ids;

    /// <summary>
    /// Where people live, life goes on, also when a nation is in the list no more. Only nobody else comes there: no listed one has this
    /// version, so clients that have known it open hear of it.
    /// </summary>
    public void Keep(IEnumerable<string> inhabited)
    {
        foreach (string nation in inhabited.Except(_ids).Order(StringComparer.Ordinal).ToList())
        {
            _ids.Add(nation);
            records.Add(Trees.Of(("uid", nation), ("nation_id", nation), ("name", nation), ("is_open", false), ("open_time", ServerClock.Text(DateTime.UnixEpoch)), ("version", 0)));
        }
    }

    /// <summary>For a world at home: its computer's clock may say 2000 when a battery was empty, and its owner wants to play.</summary>
    public static List<JsonTree> OpenSince(DateTime latest, List<JsonTree> records) => records.ConvertAll(record =>
    {
        if (ServerClock.Parse(record.GetString("open_time"), latest) <= latest) return record;
        JsonTree open = record.Clone();
        open.SetString("open_time", ServerClock.Text(latest));
        return open;
    });

    /// <summary>Place in the list; -1 for an unknown nation.</summary>
    public int IndexOf(string nation) => records.FindIndex(record => record.GetString("nation_id") == nation);

    /// <summary>The text key of a nation's name.</summary>
    public string NameOf(string nation) => records.Find(record => record.GetString("nation_id") == nation)?.GetString("name") ?? "";

    /// <summary>Whether new roles may be made in a nation.</summary>
    public bool IsOpen(string nation) => WhyClosed(nation) is null;

    /// <summary>Why nobody new may come, in the words of the list from which players choose.</summary>
    public string? WhyClosed(string nation) =>
        records.Find(record => record.GetString("nation_id") == nation) is not { } record || !record.GetBool("is_open", false) ? "s_btn_full_nation"
        : ServerClock.Parse(record.GetString("open_time"), DateTime.MaxValue) > clock.UtcNow ? "s_btn_pre_nation"
        : record.GetString("status") == "full" ? "s_btn_full_nation"
        : null;
}
