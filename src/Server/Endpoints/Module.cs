namespace Dravo.Server.Endpoints;

/// <summary>
/// The server's side of one feature: its requests, what a role's record must hold for it, and what a new day resets.
/// Every class that derives from this one is found and started by itself.
/// </summary>
internal abstract class Module
{
    public GameWorld World { get; init; } = null!;

    /// <summary>Modules with a lower number prepare a record earlier.</summary>
    public virtual int Order => 0;

    /// <summary>
    /// Fills in what a record lacks for this feature. Runs whenever a role enters the world, also an old one, and for those who have stayed while
    /// the server began anew.
    /// </summary>
    public virtual void Prepare(PlayerWriter player)
    {
    }

    /// <summary>
    /// Begins a game day of a role: resets what is counted by the day, and gives what comes every day. Runs once for each day, at its start, also
    /// for those on which nobody was there; for a role that is away when it is next touched, by itself or by others.
    /// </summary>
    public virtual void StartDay(PlayerWriter player)
    {
    }

    /// <summary>Begins a game day for what roles share, such as guilds and bosses. Once for each day, also for those on which the server was off.</summary>
    public virtual void StartDay(WorldCall call)
    {
    }

    /// <summary>The same for a game week, which begins on Monday; runs after the start of its day.</summary>
    public virtual void StartWeek(WorldCall call)
    {
    }

    /// <summary>
    /// Carries out what passing time has done to a role by now: jobs that have ended, what has grown. Runs whenever a role is
    /// touched, so it must cost nothing where nothing has happened.
    /// </summary>
    public virtual void PassTime(PlayerWriter player)
    {
    }

    /// <summary>
    /// When something will happen to a role by itself that hangs together with what other features do: <see cref="PassTime"/> then also runs for
    /// that very moment, after everything that came before it.
    /// </summary>
    public virtual DateTime NextMoment(PlayerWriter player) => DateTime.MaxValue;

    /// <summary>The same for a neighbour. He follows from the day alone, so this is only for what others have begun with him.</summary>
    public virtual void PassTimeOfNeighbour(PlayerWriter neighbour)
    {
    }

    /// <summary>
    /// A role leaves its nation: its player gives it up, or takes it elsewhere. Nobody may wait for it from here on, and nothing
    /// that others use may be held by it. Lists need not hear it; they skip whoever is gone.
    /// </summary>
    public virtual void Leave(WorldCall call, PlayerWriter player)
    {
    }

    /// <summary>Answers to requests that a table names, besides the methods marked as endpoints.</summary>
    public virtual IEnumerable<(string Path, Action<PlayerCall> Answer)> TableRequests => [];

    /// <summary>
    /// Gives a sample player what somebody who has come that far has of this feature. Tests open all screens with him and
    /// pictures show him. His level, heroes and bag are there already.
    /// </summary>
    public virtual void GrowSample(PlayerWriter player, SampleStage stage)
    {
    }

    /// <summary>The same for a feature in which others have a part.</summary>
    public virtual void GrowSample(PlayerCall call, SampleStage stage) => GrowSample(call.Player, stage);

    /// <summary>A client looks in, as it does every few minutes. What is put into the news goes to its screens by feature.</summary>
    public virtual void LookIn(PlayerCall call, JsonTree news)
    {
    }

    /// <summary>Hears of everything that any feature announces by <see cref="Deeds.Did"/>.</summary>
    public virtual void Notice(PlayerWriter player, Deed deed)
    {
    }
}
