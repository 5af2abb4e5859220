/*
 * Lends widgets by template path, using the free lists of the base pool and a node under the UI
 * root. Allocate supplies the base with a callback that builds from the template, while
 * PreAllocate builds ahead and frees each object at once.
 */
namespace Dravo.Client;

/// <summary>Lends out widgets made from templates and keeps those that come back.</summary>
public sealed class UIObjectPool : ObjectPool
{
    public static UIObjectPool instance { get; private set; } = null!;

    /// <summary>
    /// Also listed in UIMgr.s_noScreens, which keeps the node from being registered as a screen;
    /// change both together.
    /// </summary>
    protected override string NodeName => "uiObjectPool";

    protected override SceneObject FindNode() => UIMgr.uiRoot.CheckCreateChildObject(NodeName);

    /// <summary>Makes instances now that will be needed soon.</summary>
    public void PreAllocate(string path, int count)
    {
        IFreeList list = __get_free_list(path);
        // The count is a total to reach, not an addition: with 3 cached and 5 asked for, 2 are
        // made.
        for (int missing = count - list.cache_size; missing > 0; missing--)
        {
            if (GlobalManager.CreateFromTemplate(null, path) is not { } made) return;
            PoolController member = made.CheckAddComponent<PoolController>();
            // Init comes first, so that Free runs on a member that has its path and list.
            member.Init(path, list);
            member.Free();
        }
    }

    public SceneObject? Allocate(SceneObject? parent, string path) => Allocate(parent, path, Vector3.Zero, Quaternion.Identity);

    public SceneObject? Allocate(SceneObject? parent, string path, Vector3 position, Quaternion orientation) =>
        Allocate(parent, path, position, orientation, () => GlobalManager.CreateFromTemplate(null, path));

    public new SceneObject? Allocate(SceneObject? parent, string type, Vector3 position, Quaternion orientation, ObjectCreateCallback create_f) =>
        base.Allocate(parent, type, position, orientation, create_f);

    public void Free(SceneObject? go, float delay = 0) => Free(go, delay, $"{go} does not come from the widget pool");

    protected override void OnCreated() => instance = this;
}
