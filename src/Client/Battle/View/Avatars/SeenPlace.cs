using Dravo.Engine.Figures;

namespace Dravo.Client;

/// <summary>
/// A fighter is drawn beside the place that he has for the rules: between two steps, off his neighbours, before whom he strikes. Effects, cameras and
/// bars, which are to be seen with him, ask here where that is, and know nothing of his body.
/// </summary>
public static class SeenPlace
{
    public static Vector3 Of(SceneObject fighter) => fighter.GetComponent<FighterBody>()?.Place ?? fighter.Position;

    /// <summary>From the place that he has for the rules to where he is seen when he strikes nobody.</summary>
    public static Vector3 Aside(SceneObject? fighter) => fighter.IsAlive() && fighter.GetComponent<FighterBody>() is { } body ? body.Room : Vector3.Zero;

    /// <summary>From the head that the rules know, which is the mount's of a rider, to the highest one that is drawn in this picture.</summary>
    public static Vector3 AsideOfHead(SceneObject? fighter) => fighter.IsAlive() && fighter.GetComponent<FighterBody>() is { } body ? body.HeadAside : Vector3.Zero;

    /// <summary>A point of a body moves with the body. Of a rider and his mount it is the rider's.</summary>
    public static Vector3 OfPoint(SceneObject point)
    {
        Model? body = point.GetComponentInParent<FighterBody>()?.Body ?? point.GetComponentInParent<Model>();
        if (body is not { Puppet.HasMoved: true } || !body.Shape.AttachPoints.ContainsKey(point.Name)) return point.Position;
        return Handedness.Flip(point.Name == AttachPoint.MainHand && body.Shape.Skeleton.Plan.IsFourLegged
            ? Vector3.Transform(Vector3.UnitZ * 0.3f, body.Puppet.BoneMatrices[(int)Bone.Jaw]) // an animal spits what it sends
            : body.Puppet.Find(point.Name).Translation);
    }
}
