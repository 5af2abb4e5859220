using Dravo.Server.Accounts;
using Dravo.Server.Content;

namespace Dravo.Server.Features;

/// <summary>A role enters the world: its session begins, and the client receives the whole record.</summary>
internal sealed class WorldEntry : Module
{
    /// <summary>This server is a single node; clients name it in every request.</summary>
    private const string Node = "home";

    /// <summary>For so long somebody waits at his login for the end of a fight that he has left.</summary>
    private static readonly TimeSpan s_patienceForLeft = TimeSpan.FromSeconds(2);

    /// <summary>With what name he has logged in.</summary>
    private const string LoginName = $"{PlayerWriter.Hidden}.login_name";

    private static readonly string[] s_testerRights = ["is_tester", "is_report_gm"];

    /// <summary>Logins that hold no longer are forgotten.</summary>
    public override void StartDay(WorldCall call)
    {
        _ = World.Sessions.DropOld();
        _ = World.Accounts.DropOldTokens();
    }

    /// <summary>Also for whoever has stayed while this server took the place of an earlier one, which may have had other testers.</summary>
    public override void Prepare(PlayerWriter player)
    {
        bool isTester = World.Options.Testers.Contains("*") || World.Options.Testers.Contains(player.Text(LoginName));
        foreach (string right in s_testerRights) player.Set(right, isTester);
    }

    [Endpoint("userMgr/enterWorld")]
    private async Task Enter(OpenCall call)
    {
        string account = await call.RequireAccount();
        string uid = call.Body.GetString("select_uid");
        lock (World.Gate)
        {
            // Whoever names somebody else's role learns no more than for one that doesn't exist.
            Role? role = World.Roles.Find(uid);
            Refusal.Unless(role is not null && role.Account == account, "s_player_gone");
        }

        string session = await World.Sessions.Open(uid);
        World.Gateway.Close(uid);
        // His castle may have begun as a guest's.
        (string Platform, string User)? proved = await call.ProvedUser(call.Body.GetString("login_platform_id"), call.Body.GetString("userID"));
        string username = (await World.Accounts.FindById(proved is { Platform: AccountBook.Platform } own ? own.User : account))?.Username ?? "";
        Task patience = Task.Delay(s_patienceForLeft);
        Bout? left = null;
        PlayerAnswer answer = await World.Transactions.Run(uid, call.Body, "", player =>
        {
            player.Role.LoginTime = player.Now;
            player.Write(World.Roles.Enter(player.Role));
            left = player.Abandon(patience);
            player.Player.Set(BadWords.Language, Languages.Named(call.Body.GetString("language")).Name);
            // Whoever has played on until his login ran out is still the one who logged in.
            if (proved is not null || player.Player.Text(LoginName).Length == 0) player.Player.Set(LoginName, username);
            player.Player.Prepare();
            foreach ((string key, object? value) in player.Player.Visible()) player.Reply[key] = value;
            if (Guild.Of(World, uid) is { } guild) player.Reply["__ext_data"] = Trees.Of(("guild", Trees.Of(("g", guild.Describe()))));
            player.Reply["session_id"] = session;
            player.Reply["node_id"] = Node;
        });
        if (left is not null) _ = World.Referee.EndLater(uid, left);
        call.ReplyText = answer.Body;
    }

    /// <summary>The whole record once more, for a client that has lost step.</summary>
    [Endpoint("sync/syncActorData")]
    private void SendAll(PlayerCall call) => call.Reply["actor_data"] = call.Player.Visible().Clone();
}
