namespace Dravo.Rules;

/// <summary>Each quality level is one step of a hero, and its memory row describes that same step.</summary>
[DataCheck]
internal sealed class QualityStepsAgree : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        foreach (QualityLevelRow step in data.Tables.Rows<QualityLevelRow>())
        {
            if ($"{step.QualityLevel}" != step.Id) report.Error("level2quality", step.Id, "quality_level differs from the row's id");
            MemoryRow? memory = data.Tables.Row<MemoryRow>(step.Id);
            bool same = memory?.Quality == step.Quality && memory.SubQuality == step.SubQuality;
            if (!same) report.Error("memory", step.Id, "missing, or another step than in level2quality");
        }
    }
}

/// <summary>Lists of things and counts are whole, and every count is a number above 0.</summary>
[DataCheck]
internal sealed class PairsAreWhole : IDataCheck
{
    private static readonly (string Member, int Size)[] s_lists =
    [
        ("need_item", 2), ("first_pass_items", 2), ("reward_items", 2), ("decompose_item", 2), ("special_box_item", 2), ("common_drop", 3)
    ];

    public void Run(GameData data, Report report)
    {
        foreach (string table in data.TableNames)
        {
            foreach ((string id, object? row) in data.Tables.Table(table))
            {
                if (row is JsonTree tree) Check(table, id, tree, report);
            }
        }
    }

    private static void Check(string table, string id, JsonTree row, Report report)
    {
        // Elsewhere "items" may be a plain list of ids.
        IEnumerable<(string, int)> lists = table == "item_group" ? s_lists.Append(("items", 3)) : s_lists;
        foreach ((string member, int size) in lists)
        {
            // Invitations name the one item they take.
            if (row.GetObject(member) is string) continue;
            List<string> list = row.GetStringList(member);
            bool good = list.Count % size == 0 && list.Where((_, i) => i % size != 0).All(n => int.TryParse(n, System.Globalization.CultureInfo.InvariantCulture, out int count) && count > 0);
            if (!good) report.Error(table, id, $"{member} is no list of {(size == 2 ? "id, count" : "id, count, weight")}");
        }
    }
}
