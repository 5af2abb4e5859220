using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Client;

/// <summary>One floating text. The record keeps its template for life; its widget is lent by the pool.</summary>
public sealed class FlowObject(string template_name)
{
    /// <summary>The mark of a text that has no place yet.</summary>
    private static readonly Vector3 s_originalPos = new(-65535);

    /// <summary>In seconds: age at which a text counts as seen, and how fast one that is lifted gets there.</summary>
    private const float Unseen = 0.05f, Glide = 0.025f;

    /// <summary>A pooled label still has the colour of its last use.</summary>
    private static readonly Dictionary<string, SKColor> s_templateColours = [];

    private readonly List<Label> m_labels = [];
    private Label? m_label;

    /// <summary>How far it still is below the place to which newer texts have lifted it.</summary>
    private float m_lag;

    public string template_name { get; } = template_name;

    /// <summary>Game time at which the text begins to show.</summary>
    public double born_time { get; private set; }

    public SceneObject? flowUI { get; private set; }

    /// <summary>Where it would stay without its curves, in the HUD's space.</summary>
    public Vector3 startPos { get; set; }

    public bool IsPlaced => startPos != s_originalPos;

    /// <summary>How far newer texts have lifted it.</summary>
    public float Lifted { get; private set; }

    public float Height => m_label!.Height;

    public float Width => m_label!.Width;

    public void Take(SceneObject widget)
    {
        flowUI = widget;
        m_labels.AddRange(widget.GetComponentsInChildren<Label>(includeInactive: true));
        m_label = m_labels.Find(static l => l.Name == "val") ?? m_labels[0];
        s_templateColours.TryAdd(template_name, m_label.Colour);
    }

    public void Init(SceneObject parent, string text, string color, int font_size, float delay)
    {
        SceneObject shown = flowUI!;
        UIMgr.SetDepth(shown, UIMgr.GetMaxDepth(parent) + 1);
        UIMgr.AdjustDepthRecursive(shown, true, 0);
        shown.SetParent(GlobalManager.hudRoot);
        m_label!.Text = text;
        SetColor(color.Length == 0 ? s_templateColours[template_name] : Inks.Of(XColorTable.NameToColor(color)));
        foreach (Label label in m_labels) label.FontSize = font_size;
        startPos = s_originalPos;
        (Lifted, m_lag) = (0, 0);
        shown.SetScale(0.001f);
        born_time = World.Current.Clock.Time + delay;
    }

    /// <summary>It glides there, unless nobody has seen it yet.</summary>
    public void Lift(float by)
    {
        startPos += new Vector3(0, by, 0);
        Lifted += by;
        if (World.Current.Clock.Time > born_time + Unseen) m_lag += by;
    }

    /// <param name="offset">Of its curves, from where it would rest.</param>
    public void MoveTo(Vector3 offset, float seconds)
    {
        m_lag *= MathF.Exp(-seconds / Glide);
        flowUI!.LocalPosition = startPos + offset - new Vector3(0, m_lag, 0);
    }

    public void SetAlpha(float a)
    {
        foreach (Label label in m_labels) label.Alpha = a;
    }

    public void SetColor(SKColor clr)
    {
        foreach (Label label in m_labels) label.Colour = clr;
    }

    public void Clear()
    {
        m_label = null;
        m_labels.Clear();
        flowUI = null;
    }

    public void Reset() => born_time = 0;
}
