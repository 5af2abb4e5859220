namespace Dravo.Client;

/// <summary>The picture of a projectile. It may stay for a moment where it has hit.</summary>
[FxKind("fly")]
[FxKind("fly_sin")]
[FxKind("spline_fly")]
public class FlyFxEffect : FlightFxEffect
{
    protected override void OnArrived(Flight flight)
    {
        if (m_prop.IsAttachAfterHit && flight is Projectile { TargetBone: { IsDestroyed: false } bone }) Object.SetParent(bone);
        float delay = m_prop.HitDelayHiddenTime;
        if (delay > 0) DelayCall(delay, _ => OnPlayOver());
        else OnPlayOver();
    }
}
