namespace Dravo.Rules;

/// <summary>
/// What players may have got stays in the tables, withdrawn from shops and prizes or not. So no feature has to reckon with things, heroes
/// or quests that no table knows.
/// </summary>
[DataCheck]
public sealed class GivenRowsStay : IDataCheck
{
    public void Run(GameData data, Report report) => Run(data, Listed(data), report);

    /// <param name="given">Ids by table, as from <see cref="Present"/>.</param>
    public static void Run(GameData data, JsonTree given, Report report)
    {
        foreach (string table in given.Keys)
            foreach (string row in given.GetStringList(table))
                if (data.Tables.Row(table, row) is null) report.Error(table, row, "is gone, and players may have it: withdraw it from shops and prizes, but leave its row");
    }

    /// <summary>All rows that players may get by these tables.</summary>
    public static JsonTree Present(GameData data)
    {
        JsonTree present = new JsonTree();
        foreach (string table in Listed(data).Keys) present[table] = data.Tables.Table(table).Keys;
        return present;
    }

    internal static JsonTree Listed(GameData data)
    {
        string file = Path.Combine(data.Folder, "given.json");
        return File.Exists(file) ? WrittenFile.Read(file, "given.json") : new JsonTree();
    }
}

/// <summary>Whoever adds a row lets it be known, too, before the first player gets it.</summary>
[DataCheck(IsForTests = true)]
internal sealed class GivenRowsAreListed : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        JsonTree listed = GivenRowsStay.Listed(data);
        foreach ((string table, object? rows) in GivenRowsStay.Present(data))
            foreach (string row in ((List<string>)rows!).Except(listed.GetStringList(table))) report.Error(table, row, "isn't in content/given.json: run tools/tables");
    }
}
