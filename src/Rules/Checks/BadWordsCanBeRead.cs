using System.Text.RegularExpressions;

namespace Dravo.Rules;

/// <summary>A slip in a list of words would let all of them through.</summary>
[DataCheck]
internal sealed class BadWordsCanBeRead : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        foreach (BadWordRow row in data.Tables.Rows<BadWordRow>())
            if (row.Words.Length > 0 && WordFilter.Read(row.Words, Regex.InfiniteMatchTimeout) is null) report.Error("bad_word", row.Id, "words can't be read, or refuse every text");
    }
}
