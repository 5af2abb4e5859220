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
