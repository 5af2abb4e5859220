namespace Dravo.Server.Features;

/// <summary>What a player does with his letters.</summary>
internal sealed class Mails : Module
{
    [Endpoint("mail/getMails")]
    private void SendAll(PlayerCall call) => call.Reply["mails"] = call.Player.Mails();

    [Endpoint("mail/takeMail")]
    private void Take(PlayerCall call) => call.Player.TakeMail(call.Body.GetString("mail_uid"));
}
