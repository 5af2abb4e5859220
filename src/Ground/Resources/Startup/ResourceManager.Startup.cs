/*
 * Runs the start-up as a chain of coroutines, each of which yields its result as a text, with "ok"
 * for success. Startup loads the built-in settings, merges the remote ones and the chosen region,
 * then runs InitBasicConfig, the resource packs and InitLoginPlatform, and stops at the first of
 * these that fails. The order matters, as the later steps download from addresses that the
 * settings determine. Stage changes go into s_state, from which the loading screen reads its
 * progress. UpdateState starts the chain and acts on its final text.
 */
namespace Dravo.Client;

/// <summary>The road from a fresh process to the login: settings, region, manifest, notice, tables, texts, login platform.</summary>
public sealed partial class ResourceManager
{
    /// <summary>The start-up's result when the program came without server settings: it stays where it is.</summary>
    public const string NoServer = "no server settings";

    /// <summary>The start sets it.</summary>
    public static ISignIn SignIn { private get; set; } = null!;

    private const string SecondLogo = "UI/logo_show_2";

    /// <summary>Yields "ok" when the player can log in, else an error text. A run after a failure begins anew.</summary>
    public IEnumerator Startup(bool retry)
    {
        (s_state, s_loading_error) = (STATE.IDLE, "");
        Log.Info("resource manager start...");
        // Without built-in server settings nothing later has an address to go to, so the run ends
        // here with a result of its own that the caller can tell from a failure.
        if (BuiltInTexts.Load("server") is null)
        {
            LocalizationMgr.LateStart();
            yield return NoServer;
            yield break;
        }
        bool hasNetwork = LoadBuiltInSettings();
        LocalizationMgr.Start();
        if (!hasNetwork)
        {
            yield return UIMgr.instance.ShowOKMessageBoxAsync("s_no_internet", "");
            GlobalManager.instance.Quit();
            // Ends without yielding a result; the caller sees no "ok" and checks whether the
            // program is quitting.
            yield break;
        }
        SignIn.ReportDeviceStart();
        if (!serverConfig.GetBool("hide_logo")) yield return ShowLogos();

        yield return CheckUpdateServerConfig();
        // Comes after the remote file, which may have brought another list of regions.
        yield return GlobalManager.instance.StartRoutine(SelectRegion());
        TrackingMgr.instance.InitTrackingSystem();
        AdSdkBridge.Instance?.Start();
        _ = SocialSystemMgr.instance;
        // A second run, now that the remote file and the region may have changed the settings
        // since the first.
        LocalizationMgr.Start();
        yield return new WaitSeconds(serverConfig.GetBool("hide_logo") ? 0 : 1);
        // The cast gives null in any other state, and the screen then leaves its bar alone.
        UIUpdate.Show(GlobalManager.instance.currentState as UpdateState);

        AsyncRoutine<string> step = this.StartRoutine<string>(InitBasicConfig());
        // A routine may already be over when StartRoutine returns; waiting is needed only if it
        // isn't. The same pattern recurs at each step.
        if (!step.isOver) yield return step.routineHandle;
        if (step.Value != "ok")
        {
            // Value is null when the step ended without a result; the caller still gets a text.
            yield return step.Value ?? "start-up broke off";
            yield break;
        }
        FirebaseMgr.Init();
        ConfigManager.instance.Preload();

        s_state = STATE.DOWNING_BUNDLES;
        step = this.StartRoutine<string>(DownloadPreupdateResourcePacks());
        if (!step.isOver) yield return step.routineHandle;
        if (step.Value != "ok")
        {
            yield return step.Value ?? "start-up broke off";
            yield break;
        }
        GlobalManager.instance.eventService.FireEvent("patch_on_success", JsonTree.Empty);
        Guard.Run(GlobalManager.instance, static root => root.LateInit());

        step = this.StartRoutine<string>(InitLoginPlatform());
        if (!step.isOver) yield return step.routineHandle;
        if (step.Value == "ok")
        {
            Log.Info("resource manager start ok");
            // Only a successful login platform ends the start-up; progress then reads 1.
            EnterStage(STATE.STARTED, null);
        }
        yield return step.Value ?? "start-up broke off";
    }

    /// <summary>Lets the player choose a login platform when there are several, and starts it.</summary>
    internal IEnumerator InitLoginPlatform()
    {
        if (serverConfig.GetSubJsonTreeList("login_platform_list").Count > 0)
        {
            AsyncRoutine<string> choice = this.StartRoutine<string>(SignIn.ChoosePlatform());
            if (!choice.isOver) yield return choice.routineHandle;
            // Stored before SignIn.Init below, so that the choice is already in the settings when
            // the platform starts.
            serverConfig.SetString("login_platform", choice.Value ?? "");
            SignIn.ForceInit(); // the last start may have chosen another one
        }
        AsyncRoutine<string> start = this.StartRoutine<string>(SignIn.Init());
        if (!start.isOver) yield return start.routineHandle;
        yield return start.Value;
    }

    private static IEnumerator ShowLogos()
    {
        yield return UIMgr.instance.ShowUIAsync("LogoUI", new JsonTree());
        // The second logo is optional: without its texture there is neither a wait nor a second
        // screen.
        if (LoadTexture(SecondLogo) is null) yield break;
        yield return new WaitSeconds(0.8f);
        yield return UIMgr.instance.ShowUIAsync("LogoUI2", new JsonTree());
    }

    /// <returns>False without a network, unless the server is on this very machine.</returns>
    private static bool LoadBuiltInSettings()
    {
        // A missing client file leaves clientConfig as it was; one that can't be parsed leaves it
        // empty.
        if (Load<TextAsset>("client") is { } client)
        {
            clientConfig = JsonTree.Parse(client.Text) ?? new JsonTree();
            Log.Info(Redacted(clientConfig));
        }
        if (JsonTree.Parse(LoadTextAsset("server")) is { } server)
        {
            // Needs the channel from clientConfig, so the client file has to be loaded first.
            ParseServerJson(server, clientConfig.GetString("channel"));
            if (serverConfig.GetBool("debug")) Log.Info(Redacted(server));
            SetCurrentServerConfig(server);
        }
        // Set after the client file has replaced clientConfig, or the entry would be lost.
        clientConfig.SetString("package", World.Current.Device.PackageId);
        Log.Info("package" + World.Current.Device.PackageId);
        // IsServerHere looks at serverUrl, which the merge above has just set.
        return World.Current.Device.IsOnline || IsServerHere;
    }

    /// <summary>Manifest, notice, tables. A notice that can't be had stops nobody.</summary>
    private IEnumerator InitBasicConfig()
    {
        s_state = STATE.DOWNING_UPDATE_SCRIPT;
        AsyncRoutine<string> step = this.StartRoutine<string>(DownloadUpdateConfig());
        if (!step.isOver) yield return step.routineHandle;
        // A failed manifest ends the stage, whereas the notice's result below is not looked at.
        if (step.Value != "ok")
        {
            yield return step.Value;
            yield break;
        }
        s_state = STATE.DOWNING_NOTICE_SCRIPT;
        yield return DownloadUpdateNotice();
        s_state = STATE.PRE_LOAD_SCRIPT;
        step = this.StartRoutine<string>(LoadScriptBundle());
        if (!step.isOver) yield return step.routineHandle;
        yield return step.Value;
    }
}
