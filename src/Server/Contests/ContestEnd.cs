namespace Dravo.Server.Contests;

/// <summary>A contest that is over, as its mode settles it.</summary>
/// <param name="Name">Under which it was open.</param>
/// <param name="Opponent">Whom or what it was about, as the mode knows it.</param>
/// <param name="Sides">What it began with.</param>
/// <param name="HasWon">The player has won the last battle, or most of them where each team fights once.</param>
/// <param name="Dead">His heroes who have not come out of their battles.</param>
/// <param name="Damage">What the other side has lost in health.</param>
/// <param name="Time">Seconds fought.</param>
/// <param name="States">How all who fought have come out of it, by uid.</param>
/// <param name="Battles">Their records for a report, where the mode needs them.</param>
internal sealed record ContestEnd(string Name, string Opponent, Sides Sides, bool HasWon, int Wins, int Dead, int Damage, float Time, JsonTree States, List<JsonTree> Battles)
{
    /// <summary>It has begun on this game day: what a new day renews, such as tries and wounds, is as it was then.</summary>
    public required bool IsOfToday { get; init; }

    /// <summary>What a watch over the pie has brought; null for any other battle, and where no program has fought it.</summary>
    public JsonTree? Findings { get; init; }

    /// <summary>With a battle that isn't counted because its player has left it.</summary>
    public ContestEnd After(Verdict battle) => this with
    {
        HasWon = battle.HasWon,
        Dead = Dead + battle.Dead,
        Damage = Damage + battle.Damage,
        Time = Time + battle.Time,
        States = battle.Next.States,
        Findings = battle.Findings,
    };
}
