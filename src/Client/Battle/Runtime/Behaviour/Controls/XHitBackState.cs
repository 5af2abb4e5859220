namespace Dravo.Client;

/// <summary>Pushed some rows along the field.</summary>
public sealed class XHitBackState(string name, BehaviorController ctrl) : XCompatibleState(name, ctrl)
{
    private float m_backOverTime;

    public override bool IsCanUseActivateSkill => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        Play("Idle");
        int rows = Ps.Distance;
        float time = Ps.KeepTime;
        m_backOverTime = 0;
        // Hit from the front (or by nobody one can see), a fighter goes backwards.
        bool isFromFront = Sender is not { } sender || Vector3.Dot(sender.Forward, sceneObject.Forward) < 0;
        Vector3? destination = isFromFront ? sceneObject.GetRearGridPosition(rows) : sceneObject.GetFrontGridPosition(rows);
        if (destination is not { } to) return;
        sceneObject.GetMoveController()!.MoveTo(to, time);
        m_backOverTime = GetTime() + time;
    }

    public override void OnSmartUpdate()
    {
        if (GetTime() > m_backOverTime) LeaveComposite();
    }
}
