namespace Dravo.Client;

/// <summary>Keeps the texts of fighters who stand side by side apart.</summary>
public sealed partial class HudMgr
{
    private const int MostSteps = 3;

    /// <summary>Share of their sizes by which two texts may overlap and still be read.</summary>
    private const float Closeness = 0.8f;

    private readonly List<FlowObject> m_texts = [];

    /// <summary>Moves a new text beside one of another fighter, or above it. Texts drift alike, so they stay apart.</summary>
    public void AvoidTexts(FlowObject text, List<FlowObject> ownPile)
    {
        for (int step = 0; step < MostSteps && FindOver(text, ownPile) is { } other; step++)
        {
            float side = other.startPos.X > text.startPos.X ? -1 : 1;
            text.startPos = step == 0
                ? text.startPos with { X = other.startPos.X + side * (text.Width + other.Width) / 2 }
                : text.startPos with { Y = other.startPos.Y + other.Height * Closeness };
        }
        m_texts.Add(text);
    }

    public void Forget(FlowObject text) => m_texts.Remove(text);

    private FlowObject? FindOver(FlowObject text, List<FlowObject> ownPile)
    {
        foreach (FlowObject other in m_texts)
        {
            Vector3 way = other.startPos - text.startPos;
            if (MathF.Abs(way.X) < (text.Width + other.Width) / 2 * Closeness
                && way.Y < text.Height * Closeness && -way.Y < other.Height * Closeness && !ownPile.Contains(other)) return other;
        }
        return null;
    }
}
