namespace Dravo.Client;

/// <summary>Loads levels.</summary>
public sealed class LoadingMgr : XSmartBehaviour
{
    public static LoadingMgr instance { get; private set; } = null!;

    protected override void OnCreated() => instance = this;

    public float GetLoadProgress() => 1;
}
