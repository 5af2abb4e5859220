namespace Dravo.Engine.Figures;

/// <summary>
/// Lets capes and scarves hang down, trail behind a moving figure and swing after it has stopped,
/// so that no clip has to animate them.
/// </summary>
public sealed class ClothSway
{
    private const float Stiffness = 90;
    private const float Damping = 11;
    private const float LongestStep = 1 / 60f;
    private const float DragPerSpeed = 0.13f;

    private readonly Hinge[] _hinges =
    [
        new Hinge(Bone.Cape, 0.10f, 1.15f),
        new Hinge(Bone.CapeTip, -0.25f, 0.75f),
    ];

    private Vector3? _lastPlace;

    /// <summary>Pitch and roll of one piece of cloth, in radians.</summary>
    private sealed class Hinge(Bone bone, float least, float most)
    {
        public Bone Bone => bone;

        public float Least => least;

        public float Most => most;

        public Vector2 Angle { get; set; }

        public Vector2 Speed { get; set; }
    }

    /// <param name="figureToWorld">Where the figure stands, so that walking counts as wind.</param>
    public void Update(float seconds, Pose pose, Skeleton skeleton, ReadOnlySpan<Matrix4x4> bones, in Matrix4x4 figureToWorld)
    {
        if (seconds > 0)
        {
            Vector3 place = (bones[(int)Bone.Torso] * figureToWorld).Translation;
            Vector3 speed = (place - (_lastPlace ?? place)) / seconds;
            _lastPlace = place;
            Vector3 pull = -Vector3.UnitY - Vector3.Clamp(speed * DragPerSpeed, new Vector3(-1), new Vector3(1));
            foreach (Hinge hinge in _hinges)
            {
                Matrix4x4 parent = bones[(int)skeleton.ParentOf(hinge.Bone)] * figureToWorld;
                Swing(hinge, seconds, Target(hinge, pull, parent));
            }
        }
        foreach (Hinge hinge in _hinges)
        {
            pose.Turns[(int)hinge.Bone] = Quaternion.CreateFromYawPitchRoll(0, hinge.Angle.X, hinge.Angle.Y);
        }
    }

    private static Vector2 Target(Hinge hinge, Vector3 pull, Matrix4x4 parent)
    {
        if (!Matrix4x4.Invert(parent, out Matrix4x4 toParent))
        {
            return Vector2.Zero;
        }
        Vector3 hang = Vector3.Normalize(Vector3.TransformNormal(pull, toParent));
        float pitch = MathF.Atan2(-hang.Z, -hang.Y);
        float roll = MathF.Atan2(hang.X, MathF.Abs(hang.Y) + 0.3f);
        return new Vector2(Math.Clamp(pitch, hinge.Least, hinge.Most), Math.Clamp(roll, -0.4f, 0.4f));
    }

    private static void Swing(Hinge hinge, float seconds, Vector2 target)
    {
        // Small equal steps: a spring explodes when a slow machine makes a big one.
        int steps = Math.Max(1, (int)MathF.Ceiling(seconds / LongestStep));
        float step = seconds / steps;
        for (int i = 0; i < steps; i++)
        {
            hinge.Speed += ((target - hinge.Angle) * Stiffness - hinge.Speed * Damping) * step;
            hinge.Angle += hinge.Speed * step;
        }
        hinge.Angle = hinge.Angle with { X = Math.Clamp(hinge.Angle.X, hinge.Least, hinge.Most + 0.2f) };
    }
}
