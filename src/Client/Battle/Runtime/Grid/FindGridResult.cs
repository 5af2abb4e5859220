namespace Dravo.Client;

public enum FIND_GRID_RESULT
{
    /// <summary>The fighter stands where it should.</summary>
    REACH = 0,
    NO_SPACE = 1,
    FOUND = 2,
}

/// <param name="cur_dist">Rows between the fighter and its target.</param>
public readonly record struct FindGridResult(FIND_GRID_RESULT result, int grid_id, int cur_dist)
{
    public static readonly FindGridResult NO_SPACE = new(FIND_GRID_RESULT.NO_SPACE, GridManagerBase.NO_GRID, -1);
}
