namespace Dravo.Client;

/// <summary>A rectangle of cells with inclusive bounds, looked at in the row direction <see cref="dir_z"/>.</summary>
public struct XXXZZ(int min_x, int min_z, int max_x, int max_z, int dir_z)
{
    public int min_x = min_x;
    public int min_z = min_z;
    public int max_x = max_x;
    public int max_z = max_z;
    public int dir_z = dir_z;

    /// <summary>Holds nothing yet; widened by <see cref="Add"/>.</summary>
    public static XXXZZ None => new(int.MaxValue, int.MaxValue, int.MinValue, int.MinValue, 1);

    public readonly XGridPos center => new((int)(((long)min_x + max_x) / 2), (int)(((long)min_z + max_z) / 2));

    public readonly XGridPos Size => new(max_x + 1 - min_x, max_z + 1 - min_z);

    public readonly XGridPos front => new(center.x, dir_z >= 1 ? min_z : max_z);

    public readonly XGridPos rear => new(center.x, dir_z >= 1 ? max_z : min_z);

    public readonly Vector3 LB => GridManager.instance.GetGridLB(new XGridPos(min_x, min_z));

    public readonly Vector3 RT => GridManager.instance.GetGridRT(new XGridPos(max_x, max_z));

    public readonly bool IsIn(int o_x, int o_z) => min_x <= o_x && o_x <= max_x && min_z <= o_z && o_z <= max_z;

    public readonly bool IsValid() => min_x != int.MaxValue;

    public void Add(int x, int z)
    {
        min_x = Math.Min(min_x, x);
        min_z = Math.Min(min_z, z);
        max_x = Math.Max(max_x, x);
        max_z = Math.Max(max_z, z);
    }

    /// <summary>Moves each bound inward where the box is tighter; a box that holds nothing cuts nothing.</summary>
    public void CutTo(in XXXZZ box)
    {
        if (!box.IsValid()) return;
        min_x = Math.Max(min_x, box.min_x);
        min_z = Math.Max(min_z, box.min_z);
        max_x = Math.Min(max_x, box.max_x);
        max_z = Math.Min(max_z, box.max_z);
    }
}
