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

    /// <summary>Whoever looks so straight at somebody means him; from so near one can't tell where he is.</summary>
    private const float Aimed = 0.95f, Near = 0.2f;

    private const float Speed = 14;

    private float? m_heading;

    /// <summary>From the fighter's own look to the one that is drawn, in radians.</summary>
    public float Turn(FighterBody fighter, float seconds)
    {
        // Whoever stands for a picture looks out of it, and no longer at his last enemy.
        float own = Heading(fighter.Object.Forward), wanted = fighter.IsPosing ? own : Heading(Shown(fighter));
        float heading = m_heading ?? wanted;
        heading += MathF.IEEERemainder(wanted - heading, MathF.Tau) * Math.Min(1, seconds * Speed);
        m_heading = heading;
        return heading - own;
    }

    /// <summary>Somebody appears elsewhere, and nobody sees him turn there.</summary>
    public void Forget() => m_heading = null;

    private static Vector3 Shown(FighterBody fighter)
    {
        Vector3 along = GridManager.instance.GetForwardDirection(), across = GridManager.instance.GetRightDirection();
        Vector3 look = Look(fighter, out Vector3 toEnemy);
        float sideways = Vector3.Dot(look, across), onwards = Vector3.Dot(look, along);
        if (MathF.Abs(sideways) <= MostAcross) return look;
        if (MathF.Abs(onwards) < Undecided) onwards = Vector3.Dot(toEnemy, along);
        return along * (onwards < 0 ? -LeastAlong : LeastAlong) + across * (sideways < 0 ? -MostAcross : MostAcross);
    }

    /// <summary>
    /// Neighbours who are drawn apart may change places: whoever looks at his enemy looks where one sees him. Who has no enemy
    /// looks to the other side of the field.
    /// </summary>
    private static Vector3 Look(FighterBody fighter, out Vector3 toEnemy)
    {
        Vector3 own = fighter.Object.Forward;
        // In a replay nobody chooses an enemy; there it is whom he struck last.
        SceneObject? enemy = fighter.Leap.IsOnItsWay ? null : fighter.Object.GetBehaviorController()?.m_refTarget;
        if (enemy is not { IsDestroyed: false }) enemy = fighter.Leap.Victim?.Object;
        if (enemy is not { IsDestroyed: false })
        {
            toEnemy = GlobalManager.GetCampAttackDirection(fighter.Object);
            return own;
        }
        toEnemy = SeenPlace.Of(enemy) - fighter.Place;
        Vector3 seen = toEnemy with { Y = 0 }, way = (enemy.Position - fighter.Object.Position) with { Y = 0 };
        bool looksAtHim = fighter.Leap.IsOnItsWay || Vector3.Dot(own, way) >= way.Length() * Aimed;
        return looksAtHim && seen.LengthSquared() > Near * Near ? Vector3.Normalize(seen) : own;
    }

    private static float Heading(Vector3 look) => MathF.Atan2(look.X, look.Z);
}
