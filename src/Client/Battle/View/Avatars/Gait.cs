using Dravo.Engine.Figures;

namespace Dravo.Client;

/// <summary>What bodies do that their clips alone don't tell: the rules move fighters faster than legs go, and throw them up as they stand.</summary>
internal static class Gait
{
    /// <summary>Quicker legs would be a blur.</summary>
    private const float MostHaste = 1.7f;

    /// <summary>The second of "HitFly" in which a body hangs in the air, until it comes down.</summary>
    private const float Hanging = 0.34f;

    /// <summary>Whoever has been thrown is soon on his legs again.</summary>
    private const float Rises = 1.4f;

    /// <param name="pace">In units a second.</param>
    public static void Run(Model[] bodies, float pace)
    {
        if (bodies is not [{ Animation.Current.Name: "Run" } legs, ..]) return;
        float steps = legs.Shape.GroundSpeedOf("Run") * legs.Object.WorldScale.X * legs.DrawnSize;
        foreach (Model body in bodies)
            if (body.Animation?.Current is { } clip) clip.Speed = Math.Clamp(pace / steps, 1, MostHaste);
    }

    /// <summary>Whoever stands in the air tumbles there, and gets up afterwards unless the rules have other plans with him.</summary>
    public static void Tumble(Model body, bool isInAir)
    {
        if (body.Animation is not { Current: { } clip } clips) return;
        if (isInAir && clip.Name is "Idle") clips.Play("HitFly");
        else if (clip.Name is not "HitFly") return;
        else if (isInAir) clip.Time = MathF.Min(clip.Time, Hanging);
        else if (clip.IsOver) clips.CrossFade("Idle");
        else clip.Speed = Rises;
    }
}
