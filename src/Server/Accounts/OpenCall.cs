using Dravo.Server.Accounts;

namespace Dravo.Server;

/// <summary>
/// One request from somebody who need not be in the world yet. It runs beside others, so it takes the world's lock
/// itself where it touches roles.
/// </summary>
internal sealed class OpenCall(GameWorld world, RequestBody body)
{
    public GameWorld World => world;
    public RequestBody Body => body;
    /// <summary>Members of the reply's body.</summary>
    public JsonTree Reply { get; } = new();

    /// <summary>The whole body as text, where it was written while holding the world's lock; replaces <see cref="Reply"/>.</summary>
    public string? ReplyText { get; set; }

    /// <summary>
    /// The account behind the request: that of its login token or, for somebody already in the world, of the session.
    /// A user id alone proves nothing, because other players can know it.
    /// </summary>
    public async Task<string> RequireAccount()
    {
        (string platform, string user) = (body.GetString("login_platform_id"), body.GetString("userID"));
        if (await ProvedUser(platform, user) is { } proved) return await AccountBehind(proved.Platform, proved.User);
        string account = AccountInWorld();
        // His own token may have run out while he played. One that nobody owns comes from another world, beside the session of whoever played here before.
        Refusal.Unless(body.GetString("token").Length == 0 || await AccountBehind(AccountBook.TakesNamesOfHere(platform) ? AccountBook.Platform : platform, user) == account, "s_error_session_expired");
        return account;
    }

    private async Task<string> AccountBehind(string platform, string user) => await world.Accounts.LinkedTo(platform, user) ?? AccountOf(platform, user);

    /// <summary>The user whom the request's token belongs to, on whatever platform.</summary>
    public async Task<(string Platform, string User)?> ProvedUser(string platform, string user)
    {
        string token = body.GetString("token");
        return await world.Accounts.OwnerOf(token) is { } owner
            ? (AccountBook.Platform, owner)
            : await world.Accounts.VisitorOf(platform, user, token, world.Setting("channel_key"), body.From);
    }

    public static string AccountOf(string platform, string user) => platform == AccountBook.Platform ? user : $"{platform}:{user}";

    /// <summary>The account of the role that is in the world, whatever token came along.</summary>
    public string AccountInWorld()
    {
        string role = world.Sessions.RoleOf(body.GetString("session_id"));
        lock (world.Gate) return world.Roles.Find(role)?.Account ?? throw new Refusal("s_error_session_expired");
    }
}
