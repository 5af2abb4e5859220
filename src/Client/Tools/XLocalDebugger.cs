/*
 * Takes commands as text, turns them into a tree and runs each by its name. Text comes in directly
 * through OnGetSystemProperty, or is laid down by SetSystemProperty and fetched by
 * CheckGetSystemProperty. Either way it goes through Read, the check for repeats and then Run. The
 * component is added to the SDK node when instance is first asked for.
 */
namespace Dravo.Client;

/// <summary>Carries out a tester's commands on this machine: "cmd monkey count 500 n 1", or the same as JSON.</summary>
public sealed class XLocalDebugger : XSmartBehaviour
{
    private const int ManyRequests = 100;

    /// <summary>The number of the latest command of each name: what is heard again and again runs once.</summary>
    private readonly Dictionary<string, int> m_cmdCache = [];

    /// <summary>Where commands lie until somebody looks; the test console does at once.</summary>
    private readonly Dictionary<string, string> m_properties = [];

    public static XLocalDebugger instance => GlobalManager.sdk_node.CheckAddComponent<XLocalDebugger>();

    public static bool isShowMainCityDebug { get; private set; }

    public bool isSupportLocalDebugger { get; private set; }

    public void Init()
    {
        m_waitInterval = 2;
        isSupportLocalDebugger = true;
        StartSmartUpdate();
        Log.Info("init local debuger finish");
    }

    /// <summary>
    /// One command lies under each name: a second one laid down before anybody looks replaces the
    /// first.
    /// </summary>
    public void SetSystemProperty(string name, string value) => m_properties[name] = value;

    public void CheckGetSystemProperty(string name)
    {
        // Taking the command out while reading it means that the next look finds nothing.
        if (m_properties.Remove(name, out string? command)) OnGetSystemProperty(command);
    }

    public void OnGetSystemProperty(string text)
    {
        text = text.Trim();
        // Text that makes no command is dropped without a word in the log.
        if (Read(text) is not { } command) return;
        string name = command.GetString("cmd");
        // Errors of a command end here in the log, as with "exception1". The filter lets those of
        // the engine_crash commands through to the caller.
        try
        {
            // The number is noted before the command runs, so one that failed isn't tried again
            // until it comes with another number.
            if (CheckIsCacheCmd(name, command.GetInt("n"))) return;
            Log.Info("OnGetSystemProperty:" + text);
            Run(name, command);
        }
        catch (Exception e) when (!name.StartsWith("engine_crash", StringComparison.Ordinal))
        {
            Log.Exception(e);
        }
    }

    public bool CheckIsCacheCmd(string cmdType, int curN)
    {
        // Only the latest number counts, not whether it is higher: "monkey" with n 1, 1, 2, 1 runs
        // three times, leaving out the second.
        if (m_cmdCache.TryGetValue(cmdType, out int last) && last == curN) return true;
        m_cmdCache[cmdType] = curN;
        return false;
    }

    private static JsonTree? Read(string text)
    {
        if (text.StartsWith('{')) return JsonTree.Parse(text);
        string[] words = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        // Words are read as pairs of name and value: "cmd monkey count 500 n 1" has six and gives
        // three pairs. An odd number of words, or none, gives null. A value with a space in it
        // therefore has to come as JSON.
        return words.Length == 0 || words.Length % 2 != 0 ? null : JsonTree.Create([.. words]);
    }

    private static void Run(string name, JsonTree command)
    {
        // A name that isn't listed does nothing, though its number has been noted by then.
        switch (name)
        {
            case "engine_crash0" or "engine_crash1" or "engine_crash2" or "engine_crash3":
                // FailFast ends the process at once without throwing, so no catch sees it; the
                // break is there only because the language asks for it.
                Environment.FailFast("a tester asked for a crash: " + name);
                break;
            case "exception1":
                throw new NullReferenceException("a tester asked for an error");
            case "exception2":
                SceneObject gone = new SceneObject("gone");
                // The object is really destroyed before the error is thrown, and its name is read
                // afterwards.
                gone.DestroyNow();
                throw new ObjectDisposedException(gone.Name, "a tester asked for an error");
            case "showUIs":
                Log.Info("showUIs Start:" + string.Concat(UIMgr.uiRoot.Children.Select(static ui => $"{ui.Name}isactive:{UIMgr.instance.IsUIActive(ui.Name)}\n")) + "showUIs End");
                break;
            case "showTouchInfo":
                ShowTouches(UiInput.Current?.Touches ?? []);
                break;
            case "showMainCityDebug":
                isShowMainCityDebug = true;
                break;
            case "monkey":
                MonkeyTest.instance?.StartMonkeyTest(command.GetInt("count"));
                break;
            case "changeScrollViewFactor":
                // Screens that can't be found, or have no "mapnode", are passed over.
                foreach (string screen in (string[])["MainCityUI", "WorldMapUI"])
                    if (UIMgr.instance.FindUI(screen)?.GetWidget<ScrollView>("mapnode") is { } map) map.MomentumAmount = command.GetInt("m");
                break;
            case "testHttpClient":
                for (int i = 0; i < ManyRequests; i++)
                    GlobalManager.requestMgr.Request("/node/ping", JsonTree.Create("type", 0), static (_, _, _, _) => { }, msg_block: false);
                // Quitting waits for the next frame, so that all 100 requests are made first;
                // their answers are ignored.
                instance.NextFrame(static _ => World.Current.Quit());
                break;
        }
    }

    private static void ShowTouches(IReadOnlyList<Touch> touches)
    {
        Log.Info($"uiCameratouchCount:{touches.Count} input.touchCount:{World.Current.Input.TouchCount}");
        foreach (Touch touch in touches) Log.Info($"touch press:{touch.Pressed?.Name ?? "null"} touch current:{touch.Hovered?.Name ?? "null"}");
    }
}
