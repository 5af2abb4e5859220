namespace Dravo.Client;

/// <summary>
/// Keeps the texts of all fighters apart. They all drift alike, so those whose resting places are apart never meet.
/// </summary>
public sealed partial class HudMgr
{
    /// <summary>How far a new text steps aside, so that it stands beside a neighbour's and not below it.</summary>
    private const float MostAside = 44;

    /// <summary>Two numbers that touch would be read as one.</summary>
    private const float Space = 18;

    private const int Crowd = 5;

    /// <summary>The newest last.</summary>
    private readonly List<FlowObject> m_texts = [];

    public bool IsCrowded => m_texts.Count >= Crowd;

    /// <summary>A new text has the place that it wants; older ones in its way move up.</summary>
    public void MakeRoom(FlowObject text)
    {
        StepAside(text);
        KeepInPicture(text);
        m_texts.Add(text);
        for (int i = m_texts.Count - 2; i >= 0; i--) LiftOverNewer(i);
    }

    public void Forget(FlowObject text) => m_texts.Remove(text);

    /// <summary>How hard somebody is hit can also be read of those at the edge.</summary>
    private static void KeepInPicture(FlowObject text)
    {
        float most = MathF.Max(0, (UiRoot.Current!.Size.X - text.Width) / 2);
        text.startPos = text.startPos with { X = Math.Clamp(text.startPos.X, -most, most) };
    }

    private void StepAside(FlowObject text)
    {
        for (int i = m_texts.Count - 1; i >= 0; i--)
        {
            if (!IsOver(text, m_texts[i])) continue;
            float way = text.startPos.X - m_texts[i].startPos.X;
            float missing = (text.Width + m_texts[i].Width) / 2 + Space - MathF.Abs(way);
            if (missing <= MostAside) text.startPos += new Vector3(way < 0 ? -missing : missing, 0, 0);
            return;
        }
    }

    private void LiftOverNewer(int index)
    {
        FlowObject text = m_texts[index];
        for (int i = m_texts.Count - 1; i > index; i--)
        {
            if (!IsOver(text, m_texts[i])) continue;
            text.Lift(m_texts[i].startPos.Y + m_texts[i].Height - text.startPos.Y);
            // Up there it may be in the way of one that it has passed.
            i = m_texts.Count;
        }
    }

    private static bool IsOver(FlowObject a, FlowObject b)
    {
        Vector3 way = b.startPos - a.startPos;
        return MathF.Abs(way.X) < (a.Width + b.Width) / 2 + Space - 0.5f && way.Y < a.Height - 0.5f && -way.Y < b.Height - 0.5f;
    }
}
