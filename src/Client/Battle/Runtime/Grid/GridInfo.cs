/*
 * Tracks one cell's occupancy: the fighters standing there in order of arrival, a single claim by
 * a fighter on its way, and a cached terrain flag. GridManager pools these records and calls Reset
 * before handing one out, so a reference kept across a grid reset may come to describe another
 * cell. Standing is mirrored in the fighter's "grid_id" property, which GridManager reads to find
 * the cell to clear.
 */
namespace Dravo.Client;

/// <summary>Who stands in one cell, and who is on the way to it.</summary>
public sealed class GridInfo
{
    private readonly List<GridMasterInfo> m_standingList = [];

    /// <summary>The cell's <see cref="Grid_Nav"/> flag; none until somebody asked.</summary>
    public int? m_navigable;

    public int m_gridID = GridManagerBase.NO_GRID;

    public SceneObject? moving_in_master { get; private set; }

    public SceneObject? standing_master => m_standingList.Count > 0 ? m_standingList[0].go : null;

    public void Reset(int grid_id)
    {
        moving_in_master = null;
        m_standingList.Clear();
        m_navigable = null;
        m_gridID = grid_id;
    }

    public void SetStandMaster(SceneObject go)
    {
        // A second entry would outlive ClearStandMaster, which removes one.
        if (HaveStandMaster(go)) return;
        m_standingList.Add(new GridMasterInfo(go, isLeaving: false));
        go.GetPropController()?.SetInt("grid_id", m_gridID, false);
    }

    public void ClearStandMaster(SceneObject go)
    {
        int at = IndexOf(go);
        if (at >= 0) m_standingList.RemoveAt(at);
        // Written even if the fighter was not listed here, so leave the old cell before entering a
        // new one, or the new id is lost.
        go.GetPropController()?.SetInt("grid_id", GridManagerBase.NO_GRID, false);
    }

    public void SetMovingInMaster(SceneObject go) => moving_in_master = go;

    public void ClearMovingInMaster() => moving_in_master = null;

    public bool HaveStandMaster(SceneObject go) => IndexOf(go) >= 0;

    public bool HaveStandMaster(bool includingLeaving)
    {
        foreach (GridMasterInfo master in m_standingList)
            if (master.go.IsAlive() && (includingLeaving || !master.isLeaving)) return true;
        return false;
    }

    /// <summary>A fighter's own claim and its own place never stand in its way.</summary>
    public bool CanComeIn(SceneObject go)
    {
        // A dead fighter's claim bars nobody.
        if (moving_in_master.IsAlive() && moving_in_master != go) return false;
        foreach (GridMasterInfo master in m_standingList)
            if (master.go.IsAlive() && master.go != go && !master.isLeaving) return false;
        return true;
    }

    private int IndexOf(SceneObject go)
    {
        for (int i = 0; i < m_standingList.Count; i++)
            if (m_standingList[i].go == go) return i;
        return -1;
    }
}

public readonly record struct GridMasterInfo(SceneObject go, bool isLeaving);
