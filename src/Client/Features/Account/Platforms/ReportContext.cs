/*
 * Fills an error report with the client's context and, if there is a living main actor, with as
 * much about the player as is loaded by then.
 */
namespace Dravo.Client;

/// <summary>Who and where: what an error report tells besides the error.</summary>
internal static class ReportContext
{
    public static void Fill(JsonTree report)
    {
        UserPlatformMgr.FillClientContext(report);
        AddPlayer(report);
    }

    private static void AddPlayer(JsonTree report)
    {
        if (!GlobalManager.main_actor.IsAlive()) return;
        // Before the actor controller has started, only the uid is reported, taken from the
        // property controller; with neither, the report has no player data.
        if (GlobalManager.main_actor.GetMainActorController() is { isStarted: true } actor)
        {
            report.SetString("actor_id", actor.id);
            report.SetString("actor_uid", actor.uid);
            report.SetString("name", actor.Object.Name);
            report.SetInt("vip", actor.vip_level);
        }
        else if (GlobalManager.main_actor.GetPropController() is { } properties)
        {
            report.SetString("actor_uid", properties.GetString("uid"));
        }
    }
}
