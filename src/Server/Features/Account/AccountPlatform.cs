using Dravo.Server.Accounts;

namespace Dravo.Server.Features;

/// <summary>The game's own login platform: register, log in, play as a guest, change the password.</summary>
internal sealed class AccountPlatform : Module
{
    private const int LongestName = 40;
    private const int LongestPassword = 200;

    [Endpoint("qarvoUserMgr/register")]
    private async Task Register(OpenCall call)
    {
        bool isGuest = call.Body.GetString("login_mode") == "guest";
        string username = isGuest ? Account.GuestPrefix + Secrets.NewReadable(10) : call.Body.GetString("username");
        string password = isGuest ? Secrets.NewReadable(16) : call.Body.GetString("password");
        if (!isGuest) CheckChosen(username, password);
        World.Accounts.Welcome(call.Body.From);
        Account account = await World.Accounts.Register(username, password, call.Body.Message, isGuest ? null : call.Body.From)
            ?? await FindOwnEarlierTry(call, username, password);
        if (isGuest)
        {
            call.Reply["username"] = username;
            call.Reply["password"] = password;
        }
        await Welcome(call, account);
    }

    [Endpoint("qarvoUserMgr/login")]
    private async Task LogIn(OpenCall call) =>
        await Welcome(call, await RequireLogin(call, call.Body.GetString("password")));

    [Endpoint("qarvoUserMgr/changePassword")]
    private async Task ChangePassword(OpenCall call)
    {
        Account account = await RequireLogin(call, call.Body.GetString("old_password"));
        string password = call.Body.GetString("new_password");
        CheckNew(account.Username, password);
        await World.Accounts.SetPassword(account.Id, password, call.Body.GetString("session_id"));
        await call.TellOwner(account.Id, "s_account_new_password", account.Email);
    }

    /// <summary>Gives a role that was made without an account one, once its player has proved to know the role well.</summary>
    [Endpoint("qarvoUserMgr/checkBindQarvoAccount")]
    private Task BindRole(OpenCall call) =>
        // Every role of this server has an account from its first day on, so there is none left to be claimed.
        throw new Refusal("s_account_already_bound");

    /// <summary>Makes an account for somebody who has logged in through another platform: from now on it leads to his castles, too.</summary>
    [Endpoint("qarvoUserMgr/bindQarvoAccount")]
    private async Task BindPlatformUser(OpenCall call)
    {
        (string platform, string user) = await call.ProvedUser(call.Body.GetString("login_platform_id"), call.Body.GetString("userID")) ?? throw new Refusal("s_error_session_expired");
        // Whoever is led to another account's castles asks its owner for a key.
        Refusal.When(platform == AccountBook.Platform || await World.Accounts.LinkedTo(platform, user) is not null, "s_account_already_bound");
        (string username, string password) = (call.Body.GetString("username"), call.Body.GetString("password"));
        CheckChosen(username, password);
        World.Accounts.Welcome(call.Body.From);
        Account account = await World.Accounts.Register(username, password, call.Body.Message, call.Body.From) ?? await FindOwnEarlierTry(call, username, password);
        string castle = OpenCall.AccountOf(platform, user);
        if (await World.Accounts.Link(AccountBook.Platform, account.Id, castle)) await call.TellOwner(castle, "s_account_new_key", "");
        await Welcome(call, account);
    }

    /// <summary>Whoever bears a guest's name is taken for one, who has no password that he could be asked for.</summary>
    private static void CheckChosen(string username, string password)
    {
        CheckNew(username, password);
        Refusal.When(username.StartsWith(Account.GuestPrefix, StringComparison.OrdinalIgnoreCase), "s_username_taken");
    }

    private static void CheckNew(string username, string password)
    {
        CheckTyped(username, password);
        Refusal.When(username.Length > LongestName || !username.All(IsNameLetter), "s_username_format_error");
        CheckPassword(password);
    }

    private static void CheckTyped(string username, string password)
    {
        Refusal.When(username.Length == 0, "s_username_can_not_empty");
        Refusal.When(password.Length == 0, "s_password_can_not_empty");
    }

    internal static void CheckPassword(string password)
    {
        Refusal.When(password.Length == 0, "s_password_can_not_empty");
        Refusal.When(password.Length > LongestPassword, "s_password_too_long");
    }

    private static bool IsNameLetter(char letter) => char.IsAsciiLetterOrDigit(letter) || letter is '@' or '.' or '_';

    private async Task<Account> RequireLogin(OpenCall call, string password)
    {
        string username = call.Body.GetString("username");
        CheckTyped(username, password);
        return await World.Accounts.LogIn(username, password, call.Body.From) ?? throw new Refusal("s_error_username_or_password");
    }

    // The reply to a registration may have been lost: the same message with the same password is then a login.
    private async Task<Account> FindOwnEarlierTry(OpenCall call, string username, string password)
    {
        Account? account = await World.Accounts.Find(username);
        bool isSameTry = account is not null && call.Body.Message.Length > 0 && account.MadeBy == call.Body.Message
            && Secrets.IsPassword(password, account.PasswordHash);
        return isSameTry ? account! : throw new Refusal("s_username_taken");
    }

    private async Task Welcome(OpenCall call, Account account)
    {
        call.Reply["userID"] = account.Id;
        call.Reply["token"] = await World.Accounts.NewToken(account.Id);
    }
}
