namespace Dravo.Client;

/// <summary>The land shows mines by itself, as its guild knows them.</summary>
[MapPlace(nameof(CASTLE_TYPE.UNION_MINE))]
internal sealed class MinePlace : MapPlace
{
    public override string Icon(string kind, int row, int level, string face) => $"chengbao_union_{row}";
}
