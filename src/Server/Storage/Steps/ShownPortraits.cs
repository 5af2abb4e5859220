namespace Dravo.Server.Storage;

/// <summary>Clients didn't know which portraits were paid for.</summary>
internal sealed class ShownPortraits : WorldStep
{
    public override int Number => 13;

    public override void Take(Statements db) => ChangeRoles(db, static player =>
    {
        foreach (string id in player.Keys("private.portraits")) player.Set($"portraits.{id}", true);
        player.Remove("private.portraits");
    });
}
