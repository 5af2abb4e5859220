namespace Dravo.Server.Contests;

/// <summary>What all modes have in common.</summary>
internal sealed class ContestRequests : Module
{
    /// <summary>A battle has ended on the screen. The report that its mode sends when the winners have cheered need not wait then.</summary>
    [Endpoint("contest/over")]
    private Task Hear(OpenCall call) => World.Referee.Foresee(World.Sessions.RoleOf(call.Body.GetString("session_id")), call.Body);
}
