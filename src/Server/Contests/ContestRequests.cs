namespace Dravo.Server.Contests;

/// <summary>What all modes have in common.</summary>
internal sealed class ContestRequests : Module
{
    /// <summary>
    /// A battle has ended on the screen. The report that its mode sends when the winners have cheered need not wait then, and where it never comes
    /// the battle counts all the same.
    /// </summary>
    [Endpoint("contest/over")]
    private void Hear(PlayerCall call) => World.Referee.Foresee(call);
}
