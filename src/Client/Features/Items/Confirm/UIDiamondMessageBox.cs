namespace Dravo.Client;

/// <summary>Asks before diamonds are spent, until the player says that he need not be asked. The next start asks again, and others are asked.</summary>
[Screen("DiamondMessageBox")]
public sealed class UIDiamondMessageBox : XUI
{
    /// <summary>The player who need not be asked.</summary>
    private static string? s_trusting;

    private static string PlayerId => GlobalManager.main_actor?.GetPropController()?.GetString("uid") ?? "";

    private static bool IsAsked => s_trusting != PlayerId;

    private JsonTree? m_ps;
    private int m_btnIndex;

    public UIDiamondMessageBox()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        animationMode = ANIMATION_MODE.NONE;
    }

    /// <param name="cb">Gets the pressed button as "btnIndex", from 1.</param>
    public static void ShowDiamondMessageBox(string message, MessageBoxMode mode, Action<JsonTree>? cb, string? tip) =>
        UIMgr.instance.ShowUI("DiamondMessageBox", JsonTree.Create("mode", mode, "msg", message, "callback", cb, "tip", tip));

    /// <summary>Asks, or pays at once when the player doesn't want to be asked.</summary>
    public static void ShowOKCancelDiamondMessageBox(string msg, Action? ok_cb, Action? cancel_cb, string? tip)
    {
        if (IsAsked)
            ShowDiamondMessageBox(msg, MessageBoxMode.OK_CANCEL, result => (result.GetInt("btnIndex") == 1 ? ok_cb : cancel_cb)?.Invoke(), tip);
        else ok_cb?.Invoke();
    }

    [Sample]
    private static void OpenSample() => ShowDiamondMessageBox("Pay 30 diamonds to finish at once?", MessageBoxMode.OK_CANCEL, null, "");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        JsonTree ps = m_ps = e.ps;
        xLabel("Message")!.SetTextKey(ps.GetString("msg"));
        xLabel("tip")!.SetTextKey(ps.GetString("tip"));
        List<string> keys = UIMessageBox.ButtonsOf(ps);
        // What closes the box by any other way counts as its last button.
        m_btnIndex = keys.Count;
        int number = 0;
        xWidget<XList>("btnList")!.Fill(keys, (item, key) => UIMessageBox.FillButton(item, key, ++number, Choose));
        XCheckBox approve = xSubObject("approve_toggle")!.CheckAddComponent<XCheckBox>();
        approve.SetCheck(!IsAsked, false);
        approve.SetListener(static isApproved => s_trusting = isApproved ? PlayerId : null);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        JsonTree? ps = m_ps;
        m_ps = null;
        if (GlobalManager.isQuitting || ps?.GetUIEventCallback("callback") is not { } callback) return;
        JsonTree result = JsonTree.Create("btnIndex", m_btnIndex);
        if (ps.GetObject("userdata") is { } userdata) result.SetObject("userdata", userdata);
        callback(result);
    }

    public override void OnEscape() => CloseUI();

    private void Choose(int button)
    {
        m_btnIndex = button;
        CloseUI();
    }
}
