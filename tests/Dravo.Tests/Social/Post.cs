using Dravo.Server.Features;

namespace Dravo.Tests.Social;

internal static class Post
{
    /// <summary>Puts a letter into the player's box, as any feature of the server does.</summary>
    public static void Send(this PlayingClient player, string template, params (string, object?)[] content)
    {
        string uid = player.Record.GetString("uid");
        player.Server.World.Transactions.RunFor(uid, call => call.Player.SendMail(template, content)).GetAwaiter().GetResult();
        player.Ask("sync/slowSync");
    }
}
