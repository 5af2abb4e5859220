namespace Dravo.Client;

/// <summary>Looking for places, and how far they are.</summary>
public sealed partial class CastleController
{
    /// <summary>Places that the picture of the land has room for.</summary>
    public const int MostPlaces = 12;

    private List<JsonTree> m_found = [];

    /// <summary>What the last search has found.</summary>
    public List<JsonTree> SearchList => m_found;

    public Clearings Land { get; } = new(MostPlaces);

    public int CaveTimes => m_propCtrl.GetInt("castle.cave_times");

    public DateTime searchTime => m_propCtrl.GetSubJsonTree("castle")?.GetTime("search_time", DateTime.MinValue) ?? DateTime.MinValue;

    /// <summary>Searches of the server's day, which sets their price.</summary>
    public int searchCount => searchTime >= XDateEx.GetSpecifiedHourTime(0, 0).UtcDateTime ? m_propCtrl.GetInt("castle.search_count") : 0;

    /// <summary>Coins for the next search.</summary>
    public int searchNeedMoney => Marching.SearchPrice(ConfigManager.tables, searchCount);

    public void SearchCastle(List<string> types, int level, Action<JsonTree> cb) =>
        Server.Ask("castle/searchCastle", JsonTree.Create("types", types, "level", level), reply =>
        {
            m_found = reply.GetSubJsonTreeList("info");
            cb(reply);
        });

    /// <summary>A march tells how its target is now, which the search may not have known.</summary>
    private void NoteFound(JsonTree? castle)
    {
        if (castle is not null) m_found.Find(one => one.GetString("uid") == castle.GetString("uid"))?.Replace(castle);
    }

    /// <summary>Others are out there, too: with each look at the marches the places that were found are as they are now.</summary>
    private JsonTree AskForFound(JsonTree question)
    {
        if (m_found.Count > 0) question["found"] = m_found.ConvertAll(static place => place.GetString("uid"));
        return question;
    }

    /// <summary>Whatever somebody has emptied leaves the map, be it the player himself.</summary>
    private void FollowFound(JsonTree reply)
    {
        foreach (string uid in reply.GetStringList("gone")) RemoveCastleFromSearchList(uid);
        foreach (JsonTree place in reply.GetSubJsonTreeList("found")) NoteFound(place);
    }

    public void RemoveCastleFromSearchList(string castle_uid) => m_found.RemoveAll(castle => castle.GetString("uid") == castle_uid);

    public static string GetCastleDistance(int posAx, int posAy, int posBx, int posBy) =>
        GetCastleDistanceByFloat(posAx, posAy, posBx, posBy).ToString("f2", CultureInfo.InvariantCulture);

    public static float GetCastleDistanceByFloat(int posAx, int posAy, int posBx, int posBy) => (float)Marching.Distance(posAx, posAy, posBx, posBy);

    /// <summary>Seconds of march from the player's castle.</summary>
    public int CalArriveNeedSecAsync(int targetCastleX, int targetCastleY)
    {
        int level = Object.GetTownController()!.GetSkillBySkillID(CollegeSkillRow.Strides).GetInt("level");
        int bonus = (int)(ConfigManager.tables.Row<CollegeSkillRow>(CollegeSkillRow.Strides)?.GainAt(level) ?? 0);
        return Marching.Seconds(ConfigManager.tables, myPosx, myPosy, targetCastleX, targetCastleY, bonus);
    }

    /// <summary>From 1 to 4; richer coin fields look richer.</summary>
    public static int GetMoneyResourceIcon(int level) => Math.Clamp(level, 20, 80) / 20;
}
