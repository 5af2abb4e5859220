/*
 * Shares the work of pools that sort objects by a string kind. Allocate asks the kind's free list
 * first and calls the given callback when nothing is parked; a new object gets a PoolController
 * that remembers its list. Free goes through that controller, and therefore needs neither the kind
 * nor the pool. UnloadUnusedObjects empties lists that have rested too long.
 */
namespace Dravo.Client;

/// <summary>Makes a new object, or none.</summary>
public delegate SceneObject? ObjectCreateCallback();

/// <summary>Base of the pools: objects by kind, handed out again instead of being made anew.</summary>
public abstract class ObjectPool : XSmartBehaviour
{
    /// <summary>
    /// Holds until OnStart puts the common setting in its place.
    /// </summary>
    protected float m_clearInterval = 300;
    protected string m_name = "";
    protected readonly Dictionary<string, IFreeList> m_pools = [];
    private SceneObject? m_poolNode;

    /// <summary>Where parked objects wait.</summary>
    protected SceneObject pool_node => m_poolNode ??= FindNode();

    protected abstract string NodeName { get; }

    protected virtual SceneObject FindNode() => GlobalManager.pool_node.CheckCreateChildObject(NodeName);

    public override void OnStart()
    {
        m_clearInterval = GlobalManager.defaultCacheClearInterval;
        m_name = NodeName;
    }

    public int GetCacheCount(string kind) => __get_free_list(kind).cache_size;

    /// <summary>
    /// Makes the list on first request, so even GetCacheCount for an unknown kind leaves an empty
    /// list behind.
    /// </summary>
    public IFreeList __get_free_list(string kind)
    {
        if (!m_pools.TryGetValue(kind, out IFreeList? list)) m_pools.Add(kind, list = new CacheObjectList(pool_node));
        return list;
    }

    /// <summary>Destroys the parked objects of every kind that was not asked for within the interval, or of all.</summary>
    public void UnloadUnusedObjects(bool force)
    {
        GameClock clock = World.Current.Clock;
        int total = 0, freed = 0;
        foreach (IFreeList list in m_pools.Values)
        {
            total += list.cache_size;
            // The time is that of the last parked object handed out, not of the last request. A
            // list that has handed out none still has 0 there, and so counts as old once the clock
            // has passed the interval.
            if (force || clock.Time - list.last_allocate_time > m_clearInterval / clock.TimeScale) freed += list.DestroyAll();
        }
        if (total > 0) Log.Info($"{m_name} total {total} free {freed}");
    }

    public void DebugLog()
    {
        foreach ((string kind, IFreeList list) in m_pools) Log.Info($"pool: {kind}, size {list.cache_size}");
    }

    protected SceneObject? Allocate(SceneObject? parent, string kind, Vector3 position, Quaternion rotation, ObjectCreateCallback create)
    {
        IFreeList list = __get_free_list(kind);
        SceneObject? go = list.Allocate(parent, position, rotation);
        if (go is null)
        {
            // Null from the callback is passed on to the caller, and nothing is entered in the
            // pool.
            go = create();
            if (go is null) return null;
            go.CheckAddComponent<PoolController>().Init(kind, list);
        }
        // A reused object already has its parent from the list, but a new one does not. At the
        // origin the local placement is reset, so the object sits exactly on its parent. Without a
        // parent, a new object stays where the callback left it.
        if (parent is not null) go.SetParent(parent, resetLocal: IsOrigin(position, rotation));
        return go;
    }

    /// <summary>
    /// Null or destroyed objects are ignored. One without a PoolController is reported and
    /// destroyed after the delay, since no list would take it back.
    /// </summary>
    protected static void Free(SceneObject? go, float delay, string complaint)
    {
        if (!go.IsAlive()) return;
        if (go.GetComponent<PoolController>() is not { } pooled)
        {
            Log.Error(complaint);
            go.Destroy(delay);
        }
        else if (delay != 0)
        {
            pooled.DelayFree(delay);
        }
        else
        {
            pooled.Free();
        }
    }

    /// <summary>
    /// The limit is on the squared length, so it means a distance below about 0.00001; an offset of
    /// 0.001 squares to 0.000001 and is not the origin.
    /// </summary>
    private static bool IsOrigin(Vector3 position, Quaternion rotation) =>
        position.LengthSquared() < 1e-10f && Quaternion.Dot(rotation, Quaternion.Identity) > 0.999999f;
}
