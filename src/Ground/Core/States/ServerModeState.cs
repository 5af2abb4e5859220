namespace Dravo.Client;

/// <summary>For a server that fights battles by itself; no client enters it.</summary>
public sealed class ServerModeState(string name, XSmartBehaviour owner) : GameState(name, owner)
{
    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        Log.Info("Battle Server Mode Start ok");
    }
}
