namespace Dravo.Client;

/// <summary>Names a camera state. The class has a constructor of (name, controller).</summary>
public sealed class CameraStateAttribute(string name) : NameMarkAttribute(name);

/// <summary>
/// One way of moving the main camera. Move it in <see cref="IState.OnLateRenderFrameUpdate"/>: fighters and effects have
/// moved by then.
/// </summary>
public abstract class CameraState : IState
{
    protected readonly CameraController m_camCtrl;

    /// <summary>The camera's place and turn.</summary>
    protected readonly SceneObject m_camTransform;

    protected CameraState(string name, CameraController ctrl)
    {
        m_name = name;
        m_camCtrl = ctrl;
        m_camTransform = ctrl.Object;
    }

    public SceneObject sceneObject => m_camTransform;

    /// <summary>How far the picture is moved down, so that cards at its lower edge cover nobody; none leaves it as it is.</summary>
    protected virtual float? LensShift => 0;

    /// <summary>A narrower window shows as much from left to right as one of this shape.</summary>
    protected virtual float LeastAspect => 0;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        SetLens();
    }

    public override void Resume()
    {
        base.Resume();
        SetLens();
    }

    /// <summary>In pixels of the screen.</summary>
    public virtual void OnDrag(Vector2 delta) { }

    public virtual void OnScroll(float delta) { }
    public virtual void OnPress(bool pressed) { }
    public virtual void OnClick() { }

    private void SetLens()
    {
        if (LensShift is { } shift && m_camTransform.GetComponent<Camera>() is { } camera) (camera.LensShift, camera.LeastAspect) = (shift, LeastAspect);
    }

    protected void LookAt(Vector3 point) => m_camTransform.SetForward(point - m_camTransform.Position);
}
