namespace Dravo.Client;

/// <summary>Makes any element of a template lead somewhere: class="XRoad" road="FriendMainUI". Its child "lock" shows while the road is closed.</summary>
public sealed class XRoad : XUIBehaviour
{
    [Layout] public string road = "";

    public override void OnStart() => Object.SetListener(() => Roads.Open(road));

    public void ShowLock() => Object.FindSubObjectRecursive("lock")?.SetActive(Roads.IsClosed(road));
}
