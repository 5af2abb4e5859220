namespace Dravo.Engine.Figures;

/// <summary>Everything a part needs while it is built: the tool, the measures of the body and what it wears.</summary>
public sealed class Workbench(Sculptor pen, Skeleton skeleton, FigureDescription description)
{
    /// <summary>Hair, hats and faces are written for a head of this radius and then scaled to the real one.</summary>
    public const float DesignHeadRadius = 0.325f;

    public Sculptor Pen => pen;

    public Skeleton Skeleton => skeleton;

    public BodyPlan Plan => skeleton.Plan;

    public Outfit Outfit { get; } = Outfit.Find(description.Outfit);

    /// <summary>Human skin is lit softly like a face; the hide of monsters takes full light and shade.</summary>
    public string BareSkin => Plan.Name == "human" ? "skin" : "hide";

    /// <summary>Starts a part of the head. Its origin is the centre of the skull, +z is the face.</summary>
    public void OnHead(Action sculpt) => OnHead(Bone.Head, sculpt);

    /// <summary>The same place, but on a bone that moves on its own, like <see cref="Bone.Jaw"/>.</summary>
    public void OnHead(Bone bone, Action sculpt)
    {
        pen.On(bone);
        Vector3 origin = bone == Bone.Crown ? -skeleton.OffsetOf(Bone.Crown) : Vector3.Zero;
        Matrix4x4 frame = Matrix4x4.CreateScale(Plan.HeadRadius / DesignHeadRadius)
            * Matrix4x4.CreateTranslation(origin + new Vector3(0, Plan.HeadRadius * 0.95f, 0));
        pen.Within(frame, sculpt);
    }

    /// <summary>Starts something held: y runs along the weapon, -x is the cutting edge, the grip is the origin.</summary>
    public void InHand(Side side, Action sculpt)
    {
        Matrix4x4 axes = new Matrix4x4(
            0, 1, 0, 0,
            0, 0, 1, 0,
            1, 0, 0, 0,
            0, 0, 0, 1);
        InHand(side, axes, sculpt);
    }

    /// <summary>Starts something that points where the forearm points: z is forward, y is up.</summary>
    public void AlongForearm(Side side, Action sculpt)
    {
        InHand(side, Matrix4x4.CreateRotationX(90 * Angles.ToRadians), sculpt);
    }

    /// <summary>Runs the same lines for the left (+1) and the right (-1) side.</summary>
    public static void OnBothSides(Action<int> sculpt)
    {
        sculpt(1);
        sculpt(-1);
    }

    private void InHand(Side side, Matrix4x4 axes, Action sculpt)
    {
        pen.On(side == Side.Left ? Bone.HandL : Bone.HandR);
        pen.Within(Matrix4x4.CreateScale(Plan.GearScale) * axes, sculpt);
    }
}
