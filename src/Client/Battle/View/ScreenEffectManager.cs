namespace Dravo.Client;

/// <summary>Darkens the field behind a fighter who casts a rage skill.</summary>
public sealed class ScreenEffectManager : XSmartBehaviour
{
    private const string Template = "DimmerPlane";

    private SceneObject? m_dimmerEffect;

    public static ScreenEffectManager instance { get; private set; } = null!;

    public override void OnStart() => m_dimmerEffect ??= GlobalManager.CreateFromTemplate(Object, Template);

    /// <summary>Not counted: the first end brightens the field.</summary>
    public void ShowScreenDimmed(bool b)
    {
        if (m_dimmerEffect.IsAlive()) m_dimmerEffect.SetActive(b);
        PlaybackRecorder.instance.RecordDimm(b);
    }

    protected override void OnCreated() => instance = this;
}

/// <summary>Keeps the dark plane before the main camera.</summary>
public sealed class DimmerScreenEffect : Component
{
    /// <summary>What is drawn over the plane, and the plane itself.</summary>
    public const int OVERLAY_RENDER_ORDER = Engine.Material.Overlay;

    private const float Distance = 0.5f;

    private SceneObject? camera;

    protected override void OnEnabled() => camera = GlobalManager.mainCamera?.Object;

    protected override void OnLateFrame()
    {
        if (!camera.IsAlive()) return;
        (Object.Position, Object.Rotation) = (camera.Position + camera.Forward * Distance, camera.Rotation);
    }
}
