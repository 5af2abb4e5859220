namespace Dravo.Client;

/// <summary>Where a fighter stands at the end of a step, and which way it looks (in degrees).</summary>
public readonly record struct Footing(int Tick, Vector3 Position, float Heading)
{
    public static Footing Of(SceneObject fighter, int tick)
    {
        Vector3 ahead = fighter.Forward;
        return new Footing(tick, fighter.Position, MathF.Atan2(ahead.X, ahead.Z) * 180 / MathF.PI);
    }

    public void Put(SceneObject fighter)
    {
        fighter.Position = Position;
        (float sin, float cos) = MathF.SinCos(Heading * MathF.PI / 180);
        fighter.SetForward(new Vector3(sin, 0, cos));
    }

    public static Footing Between(Footing a, Footing b, int tick)
    {
        float share = b.Tick == a.Tick ? 1 : (float)(tick - a.Tick) / (b.Tick - a.Tick);
        return new Footing(tick, Vector3.Lerp(a.Position, b.Position, share), a.Heading + Turn(a.Heading, b.Heading) * share);
    }

    /// <summary>The shorter way round.</summary>
    public static float Turn(float from, float to) => MathF.IEEERemainder(to - from, 360);
}

/// <summary>
/// A fighter's way through a battle. Only the corners are kept: between two of them it moved evenly. So a replay shows everybody
/// exactly where he was, whoever pushed, threw or called him there.
/// </summary>
public sealed class FootTrack
{
    private const int Numbers = 5;
    private const float Unit = 0.001f;
    private const float MostAside = 0.008f;
    private const float MostTurn = 4;

    /// <summary>Bounds the work of a step; nobody walks straight on for longer.</summary>
    private const int LongestEdge = 90;

    private readonly List<Footing> m_corners = [];
    private readonly List<Footing> m_open = [];
    private int m_at;

    public int LastTick => m_open.Count > 0 ? m_open[^1].Tick : m_corners.Count > 0 ? m_corners[^1].Tick : -1;

    public void Add(Footing now)
    {
        if (m_corners.Count == 0)
        {
            m_corners.Add(now);
            return;
        }
        if (m_open.Count >= LongestEdge || !Fits(m_corners[^1], now)) CloseEdge();
        m_open.Add(now);
    }

    /// <summary>Each corner as its difference to the one before, in whole numbers, since small ones pack well.</summary>
    public List<int> Write()
    {
        CloseEdge();
        List<int> written = new List<int>(m_corners.Count * Numbers);
        Span<int> last = stackalloc int[Numbers], now = stackalloc int[Numbers];
        last.Clear();
        foreach (Footing corner in m_corners)
        {
            now[0] = corner.Tick;
            for (int axis = 0; axis < 3; axis++) now[1 + axis] = (int)MathF.Round(corner.Position[axis] / Unit);
            now[4] = (int)MathF.Round(corner.Heading);
            for (int i = 0; i < Numbers; i++) written.Add(now[i] - last[i]);
            now.CopyTo(last);
        }
        return written;
    }

    public static FootTrack Read(List<int> written)
    {
        FootTrack track = new FootTrack();
        Span<int> now = stackalloc int[Numbers];
        now.Clear();
        for (int at = 0; at + Numbers <= written.Count; at += Numbers)
        {
            for (int i = 0; i < Numbers; i++) now[i] += written[at + i];
            track.m_corners.Add(new Footing(now[0], new Vector3(now[1], now[2], now[3]) * Unit, now[4]));
        }
        return track;
    }

    public void Rewind() => m_at = 0;

    /// <summary>None before the fighter came and after it went. Ask for later and later steps.</summary>
    public Footing? At(int tick)
    {
        if (m_corners.Count == 0 || tick < m_corners[0].Tick || tick > LastTick) return null;
        while (m_at + 1 < m_corners.Count && m_corners[m_at + 1].Tick <= tick) m_at++;
        return m_at + 1 < m_corners.Count ? Footing.Between(m_corners[m_at], m_corners[m_at + 1], tick) : m_corners[m_at];
    }

    private void CloseEdge()
    {
        if (m_open.Count == 0) return;
        m_corners.Add(m_open[^1]);
        m_open.Clear();
    }

    private bool Fits(Footing from, Footing to)
    {
        foreach (Footing seen in m_open)
        {
            Footing drawn = Footing.Between(from, to, seen.Tick);
            if (Vector3.DistanceSquared(drawn.Position, seen.Position) > MostAside * MostAside || MathF.Abs(Footing.Turn(drawn.Heading, seen.Heading)) > MostTurn)
                return false;
        }
        return true;
    }
}
