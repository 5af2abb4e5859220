namespace Dravo.Rules;

/// <summary>How long a mine is held, by the time since it opened.</summary>
[Table("union_mine_occupy_time")]
public sealed class UnionMineOccupyTimeRow : TableRow
{
    [Needed(Members = 2)] public List<int> MineOpenTime => Tree.GetIntList("mine_open_time");
    public int MineOccupyNeedTime => Tree.GetInt("mine_occupy_need_time");
}
