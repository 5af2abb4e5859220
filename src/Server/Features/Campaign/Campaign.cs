namespace Dravo.Server.Features;

/// <summary>Which parts of the campaign are open to a player, and how far he has come.</summary>
internal static class Campaign
{
    /// <summary>The ranking by stars won.</summary>
    public const string StarBoard = "campaign_stars";

    /// <summary>The levels that a player has been to, and what his record says of each.</summary>
    public static IEnumerable<(string Id, JsonTree Record)> PlayedLevels(PlayerWriter player)
    {
        foreach (JsonTree area in player.Tree("mainline.areas")?.Values.OfType<JsonTree>() ?? [])
            foreach (JsonTree dungeon in area.GetSubJsonTree("dungeons")?.Values.OfType<JsonTree>() ?? [])
                foreach ((string id, object? level) in dungeon.GetSubJsonTree("levels") ?? JsonTree.Empty)
                    if (level is JsonTree record) yield return (id, record);
    }

    public static bool IsOpen(PlayerWriter player, CampaignLevel level) => new CampaignProgress(player.Tables, player.Record.Tree).IsLevelOpen(level.Id);

    /// <summary>Stars won in an area, and all there are.</summary>
    public static (int Won, int All) AreaStars(PlayerWriter player, string area)
    {
        List<string> levels = player.Tables.Row<MainlineAreaRow>(area)!.DungeonIds.SelectMany(dungeon => LevelsOf(player, dungeon)).ToList();
        return (levels.Sum(id => CampaignLevel.Find(player, id)?.Stars ?? 0), levels.Count * 3);
    }

    /// <summary>Enters all stars that a player has won into the ranking.</summary>
    public static void RankStars(PlayerWriter player)
    {
        int stars = PlayedLevels(player).Sum(static level => level.Record.GetInt("star_level"));
        if (stars > 0) player.SetScore(StarBoard, stars);
    }

    private static List<string> LevelsOf(PlayerWriter player, string dungeon) => player.Tables.Row<DungeonsRow>(dungeon)?.LevelIds ?? [];
}

/// <summary>A level of the campaign as one player has it.</summary>
internal sealed class CampaignLevel
{
    private const int Boss = 2;

    private readonly PlayerWriter _player;

    private CampaignLevel(PlayerWriter player, string id, LevelsRow row) => (_player, Id, Row) = (player, id, row);

    public string Id { get; }
    public JsonTree Row { get; }
    public string AreaId => Row.GetString("area_id");
    public string DungeonId => Row.GetString("dungeon_id");
    public string Path => $"mainline.areas.{AreaId}.dungeons.{DungeonId}.levels.{Id}";
    public bool IsBoss => Row.GetInt("type", 0) == Boss;
    public int Stamina => Row.GetInt("need_stamina", 0);
    public int Money => Row.GetInt("money", 0);
    public int ActorExperience => Row.GetInt("actor_exp", 0);
    public int HeroExperience => Row.GetInt("hero_exp", 0);
    public int Stars => _player.Int($"{Path}.star_level");
    public bool IsPassed => _player.Bool($"{Path}.pass");
    public int TriesLeft => Row.GetInt("free_times", 0) - _player.Int($"{Path}.cur_times");

    public static CampaignLevel? Find(PlayerWriter player, string id) =>
        player.Tables.Row<LevelsRow>(id) is { } row ? new CampaignLevel(player, id, row) : null;
}
