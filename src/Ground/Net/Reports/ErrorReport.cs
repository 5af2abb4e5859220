namespace Dravo.Client;

/// <summary>Sends the exceptions that the client logs to the server, one a minute at most. Plain errors stay on the device.</summary>
public static class ErrorReport
{
    private const double Pause = 60;

    /// <summary>Adds device and player; the start sets it.</summary>
    public static Action<JsonTree> Describe { get; internal set; } = static _ => { };

    private static double s_errorTime = -Pause;

    public static void SendExceptionToServer(Exception ex, JsonTree? ctx) => __SendToServer("except", ex.ToString(), ctx);

    /// <summary>Nothing is sent: a plain error tells only whoever reads this device's log.</summary>
    public static void SendErrorToServer(string error, JsonTree? ctx) { }

    public static void __SendToServer(string type, string err_str, JsonTree? ctx)
    {
        Log.Info($"__SendToServer{type},{err_str}");
        // Before the start-up has found a server there is nobody to tell.
        if (ResourceManager.serverConfig.GetString("server_url").Length == 0) return;
        double now = World.Current.Clock.RealTime;
        // A clock that went back belongs to a client started anew.
        if (!GlobalManager.requestMgr.IsAlive() || (now >= s_errorTime && now - s_errorTime < Pause)) return;
        JsonTree report = JsonTree.Create("type", type, "msg", err_str, "ctx", ctx ?? new JsonTree());
        s_errorTime = now;
        Describe(report);
        Server.Ask("/logMgr/writeClientLog", report, AskOptions.Silent | AskOptions.Beside);
    }
}
