namespace Dravo.Client;

/// <summary>
/// The rules let hands reach into the next lane. One sees whoever strikes leap to his victim and back; where he stands for
/// the rules does not change.
/// </summary>
internal sealed class Leap
{
    /// <summary>From breast to breast there is more than both are long: an arm and a weapon.</summary>
    private const float Arm = 0.7f;

    /// <summary>He strikes from the side, and not from behind or before his victim: there one would cover the other.</summary>
    private const float MostAcross = 0.9f, Before = 1.2f;

    /// <summary>A giant hardly leaves the edge of the road, or he would hide everybody: his arms are as long as this share of his breadth.</summary>
    private const float LongArm = 0.75f;

    /// <summary>He sets out at this share of the time to the blow, is there at the next, and goes when this share of the rest has passed.</summary>
    private const float SetsOut = 0.1f, Arrives = 0.85f, Leaves = 0.35f;

    /// <summary>A giant hides others for as long as he is there: he goes as soon as one has seen his blow.</summary>
    private const float GiantLeaves = 0.05f;

    /// <summary>Whoever still stands at his last victim sets out so late: one sees the first blow land.</summary>
    private const float SetsOutLate = 0.5f;

    /// <summary>For less nobody looks for another place.</summary>
    private const float Step = 0.3f;

    /// <summary>The height of a leap against its length.</summary>
    private const float Arc = 0.14f, Highest = 0.7f;

    /// <summary>Whoever is stopped on the way is back so fast.</summary>
    private const float Return = 12;

    /// <summary>Whoever the rules take away from his victim stays until his blow has been seen, and then leaps back.</summary>
    private const float Stay = 0.4f, WayBack = 0.35f;

    /// <summary>No blow lands later than this after it began, not even at the end of a charge.</summary>
    private const float LongestBlow = 1.8f;

    /// <summary>Longer rows, in which each strikes the next, end somewhere.</summary>
    private const int MostInRow = 8;

    private static int s_begun;

    private ClipState? m_clip;
    private int m_begun;
    private float m_time;
    private float m_sinceBegun;
    private float m_setsOut = SetsOut;
    private bool m_isGiant;

    /// <summary>How long he is still seen beside his place, and where.</summary>
    private float m_stay;
    private Vector3 m_stand;

    /// <summary>Where he lands, seen from his victim, the whole way there, and where he was seen when the blow began.</summary>
    private Vector3 m_landing, m_way, m_from;

    /// <summary>Whom he strikes, or has struck last.</summary>
    public FighterBody? Victim { get; private set; }

    public bool IsOnItsWay => m_clip is not null || m_stay > 0;

    /// <summary>From his place to where he is seen.</summary>
    public Vector3 Aside { get; private set; }

    /// <summary>The clip that has just begun strikes somebody. Of several he goes to the one beside whom he has the others before him.</summary>
    public void Begin(FighterBody striker, FighterBody[] victims, ClipState? clip)
    {
        (m_clip, m_time, m_begun, m_from) = (clip, 0, ++s_begun, Aside);
        (m_sinceBegun, m_stay, m_setsOut) = (0, 0, m_stay > WayBack ? SetsOutLate : SetsOut);
        m_isGiant = Lane(striker) > Before;
        float reach = clip?.Reach ?? 0;
        (Victim, m_landing) = victims.Select(victim => (victim, Landing(striker, victim, reach))).MinBy(Behind);

        float Behind((FighterBody Victim, Vector3 Landing) way) =>
            victims.Max(other => Vector3.Dot(other.Place - way.Victim.Place - way.Landing, Vector3.Normalize(way.Landing)));
    }

    /// <summary>How far across the field from his victim he may land.</summary>
    private static float Lane(FighterBody striker) => MathF.Max(MostAcross, striker.Bulk * LongArm);

    private static Vector3 Landing(FighterBody striker, FighterBody victim, float reach)
    {
        Vector3 along = GridManager.instance.GetForwardDirection(), across = GridManager.instance.GetRightDirection();
        // Who leaps at him in turn will be back from wherever he is.
        Vector3 way = striker.Home - (victim.Leap.Follows(striker) ? victim.Home : victim.Place);
        float onwards = Vector3.Dot(way, along), sideways = Vector3.Dot(way, across), lane = Lane(striker);
        float touch = striker.HalfLength + victim.HalfLength + reach, side = onwards > 0 || (onwards == 0 && !striker.IsFriend) ? 1 : -1;
        Vector3 landing = across * Math.Clamp(sideways, -lane, lane) + along * (side * Math.Clamp(MathF.Abs(onwards), touch, touch + Arm));
        if (Vector3.Distance(landing, way) < Step || lane > Before) return landing;
        // Where somebody else strikes already, the next one comes from the viewer's side.
        Vector3 before = across * Before + along * (side * touch);
        return ElbowRoom.instance.Crowd(striker, victim, before) < ElbowRoom.instance.Crowd(striker, victim, landing) ? before : landing;
    }

    /// <summary>The rules have put him elsewhere at once.</summary>
    /// <param name="place">Where he was seen until now.</param>
    /// <returns>Whether he stays there for a while, because he has just struck somebody.</returns>
    public bool StayAt(Vector3 place, FighterBody striker)
    {
        if (!Victim.IsAlive() || m_sinceBegun > LongestBlow) return false;
        if (Vector3.Distance(place, Victim.Place) >= Vector3.Distance(striker.Home, Victim.Place)) return false;
        // Who is already about his next blow sets out for it from there.
        if (m_clip is { Strike: { } strike } && m_time < strike) (m_from, m_setsOut) = ((place - striker.Home) with { Y = 0 }, SetsOutLate);
        else (m_clip, m_stay, m_stand) = (null, Stay + WayBack, place);
        return true;
    }

    public void Update(FighterBody striker, ClipState? now, float seconds)
    {
        m_sinceBegun += seconds;
        if (m_stay > 0)
        {
            if (!striker.IsHeld) m_stay = MathF.Max(0, m_stay - seconds);
            m_way = (m_stand - striker.Home) with { Y = 0 };
            Aside = OnWay(Vector3.Zero, Smooth(m_stay / WayBack));
            return;
        }
        if (m_clip is null && Aside == Vector3.Zero) return;
        // The clip itself tells how far the blow is, also where it is held.
        if (m_clip is { Strike: { } strike } clip && now == clip && clip.Time >= m_time)
        {
            m_time = clip.Time;
            if (Victim.IsAlive()) m_way = (Seen(Victim, striker) + m_landing - striker.Home) with { Y = 0 };
            float leaves = strike + (clip.Length - strike) * (m_isGiant ? GiantLeaves : Leaves);
            bool goesBack = m_time > leaves;
            float share = Smooth(goesBack ? (clip.Length - m_time) / (clip.Length - leaves) : (m_time / strike - m_setsOut) / (Arrives - m_setsOut));
            Aside = OnWay(goesBack ? Vector3.Zero : m_from, share);
            return;
        }
        m_clip = null;
        Aside = Steering.Towards(Aside, Vector3.Zero, seconds * Return);
    }

    private Vector3 OnWay(Vector3 from, float share) =>
        Vector3.Lerp(from, m_way, share) + Vector3.UnitY * MathF.Min(Highest, m_way.Length() * Arc) * 4 * share * (1 - share);

    /// <summary>Of two who leap at each other the second waits for the first, or they would follow each other out of the field.</summary>
    private Vector3 Seen(FighterBody victim, FighterBody striker) => victim.Leap.m_begun > m_begun && victim.Leap.Follows(striker) ? victim.Home : victim.Place;

    private bool Follows(FighterBody body)
    {
        Leap at = this;
        for (int i = 0; i < MostInRow && at is { m_clip: not null, Victim: { } next }; i++, at = next.Leap)
            if (next == body) return true;
        return false;
    }

    private static float Smooth(float share)
    {
        share = Math.Clamp(share, 0, 1);
        return share * share * (3 - 2 * share);
    }
}
