namespace Dravo.Client;

/// <summary>Destroys its object after some game time, and may let go of the parent before. Templates set it.</summary>
public sealed class Delete : Component
{
    [Layout] public float totaltime = 6;
    [Layout] public float detachTime;
    [Layout] public bool detach;

    protected override void OnFrame()
    {
        float step = World.Current.Clock.DeltaTime;
        totaltime -= step;
        if (totaltime < 0) Object.Destroy();
        if (!detach) return;
        detachTime -= step;
        if (detachTime < 0) Object.Reparent(null);
    }
}

/// <summary>The allowed range of a field, for editors.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class MinMaxRangeAttribute(float minLimit, float maxLimit) : Attribute
{
    public float minLimit { get; } = minLimit;
    public float maxLimit { get; } = maxLimit;
}
