namespace Dravo.Client;

/// <summary>The button that has a code mailed. Then it waits for a while, whichever screen asked for the letter.</summary>
internal static class CodeLetter
{
    private const string TimeKey = "security_code_get_time";

    private static readonly DateTime s_reference = new(2017, 10, 2);

    private static int Now => (int)(GlobalManager.serverUTCTime - s_reference).TotalSeconds;

    private static KeyValueStore Store => World.Current.Device.Store;

    /// <summary>The language of the letter, for servers that tell no others apart.</summary>
    public static bool sendChinese => LocalizationMgr.language == "Chinese-S";

    /// <param name="canSend">There is an address to write to.</param>
    public static void SetCountDown(XUI screen, bool canSend)
    {
        Button button = screen.xButton("GetRescueBtn")!;
        XCountdown clock = button.Object.GetComponentInChildren<XCountdown>()!;
        int rest = ConfigManager.misc.SecurityCodeIntervalTime - Math.Abs(Now - Store.GetInt(TimeKey));
        if (rest > 0)
        {
            button.IsInteractable = false;
            clock.StartCountdown(rest, () => SetCountDown(screen, canSend));
            return;
        }
        clock.StopCountDown();
        button.IsInteractable = canSend;
        screen.DelayCall(0.1f, _ => button.SetTextKey("s_get_security_code"));
    }

    /// <summary>The letter is on its way.</summary>
    public static void Sent(XUI screen, JsonTree? reply)
    {
        Store.SetInt(TimeKey, Now);
        UIMgr.instance.ShowMessage(Localization.Get("s_success_send_email", reply?.GetString("email")));
        SetCountDown(screen, true);
    }
}
