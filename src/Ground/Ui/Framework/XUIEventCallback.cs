namespace Dravo.Client;

/// <summary>
/// Binds a callback to an owner: while the owner is hidden its results are dropped. A destroyed owner no longer holds
/// them back.
/// </summary>
public sealed class XUIEventCallback(Component? ui, Action<JsonTree> cb)
{
    public Component? Owner { get; } = ui;

    public Action<JsonTree> Cb { get; } = cb;

    public void Callback(JsonTree ud)
    {
        if (!Owner.IsAlive() || Owner.Object.ActiveInHierarchy) Cb(ud);
    }
}
