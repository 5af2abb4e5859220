namespace Dravo.Client;

/// <summary>Lays the health bars of a crowd out together: of two in each other's way the one further back stands higher.</summary>
public sealed class BarRoom : Component
{
    /// <summary>From bar to bar, in pixels of the interface.</summary>
    private const float Width = 76, Height = 12;

    private const float Speed = 8;

    private static readonly Comparison<HudUIBehavior> s_lowestFirst = static (a, b) => a.Follow.Place.Y.CompareTo(b.Follow.Place.Y);

    private readonly List<HudUIBehavior> m_shown = [];

    public static BarRoom instance => GlobalManager.hudRoot.CheckAddComponent<BarRoom>();

    public void Enter(HudUIBehavior hud) => m_shown.Add(hud);

    public void Leave(HudUIBehavior hud) => m_shown.Remove(hud);

    protected override void OnLateFrame()
    {
        m_shown.Sort(s_lowestFirst);
        float share = Math.Min(1, World.Current.Clock.DeltaTime * Speed);
        for (int i = 0; i < m_shown.Count; i++)
        {
            UIFollowTarget bar = m_shown[i].Follow;
            bar.Wish = m_shown[i].IsBarShown ? RoomOver(i) : 0;
            bar.lift += (bar.Wish - bar.lift) * share;
        }
    }

    /// <summary>How far a bar has to go up to be free of all that stand lower.</summary>
    private float RoomOver(int index)
    {
        Vector3 place = m_shown[index].Follow.Place;
        float lift = 0;
        int pushes = 0;
        for (int i = 0; i < index && pushes <= index; i++)
        {
            UIFollowTarget other = m_shown[i].Follow;
            float above = place.Y + lift - other.Place.Y - other.Wish;
            if (!m_shown[i].IsBarShown || MathF.Abs(place.X - other.Place.X) >= Width || MathF.Abs(above) >= Height) continue;
            lift += Height - above;
            // Up there it may be in the way of one that it has passed. Nobody pushes twice, unless numbers are rounded.
            (i, pushes) = (-1, pushes + 1);
        }
        return lift;
    }
}
