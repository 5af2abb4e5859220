using Dravo.Server.Accounts;

namespace Dravo.Server.Features;

/// <summary>Further accounts that lead to the castles of an account: above all a name and a password for a guest.</summary>
internal sealed class AccountLinks : Module
{
    [Endpoint("account/getLinkStatus")]
    private async Task Tell(OpenCall call)
    {
        string castle = call.AccountInWorld();
        Account? own = await World.Accounts.FindById(castle);
        JsonTree links = new JsonTree();
        // The account with which the castle began leads there as well, unless only one device knows it.
        if (own is { IsGuest: false }) links[AccountBook.Platform] = Trees.Of(("link_uid", own.Id));
        else if (own is null && castle.Split(':', 2) is [var first, var visitor] && first != AccountBook.Device) links[first] = Trees.Of(("link_uid", visitor));
        foreach ((string platform, string user) in await World.Accounts.LinksOf(castle)) links[platform] = Trees.Of(("link_uid", user));
        call.Reply["links"] = links;
    }

    [Endpoint("account/link")]
    private async Task Link(OpenCall call)
    {
        (string platform, string user) = (call.Body.GetString("link_platform"), call.Body.GetString("link_uid"));
        Refusal.Unless(platform == AccountBook.Platform || World.Setting("channel_key").Length > 0, "s_login_platform_not_inited");
        Refusal.Unless(await call.ProvedUser(platform, user) == (platform, user), "s_error_session_expired");
        string account = await call.RequireOwner();
        // An account that leads here would no longer lead to castles of its own.
        bool hasCastles;
        lock (World.Gate) hasCastles = World.Roles.OfAccount(OpenCall.AccountOf(platform, user)).Any();
        Refusal.When(user == account || hasCastles, "s_account_has_castles");
        Refusal.Unless(await World.Accounts.Link(platform, user, account), "s_account_already_bound");
        await Tell(call, account, "s_account_new_key");
    }

    [Endpoint("account/unlink")]
    private async Task Unlink(OpenCall call)
    {
        string account = await call.RequireOwner();
        Refusal.Unless(await HasOtherWay(call, account), "s_account_is_only");
        Refusal.Unless(await World.Accounts.Unlink(call.Body.GetString("link_platform"), call.Body.GetString("link_uid"), account), "s_account_is_first");
        await Tell(call, account, "s_account_lost_key");
    }

    /// <summary>
    /// Whether somebody who gives up one of his accounts still gets into his castle: by another of them, or by the account with which it began. A
    /// guest's and a device's are known on one device only, and nobody can tell whether that is still there; so he shows that he is on it.
    /// </summary>
    private async Task<bool> HasOtherWay(OpenCall call, string castle)
    {
        if ((await World.Accounts.LinksOf(castle)).Count > 1 || await World.Accounts.FindById(castle) is { IsGuest: false }) return true;
        string token = call.Body.GetString("castle_token");
        if (await World.Accounts.OwnerOf(token) is { } owner) return owner == castle;
        return castle.Split(':', 2) is [var platform, var user]
            && await World.Accounts.VisitorOf(platform, user, token, World.Setting("channel_key"), call.Body.From) is var (proved, who) && OpenCall.AccountOf(proved, who) == castle;
    }

    private async Task Tell(OpenCall call, string account, string change) =>
        await call.TellOwner(account, change, (await World.Accounts.FindById(account))?.Email ?? "");
}
