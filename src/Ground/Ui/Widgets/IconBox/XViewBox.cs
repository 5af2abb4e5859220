namespace Dravo.Client;

/// <summary>
/// The box that shows one piece of the game's content: an item, a hero, a reward. Its parts are found by fixed names; most may
/// be missing. Content setters begin with <see cref="Clear"/>, so the last one decides what is shown.
/// </summary>
public partial class XViewBox : XUIBehaviour
{
    [Flags]
    public enum CLEAR_FLAG { NONE = 0, SKIP_TEXT = 16 }

    /// <summary>The box that was selected or clicked last, on any screen.</summary>
    public static XViewBox? s_current;

    private readonly Dictionary<string, SceneObject?> m_parts = [];
    private bool m_showTip = true;
    private SpriteWidget? m_glow;
    private SceneObject? m_inPlaceOfIcon;
    private string m_glowName = "";
    private string m_viewboxType = "";

    public CLEAR_FLAG clear_flag { get; set; }

    /// <summary>Pressing the box explains its content. Set it before the content.</summary>
    [Layout]
    public bool showTip
    {
        get => m_showTip;
        set
        {
            m_showTip = value;
            if (Object.GetComponent<TouchEvents>() is not null) Object.ClearPressListener();
        }
    }

    [Layout] public bool showCount { get; set; }

    [Layout] public bool showLevel { get; set; } = true;

    [Layout] public bool showStar { get; set; } = true;

    [Layout] public bool showCanUseHero { get; set; }

    /// <summary>A hero or monster is shown.</summary>
    public bool ContainsHero { get; set; }

    public SceneObject? icon => Part("Icon");

    public SceneObject? border => Part("Border");

    public SceneObject? selected => Part("selected");

    public SceneObject? frontImg => Part("FrontImg");

    public SceneObject? starLevel => Part("StarLevel");

    public Button? button => Object.GetComponent<Button>();

    /// <summary>What an item and a hero look like is known upstairs; the start tells it.</summary>
    public static Action<XViewBox, JsonTree> ItemSetter { private get; set; } = static (_, _) => { };

    public static Action<XViewBox, JsonTree> HeroSetter { private get; set; } = static (_, _) => { };

    public void Show(ItemRow? item = null, HeroRecord? hero = null)
    {
        if (item is not null) ItemSetter(this, item);
        if (hero is not null) HeroSetter(this, hero);
    }

    public virtual void Clear()
    {
        SetBg("item_bg");
        SetGray(false);
        ContainsHero = false;
        HideContent();
        SetEnchantStar(0);
        SetGemSlots(0);
        if (m_inPlaceOfIcon.IsAlive()) m_inPlaceOfIcon.SetActive(false);
    }

    /// <summary>The reset for boxes that only show a sprite.</summary>
    public void Clear_Sprit()
    {
        SetBg("item_bg");
        HideContent();
    }

    public void SetEnable(bool b)
    {
        if (button is { } own) own.IsInteractable = b;
    }

    public void SetGuidePoint(bool b) => Object.Find("point")?.SetActive(b);

    /// <summary>Makes it the current box; taking the mark away leaves that as it is.</summary>
    public virtual void SetSelected(bool b)
    {
        selected?.SetActive(b);
        if (b) s_current = this;
    }

    public void SetListener(JsonTree? userdata, Action<JsonTree> cb) => button.SetListener(() =>
    {
        s_current = this;
        cb(userdata ?? JsonTree.Empty);
    });

    public void TriggerListener()
    {
        foreach (Action clicked in button?.Clicked.ToArray() ?? []) clicked();
    }

    public void ClearListener()
    {
        if (button is not { } own) return;
        own.ClearListener();
        if (Object.GetComponent<TouchEvents>() is not null) Object.ClearPressListener();
    }

    /// <summary>A box that nobody listens to is a part of what it lies on.</summary>
    [Message]
    public void OnClick()
    {
        if (button is { Clicked.Count: > 0 } || Object.GetComponent<TouchEvents>() is { Click: not null } or { Press: not null }) return;
        SceneObject? under = Object.Parent;
        while (under is not null && under.GetComponent<TouchArea>() is null) under = under.Parent;
        if (under is not null) UiInput.Current?.Click(under);
    }

    public void StartCD(int seconds, XCountdown.MODE mode)
    {
        Object.Find("cd")!.SetActive(true);
        xWidget<XCountdown>("cd")!.StartCountdown(seconds, mode, EndCD);
    }

    public void EndCD()
    {
        if (Object.Find("cd") is not { ActiveInHierarchy: true } cd) return;
        cd.GetComponentInChildren<XCountdown>()?.StopCountDown();
        cd.SetActive(false);
    }

    /// <param name="glow_effect">Name of a widget template.</param>
    public void StartGlow(string glow_effect)
    {
        if (glow_effect != m_glowName)
        {
            if (m_glow.IsAlive()) XStyleMgr.DestroyWidget(m_glow.Object);
            m_glowName = glow_effect;
            m_glow = XStyleMgr.AddWidget<SpriteWidget>(Object, glow_effect);
            if (m_glow is not null) m_glow.Depth = UIMgr.GetMaxDepth(Object) + 1;
        }
        m_glow?.Object.SetActive(true);
    }

    public void EndGlow()
    {
        if (m_glow.IsAlive()) m_glow.Object.SetActive(false);
    }

    /// <summary>It goes with the content.</summary>
    public void ShowInPlaceOfIcon(SceneObject shown)
    {
        m_inPlaceOfIcon = shown;
        shown.SetActive(true);
    }

    /// <summary>A child by path, remembered while it lives: lists fill many boxes.</summary>
    private SceneObject? Part(string path)
    {
        if (m_parts.TryGetValue(path, out SceneObject? known) && known.IsAlive()) return known;
        return m_parts[path] = Object.Find(path);
    }

    private void HideContent()
    {
        border?.SetActive(false);
        ShowIcon(false);
        frontImg?.SetActive(false);
        if ((clear_flag & CLEAR_FLAG.SKIP_TEXT) == 0) HideChildren("Text");
        starLevel?.SetActive(false);
        HideChildren("Img");
        foreach (string name in (ReadOnlySpan<string>)["Star", "SuperScript", "Friend"]) Part(name)?.SetActive(false);
        icon?.GetComponent<XTextureWithMask>()?.SetFoot(false);
        SetEnable(true);
        EndCD();
        EndGlow();
        SetSelected(false);
        ClearListener();
    }

    private void HideChildren(string name)
    {
        if (Part(name) is not { } parent) return;
        for (int i = 0; i < parent.ChildCount; i++) parent.Child(i).SetActive(false);
    }
}
