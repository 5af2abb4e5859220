/*
 * Opens the story screen when the state starts; going back leads to role creation, just as that
 * screen's Next button does.
 */
namespace Dravo.Client;

/// <summary>The story before a new player's first day.</summary>
[GameState(GlobalManager.SN_APP_BACKGROUND)]
public sealed class HistoricalBackgroundState(string name, XSmartBehaviour owner) : GameState(name, owner)
{
    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        UIMgr.instance.ShowUI("HistoricalBackgroundUI");
    }

    public override void ReturnToLastUI() => GlobalManager.instance.GotoState(GlobalManager.SN_ROLE_CREATE, new JsonTree());
}
