using SkiaSharp;

namespace Dravo.Client;

/// <summary>A question with one to three buttons, or some of its own. Whoever opened it is told which one closed it.</summary>
[Screen("MessageBox")]
public sealed class UIMessageBox : XUI
{
    private const int LongestMessage = 1024;

    private static readonly SKColor s_laterButton = new(255, 255, 176);

    private JsonTree? m_ps;
    private int m_btnIndex;

    /// <summary>The answer comes with the click, not after an animation.</summary>
    public UIMessageBox() => animationMode = ANIMATION_MODE.NONE;

    protected override bool HasSubject => m_ps?.GetObject("is_open") is not Func<bool> isOpen || isOpen();

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Fill(m_ps = e.ps);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        JsonTree? ps = m_ps;
        m_ps = null;
        Answer(ps, m_btnIndex);
    }

    /// <summary>Another screen may cover it before its first frame; whoever waits must be answered all the same.</summary>
    protected override void OnDisabled()
    {
        bool isUnseen = !IsInitOver() && !Object.ActiveInHierarchy;
        base.OnDisabled();
        if (isUnseen) Answer(OpenedWith, ButtonsOf(OpenedWith).Count);
    }

    public override void OnEscape() => CloseUI();

    private static void Answer(JsonTree? ps, int button)
    {
        // Nobody has answered it: it goes down with the game.
        if (GlobalManager.isQuitting) return;
        try
        {
            if (ps?.GetUIEventCallback("callback") is not { } callback) return;
            JsonTree result = new JsonTree();
            if (ps.GetObject("userdata") is { } userdata) result.SetObject("userdata", userdata);
            result.SetInt("btnIndex", button);
            callback(result);
        }
        finally
        {
            UIMgr.instance.ShowNextBox(ps);
        }
    }

    private void Fill(JsonTree ps)
    {
        string message = Localization.Get(ps.GetString("msg"));
        if (message.Length > LongestMessage) message = message[..LongestMessage];
        xLabel("Message")!.Text = message;
        xLabel("tip")?.SetTextKey(ps.GetString("tip"));

        List<string> keys = ButtonsOf(ps);
        // What closes the box by any other way counts as its last button.
        m_btnIndex = keys.Count;
        XList list = xWidget<XList>("btnList")!;
        list.Resize(keys.Count);
        for (int i = 0; i < keys.Count; i++) FillButton(list[i], keys[i], i + 1, Choose);
        if (!ps.GetBool("takes_enter", true)) list[0].Style = "button.secondary";
    }

    private void Choose(int button)
    {
        m_btnIndex = button;
        CloseUI();
    }

    /// <param name="index">From 1; the first one looks like the answer.</param>
    internal static void FillButton(Widget item, string key, int index, Action<int> choose)
    {
        item.Style = index == 1 ? "button.primary" : "button.secondary";
        Label label = item.GetWidget<Label>("Text")!;
        label.SetTextKey(key);
        label.TextColour = index == 1 ? SKColors.White : s_laterButton;
        item.Object.GetComponentInChildren<Button>()!.SetListener(() => choose(index));
    }

    internal static List<string> ButtonsOf(JsonTree ps) => (MessageBoxMode)(ps.GetObject("mode") ?? MessageBoxMode.OK) switch
    {
        MessageBoxMode.OK => ["s_ok"],
        MessageBoxMode.OK_CANCEL => ["s_ok", "s_cancel"],
        MessageBoxMode.OK_NO_CANCEL => ["s_ok", "s_no", "s_cancel"],
        _ => ps.GetObject("btnTexts") as List<string> ?? [],
    };
}
