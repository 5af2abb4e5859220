/*
 * Picks a way to pay from the server's "support_pay" list. StartPay narrows the list with IsFor if
 * "pay_filter" is on, then yields "s_no_payment", runs a single or default mode through
 * AltPayController, or lets the player choose in UISelectPayMode.
 */
namespace Dravo.Client;

/// <summary>Chooses among several ways to pay: by the server's rules, or by asking the player.</summary>
public sealed class PayModeSelectBridge : XSmartBehaviour, IPayAdapter
{
    public static PayModeSelectBridge instance => GlobalManager.sdk_node.CheckAddComponent<PayModeSelectBridge>();

    /// <summary>
    /// Both ends count: [10, 30] admits 10 and 30. A range with fewer than two numbers admits every
    /// level.
    /// </summary>
    public static bool IsRightLevel(JsonTree mode, int level) => mode.GetIntList("level_range") is not [var least, var most, ..] || (level >= least && level <= most);

    public IEnumerator StartPay(JsonTree req)
    {
        JsonTree options = ResourceManager.serverConfig.GetSubJsonTree("more_pay_options") ?? JsonTree.Empty;
        List<JsonTree> modes = options.GetSubJsonTreeList("support_pay");
        SceneObject? player = GlobalManager.main_actor;
        JsonTree? chosen = null;
        // A default mode counts only with the filter on; otherwise several modes lead to the
        // player's choice.
        if (player is not null && options.GetBool("pay_filter"))
        {
            modes = modes.FindAll(mode => IsFor(mode, player.GetPropController()!));
            chosen = modes.Find(static mode => mode.GetBool("default"));
        }
        if (modes.Count == 0 || player is null)
        {
            yield return JsonTree.Create("error", "s_no_payment");
            yield break;
        }
        // A single mode left over is taken even if it isn't marked as default.
        if (modes.Count == 1) chosen = modes[0];
        if (chosen is not null)
        {
            // No result: the mode drives the order from here on.
            Routine payment = player.GetAltPayController()!.StartRoutine(player.GetAltPayController()!.StartPay(req, chosen.GetString("mode")));
            while (!payment.IsDone) yield return null;
            yield break;
        }
        UISelectPayMode.Show(req, modes);
        yield return JsonTree.Create("error", "event_mode");
    }

    private static bool IsFor(JsonTree mode, PropController player)
    {
        string language = LocalizationMgr.GetSystemCurrentLanguage();
        List<string> languages = mode.GetStringList("langs");
        // Minutes from UTC, so 540 stands for UTC+9; -1 means that the mode has no such limit.
        int offset = mode.GetInt("utc_offset", -1);
        // Conditions on language and offset that are left empty let the player through; the others
        // must hold together.
        return IsRightLevel(mode, player.GetInt("level")) && (mode.GetString("lang") is { Length: 0 } || mode.GetString("lang") == language)
            && (languages.Count == 0 || languages.Contains(language)) && (offset == -1 || offset == (int)World.Current.Clock.UtcOffset.TotalMinutes)
            && player.GetInt("pay.history.times") >= mode.GetInt("pay_times");
    }
}
