namespace Dravo.Client;

/// <summary>Something dropped from above. What is seen of it is the projectile that falls; a replay has that in its own record.</summary>
[FxKind("fall")]
public sealed class FallFxEffect : FxEffect
{
    public override void Init(FxRecord ps)
    {
        base.Init(ps);
        if (!GlobalManager.instance.isPlayback) Flights.instance.Drop(ps);
        OnPlayOver();
    }
}
