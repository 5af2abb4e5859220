/*
 * Steps a sprite widget through the names that UiRoot finds for namePrefix, on unscaled time. Play
 * looks the names up, rewinds and starts; OnFrame then moves m_index on, shows that sprite and
 * reports the index.
 */
namespace Dravo.Client;

/// <summary>Shows all sprites of a name's beginning one after the other, and tells of each frame and of the end.</summary>
public sealed class UISpriteAnimationEx : Component
{
    public delegate void OnAnimationCallBack(int frame, JsonTree? userdata);

    [Layout] public string namePrefix = "";
    [Layout] public int framesPerSecond = 30;
    [Layout] public bool loop = true;
    [Layout] public bool snap = true;
    public OnAnimationCallBack? animationCallBack;
    public Action? endCb;
    public JsonTree? userdata;
    private IReadOnlyList<string> m_names = [];
    private bool init;
    private int m_index;
    private float m_time;

    public int frameCount => m_names.Count;

    /// <summary>Whether it runs.</summary>
    public bool active { get; set; }

    public void SetListener(JsonTree? data, OnAnimationCallBack cb) => (userdata, animationCallBack) = (data, cb);

    public void Play()
    {
        Init();
        active = true;
        m_time = 0;
        ResetSprite();
    }

    public void ResetSprite()
    {
        m_index = 0;
        if (m_names.Count > 0) Show();
    }

    protected override void OnStarted() => Init();

    protected override void OnFrame()
    {
        // A single sprite is shown by Play but never advances, so neither callback comes.
        if (!active || m_names.Count < 2 || framesPerSecond <= 0) return;
        float frame = 1f / framesPerSecond;
        m_time += World.Current.Clock.UnscaledDeltaTime;
        // One call passes at most one sprite, and the rest stays in m_time: at 30 a second, an
        // update of 0.1 s leaves about 0.067 s for the next ones.
        if (m_time <= frame) return;
        m_time -= frame;
        if (++m_index >= m_names.Count)
        {
            m_index = 0;
            // Without loop the run ends here: endCb is called, the last sprite stays in view and
            // no frame is reported.
            active = loop;
        }
        if (!active)
        {
            endCb?.Invoke();
            return;
        }
        Show();
        animationCallBack?.Invoke(m_index, userdata);
    }

    private void Init()
    {
        // Names once found are kept, so a later change of namePrefix has no effect; an empty
        // result is looked up again.
        if (init) return;
        active = false;
        m_names = UiRoot.Current?.SpritesOf(namePrefix) ?? [];
        // Without a picture there are no sprites yet.
        init = m_names.Count > 0;
    }

    private void Show()
    {
        if (Object.GetComponent<SpriteWidget>() is not { } sprite) return;
        if (snap) sprite.SetSpriteNameAndAdjust(m_names[m_index]);
        else sprite.SetSpriteName(m_names[m_index]);
    }
}
