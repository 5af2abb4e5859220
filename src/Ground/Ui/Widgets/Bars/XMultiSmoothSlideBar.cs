/*
 * Draws a fraction of the whole as stacked layers by reusing a few scene objects. SetTargetValue
 * stores the goal and maps layers to objects; without animation it draws at once, otherwise
 * OnRenderFrameUpdate moves m_curRealValue towards the goal and redraws on each step. SetBar then
 * picks the layer the value lies in, AdjustBar places that object before the one below, and
 * SetLayer fills it. Init collects the objects once, and the public methods that need them call it
 * first, so they also work before OnStart.
 */
namespace Dravo.Client;

/// <summary>
/// One value as several bars on top of each other, each with its own colour: the health of large enemies.
/// While it falls, a paler bar drains behind the one that shows where it will end.
/// </summary>
public sealed class XMultiSmoothSlideBar : XUIBehaviour
{
    public enum STATE { START_SLIDE = 0, STOP_SLIDE = 1 }

    /// <summary>
    /// Closer than this counts as arrived, which also keeps the division by the distance in
    /// OnRenderFrameUpdate away from zero.
    /// </summary>
    private const float Reached = 0.00001f;

    /// <summary>Layers a second.</summary>
    [Layout] public float speed = 1;
    [Layout] public bool doubleDeck = true;
    private readonly List<Slider> m_foreBarList = [];
    private readonly List<Slider?> m_backBarList = [];
    private readonly List<SceneObject> m_barObjList = [];
    /// <summary>
    /// Maps each layer, lowest first, to an index that m_foreBarList, m_backBarList and
    /// m_barObjList share.
    /// </summary>
    private readonly List<int> m_barIdxs = [];
    private STATE m_state = STATE.STOP_SLIDE;
    private int m_barCount;
    /// <summary>
    /// The target in layers: 0.3 of 5 layers is 1.5.
    /// </summary>
    private float m_targetRelativeValue;
    private float m_targetRealValue;
    /// <summary>
    /// What is drawn now, as a fraction of the whole; a slide starts from here.
    /// </summary>
    private float m_curRealValue;
    private SceneObject? m_barInfo;
    private int m_foreBarObjDepth;
    private int m_backBarObjDepth;
    private bool m_init;
    private CsCallbackFunc? m_cb;

    public int barCount
    {
        get => m_barCount;
        set
        {
            if (m_barCount == value) return;
            m_barCount = value;
            Init();
            m_barIdxs.Clear();
            // Object 0 only ever serves the lowest layer.
            for (int i = 0, k = 0; i < value; i++, k++)
            {
                // Past the last object the count returns to 1: five layers on three objects give
                // 0, 1, 2, 1, 2. A single object serves all layers.
                if (k >= m_barObjList.Count) k = Math.Min(1, m_barObjList.Count - 1);
                m_barIdxs.Add(k);
            }
        }
    }

    /// <summary>Where the bar is going.</summary>
    public float targetValue => m_targetRealValue;

    public void SetTargetValue(float f, bool animation) => SetTargetValue(f, animation, 1);

    public void SetTargetValue(float f, bool animation, int count)
    {
        Init();
        // At least one layer, because the step of a slide is divided by the count.
        barCount = Math.Max(1, count);
        m_targetRealValue = f;
        m_targetRelativeValue = f * m_barCount;
        if (animation)
        {
            m_state = STATE.START_SLIDE;
            return;
        }
        // A slide still running is not stopped here; its next frame finds no distance left, stops
        // and sends the event.
        m_curRealValue = f;
        SetBar(f);
    }

    public void ShowBarInfo(bool b)
    {
        // Init hides the info, so it must run before the info is switched on.
        Init();
        m_barInfo?.SetActive(b);
        SetBarInfo();
    }

    /// <summary>Hears the event "progress" with the target's value when the bar has reached it.</summary>
    public void SetListenter(CsCallbackFunc? cb)
    {
        Init();
        m_cb = cb;
    }

    public void SetBarForegroundSprite(string spriteName)
    {
        Init();
        if (m_foreBarList.Count == 0) return;
        // Without such a sprite the colour comes from the end of the name: "bar_red" gives "red",
        // and a name without an underscore is taken whole.
        if (m_foreBarList[0].Object.FindSubObjectRecursive("Foreground")?.GetComponent<SpriteWidget>() is { } sprite) sprite.SetSpriteName(spriteName);
        else m_foreBarList[0].Hue = SliderHues.Of(spriteName[(spriteName.LastIndexOf('_') + 1)..]);
    }

    public override void OnStart()
    {
        base.OnStart();
        Init();
    }

    public override void OnRenderFrameUpdate()
    {
        base.OnRenderFrameUpdate();
        if (m_state != STATE.START_SLIDE) return;
        float distance = MathF.Abs(m_targetRealValue - m_curRealValue);
        if (distance < Reached)
        {
            // Stopped before the callback runs, so that the callback may start another slide.
            m_state = STATE.STOP_SLIDE;
            m_cb?.Invoke(XEvent.Create("progress", "value", m_targetRealValue));
            return;
        }
        // Turns layers a second into a fraction of the whole: speed 1, 5 layers and 0.02 s give
        // 0.004.
        float step = speed * World.Current.Clock.DeltaTime / m_barCount;
        // The clamp lets the last step land on the target instead of passing it.
        m_curRealValue += (m_targetRealValue - m_curRealValue) * Math.Clamp(step / distance, 0, 1);
        SetBar(m_curRealValue);
        if (m_barInfo is { ActiveSelf: true }) SetBarInfo();
    }

    private void Init()
    {
        if (m_init) return;
        m_init = true;
        m_barInfo = xSubObject("BarInfo");
        m_barInfo?.SetActive(false);
        foreach (SceneObject layer in xSubObject("Bar")?.Children.ToArray() ?? [])
        {
            m_foreBarList.Add(FindSlider(layer, "ForeBar")!);
            // A missing back bar is stored as null, so that the lists keep the same indexes.
            m_backBarList.Add(FindSlider(layer, "BackBar"));
            m_barObjList.Add(layer);
            layer.SetActive(false);
        }
        if (m_barObjList.Count == 0) return;
        // Both depths are read before ShowBar changes any: object 0 gives the one behind, object 1
        // the one in front.
        m_backBarObjDepth = UIMgr.GetDepth(m_barObjList[0]);
        m_foreBarObjDepth = m_barObjList.Count > 1 ? UIMgr.GetDepth(m_barObjList[1]) : m_backBarObjDepth + 1;
    }

    private void SetBar(float value)
    {
        if (m_barObjList.Count == 0) return;
        float s = value * m_barCount;
        // A full value of 5 layers gives 5, which the clamp brings back to the top layer, 4.
        int i = Math.Clamp((int)MathF.Floor(s), 0, m_barCount - 1);
        float shown = FillOf(s);
        AdjustBar(i);
        // While falling, the fore bar already shows the target and the back bar the value still
        // draining.
        bool isFalling = doubleDeck && m_curRealValue > m_targetRealValue;
        SetLayer(m_barIdxs[i], isFalling ? TargetFillIn(i) : shown, shown);
    }

    /// <summary>
    /// How much of this layer the target leaves. With a target of 1.5, layer 4 is empty, layer 1
    /// half full and layer 0 full.
    /// </summary>
    private float TargetFillIn(int layer) =>
        m_targetRelativeValue > layer + 1 ? 1 : m_targetRelativeValue < layer ? 0 : FillOf(m_targetRelativeValue);

    /// <summary>
    /// A whole number above zero is a full layer, not an empty one: 2.5 gives 0.5, 5 gives 1, and 0
    /// or less gives 0.
    /// </summary>
    private static float FillOf(float layers) => layers % 1 is > 0 and var part ? part : layers > 0 ? 1 : 0;

    /// <summary>The layer below shows through as a full bar.</summary>
    private void AdjustBar(int i)
    {
        int fore = m_barIdxs[i];
        int back = i > 0 ? m_barIdxs[i - 1] : -1;
        for (int k = 0; k < m_barObjList.Count; k++)
            if (k != fore && k != back) m_barObjList[k].SetActive(false);
        // With a single object both layers share it, and it has to stay in front.
        if (back >= 0 && back != fore)
        {
            ShowBar(m_barObjList[back], m_backBarObjDepth);
            // The object may still hold a partial fill from its time in front.
            SetLayer(back, 1, 1);
        }
        ShowBar(m_barObjList[fore], m_foreBarObjDepth);
    }

    private static void ShowBar(SceneObject bar, int depth)
    {
        // Objects change between front and back as layers pass, so the depth is checked at each
        // showing.
        if (UIMgr.GetDepth(bar) != depth)
        {
            UIMgr.SetDepth(bar, depth);
            UIMgr.AdjustDepthRecursive(bar, true, 0);
        }
        bar.SetActive(true);
    }

    private void SetBarInfo()
    {
        if (m_barCount == 0 || m_barInfo?.GetComponentInChildren<Label>() is not { } label) return;
        // Counts a layer that has been started as a whole one: 0.5 of 5 layers is 2.5 and shows 3.
        label.Text = ((int)MathF.Ceiling(m_curRealValue / (1f / m_barCount))).ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Without a bar for it the fore bar itself shows what is being lost.</summary>
    private void SetLayer(int layer, float value, float lost)
    {
        m_foreBarList[layer].Value = value;
        if (m_backBarList[layer] is { } back) back.Value = lost;
        else m_foreBarList[layer].Lost = lost;
    }

    private static Slider? FindSlider(SceneObject layer, string name) =>
        layer.FindSubObjectRecursive(name)?.GetComponentInChildren<Slider>(includeInactive: true);
}
