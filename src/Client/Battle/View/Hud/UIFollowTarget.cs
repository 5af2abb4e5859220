namespace Dravo.Client;

/// <summary>Keeps a widget over an object of the scene, after fighters and camera have moved.</summary>
public sealed class UIFollowTarget : Component
{
    public SceneObject? target;

    /// <summary>Whose head the target is; one sees him beside it.</summary>
    public SceneObject? fighter;

    /// <summary>How much higher than its place the widget stands, in pixels of the interface.</summary>
    public float lift;

    /// <summary>Over the target, in the space of the widget's parent.</summary>
    public Vector3 Place { get; private set; }

    /// <summary>The lift that it is on its way to.</summary>
    internal float Wish { get; set; }

    protected override void OnStarted()
    {
        if (target.IsAlive())
        {
            Follow();
            return;
        }
        Log.Error("UIFollowTarget needs a target");
        Enabled = false;
    }

    protected override void OnLateFrame() => Follow();

    private void Follow()
    {
        if (!target.IsAlive() || GlobalManager.mainCamera is not { } camera) return;
        HudMgr hud = HudMgr.instance;
        Vector3 v = camera.WorldToViewport(target.Position + SeenPlace.AsideOfHead(fighter));
        Vector3 mapped = new Vector3(v.X * hud.xVpPercent + hud.xVpOffset, v.Y * hud.yVpPercent + hud.yVpOffset, v.Z);
        Vector3 world = GlobalManager.uiCamera.ViewportToWorld(mapped);
        Place = Object.Parent?.InverseTransformPoint(world) ?? world;
        Object.LocalPosition = Place + new Vector3(0, lift, 0);
    }
}
