/*
 * Hands out copies of templates, with the resource path as the pool's kind. Instantiate takes a
 * parked copy of the same path if there is one; otherwise Copy loads the template through
 * ResourceManager and clones it. Callers give copies back with Free and must expect null when the
 * template is missing.
 */
namespace Dravo.Client;

/// <summary>Copies of templates, by resource path.</summary>
public sealed class ResourceObjectPool : ObjectPool
{
    private const string TestPath = "effects/heal";

    public static ResourceObjectPool instance { get; private set; } = null!;

    protected override string NodeName => "resource";

    protected override void OnCreated() => instance = this;

    public SceneObject? Instantiate(SceneObject? parent, string path) => Instantiate(parent, path, Vector3.Zero, Quaternion.Identity);

    /// <summary>
    /// The callback runs just when no copy is parked, so a reused object costs no template lookup.
    /// </summary>
    public SceneObject? Instantiate(SceneObject? parent, string path, Vector3 position, Quaternion rotation) =>
        Allocate(parent, path, position, rotation, () => Copy(path, position, rotation));

    public void Free(SceneObject? go, float delay = 0) => Free(go, delay, "game object not allocated by resource pool");

    public override IEnumerator Test()
    {
        __get_free_list(TestPath);
        UnloadUnusedObjects(true);
        // Each copy is parked before the next is asked for, so the first round clones the template
        // and the other nine reuse that one object.
        for (int i = 0; i < 10; i++) Free(Instantiate(null, TestPath));
        UnloadUnusedObjects(true);
        yield break;
    }

    private static SceneObject? Copy(string path, Vector3 position, Quaternion rotation)
    {
        if (ResourceManager.Load<SceneObject>(path) is not { } template)
        {
            Log.Error("there is no template " + path);
            return null;
        }
        SceneObject copy = template.Clone();
        (copy.Position, copy.Rotation) = (position, rotation);
        return copy;
    }
}
