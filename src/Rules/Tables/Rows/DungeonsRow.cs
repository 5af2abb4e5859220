namespace Dravo.Rules;

/// <summary>A dungeon of the campaign: a way of several levels.</summary>
[Table("dungeons")]
public sealed class DungeonsRow : TableRow
{
    public string Name => Tree.GetString("name");
    public string Icon => Tree.GetString("icon");
    public string Bg => Tree.GetString("bg");
    public bool IsClose => Tree.GetBool("is_close");
    public int ActivateLevel => Tree.GetInt("activate_level");
    [Refers<LevelsRow>, Needed] public List<string> LevelIds => Tree.GetStringList("level_ids");
}
