namespace Dravo.Server.Contests;

/// <summary>
/// A mode in which players fight: it opens contests by <see cref="OpenContest.Open"/>, and says what they bring. How a contest can end, whether it is reported or
/// left, is the same for all of them and stands in <see cref="OpenContest"/>.
/// </summary>
/// <param name="contests">Under which names its contests are open.</param>
internal abstract class BattleMode(params string[] contests) : Module
{
    public bool Holds(string contest) => contests.Contains(contest);

    /// <summary>
    /// A contest is decided: gives what it has brought, and tells it in the reply. Its player may have left after the last blow and be coming in just now, so
    /// nothing may be refused here.
    /// </summary>
    public abstract void Settle(PlayerCall call, ContestEnd end);

    /// <summary>
    /// The player has left a contest before it was decided, and its battle has gone on without him. He shall gain nothing by it, and pay no more than for a lost
    /// one. By default it is as if there had been none.
    /// </summary>
    public virtual void Abandon(PlayerCall call, ContestEnd end)
    {
    }
}
