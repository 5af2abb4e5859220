namespace Dravo.Rules;

/// <summary>Whoever finds a new sword sees that it is new. Only levels of one gem or rune share a picture.</summary>
[DataCheck(IsForTests = true)]
internal sealed class ThingsLookTheirOwn : IDataCheck
{
    private const int Gem = 6;
    private const int Rune = 7;

    public void Run(GameData data, Report report)
    {
        Dictionary<string, string> first = [];
        foreach (ItemRow row in data.Tables.Rows<ItemRow>())
        {
            string icon = row.Icon;
            if (row.Type is Gem or Rune) continue;
            if (!first.TryAdd(icon, row.Id)) report.Error("item", row.Id, $"has the picture of {first[icon]}: {icon}");
        }
    }
}
