namespace Dravo.Server.Features;

/// <summary>What clients tell about themselves: their start and their errors. Anyone can send this, so it is kept short.</summary>
internal sealed class ClientReports : Module
{
    private const int LongestReport = 8_000;

    [Endpoint("userMgr/device_start")]
    private Task NoteStart(OpenCall call)
    {
        World.Log.Client($"start {OneLine(call, "client_ver")} {OneLine(call, "os2")} {OneLine(call, "language")}");
        return Task.CompletedTask;
    }

    [Endpoint("logMgr/writeClientLog")]
    private Task NoteError(OpenCall call)
    {
        World.Log.Client($"{OneLine(call, "type")} {OneLine(call, "actor_uid")} {OneLine(call, "client_ver")}: {OneLine(call, "msg")}");
        return Task.CompletedTask;
    }

    private static string OneLine(OpenCall call, string member) => call.Body.GetLine(member, LongestReport);
}
