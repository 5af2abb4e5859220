namespace Dravo.Client;

/// <summary>Darkens the field behind a fighter who casts a rage skill.</summary>
public sealed class ScreenEffectManager : XSmartBehaviour
{
    private const string Template = "DimmerPlane";
    private const string Shade = "DimmerShade";
    private const float SecondsIn = 0.15f;
    private const float SecondsOut = 0.3f;

    /// <summary>Rage skills often follow each other; between them it stays dark.</summary>
    private const float Hold = 0.35f;

    /// <summary>Of the way, between two pictures: more would flicker where few are drawn.</summary>
    private const float MostStep = 1 / 6f;

    private SceneObject? m_dimmerEffect;
    private SceneObject? m_shade;
    private float m_darkness;
    private float m_left;

    public static ScreenEffectManager instance { get; private set; } = null!;

    public override void OnStart()
    {
        m_dimmerEffect ??= GlobalManager.CreateFromTemplate(Object, Template);
        m_shade ??= GlobalManager.CreateFromTemplate(Object, Shade);
    }

    /// <summary>What is seen follows what holds: the light fades, and never jumps.</summary>
    public override void OnRenderFrameUpdate()
    {
        if (!m_shade.IsAlive()) return;
        float time = World.Current.Clock.UnscaledDeltaTime;
        bool isDark = m_dimmerEffect.IsAlive() && m_dimmerEffect.ActiveSelf;
        m_left = isDark ? Hold : m_left - time;
        // It stands before the camera from the next picture on.
        float step = m_shade.ActiveSelf ? MathF.Min(MostStep, time / (isDark ? SecondsIn : SecondsOut)) : 0;
        m_darkness = isDark ? MathF.Min(1, m_darkness + step) : m_left > 0 ? m_darkness : MathF.Max(0, m_darkness - step);
        m_shade.SetActive(isDark || m_darkness > 0);
        PlaneRenderer plane = m_shade.GetComponent<PlaneRenderer>()!;
        plane.SharedMaterial.SetFloat("_Fade", ShadeOf(m_darkness, 1 - plane.Colour.W));
    }

    /// <summary>Eyes see by how much the light changes of what there was: even steps would glare at the end of the night.</summary>
    /// <param name="darkest">What is left of the light behind the whole shade.</param>
    private static float ShadeOf(float way, float darkest) => (1 - MathF.Pow(darkest, way)) / (1 - darkest);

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
