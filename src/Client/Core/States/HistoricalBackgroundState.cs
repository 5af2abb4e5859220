namespace Dravo.Client;

/// <summary>The story before a new player's first day.</summary>
public class HistoricalBackgroundState(string name, XSmartBehaviour owner) : GameState(name, owner)
{
    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_owner.NextFrame(static _ => GlobalManager.instance.GotoState(GlobalManager.SN_ROLE_CREATE, false, null));
    }
}
