namespace Dravo.Server.Contests;

/// <summary>How a battle has ended: as the server has fought it again, or, where nobody can do that, as the client says and as it can be.</summary>
/// <param name="Contest">What it belongs to, by uid, so that it counts for nothing else.</param>
/// <param name="Battle">Its number there, from 0.</param>
/// <param name="Dead">The player's heroes who have not come out of it.</param>
/// <param name="Damage">What the other side has lost in health.</param>
/// <param name="Time">Seconds fought.</param>
/// <param name="Steps">The battle counts its time in them.</param>
/// <param name="IsLast">Nobody is left for another battle.</param>
/// <param name="States">How its fighters have come out of it, by uid.</param>
/// <param name="Next">Who would be up now.</param>
/// <param name="Replay">Null where nobody needs one.</param>
internal sealed record Verdict(
    string Contest, int Battle, bool HasWon, int Dead, int Damage, float Time, int Steps, bool IsLast, JsonTree States, Lineup Next, JsonTree? Replay)
{
    /// <summary>What a watch over the pie has brought; null for any other battle, and where the program could not tell.</summary>
    public JsonTree? Findings { get; init; }

    /// <summary>Its player has left it, but only after the last blow: it counts, and only the report of its mode is missing.</summary>
    public bool WasSeen { get; init; }

    public string Result => HasWon ? "success" : "fail";
}
