namespace Dravo.Client;

/// <summary>
/// The texts that rise from one fighter. Each is born where the fighter is and drifts from there; older ones, also those of
/// neighbours, give way upwards, so that they can all be read, and fade once they have been pushed far.
/// </summary>
public sealed class FlowTextController : Component
{
    private const int LeastFontSize = 10, MostTexts = 3;

    /// <summary>In a crowd numbers rise from everybody who is hit, and a word that many share is read once.</summary>
    private const string WordTemplate = "flow_buf";
    private const float OnceIn = 1;
    private const int MostRemembered = 200;

    /// <summary>How far a text may be lifted before it fades, and over how much.</summary>
    private const float HighPile = 80, FadingPart = 20;

    private static readonly Dictionary<string, Stack<FlowObject>> s_freeCache = [];
    private static readonly Dictionary<string, double> s_saidAt = [];

    /// <summary>Over the seconds of a text's age, as <see cref="KeyCurve.Parse"/> reads them.</summary>
    [Layout] public string offsetYCurve = "0 0, 2 30";
    [Layout] public string offsetXCurve = "0 0, 2 30";
    [Layout] public string alphaCurve = "0.5 1, 2 0";
    [Layout] public string scaleCurve = "0 0, 0.25 1";
    private readonly List<FlowObject> m_flowList = [];
    private KeyCurve offsetsy = null!, offsetsx = null!, alphas = null!, scales = null!;
    private float m_life;

    public void AddText(string text, string template, string color, int font_size, float delay)
    {
        if (!Enabled || (template == WordTemplate && HudMgr.instance.IsCrowded && (WasJustSaid(text) || IsDetail(text)))) return;
        if (AllocateFlowObject(template) is not { } flow) return;
        float share = HudMgr.instance.xVpPercent;
        if (share != 1) font_size = Math.Max(LeastFontSize, (int)MathF.Round(share * font_size));
        flow.Init(Object, text, color, font_size, delay);
        m_flowList.Add(flow);
    }

    /// <summary>In a crowd "Attack +25" only hides who is hit how hard; names of skills stay.</summary>
    private static bool IsDetail(string text) => text.Length > 0 && (char.IsDigit(text[^1]) || text[^1] == '%');

    private static bool WasJustSaid(string text)
    {
        double now = World.Current.Clock.Time;
        // Another game may have begun its time anew.
        if (s_saidAt.TryGetValue(text, out double before) && now >= before && now - before < OnceIn) return true;
        if (s_saidAt.Count > MostRemembered) s_saidAt.Clear();
        s_saidAt[text] = now;
        return false;
    }

    public FlowObject? AllocateFlowObject(string template_name)
    {
        if (XStyleMgr.AddWidget(Object, template_name) is not { } widget) return null;
        FlowObject flow = s_freeCache.TryGetValue(template_name, out Stack<FlowObject>? free) && free.TryPop(out FlowObject? used)
            ? used : new FlowObject(template_name);
        flow.Take(widget);
        return flow;
    }

    public void Free(FlowObject flowObject)
    {
        m_flowList.Remove(flowObject);
        HudMgr.instance.Forget(flowObject);
        flowObject.Reset();
        if (!s_freeCache.TryGetValue(flowObject.template_name, out Stack<FlowObject>? free)) s_freeCache.Add(flowObject.template_name, free = []);
        free.Push(flowObject);
        if (flowObject.flowUI.IsAlive()) XStyleMgr.DestroyWidget(flowObject.flowUI);
        flowObject.Clear();
    }

    /// <summary>Also while a text still waits for its turn.</summary>
    public bool HaveFlowVisible() => m_flowList.Count > 0;

    public int GetNextDepth() => UIMgr.GetDepth(m_flowList.Count > 0 ? m_flowList[^1].flowUI! : Object) + 1;

    public void TestAnimations() => AddText("-222", "flow_enemy_dmg", "red", 24, 0);

    protected override void OnCreated()
    {
        (offsetsy, offsetsx) = (KeyCurve.Parse(offsetYCurve), KeyCurve.Parse(offsetXCurve));
        (alphas, scales) = (KeyCurve.Parse(alphaCurve), KeyCurve.Parse(scaleCurve));
        m_life = MathF.Max(MathF.Max(offsetsy.End, offsetsx.End), MathF.Max(alphas.End, scales.End));
    }

    /// <summary>Late, so that a new text begins where its fighter is seen in this frame.</summary>
    protected override void OnLateFrame()
    {
        double now = World.Current.Clock.Time;
        // The oldest first: of texts that are born together the last one has the lowest place.
        foreach (FlowObject flow in m_flowList)
            if (!flow.IsPlaced && now >= flow.born_time) Place(flow);
        if (HudMgr.instance.IsCrowded) DropOldest();
        for (int i = m_flowList.Count - 1; i >= 0; i--)
        {
            FlowObject flow = m_flowList[i];
            float age = (float)(now - flow.born_time);
            if (age > m_life) Free(flow);
            else if (age >= 0) Show(flow, age);
        }
    }

    protected override void OnDisabled()
    {
        if (GlobalManager.isQuitting) return;
        for (int i = m_flowList.Count - 1; i >= 0; i--) Free(m_flowList[i]);
    }

    /// <summary>Where many talk, more than a few texts over one fighter are read by nobody.</summary>
    private void DropOldest()
    {
        int placed = 0;
        for (int i = m_flowList.Count - 1; i >= 0; i--)
            if (m_flowList[i].IsPlaced && ++placed > MostTexts) Free(m_flowList[i]);
    }

    private void Place(FlowObject flow)
    {
        SceneObject shown = flow.flowUI!;
        shown.Position = Object.Parent!.Position;
        flow.startPos = shown.LocalPosition;
        HudMgr.instance.MakeRoom(flow);
    }

    private void Show(FlowObject flow, float age)
    {
        flow.flowUI!.SetScale(MathF.Max(scales.At(age), 0.001f));
        flow.MoveTo(new Vector3(offsetsx.At(age), offsetsy.At(age), 0), World.Current.Clock.DeltaTime);
        flow.SetAlpha(alphas.At(age) * Math.Clamp(1 - (flow.Lifted - HighPile) / FadingPart, 0, 1));
    }
}
