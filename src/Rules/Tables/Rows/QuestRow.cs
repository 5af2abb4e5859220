namespace Dravo.Rules;

/// <summary>A quest.</summary>
[Table("task")]
public sealed class QuestRow : TableRow
{
    [Refers<QuestTypeRow>] public string TaskType => Tree.GetString("task_type");
    public int TargetValue => Tree.GetInt("target_value");
    [Refers<LevelsRow>] public string TargetId => Tree.GetString("target_id");
    [Refers<QuestRow>] public string Next => Tree.GetString("next");
    public int OpenLevel => Tree.GetInt("open_level");
    public List<int> OpenVipLevelRange => Tree.GetIntList("open_vip_level_range");
    public List<int> OpenWeekDay => Tree.GetIntList("open_week_day");
    public List<int> OpenTime => Tree.GetIntList("open_time");

    /// <summary>The lowest number comes first; a quest without one counts as 0.</summary>
    public float ShowOrder => Tree.GetFloat("show_order");
    public bool NeedFacebook => Tree.GetBool("need_facebook");
    public int Points => Tree.GetInt("points");
    [Refers<ItemRow>(Every = 2)] public List<string> ItemList => Tree.GetStringList("item_list");
    public string Name => Tree.GetString("name");
    public string Desc => Tree.GetString("desc");
    public int Exp => Tree.GetInt("exp");
    public int Money => Tree.GetInt("money");

    /// <summary>For how many deeds it pays; how many coins that are depends on the player's level.</summary>
    public int Deeds => Tree.GetInt("deeds");
    public int Stamina => Tree.GetInt("stamina");
    public int Diamond => Tree.GetInt("diamond");
}
