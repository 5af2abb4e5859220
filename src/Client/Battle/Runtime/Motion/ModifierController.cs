namespace Dravo.Client;

/// <summary>One wish to change an object over time.</summary>
public abstract class XModifier(ModifierController ctrl, string type)
{
    public enum STATE { WORKING = 0, DONE = 1, IDLE = 2 }

    public string type { get; } = type;

    public SceneObject targetObject { get; } = ctrl.Object;

    public STATE state { get; protected set; } = STATE.WORKING;

    public virtual void Update() { }

    public virtual void ScheduleToIdle() => state = STATE.IDLE;

    public virtual void ScheduleToWork() => state = STATE.WORKING;

    /// <summary>Takes another one in instead of giving way to it.</summary>
    public virtual bool Merge(XModifier mod) => false;
}

/// <summary>Brings an object smoothly to a size.</summary>
public sealed class XModifierScale(ModifierController ctrl, float target, float speed, string uid) : XModifier(ctrl, "scale")
{
    private const float Near = 0.001f;

    public string uid { get; } = uid.Length > 0 ? uid : LocalUIDGenerator.NextUID();

    public override void Update()
    {
        float now = targetObject.LocalScale.X;
        now += (target - now) * Math.Clamp(BattleTime.deltaTime * speed, 0, 1);
        targetObject.SetScale(now);
        if (MathF.Abs(now - target) < Near) state = STATE.DONE;
    }
}

/// <summary>The stack of an object's size changes: the newest works until it is done, then the one below goes on.</summary>
public sealed class ModifierController : XBattleSmartBehaviour
{
    private readonly List<XModifierScale> m_modList = [];

    public XModifierScale? current => m_modList.Count > 0 ? m_modList[^1] : null;

    public string AddScaleModifier(float value, float speed, string uid)
    {
        var added = new XModifierScale(this, value, speed, uid);
        if (current is { } below)
        {
            if (below.Merge(added)) return added.uid;
            below.ScheduleToIdle();
        }
        m_modList.Add(added);
        added.ScheduleToWork();
        return added.uid;
    }

    public void CancelScaleModifier(string uid) => m_modList.RemoveAll(m => m.uid == uid);

    public override void OnRenderFrameUpdate()
    {
        if (current is not { } now) return;
        if (now.state == XModifier.STATE.DONE)
        {
            m_modList.RemoveAt(m_modList.Count - 1);
            now = current;
            now?.ScheduleToWork();
        }
        if (now is { state: XModifier.STATE.WORKING }) now.Update();
    }
}
