/*
 * Moves a bar to a target frame by frame, with the position kept in the widget itself.
 * SetTargetValue either draws at once or starts a slide, which OnRenderFrameUpdate carries on by
 * reading GetSlideValue, letting BarParts.Step change it and writing it back through
 * SetSlideValue. The ring overrides just these two accessors and so inherits the movement. The
 * memory bar keeps the movement and adds a rolling counter beside its fixed text.
 */
namespace Dravo.Client;

/// <summary>A bar that moves to its target at a constant speed.</summary>
public class XSmoothSlideBar : XUIBehaviour
{
    public enum STATE { START_SLIDE = 0, STOP_SLIDE = 1 }

    /// <summary>Bar lengths a second.</summary>
    [Layout] public float speed = 1;
    private float m_targetValue;
    private Slider? m_sliderBar;
    private STATE m_state = STATE.STOP_SLIDE;

    private protected virtual string TextName => "Label";

    public void SetTargetValue(float f) => SetTargetValue(f, false);

    public void SetTargetValue(float f, bool anim)
    {
        m_targetValue = f;
        // A jump also ends a slide under way, which would otherwise pull the bar on from the new
        // value.
        m_state = anim ? STATE.START_SLIDE : STATE.STOP_SLIDE;
        if (!anim) SetSlideValue(f);
    }

    /// <summary>
    /// The goal, which during a slide differs from what GetSlideValue reads.
    /// </summary>
    public float GetTargetValue() => m_targetValue;

    public virtual void SetSlideValue(float value)
    {
        if (FindSlider() is { } slider) slider.Value = value;
    }

    public virtual float GetSlideValue() => FindSlider()?.Value ?? 0;

    public void SetText(string text) => BarParts.SetText(this, TextName, text);

    /// <summary>
    /// An empty key clears the text without a lookup.
    /// </summary>
    public void SetTextKey(string key) => SetText(key.Length == 0 ? "" : Localization.Get(key));

    public void SetBarColor(string colorName) => BarParts.SetColor(this, colorName);

    public override void OnRenderFrameUpdate()
    {
        base.OnRenderFrameUpdate();
        if (m_state != STATE.START_SLIDE) return;
        float v = GetSlideValue();
        if (BarParts.Step(ref v, m_targetValue, speed)) SetSlideValue(v);
        else m_state = STATE.STOP_SLIDE;
    }

    /// <summary>
    /// Searched again at each call until a slider is found, then kept.
    /// </summary>
    private Slider? FindSlider() => m_sliderBar ??= Object.GetComponentInChildren<Slider>(includeInactive: true);
}

/// <summary>The same for a ring: the sprite "Foreground" is filled.</summary>
public sealed class XSmoothCircleSliderBar : XSmoothSlideBar
{
    /// <summary>
    /// Kept apart from the base's slider, which is not looked up here because both accessors are
    /// overridden.
    /// </summary>
    private SpriteWidget? m_circleSliderBar;

    public override void SetSlideValue(float value)
    {
        if (FindSprite() is { } sprite) sprite.FillAmount = value;
    }

    public override float GetSlideValue() => FindSprite()?.FillAmount ?? 0;

    private SpriteWidget? FindSprite() => m_circleSliderBar ??= xWidget<SpriteWidget>("Foreground");
}

/// <summary>A smooth bar with two counts: one that stands, one that rolls.</summary>
public sealed class XSmoothMemorySlideBar : XSmoothSlideBar
{
    /// <summary>
    /// SetText and SetTextKey thereby write the standing count.
    /// </summary>
    private protected override string TextName => "fixed_count";

    public void SetTextTarget(int oldCount, int newCount, float time) => Counter()?.StartCount(oldCount, newCount, time);

    /// <summary>The number freezes.</summary>
    public void Stop()
    {
        if (Counter() is { } counter) counter.Enabled = false;
    }

    public void Open()
    {
        if (Counter() is { } counter) counter.Enabled = true;
    }

    private XCounter? Counter()
    {
        SceneObject? count = xSubObject("new_count");
        // Each use switches the object on, so even Stop makes the count visible.
        count?.SetActive(true);
        return count?.GetComponent<XCounter>();
    }
}
