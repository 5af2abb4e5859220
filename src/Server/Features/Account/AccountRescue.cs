/*
 * Runs two exchanges of mailed codes. Someone who gives only a username has a code sent to the
 * stored address and spends it on a new password; someone with a login's token has one sent to a
 * new address and spends it to store that address. SendCode makes and mails both kinds, and each
 * later check names the account, the purpose and the address again.
 */
#pragma warning disable RS0030 // A letter that leaves the game.
using Dravo.Server.Accounts;

namespace Dravo.Server.Features;

/// <summary>The security e-mail of an account, and the codes mailed to it that let a forgotten password be replaced.</summary>
internal sealed class AccountRescue : Module
{
    /// <summary>
    /// The purpose a code is made for, handed to NewCode, IsCode and DropCode alike, so that a
    /// forgotten password and a new address are asked for separately.
    /// </summary>
    private const string Rescue = "rescue";
    private const string NewEmail = "email";

    [Endpoint("qarvoUserMgr/getUserEamilByUsername")]
    private async Task ShowEmailOfName(OpenCall call) => call.Reply["email"] = Mask((await RequireNamed(call)).Email);

    [Endpoint("qarvoUserMgr/sendRandomRescueCode")]
    private async Task SendRescueCode(OpenCall call)
    {
        Account account = await RequireNamed(call);
        // Without a stored address there is nowhere to send a code, so this comes before one is
        // made.
        Refusal.When(account.Email.Length == 0, "s_please_set_security_eamil");
        await SendCode(call, account, Rescue, account.Email);
        call.Reply["email"] = World.Outbox.PlaceOf(Mask(account.Email));
    }

    /// <summary>
    /// Drops no code: the client sends it again with the new password, where ReplacePassword checks
    /// it anew.
    /// </summary>
    [Endpoint("qarvoUserMgr/checkRescueCode")]
    private async Task CheckRescueCode(OpenCall call) => await RequireCode(call, await RequireNamed(call));

    [Endpoint("qarvoUserMgr/useRescueCodeChangePassword")]
    private async Task ReplacePassword(OpenCall call)
    {
        Account account = await RequireNamed(call);
        string password = call.Body.GetString("password");
        AccountPlatform.CheckPassword(password);
        // Comes after the password's own check, so an empty or overlong one is refused before the
        // code is looked at.
        await RequireCode(call, account);
        // DropCode goes along with the new password, so a code that has been used is given up in
        // the same call.
        await World.Accounts.SetPassword(account.Id, password, call.Body.GetString("session_id"), AccountBook.DropCode(account.Id, Rescue));
        await call.TellOwner(account.Id, "s_account_new_password", account.Email);
    }

    [Endpoint("qarvoUserMgr/getUserEamil")]
    private async Task ShowOwnEmail(OpenCall call) => call.Reply["email"] = Mask((await RequireOwn(call)).Email);

    [Endpoint("qarvoUserMgr/sendRandomEmailCode")]
    private async Task SendEmailCode(OpenCall call)
    {
        Account account = await RequireOwn(call);
        string email = call.Body.GetString("email");
        Refusal.Unless(IsAddress(email), "s_email_format_error");
        await SendCode(call, account, NewEmail, email);
        call.Reply["email"] = World.Outbox.PlaceOf(email);
    }

    [Endpoint("qarvoUserMgr/setEmail")]
    private async Task SetEmail(OpenCall call)
    {
        Account account = await RequireOwn(call);
        string email = call.Body.GetString("email");
        // The address is sent a second time here and checked with the code, since SendEmailCode
        // stores none in the account.
        Refusal.Unless(await World.Accounts.IsCode(account.Id, NewEmail, call.Body.GetString("security_code"), email), "s_error_security_code");
        await World.Accounts.EndLogins(account.Id, call.Body.GetString("token"), call.Body.GetString("session_id"),
            AccountBook.SetEmail(account.Id, email) + AccountBook.DropCode(account.Id, NewEmail));
        // The account was read before the change.
        await call.TellOwner(account.Id, "s_account_new_address", account.Email);
    }

    private async Task<Account> RequireNamed(OpenCall call) =>
        await World.Accounts.Find(call.Body.GetString("username")) ?? throw new Refusal("s_username_not_found");

    // The login's own account: a linked one has a password and an address of its own.
    private static Task<Account> RequireOwn(OpenCall call) => call.RequirePassword(call.Body.GetString("token"));

    private async Task RequireCode(OpenCall call, Account account) => Refusal.Unless(
        await World.Accounts.IsCode(account.Id, Rescue, call.Body.GetString("security_code"), account.Email), "s_error_security_code");

    private async Task SendCode(OpenCall call, Account account, string purpose, string email)
    {
        int seconds = World.Tables.Misc.SecurityCodeIntervalTime;
        // No code comes back when the interval in seconds forbids a new one yet; then nothing is
        // mailed.
        string code = await World.Accounts.NewCode(account.Id, purpose, email, seconds) ?? throw new Refusal("s_error_refresh_later");
        // Clients needn't tell more than whether it is Chinese.
        string language = call.Body.GetString("language", call.Body.GetBool("sendChinese") ? "Chinese-S" : Languages.English);
        try
        {
            await World.Outbox.Send(email, World.Content.Text("s_letter_code_title", language),
                string.Format(World.Content.Text("s_letter_code", language), account.Username, code, (int)AccountBook.CodeLifetime.TotalMinutes));
        }
        catch
        {
            // Nobody has it, so the next one needn't wait.
            await World.Accounts.TakeBack(account.Id, code);
            throw;
        }
    }

    private static bool IsAddress(string email) =>
        email.Length <= 100 && email.IndexOf('@') is > 0 and var at && at < email.Length - 1 && !email.Any(char.IsWhiteSpace) && !email.Any(char.IsControl);

    // First letter, stars, domain: enough to recognise one's own address, too little to learn somebody else's.
    private static string Mask(string email) => email.IndexOf('@') is > 0 and var at ? $"{email[0]}***{email[at..]}" : "";
}
