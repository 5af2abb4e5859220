namespace Dravo.Client;

/// <summary>A fighter's behaviour.</summary>
public sealed class BehaviorController : XBattleSmartBehaviour
{
    public string currentStateName => "empty";

    public bool IsTrackable() => false;
}
