namespace Dravo.Rules;

/// <summary>Whoever finds a new sword sees that it is new. Only levels of one gem or rune share a picture.</summary>
[DataCheck]
internal sealed class ThingsLookTheirOwn : IDataCheck
{
    private const int Gem = 6;
    private const int Rune = 7;

    public void Run(GameData data, Report report)
    {
        Dictionary<string, string> first = [];
        foreach ((string id, object? value) in data.Tables.Table<ItemRow>())
        {
            JsonTree row = (JsonTree)value!;
            string icon = row.GetString("icon");
            if (row.GetInt("type") is Gem or Rune) continue;
            if (!first.TryAdd(icon, id)) report.Error("item", id, $"has the picture of {first[icon]}: {icon}");
        }
    }
}
