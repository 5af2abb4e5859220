namespace Dravo.Rules;

/// <summary>
/// Every table keeps to the columns.json beside it, which says of each column what stands in it: "number", "flag", "word",
/// "list", "tree", "any", "text" (the key of an English text), a table's name (one of its ids), or "list of item",
/// "pairs of item" (id, count), "triples of item" and "keys of item" (the members' names).
/// </summary>
[DataCheck]
internal sealed class ColumnsHold : IDataCheck
{
    private const string Text = "text";

    private static readonly string[] s_plain = ["number", "flag", "word", "list", "tree", "any", Text];

    /// <summary>Texts in every table, described or not.</summary>
    private static readonly string[] s_alwaysTexts = ["name", "name2", "desc", "title", "levelup_desc"];

    public void Run(GameData data, Report report)
    {
        HashSet<string> texts = [.. GameTexts.Read(data.Folder, "en").Keys];
        foreach (string table in data.TableNames)
        {
            JsonTree columns = GameData.ReadColumns(data.Folder, table);
            foreach ((string column, object? kind) in columns) CheckKind(data, report, $"tables/{table}/{GameData.Columns}: {column}", (string)kind!);
            foreach ((string id, object? row) in data.Tables.Table(table))
            {
                if (row is not JsonTree tree) continue;
                foreach ((string column, object? value) in tree)
                {
                    string kind = columns.GetString(column);
                    if (kind.Length == 0 && Meant(column, columns) is { } meant) report.Error(table, id, $"has a column {column}; is {meant} meant?");
                    if (kind == Text || s_alwaysTexts.Contains(column)) CheckText(report, table, id, tree.GetString(column), texts);
                    else if (kind == "number" && value is string { Length: > 0 } word && !double.TryParse(word, out _)) report.Error(table, id, $"{column} is {word}, no number");
                    else if (kind.Length > 0 && !s_plain.Contains(kind)) CheckReferences(data, report, table, id, tree, column, kind);
                }
            }
        }
    }

    private static void CheckKind(GameData data, Report report, string place, string kind)
    {
        if (!s_plain.Contains(kind) && !data.TableNames.Contains(kind.Split(' ')[^1])) report.Error($"{place} is \"{kind}\", which names no table");
    }

    private static void CheckText(Report report, string table, string id, string key, HashSet<string> texts)
    {
        if (key.StartsWith("s_", StringComparison.Ordinal) && !texts.Contains(key)) report.Error(table, id, $"no English text for {key}");
    }

    private static void CheckReferences(GameData data, Report report, string table, string id, JsonTree row, string column, string kind)
    {
        string target = kind.Split(' ')[^1];
        JsonTree rows = data.Tables.Table(target);
        foreach (string named in Named(row, column, kind.Split(' ')[0]))
            if (named.Length > 0 && !rows.ContainsKey(named)) report.Error(table, id, $"{column} names {named}, which table {target} lacks");
    }

    private static IEnumerable<string> Named(JsonTree row, string column, string kind) => kind switch
    {
        "keys" => row.GetSubJsonTree(column)?.Keys ?? [],
        "list" => row.GetStringList(column),
        "pairs" => row.GetStringList(column).Where((_, i) => i % 2 == 0),
        "triples" => row.GetStringList(column).Where((_, i) => i % 3 == 0),
        _ => [row.GetString(column)]
    };

    /// <summary>The described column of which this one is a slip: one letter more, less or other, or two exchanged.</summary>
    private static string? Meant(string column, JsonTree columns) => columns.Keys.FirstOrDefault(known => IsSlip(column, known));

    private static bool IsSlip(string written, string known)
    {
        if (Math.Abs(written.Length - known.Length) > 1 || known.Length < 4) return false;
        int same = 0;
        while (same < Math.Min(written.Length, known.Length) && written[same] == known[same]) same++;
        string left = written[same..], right = known[same..];
        if (left.Any(char.IsDigit) || right.Any(char.IsDigit)) return false; // star_1, star_2
        if (left.Length != right.Length) return left.Length > right.Length ? left[1..] == right : right[1..] == left;
        return left[1..] == right[1..] || (left.Length > 1 && left[0] == right[1] && left[1] == right[0] && left[2..] == right[2..]);
    }
}
