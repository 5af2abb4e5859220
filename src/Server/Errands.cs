namespace Dravo.Server;

/// <summary>
/// Rules run one at a time, so none of them may wait. What a rule needs and what takes long to get, such as a record on the disk or the
/// village of a new day, is got beside them: the rule ends with a <see cref="NotAtHand"/>, which takes back all it has changed, others go
/// on, and once everything is there it begins anew.
/// </summary>
internal sealed class Errands(Lock gate, Dice dice)
{
    /// <summary>Who needs even more gets it while the others wait.</summary>
    private const int MostTurns = 40;

    private bool _mayLeave;

    private bool MayLeave => _mayLeave && gate.IsHeldByCurrentThread;

    /// <summary>Carries out a rule while holding the world's lock. An exception must take back what it has changed.</summary>
    public async Task<T> Run<T>(Func<T> rule)
    {
        for (int turn = 1; ; turn++)
        {
            Task arrival;
            lock (gate)
            {
                _mayLeave = turn < MostTurns;
                ulong before = dice.State;
                try
                {
                    return rule();
                }
                catch (NotAtHand missing)
                {
                    // The same is drawn again, however often it takes.
                    dice.State = before;
                    arrival = missing.Arrival;
                }
                finally
                {
                    _mayLeave = false;
                }
            }
            // What went wrong on the way meets the rule when it asks again.
            await arrival.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    /// <summary>Begins something long that the rule needs: beside it, or at once where the rule can't begin anew.</summary>
    public Task<T> Begin<T>(Func<T> work) => MayLeave ? Task.Run(work) : Task.FromResult(work());

    /// <summary>Ends the rule until something has arrived. Returns where that has happened, and where nobody can begin the rule anew: then it has to wait.</summary>
    public void Await(Task arrival)
    {
        if (MayLeave && !arrival.IsCompleted) throw new NotAtHand(arrival);
    }
}

/// <summary>Something that a rule needs is on its way. Only to be caught by whoever begins the rule anew.</summary>
internal sealed class NotAtHand(Task arrival) : Exception
{
    public Task Arrival => arrival;
}
