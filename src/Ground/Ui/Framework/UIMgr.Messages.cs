namespace Dravo.Client;

public enum MessageBoxMode { OK = 0, OK_CANCEL = 1, OK_NO_CANCEL = 2, CUSTOM = 3 }

/// <summary>Message boxes, toasts, and checks of what the player owns.</summary>
public sealed partial class UIMgr
{
    private const string MessageBoxName = "MessageBox";

    /// <summary>Boxes that wait until the one in view has been answered.</summary>
    private readonly Queue<JsonTree> m_waitingBoxes = new();
    private JsonTree? m_shownBox;

    public void ShowMessage(string msg) => ShowUI("AutoHiddenMessageUI", JsonTree.Create("msg", msg));

    public void ShowMessageBox(string message) => ShowBox(JsonTree.Create("mode", MessageBoxMode.OK, "msg", message));

    /// <param name="takesEnter">Whether the first button is the bright one, which the Enter key presses.</param>
    public void ShowMessageBox(string message, MessageBoxMode mode, Action<JsonTree>? cb, string? tip, bool takesEnter = true) =>
        ShowBox(JsonTree.Create("mode", mode, "msg", message, "callback", cb, "tip", tip, "takes_enter", takesEnter));

    /// <param name="isOpen">Whether the question still stands. When it no longer does, the box closes as if by its last button.</param>
    public void ShowMessageBox(string message, MessageBoxMode mode, List<string> customTexts, Action<JsonTree>? cb, Func<bool>? isOpen = null) =>
        ShowBox(JsonTree.Create("mode", mode, "msg", message, "btnTexts", customTexts, "callback", cb, "is_open", isOpen));

    /// <summary>For what a player does: once he has left, nobody sees it or answers it in his place.</summary>
    public void ShowOKMessageBox(string msg, Action? ok_cb) => AskPlayer(msg, MessageBoxMode.OK, ok_cb, null, "", true);

    /// <inheritdoc cref="ShowOKMessageBox"/>
    /// <param name="takesEnter">Whether the first button is the bright one, which the Enter key presses.</param>
    public void ShowOKCancelMessageBox(string msg, Action? ok_cb, Action? cancel_cb, string? tip = "", bool takesEnter = true) =>
        AskPlayer(msg, MessageBoxMode.OK_CANCEL, ok_cb, cancel_cb, tip, takesEnter);

    /// <summary>Yields "ok" when the box has been closed.</summary>
    public IEnumerator ShowOKMessageBoxAsync(string msg, string? tip)
    {
        string? answer = null;
        ShowMessageBox(msg, MessageBoxMode.OK, _ => answer = "ok", tip);
        while (answer is null) yield return null;
        yield return answer;
    }

    /// <summary>Yields "ok" or "cancel" when the box has been closed.</summary>
    public IEnumerator ShowOKCancelMessageBoxAsync(string msg)
    {
        string? answer = null;
        ShowMessageBox(msg, MessageBoxMode.OK_CANCEL, result => answer = result.GetInt("btnIndex") == 1 ? "ok" : "cancel", "");
        while (answer is null) yield return null;
        yield return answer;
    }

    public static bool CheckHaveMoney(int count) => CheckHave("money", count, "s_error_no_enough_money");

    public static bool CheckHaveDiamond(int count) => CheckHave("diamond", count, "s_error_no_enough_diamond");

    public static string GetResourceIcon(string type)
    {
        foreach ((_, object? row) in ConfigManager.currency ?? JsonTree.Empty)
            if (row is JsonTree currency && currency.GetString("property") == type) return currency.GetString("icon");
        return "";
    }

    private void AskPlayer(string message, MessageBoxMode mode, Action? ok, Action? cancel, string? tip, bool takesEnter) => ShowBox(JsonTree.Create(
        "mode", mode, "msg", message, "callback", (Action<JsonTree>)(result => (result.GetInt("btnIndex") == 1 ? ok : cancel)?.Invoke()), "tip", tip, "takes_enter", takesEnter,
        "is_for_player", GlobalManager.main_actor.IsAlive()));

    /// <summary>Before the player's screens go with him: closing the box that is open would count as his answer.</summary>
    public void DropQuestions()
    {
        if (m_shownBox?.GetBool("is_for_player") == true) m_shownBox.SetObject("callback", null);
        for (int i = m_waitingBoxes.Count; i > 0; i--)
            if (m_waitingBoxes.Dequeue() is var box && !box.GetBool("is_for_player")) m_waitingBoxes.Enqueue(box);
    }

    /// <summary>
    /// A box that somebody waits for must not be lost: the next one opens when this one has been answered.
    /// One without a callback is only news, and the latest news counts.
    /// </summary>
    private void ShowBox(JsonTree ps)
    {
        if (IsUIActive(MessageBoxName) && m_shownBox?.GetUIEventCallback("callback") is not null)
        {
            m_waitingBoxes.Enqueue(ps);
            return;
        }
        m_shownBox = ps;
        ShowUI(MessageBoxName, ps);
    }

    /// <summary>Called by the box once it has given its answer, which may have opened another one.</summary>
    internal void ShowNextBox(JsonTree? answered)
    {
        if (m_shownBox != answered) return;
        m_shownBox = null;
        if (m_waitingBoxes.TryDequeue(out JsonTree? next)) ShowBox(next);
    }

    /// <summary>A message with one button says what will happen when it is pressed. Another page must not press it for the player.</summary>
    private bool IsUnread(SceneObject ui) =>
        ui.Name == MessageBoxName && m_shownBox?.GetUIEventCallback("callback") is not null && UIMessageBox.ButtonsOf(m_shownBox).Count == 1;

    private static bool CheckHave(string property, int count, string complaint)
    {
        if (count == 0 || GlobalManager.main_actor!.GetPropController()!.GetInt(property) >= count) return true;
        instance.ShowMessage(complaint);
        return false;
    }
}
