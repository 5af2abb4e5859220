namespace Dravo.Client;

/// <summary>
/// One watches a fight from the side: whoever looks at somebody in the next lane would show nothing but his face or his
/// back. He is drawn half turned to his enemy's side of the field, and turns instead of jumping round. Where he looks for
/// the rules does not change.
/// </summary>
internal sealed class SideView
{
    /// <summary>Sine and cosine of the most by which somebody is seen to look across the field.</summary>
    private const float MostAcross = 0.7f, LeastAlong = 0.714f;

    /// <summary>Below this share one can't tell from the look itself which way along the field is meant.</summary>
    private const float Undecided = 0.3f;

    private const float Speed = 14;

    private float? m_heading;

    /// <summary>From the fighter's own look to the one that is drawn, in radians.</summary>
    public float Turn(SceneObject fighter, float seconds)
    {
        float own = Heading(fighter.Forward), wanted = Heading(Shown(fighter));
        float heading = m_heading ?? wanted;
        heading += MathF.IEEERemainder(wanted - heading, MathF.Tau) * Math.Min(1, seconds * Speed);
        m_heading = heading;
        return heading - own;
    }

    private static Vector3 Shown(SceneObject fighter)
    {
        Vector3 along = GridManager.instance.GetForwardDirection(), across = GridManager.instance.GetRightDirection();
        float sideways = Vector3.Dot(fighter.Forward, across), onwards = Vector3.Dot(fighter.Forward, along);
        if (fighter.GetBehaviorController()?.m_refTarget is { IsDestroyed: false } enemy)
        {
            Vector3 way = enemy.Position - fighter.Position, seen = StepGlide.PlaceOf(enemy) - StepGlide.PlaceOf(fighter);
            sideways = AsSeen(sideways, Vector3.Dot(way, across), Vector3.Dot(seen, across));
            onwards = AsSeen(onwards, Vector3.Dot(way, along), Vector3.Dot(seen, along));
        }
        if (MathF.Abs(sideways) <= MostAcross) return along * onwards + across * sideways;
        if (MathF.Abs(onwards) < Undecided) onwards = Vector3.Dot(TowardsEnemy(fighter), along);
        return along * (onwards < 0 ? -LeastAlong : LeastAlong) + across * (sideways < 0 ? -MostAcross : MostAcross);
    }

    /// <summary>Neighbours who are drawn apart may change places; whoever looks at the other still does.</summary>
    private static float AsSeen(float look, float way, float seen) => way * seen < 0 && look * way > 0 ? -look : look;

    /// <summary>As both are drawn; who has no enemy looks to the other side of the field.</summary>
    private static Vector3 TowardsEnemy(SceneObject fighter) =>
        fighter.GetBehaviorController()?.m_refTarget is { IsDestroyed: false } enemy
            ? StepGlide.PlaceOf(enemy) - StepGlide.PlaceOf(fighter)
            : GlobalManager.GetCampAttackDirection(fighter);

    private static float Heading(Vector3 look) => MathF.Atan2(look.X, look.Z);
}
