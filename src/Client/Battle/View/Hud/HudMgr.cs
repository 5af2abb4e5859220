namespace Dravo.Client;

/// <summary>The battle's layer of widgets over fighters, and the part of the screen that it covers.</summary>
public sealed partial class HudMgr : XSmartBehaviour
{
    private static HudMgr? s_instance;

    /// <summary>How a point of the main camera's view becomes one of the interface: share and offset on each axis.</summary>
    public float xVpPercent = 1;
    public float yVpPercent = 1;
    public float xVpOffset;
    public float yVpOffset;

    public static HudMgr instance => s_instance.IsAlive() ? s_instance : s_instance = GlobalManager.hudRoot.CheckAddComponent<HudMgr>();

    public void CoverWholeScreen() => (xVpPercent, yVpPercent, xVpOffset, yVpOffset) = (1, 1, 0, 0);

    public void SetDepth(int depth) => Object.GetComponent<Panel>()!.Depth = depth;
}
