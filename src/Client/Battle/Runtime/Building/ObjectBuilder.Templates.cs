/*
 * Loads a template, clones it and yields the clone as the routine's result; when the load brings
 * no template, it logs the path and yields no object.
 */
namespace Dravo.Client;

public sealed partial class ObjectBuilder
{
    /// <summary>Yields a copy of a template, placed and on its layer; layer 0 takes the parent's.</summary>
    public IEnumerator CreateFromTemplateAsync(SceneObject? parent, string path, Vector3 position, Quaternion rotation, int layer)
    {
        AsyncRoutine<SceneObject> load = this.StartRoutine<SceneObject>(ResourceManager.LoadAssetAsync<SceneObject>(path));
        if (!load.isOver) yield return load.routineHandle;
        if (load.Value is not { } template)
        {
            Log.Error("fail to find prefab " + path);
            yield break;
        }
        SceneObject made = template.Clone();
        made.SetActive(true);
        (made.Position, made.Rotation) = (position, rotation);
        // The local pose is reset only for a pose that is practically zero: less than 0.00001 from
        // the origin and turned by less than about 0.16 degrees. Abs is needed because W = 1 and W
        // = -1 are the same rotation.
        if (parent is not null) made.SetParent(parent, resetLocal: position.LengthSquared() < 1e-10f && MathF.Abs(rotation.W) > 0.999999f);
        if (layer == 0 && parent is not null) layer = parent.Layer;
        if (layer != 0) made.SetLayerRecursively(layer);
        load.Dispose();
        yield return made;
    }
}
