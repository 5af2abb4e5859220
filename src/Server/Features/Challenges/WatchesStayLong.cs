namespace Dravo.Server.Features;

/// <summary>Whoever has held out long begins his next watch close behind the last wave that he has seen, so no watch may become shorter.</summary>
[DataCheck]
internal sealed class WatchesStayLong : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        int waves = data.Tables.Table<EndlessMonsterRow>().Count;
        foreach (EndlessLevelRow watch in data.Tables.Rows<EndlessLevelRow>())
            if (watch.Monster.Count < waves) report.Error("endless_level", watch.Id, $"has {watch.Monster.Count} waves, and table endless_monster {waves}: players may have come as far");
    }
}
