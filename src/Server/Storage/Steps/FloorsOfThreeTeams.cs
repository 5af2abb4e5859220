namespace Dravo.Server.Storage;

/// <summary>How many victories decide a floor of the tower was reckoned from its row; now it stands with the sides of the contest.</summary>
internal sealed class FloorsOfThreeTeams : WorldStep
{
    public override int Number => 20;

    public override void Take(Statements db) => db.Execute("""
        UPDATE contests SET sides = json_set(sides, '$.parameters.wins_needed', json_extract(sides, '$.parameters.most_battles') / 2 + 1)
        WHERE CASE WHEN json_valid(sides) THEN json_extract(sides, '$.parameters.combat_name') = 's_babel_name' AND json_extract(sides, '$.parameters.most_battles') > 0 END
        """);
}
