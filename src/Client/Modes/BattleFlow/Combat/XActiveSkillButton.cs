namespace Dravo.Client;

/// <summary>
/// One fighter in the combat screen: a round face, health below it and a ring that fills with rage. A full ring shines while
/// the rage skill can be used.
/// </summary>
public sealed class XActiveSkillButton : XUIBehaviour
{
    private const float LowHealth = 0.2f;

    /// <summary>Ready fighters stand a little higher than the rest.</summary>
    private static readonly Vector2 s_readyShift = new(0, -10);

    /// <summary>Small faces have no room for a number.</summary>
    [Layout] public bool showLevel = true;

    /// <summary>Their health has another colour, as over their heads.</summary>
    [Layout] public bool isFoe;

    private XViewBox? m_viewbox;
    private XMultiSmoothSlideBar? m_hpBar;
    private XSmoothCircleSliderBar? m_rageBar;
    private SceneObject? m_rage, m_rageFullFxObj, m_heroObj;
    private bool hpSlow, m_rageFullState, m_isDown;

    private XViewBox Box => m_viewbox ??= Object.GetComponentInChildren<XViewBox>(includeInactive: true)!;

    private SceneObject Rage => m_rage ??= xSubObject("Rage")!;

    /// <summary>Whether a tap would be worth it, as far as is known.</summary>
    public bool IsReady => m_rageFullFxObj is { ActiveSelf: true };

    public void SetSkill(HeroRecord hero)
    {
        Clear();
        Box.showTip = false;
        Box.SetHeroCircle(hero);
        if (!showLevel) Box.rbLbl?.SetActive(false);
    }

    public void Clear()
    {
        Box.Clear();
        m_isDown = false;
        SetLowHpState(false);
        SetRageFullState(false);
        ShowRageFullFx(false);
    }

    public void SetText(string text)
    {
        if (xLabel("text") is { } label) label.Text = text;
    }

    public void SetHpBar(float f) => SetHpBar(f, true);

    public void SetHpBar(float f, bool anim)
    {
        if (f <= LowHealth != hpSlow) ColourHealth(f);
        // Some get up again.
        if (f > 0 && m_isDown) ShowDown(false);
        HpBar.SetTargetValue(f, anim);
    }

    public void ForceSetHpBar(float f, bool anim)
    {
        HpBar.SetTargetValue(f, anim);
        ColourHealth(f);
    }

    public void SetRageBar(float f) => SetRageBar(f, true);

    public void SetRageBar(float f, bool anim)
    {
        f = Math.Min(1, f); // friends can give more than there is room for
        if (!Rage.ActiveSelf) Rage.SetActive(true);
        (m_rageBar ??= Rage.GetComponent<XSmoothCircleSliderBar>()!).SetTargetValue(f, anim);
        SetRageFullState(f == 1);
        if (f < 1) ShowRageFullFx(false);
    }

    public void SetRageFullState(bool b) => m_rageFullState = b;

    public void SetCanUseSkill(bool b) => ShowRageFullFx(m_rageFullState && b);

    public void SetGray()
    {
        ShowDown(true);
        SetRageFullState(false);
        ShowRageFullFx(false);
    }

    public void SetLowHpState(bool b)
    {
        if (b) Box.SetBorder("low_hp");
        else Box.border?.SetActive(false);
    }

    public void SetListener(object? userdata, Action<JsonTree> cb) => Box.SetListener(null, cb);

    public void SetHeroObj(SceneObject? heroObj) => m_heroObj = heroObj;

    public SceneObject? GetHeroObj() => m_heroObj;

    private XMultiSmoothSlideBar HpBar => m_hpBar ??= xWidget<XMultiSmoothSlideBar>("HpBar")!;

    private void ShowDown(bool on)
    {
        m_isDown = on;
        Box.SetGray(on);
    }

    private void ColourHealth(float f)
    {
        hpSlow = f <= LowHealth;
        HpBar.SetBarForegroundSprite(hpSlow || isFoe ? "ProgressBar6_Red" : "ProgressBar6_Green");
    }

    /// <summary>Lit rings breathe, so that the eye finds them during a fight.</summary>
    private void ShowRageFullFx(bool b)
    {
        m_rageFullFxObj ??= xSubObject("RageFull");
        if (m_rageFullFxObj is not { } shine || shine.ActiveSelf == b) return;
        shine.SetActive(b);
        Widget body = xWidget<Widget>("Body")!;
        body.Shift = b && showLevel ? s_readyShift : default;
        body.InvalidateLayout();
        if (!b) return;
        shine.GetComponent<Widget>()!.Alpha = 1;
        TweenAlpha.Begin(shine, 0.6f, 0.45f).Repeat = TweenRepeat.PingPong;
        UIMgr.instance.PlaySound("sound/battle_rage_ready");
    }
}
