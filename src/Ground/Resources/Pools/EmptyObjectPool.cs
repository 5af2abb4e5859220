namespace Dravo.Client;

/// <summary>Objects that their users build themselves, by a type name of their choice.</summary>
public sealed class EmptyObjectPool : ObjectPool
{
    public static EmptyObjectPool instance { get; private set; } = null!;

    protected override string NodeName => "empty";

    protected override void OnCreated() => instance = this;

    public new SceneObject? Allocate(SceneObject? parent, string type, Vector3 position, Quaternion rotation, ObjectCreateCallback create) =>
        base.Allocate(parent, type, position, rotation, create);

    public void Free(SceneObject? go, float delay = 0) => Free(go, delay, "game object not allocated by pool");
}
