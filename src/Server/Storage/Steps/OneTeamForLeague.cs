namespace Dravo.Server.Storage;

/// <summary>A member of a guild could line up ten teams for the league, of which one ever fought.</summary>
internal sealed class OneTeamForLeague : WorldStep
{
    private const string Teams = "mode_form.guild_match";

    public override int Number => 16;

    public override void Take(Statements db) => ChangeRoles(db, static player =>
    {
        foreach (string team in player.Keys(Teams).FindAll(static team => team != "0")) player.Remove($"{Teams}.{team}");
    });
}
