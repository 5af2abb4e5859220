/*
 * Fills an XList with m_maxStarCount copies of m_starTemplate and lights the first m_curStarLevel
 * of them. Changes of level, maximum or slots set m_changed, and the next OnRenderFrameUpdate
 * redraws the row through UpdateUI. SetStarLevel with an animation type redraws at once instead,
 * hides the lit stars and lets a TimeSequence reveal them in turn.
 */
namespace Dravo.Client;

/// <summary>A row of stars of which some are lit. Changes are drawn once a frame, however many there were.</summary>
[Element("starlevel", Base = "listbox", Template = nameof(m_starTemplate))]
public sealed class XStarLevel : XUIBehaviour
{
    private const float RevealStep = 0.4f;

    [Layout] public int m_maxStarCount = 10;
    [Layout] public int m_curStarLevel = 3;
    [Layout] public SceneObject? m_starTemplate;
    [Layout] public float m_scale = 1;

    /// <summary>The one in the middle may be larger.</summary>
    [Layout] public float m_middleScale = 1;

    [Layout] public bool m_showSlot = true;
    [Layout] public bool m_reverseOrder;
    [Layout] public int x_padding = 1;
    [Layout] public Pivot align = Pivot.Center;
    private bool m_changed;
    private string m_starSpriteName = "";
    private string? m_animType;

    public bool showSlot
    {
        get => m_showSlot;
        set
        {
            m_showSlot = value;
            m_changed = true;
        }
    }

    public void SetMaxStarLevel(int n)
    {
        m_maxStarCount = n;
        m_changed = true;
    }

    public void SetStarLevel(int n)
    {
        // The level yields to the maximum, so a higher maximum has to be set first: 7 with a
        // maximum of 5 becomes 5, and stays 5 if the maximum rises to 10 afterwards.
        m_curStarLevel = Math.Min(n, m_maxStarCount);
        m_changed = true;
    }

    /// <summary>Raises the maximum if need be. A type lets the stars appear one by one.</summary>
    public void SetStarLevel(int n, string? anim_type)
    {
        m_curStarLevel = n;
        m_maxStarCount = Math.Max(m_maxStarCount, n);
        m_changed = true;
        // Only an empty type leaves the drawing to the frame update; null starts the reveal as
        // well, just without the change of scale.
        if (anim_type != "") __StartAnimation(anim_type);
    }

    /// <summary>Takes effect with the next change of the row.</summary>
    public void SetStarSpriteName(string spriteName) => m_starSpriteName = spriteName;

    public override void OnStart()
    {
        base.OnStart();
        UpdateUI();
    }

    public override void OnRenderFrameUpdate()
    {
        base.OnRenderFrameUpdate();
        if (m_changed) UpdateUI();
    }

    public void UpdateUI()
    {
        m_changed = false;
        XList list = List();
        // Capped again because the layout may give a level above the maximum, or SetMaxStarLevel
        // may have lowered the maximum since.
        m_curStarLevel = Math.Min(m_curStarLevel, m_maxStarCount);
        list.Resize(m_maxStarCount);
        for (int i = 0; i < list.count; i++)
        {
            // Here i is the rank of a star, not its place: in a reversed row of 5, rank 0 stands
            // at place 4, so the lit stars gather at the end.
            Widget element = list[IndexOf(i, list)];
            if (element.Object.GetComponent<XStar>() is not { } star) continue;
            if (m_starSpriteName.Length > 0) star.SetStarSpriteName(m_starSpriteName);
            // Only an odd maximum has a middle: of 5 stars i = 2 fits, as 2 * 2 = 5 - 1, while of
            // 4 none does.
            element.Object.LocalScale = new Vector3(i * 2 == m_maxStarCount - 1 ? m_scale * m_middleScale : m_scale);
            star.ShowStar(i < m_curStarLevel);
            star.ShowStarSlot(i >= m_curStarLevel && m_showSlot);
        }
        list.Layout(true);
    }

    private XList List()
    {
        XList? list = Object.GetComponent<XList>();
        // Padding and alignment go only to a list that is created here; one that already exists
        // keeps its own. The template is set in both cases.
        if (list is null)
        {
            list = Object.AddComponent<XList>();
            list.x_padding = x_padding;
            list.m_align = align;
        }
        list.element = m_starTemplate;
        return list;
    }

    private int IndexOf(int i, XList list) => m_reverseOrder ? list.count - 1 - i : i;

    private void __StartAnimation(string? type)
    {
        // Has to come first: it brings the list to its size, caps the level that bounds the loop
        // below, and sets the scales that Reveal starts from.
        UpdateUI();
        m_animType = type;
        TimeSequence sequence = Object.CheckAddComponent<TimeSequence>();
        sequence.Clear();
        XList list = List();
        // Whoever left the page early has not seen them all.
        foreach (Widget star in list) star.Object.SetActive(true);
        for (int k = 0; k < m_curStarLevel; k++)
        {
            SceneObject star = list[IndexOf(k, list)].Object;
            star.SetActive(false);
            // The delay grows with the rank: 0 s for the first star, 0.8 s for the third.
            sequence.AddDelayedAction(k * RevealStep, star, (userdata, _) => Reveal((SceneObject)userdata!));
        }
        sequence.Begin();
    }

    private void Reveal(SceneObject star)
    {
        star.SetActive(true);
        UITweenSequence sequence = star.CheckAddComponent<UITweenSequence>();
        sequence.Clear();
        if (m_animType == "1")
        {
            // The scale from UpdateUI is the goal, so m_scale and m_middleScale survive: a star of
            // scale 1 jumps to 4 and shrinks back to 1 in 0.2 s.
            Vector3 scale = star.LocalScale;
            sequence.AddTweener(JsonTree.Create("type", "scale", "duration", 0f, "scale", scale * 4));
            sequence.AddTweener(JsonTree.Create("type", "scale", "duration", 0.2f, "scale", scale));
        }
        sequence.Begin();
    }
}
