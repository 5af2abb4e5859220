/*
 * Sends a welcome letter once, has waiting letters delivered as time passes, and answers the
 * clients' mail requests. Storing, merging and emptying letters is left to Mailbox, whose
 * extension methods are called here on the player.
 */
namespace Dravo.Server.Features;

/// <summary>What a player does with his letters.</summary>
internal sealed class Mails : Module
{
    private const string Welcomed = "private.welcomed";

    public override void Prepare(PlayerWriter player)
    {
        if (player.Bool(Welcomed)) return;
        // The mark is stored with the player, so later runs of Prepare send no second welcome.
        player.Set(Welcomed, true);
        player.SendMail("welcome", ("ps_0", player.Text("name")));
    }

    public override void PassTime(PlayerWriter player) => player.Call?.Deliver(player);

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        player.SendMail("parcel", ("ps_0", "For the bridge that you mended."), ("money", 2500), ("diamond", 20), ("item_list", (List<string>)["5004", "12", "5020", "3"]));
        player.SendMail("place", ("ps_0", "Pie Watch"), ("ps_1", "3"), ("endless_score", 120));
        if (!stage.HasAll) return;
        player.SendMail("14131");
        player.SendMail("event", ("ps_0", "The Snow Festival"), ("diamond", 60), ("union_score", 40));
    }

    [Endpoint("mail/getMails")]
    private void SendAll(PlayerCall call) => call.Reply["mails"] = call.Player.Mails();

    /// <summary>
    /// Picks by template id from the full list, so these parcels also appear in the answer of
    /// SendAll.
    /// </summary>
    [Endpoint("mail/getUnionGiftPackageMails")]
    private void SendGuildParcels(PlayerCall call) =>
        call.Reply["mails"] = call.Player.Mails().FindAll(static mail => ((JsonTree)mail!).GetString("id") == Mailbox.GuildParcel);

    /// <summary>
    /// An empty, unknown or dotted uid is refused by TakeMail, which otherwise gives what is
    /// enclosed and removes the letter.
    /// </summary>
    [Endpoint("mail/takeMail")]
    private void Take(PlayerCall call) => call.Player.TakeMail(call.Body.GetString("mail_uid"));
}
