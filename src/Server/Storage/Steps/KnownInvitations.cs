namespace Dravo.Server.Storage;

/// <summary>Nobody noted that a player had sent his first letter. Whoever has come far has written many.</summary>
internal sealed class KnownInvitations : WorldStep
{
    private const int Experienced = 10;

    public override int Number => 17;

    public override void Take(Statements db) => ChangeRoles(db, static player => player.SetMissing("lottery.has_invited", player.Int("level") >= Experienced));
}
