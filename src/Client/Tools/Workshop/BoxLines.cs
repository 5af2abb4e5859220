namespace Dravo.Client;

/// <summary>The edges of boxes in the world, told anew each frame. Its lines are used again.</summary>
internal sealed class BoxLines
{
    private const int Corners = 8;

    private readonly List<LineRenderer> m_lines = [];
    private int m_used;

    public void Begin() => m_used = 0;

    public void Add(Vector3 centre, Vector3 size, Vector4 colour)
    {
        for (int corner = 0; corner < Corners; corner++)
            for (int axis = 1; axis < Corners; axis <<= 1)
                if ((corner & axis) == 0) Draw(At(corner), At(corner | axis), colour);

        Vector3 At(int corner) => centre + size * new Vector3(corner & 1, corner >> 1 & 1, corner >> 2) - size / 2;
    }

    /// <summary>What was not told of this time is gone.</summary>
    public void End()
    {
        for (int i = m_used; i < m_lines.Count; i++)
            if (m_lines[i].IsAlive()) m_lines[i].Object.SetActive(false);
    }

    public void Clear()
    {
        Begin();
        End();
    }

    private void Draw(Vector3 from, Vector3 to, Vector4 colour)
    {
        if (m_used == m_lines.Count) m_lines.Add(Make());
        else if (!m_lines[m_used].IsAlive()) m_lines[m_used] = Make();
        LineRenderer line = m_lines[m_used++];
        (line.From, line.To, line.StartColour, line.EndColour) = (from, to, colour, colour);
        line.Object.SetActive(true);
    }

    /// <summary>Over everything else, as fighters would hide most of them.</summary>
    private static LineRenderer Make()
    {
        LineRenderer line = GlobalManager.CreateEmptyObject(GlobalManager.sceneRoot, "box_line").AddComponent<LineRenderer>();
        (line.Width, line.RenderQueue) = (0.15f, Material.Overlay);
        return line;
    }
}
