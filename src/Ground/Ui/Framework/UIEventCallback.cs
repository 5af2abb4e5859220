namespace Dravo.Client;

/// <summary>How screens and features hand back a result.</summary>
public delegate void UIEventCallback(JsonTree userdata);

/// <summary>
/// Binds a callback to an owner: while the owner is hidden its results are dropped. A destroyed owner no longer holds
/// them back.
/// </summary>
public sealed class XUIEventCallback(Component? ui, UIEventCallback cb)
{
    public Component? Owner { get; } = ui;

    public UIEventCallback Cb { get; } = cb;

    public void Callback(JsonTree ud)
    {
        if (!Owner.IsAlive() || Owner.Object.ActiveInHierarchy) Cb(ud);
    }
}
