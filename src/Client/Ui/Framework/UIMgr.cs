/*
 * Gives access to the running screen manager and writes the text of messages and message boxes to
 * the log. OnCreated has to run before anybody reads instance, which otherwise throws instead of
 * giving null.
 */
namespace Dravo.Client;

public enum MessageBoxMode { OK = 0, OK_CANCEL = 1, OK_NO_CANCEL = 2, CUSTOM = 3 }

/// <summary>Opens and closes screens.</summary>
public sealed class UIMgr : XSmartBehaviour
{
    private static UIMgr? s_instance;

    public static UIMgr instance => s_instance ?? throw new InvalidOperationException("the screen manager is not running");

    protected override void OnCreated() => s_instance = this;

    public void ShowMessage(string msg) => Log.Info(msg);

    public void ShowOKMessageBox(string msg, StdCallbackFunc? ok_cb) => Log.Info(msg);

    public void ShowMessageBox(string msg, MessageBoxMode mode, List<string> customTexts, UIEventCallback? cb) => Log.Info(msg);
}
