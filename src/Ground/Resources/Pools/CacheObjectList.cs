/*
 * Parks objects of one kind in a queue and hands them out again, oldest first. Free tells the
 * object, moves it below the pool's node, switches it off and queues it; Allocate undoes this in
 * turn and tells it again. ObjectPool keeps one such list for each kind, and PoolController brings
 * objects back to it.
 */
namespace Dravo.Client;

/// <summary>The parked objects of one kind.</summary>
public interface IFreeList
{
    void Free(SceneObject go);
    SceneObject? Allocate(SceneObject? parent, Vector3 position, Quaternion rotation);
    int cache_size { get; }
    double last_allocate_time { get; }
    int DestroyAll();
}

/// <summary>First in, first out, without a limit. Parked objects stay whole, but inactive, below a hidden node.</summary>
public sealed class CacheObjectList(SceneObject poolNode) : IFreeList
{
    private readonly Queue<SceneObject> m_freeList = new();

    public int cache_size => m_freeList.Count;

    /// <summary>When a parked object was last handed out.</summary>
    public double last_allocate_time { get; private set; }

    public SceneObject? Allocate(SceneObject? parent, Vector3 position, Quaternion rotation)
    {
        SceneObject? go;
        // A parked object may have been destroyed from elsewhere, so dead entries are dropped
        // until a live one turns up or the queue is empty.
        do
        {
            if (!m_freeList.TryDequeue(out go)) return null;
        }
        while (go.IsDestroyed);

        // An empty queue returns before this line, so objects made anew leave the time unchanged.
        last_allocate_time = World.Current.Clock.Time;
        go.GetComponent<PoolController>()!.Reuse();
        go.SetParent(parent ?? GlobalManager.sceneRoot);
        (go.Position, go.Rotation, go.LocalScale) = (position, rotation, Vector3.One);
        go.SetActive(true);
        go.BroadcastMessage("OnCreateObject");
        return go;
    }

    public void Free(SceneObject go)
    {
        go.CheckAddComponent<PoolController>();
        go.BroadcastMessage("OnDestroyObject");
        go.SendMessage("OnDestroyObjectNoRecursive");
        go.SetParent(poolNode);
        go.SetActive(false);
        m_freeList.Enqueue(go);
    }

    public int DestroyAll()
    {
        // Read before the loop, because Count shrinks with each Dequeue.
        int count = m_freeList.Count;
        for (int i = 0; i < count; i++) m_freeList.Dequeue().DestroyNow();
        return count;
    }
}
