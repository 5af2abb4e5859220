namespace Dravo.Engine.Scenes;

/// <summary>Lets a figure go round a closed way for ever, as fast as its feet carry it.</summary>
public sealed class Stroller : Component
{
    /// <summary>Share of the remaining turn that is made each second.</summary>
    private const float Nimbleness = 5;

    private int _next = 1;

    /// <summary>Points of the game's world.</summary>
    public IReadOnlyList<Vector3> Way { get; set; } = [];

    protected internal override void OnStarted() => Object.GetComponent<Animation>()?.Play("Walk");

    protected internal override void OnFrame()
    {
        if (Way.Count < 2 || Object.GetComponent<Model>() is not { } body) return;
        float seconds = World.Current.Clock.DeltaTime;
        Vector3 ahead = Way[_next] - Object.Position;
        float step = body.Shape.GroundSpeedOf("Walk") * Object.WorldScale.X * seconds;
        if (ahead.Length() <= step)
        {
            _next = (_next + 1) % Way.Count;
            return;
        }
        Object.Position += Vector3.Normalize(ahead) * step;
        Quaternion wanted = Rotations.Look(ahead with { Y = 0 }, Vector3.UnitY);
        Object.Rotation = Quaternion.Slerp(Object.Rotation, wanted, Math.Min(1, Nimbleness * seconds));
    }
}
