namespace Dravo.Client;

/// <summary>The picture of a projectile that goes through whom it meets.</summary>
[FxKind("fly_collider")]
public sealed class FlyColliderFxEffect : FlightFxEffect;
