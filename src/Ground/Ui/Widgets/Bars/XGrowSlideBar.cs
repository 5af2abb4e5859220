/*
 * Shows experience as a level and a share of that level, worked out from one amount counted from
 * the start of m_initLevel. The setters change the target and call Start, which only sets flags;
 * the following frame updates jump or glide m_curValue to it and call Draw. Draw spends the amount
 * on one level after another, reports a changed level and updates label and slider.
 */
namespace Dravo.Client;

/// <summary>Experience that rolls over levels.</summary>
public sealed class XGrowSlideBar : XUIBehaviour
{
    public enum STATE { START_SLIDE = 0, STOP_SLIDE = 1 }

    private const float Reached = 0.0001f;

    [Layout] public float speed = 30;
    private Dictionary<int, int> m_growList = [];
    private int m_targetValue;
    private int m_maxLevel = int.MaxValue;
    private int m_initLevel;
    private float m_curValue;
    private int m_curLevel;
    private Slider? m_sliderBar;
    private STATE m_state = STATE.STOP_SLIDE;
    private bool m_anim;
    private Action<JsonTree>? m_levelChangeCb;
    private SceneObject? m_label;

    public int curLevel => m_curLevel;

    public void SetTargetValue(int val, int level, int maxLevel, Dictionary<int, int> growList) =>
        SetTargetValue(val, level, false, maxLevel, growList);

    /// <param name="growList">What each level needs to be finished.</param>
    public void SetTargetValue(int value, int level, bool anim, int maxLevel, Dictionary<int, int> growList)
    {
        // The caller's dictionary is kept, not copied. Its keys must run from 0 without gaps up to
        // the highest level reached.
        m_growList = growList;
        (m_targetValue, m_initLevel, m_maxLevel) = (value, level, maxLevel);
        Start(anim);
    }

    public void AddValue(int value, bool anim)
    {
        m_targetValue += value;
        Start(anim);
    }

    public void ReduceValue(int value, bool anim)
    {
        m_targetValue = Math.Max(0, m_targetValue - value);
        Start(anim);
    }

    /// <summary>Hears {"level"} whenever the shown level changes.</summary>
    public void SetLevelChangeCallback(Action<JsonTree>? cb) => m_levelChangeCb = cb;

    public void SetText(string text) => BarParts.SetText(this, "Label", text);

    public void SetTextKey(string key) => SetText(key.Length == 0 ? "" : Localization.Get(key));

    public void SetBarColor(string colorName) => BarParts.SetColor(this, colorName);

    public override void OnStart()
    {
        base.OnStart();
        m_sliderBar = Object.GetComponentInChildren<Slider>();
        m_label = xSubObject("Label");
    }

    public override void OnRenderFrameUpdate()
    {
        base.OnRenderFrameUpdate();
        if (m_state != STATE.START_SLIDE) return;
        if (!m_anim)
        {
            m_state = STATE.STOP_SLIDE;
            m_curValue = m_targetValue;
            Draw(m_curValue);
        }
        else if (MathF.Abs(m_targetValue - m_curValue) > Reached)
        {
            // Covers a share of the remaining distance, so it slows towards the end: at speed 30
            // and 1/60 second a frame, half of it each time. The clamp keeps a long frame from
            // overshooting.
            m_curValue += (m_targetValue - m_curValue) * Math.Clamp(speed * World.Current.Clock.DeltaTime, 0, 1);
            Draw(m_curValue);
        }
        else
        {
            m_state = STATE.STOP_SLIDE;
        }
    }

    private void Start(bool anim)
    {
        m_anim = anim;
        m_state = STATE.START_SLIDE;
    }

    private void Draw(float v)
    {
        int level = m_initLevel;
        for (; level <= m_maxLevel; level++)
        {
            // With needs of 100 for level 1 and 150 for level 2, a start at level 1 and 180 in v,
            // level 1 takes 100 and the bar shows 80 of 150.
            int need = m_growList[level];
            if (level == m_maxLevel && v >= need)
            {
                m_state = STATE.STOP_SLIDE;
                v = need;
                break;
            }
            if (v < need) break;
            v -= need;
        }
        // m_curLevel is updated afterwards, so a callback that reads curLevel still gets the old
        // one. A jump over several levels in one frame is reported once.
        if (level != m_curLevel) m_levelChangeCb?.Invoke(JsonTree.Create("level", level));
        m_curLevel = level;

        int required = m_growList[Math.Min(level, m_growList.Count - 1)];
        bool isFull = m_state == STATE.STOP_SLIDE && level == m_maxLevel && v == required;
        // SetText would switch a hidden label on, hence the check.
        if (m_label is { ActiveSelf: true }) SetText(isFull ? "MAX" : WidgetEx.Share((int)v, required));
        if (m_sliderBar is not null) m_sliderBar.Value = required == 0 ? 1 : v / required;
    }
}
