#pragma warning disable RS0030 // A letter that leaves the game.
using Dravo.Server.Accounts;
using Dravo.Server.Content;

namespace Dravo.Server.Features;

/// <summary>Whatever leads into an account changes only for somebody who proves that it is his. Then all others are sent out, and the owner hears of it.</summary>
internal static class AccountDoor
{
    private const string Refused = "s_password_needed";

    /// <summary>The account whose password was typed a moment ago to get this token.</summary>
    public static async Task<Account> RequirePassword(this OpenCall call, string token) =>
        await call.World.Accounts.FindById(await call.World.Accounts.OwnerByPassword(token) ?? "") ?? throw new Refusal(Refused);

    /// <summary>
    /// The account of the role in the world, whose owner shows another token of his beside the session. A guest whose castle has no
    /// other door has no password that he could type; other platforms have proved him their own way.
    /// </summary>
    public static async Task<string> RequireOwner(this OpenCall call)
    {
        AccountBook accounts = call.World.Accounts;
        string castle = call.AccountInWorld();
        if (await accounts.FindById(castle) is not { } account) return castle;
        string token = call.Body.GetString("owner_token");
        bool hasPassword = !account.IsGuest || (await accounts.LinksOf(castle)).Count > 0;
        string owner = await (hasPassword ? accounts.OwnerByPassword(token) : accounts.OwnerOf(token)) ?? "";
        Refusal.Unless(owner == castle || await accounts.LinkedTo(AccountBook.Platform, owner) == castle, Refused);
        return castle;
    }

    /// <param name="change">Key of a text that says what has changed.</param>
    /// <param name="email">Where the owner could be reached before.</param>
    public static async Task TellOwner(this OpenCall call, string account, string change, string email)
    {
        try
        {
            await Write(call.World, await SendOthersOut(call, account), change, email);
        }
        catch (Exception failure)
        {
            // It has changed all the same. Whoever read that it hadn't would go on with his old password.
            call.World.Log.Error($"news about account {account}", failure);
        }
    }

    /// <returns>The account's roles.</returns>
    private static async Task<List<string>> SendOthersOut(OpenCall call, string account)
    {
        GameWorld world = call.World;
        string castle = await world.Accounts.LinkedTo(AccountBook.Platform, account) ?? account;
        List<string> roles;
        lock (world.Gate) roles = world.Roles.OfAccount(castle).Select(static role => role.Uid).ToList();
        // All of them are out at once, also where the disk refuses to note it for one.
        List<Task> noted = [];
        foreach (string role in roles.Where(role => !world.Sessions.IsLive(call.Body.GetString("session_id"), role)))
        {
            noted.Add(world.Sessions.Close(role));
            world.Gateway.Close(role);
        }
        await Task.WhenAll(noted);
        return roles;
    }

    private static async Task Write(GameWorld world, List<string> roles, string change, string email)
    {
        string language = "";
        await world.Transactions.RunOutside(work =>
        {
            foreach (PlayerWriter player in roles.FindAll(world.Roles.Has).Select(work.Other))
            {
                player.SendMail("account", ("ps_0", change));
                language = player.Text(BadWords.Language);
            }
        });
        if (email.Length == 0) return;
        string Say(string key) => world.Content.Text(key, language);
        await world.Outbox.Send(email, Say("s_letter_account_title"), string.Format(Say("s_letter_account"), Say(change)));
    }
}
