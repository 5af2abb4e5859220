namespace Dravo.Client;

/// <summary>Gets a copy of every event of the interface.</summary>
public sealed class GenericMessageHandler : Component
{
    [Message]
    public void OnKey(Key code) => UIMgr.instance.OnKey(code);
}
