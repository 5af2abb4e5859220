namespace Dravo.Engine.Figures;

/// <summary>The clips every figure can play.</summary>
public static class ClipNames
{
    public static IReadOnlyList<string> Standing { get; } =
    [
        "Idle", "Run", "Attack1", "Attack2", "Attack3", "Attack4", "Hit", "Dizzy", "HitFly",
        "LeanBack", "Death", "Reborn", "Win",
    ];

    /// <summary>Taken instead of "Idle" and "Run" by figures that can ride, while they do.</summary>
    public static IReadOnlyList<string> Riding { get; } = ["Ride_Idle", "Ride_Run"];
}
