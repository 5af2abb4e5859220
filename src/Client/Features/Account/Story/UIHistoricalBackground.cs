/*
 * Plays the opening story in a fixed order. OnShow hides the text, the pictures and the Next
 * button and fades in the shade; when the fade ends, ShowHistoryBackground starts the typewriter.
 * Each line that begins reveals the picture of the same index, and the end of the text brings the
 * Next button, which leads to role creation.
 */
namespace Dravo.Client;

/// <summary>The story types itself, and each line brings its picture; then the player may go on.</summary>
[Screen("HistoricalBackgroundUI")]
public sealed class UIHistoricalBackground : XUI
{
    private const float FadeTime = 0.8f;

    private List<XStoryPicture> Pictures => Object.FindSubObjectRecursive("pictures")!.GetComponentsInChildren<XStoryPicture>();

    private SceneObject m_closeBtn = null!;
    private SceneObject m_lbl = null!;

    public UIHistoricalBackground()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        modal = MODAL_TYPE.MODAL;
    }

    public static new void Test() => UIMgr.instance.ShowUI("HistoricalBackgroundUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("Next").SetListener(static () => GlobalManager.instance.GotoState(GlobalManager.SN_ROLE_CREATE, new JsonTree()));
        // Whoever clicks on the text has read it.
        Object.FindSubObjectRecursive("dark_shade")!.SetListener(() =>
        {
            // The pattern fails without a typewriter or with a disabled one, so such a click does
            // nothing.
            if (m_lbl.GetComponent<XTypewriter>() is { Enabled: true } writer) writer.Finish();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_closeBtn = Object.FindSubObjectRecursive("Next")!;
        m_closeBtn.SetActive(false);
        m_lbl = Object.FindSubObjectRecursive("words")!;
        m_lbl.SetActive(false);
        foreach (XStoryPicture picture in Pictures) picture.Hide();
        SceneObject shade = Object.FindSubObjectRecursive("dark_shade")!;
        shade.GetComponent<Widget>()!.Alpha = 0;
        UITweenSequence fade = shade.CheckAddComponent<UITweenSequence>();
        // Drops the tweens of an earlier showing, which would otherwise run again before the new
        // one.
        fade.Clear();
        fade.AddTweener(JsonTree.Create("type", "alpha", "duration", FadeTime, "alpha", 1f));
        fade.SetOnFinished(ShowHistoryBackground);
        fade.Begin();
    }

    public void ShowHistoryBackground()
    {
        m_lbl.SetActive(true);
        m_lbl.GetComponent<Label>()!.SetTextKey("s_historical_background");
        XTypewriter writer = m_lbl.CheckAddComponent<XTypewriter>();
        // A line without a picture of its index yields null and reveals nothing.
        writer.LineBegun = line => Pictures.ElementAtOrDefault(line)?.Reveal();
        writer.ResetToBeginning();
        // Cleared first, so that showing the screen again does not stack a second handler.
        writer.onFinished.Clear();
        writer.onFinished.Add(() =>
        {
            m_closeBtn.SetActive(true);
            // Reveal skips pictures already seen, so this brings only the rest: with three lines
            // and five pictures, the last two.
            foreach (XStoryPicture picture in Pictures) picture.Reveal();
        });
    }
}
