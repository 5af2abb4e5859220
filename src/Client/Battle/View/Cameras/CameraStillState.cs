namespace Dravo.Client;

/// <summary>A fixed view: from the object "from" to the object "to", by their paths.</summary>
[CameraState("Still")]
public sealed class CameraStillState(string name, CameraController ctrl) : CameraState(name, ctrl)
{
    public static void Show(string from, string to) =>
        GlobalManager.mainCamera?.Object.GetComponent<CameraController>()?.GotoState("Still", true, false, JsonTree.Create("from", from, "to", to));

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        if (GlobalManager.FindObject(cfg?.GetString("from") ?? "") is not { } eye || GlobalManager.FindObject(cfg!.GetString("to")) is not { } seen) return;
        m_camTransform.Position = eye.Position;
        LookAt(seen.Position);
    }
}
