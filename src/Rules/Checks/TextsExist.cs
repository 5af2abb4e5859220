/*
 * Reads the English keys into a set once, then looks up in it whatever text key the fixed members
 * of each tree row hold.
 */
namespace Dravo.Rules;

/// <summary>Every text key in a table has its English text.</summary>
[DataCheck]
internal sealed class TextsExist : IDataCheck
{
    private static readonly string[] s_members = ["name", "name2", "desc", "title", "levelup_desc"];

    public void Run(GameData data, Report report)
    {
        HashSet<string> known = [.. GameTexts.Read(data.Folder, "en").Keys];
        foreach (string table in data.TableNames)
        {
            foreach ((string id, object? row) in data.Tables.Table(table))
            {
                if (row is not JsonTree tree) continue;
                foreach (string key in s_members.Select(member => tree.GetString(member)))
                {
                    // Only a value that starts with "s_" is taken for a key; a name written out in
                    // the table passes unchecked.
                    if (key.StartsWith("s_", StringComparison.Ordinal) && !known.Contains(key)) report.Error(table, id, $"no English text for {key}");
                }
            }
        }
    }
}
