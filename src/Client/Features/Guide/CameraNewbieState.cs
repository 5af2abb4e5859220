namespace Dravo.Client;

/// <summary>A fixed look at the city for somebody new. Clicks on its figures go to the game's state.</summary>
[CameraState("Newbie")]
public sealed class CameraNewbieState(string name, CameraController ctrl) : CameraState(name, ctrl)
{
    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_camTransform.SyncTransform(GlobalManager.FindObject("/zhucheng_logic/city_camera_newbie_pos"));
    }

    public override void OnClick()
    {
        if (GlobalManager.RaycastByScreenPos("XObject") is not { } hit) return;
        Log.Info("click name:" + hit.Name);
        GlobalManager.instance.currentState?.OnEvent(JsonTree.Create("event", "click", "hero", hit.Name));
    }
}
