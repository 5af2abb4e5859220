namespace Dravo.Server.Contests;

/// <summary>
/// Who is up in a series of battles between the numbered teams of two players, and how the heroes have come out of those before: whoever
/// was hurt stays hurt.
/// </summary>
/// <param name="isTeamByTeam">Each team fights once against the one of its number. Otherwise a team stays until all of it is beaten.</param>
internal sealed class Lineup(JsonTree a, JsonTree b, bool isTeamByTeam)
{
    /// <summary>Of all heroes that have fought or brought something along, by uid.</summary>
    public JsonTree States { get; init; } = StatesOf(a, b);

    public int TeamOfA { get; set; }

    public int TeamOfB { get; set; }

    /// <summary>Teams that meet one of their number.</summary>
    public int Pairs => Enumerable.Range(0, a.GetSubJsonTree("formation")!.Count).TakeWhile(team => IsThere(a, team) && IsThere(b, team)).Count();

    /// <summary>Whether side A has a team that is up.</summary>
    public bool HasA => IsThere(a, TeamOfA);

    public bool HasNext => HasA && IsThere(b, TeamOfB) && (isTeamByTeam || !IsBeaten(a) && !IsBeaten(b));

    /// <summary>Whether side A has won. Whoever has no team has lost, and who only draws level with the other side has not beaten it.</summary>
    /// <param name="hasWonLast">The last battle.</param>
    public bool HasWon(int battles, int wins, bool hasWonLast) => battles == 0 ? HasA : isTeamByTeam ? wins * 2 > battles : hasWonLast;

    /// <param name="states">How the battle has left its fighters. Monsters that were made for it alone are not remembered.</param>
    public void Take(JsonTree states)
    {
        foreach ((string hero, object? state) in states)
            if (Has(a, hero) || Has(b, hero)) States[hero] = state;
        if (isTeamByTeam || IsBeaten(a, TeamOfA)) TeamOfA++;
        if (isTeamByTeam || IsBeaten(b, TeamOfB)) TeamOfB++;
    }

    private static JsonTree StatesOf(JsonTree a, JsonTree b)
    {
        JsonTree states = new JsonTree();
        foreach (JsonTree side in (ReadOnlySpan<JsonTree>)[a, b])
            foreach ((string hero, object? state) in side.GetSubJsonTree("hero_state") ?? JsonTree.Empty) states[hero] = state;
        return states;
    }

    private bool IsBeaten(JsonTree side) => side.GetSubJsonTree("formation")!.Keys.All(team => IsBeaten(side, int.Parse(team)));

    private bool IsBeaten(JsonTree side, int team) => Team(side, team)!.Keys.All(hero => States.GetString($"{hero}.S") == "D");

    private static bool Has(JsonTree side, string hero) => side.GetSubJsonTreeList("formation").Exists(team => team.GetSubJsonTree("heroes")?.ContainsKey(hero) == true);

    private static bool IsThere(JsonTree side, int team) => Team(side, team) is { Count: > 0 };

    private static JsonTree? Team(JsonTree side, int team) => side.GetSubJsonTree($"formation.{team}.heroes");
}
