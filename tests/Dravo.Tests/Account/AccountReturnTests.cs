/*
 * Shows that a castle linked to a named account can be reached from devices that remember nothing.
 * The account, the link and the address are made by plain server calls, then two games start on
 * new devices: one logs in with the password, the other replaces it by a code from a letter. Both
 * must end in the city as Rowan.
 */
using System.Text.RegularExpressions;
using Dravo.Server;

namespace Dravo.Tests.Account;

/// <summary>The old computer is gone, and with it everything that the game had kept there.</summary>
[Collection("client")]
public sealed class AccountReturnTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Neighbours = 0 })
{
    /// <summary>A guest once linked a named account and gave it an address; the password is forgotten.</summary>
    [Fact]
    public async Task A_linked_account_comes_back_by_its_name_or_by_a_letter()
    {
        using ServerClient guest = await ServerClient.InWorld(_server, "Rowan");
        using ServerClient named = new ServerClient(_server);
        // The link below needs the tokens of both sides, so the name has to be registered before.
        await named.Register("rowan", "porridge");
        await guest.Do("account/link", ("link_uid", named.UserId), ("link_platform", "qarvo"), ("token", named.Token), ("owner_token", guest.Token));
        await guest.Do("qarvoUserMgr/sendRandomEmailCode", ("token", named.Token), ("email", "rowan@home.example"));
        await guest.Do("qarvoUserMgr/setEmail", ("token", named.Token), ("email", "rowan@home.example"), ("security_code", LastCode()));

        // This game is disposed before the next one starts, as both work on the same static
        // managers.
        using (GameDriver game = new GameDriver(_server, new Device())) ComeBack(game, "porridge");

        using GameDriver other = new GameDriver(_server, new Device());
        other.Click("PlatformLoginUI", "enter_game");
        other.WaitFor("QarvoLoginUI");
        other.Type("QarvoLoginUI", "username", "rowan");
        // A wrong password is left in the form on purpose. After the change only Login is pressed,
        // so the form must hold the new one by then.
        other.Type("QarvoLoginUI", "password", "oats");
        other.Click("QarvoLoginUI", "security");
        other.Click("QarvoSecurityCodeUI", "GetRescueBtn");
        // The first letter confirmed the address, so the rescue code is in the second; LastCode
        // would otherwise return the old one.
        other.Until(() => _server.World.Outbox.Kept.Count == 2, what: "the letter");
        other.Type("QarvoSecurityCodeUI", "rescue", LastCode());
        other.Click("QarvoSecurityCodeUI", "ChangeBtn");
        other.Until(() => other.Widget("QarvoSecurityCodeUI", "step2").ActiveSelf, what: "the second step");
        other.Type("QarvoSecurityCodeUI", "password1", "oatmeal");
        other.Type("QarvoSecurityCodeUI", "password2", "oatmeal");
        other.Click("QarvoSecurityCodeUI", "btn");
        other.Until(() => !UIMgr.instance.IsUIActive("QarvoSecurityCodeUI"), what: "the new password");
        // The wrong one is no longer in the way.
        other.Click("QarvoLoginUI", "Login");
        ExpectCastle(other);
    }

    private static void ComeBack(GameDriver game, string password)
    {
        game.LogIn("rowan", password);
        ExpectCastle(game);
    }

    private static void ExpectCastle(GameDriver game)
    {
        game.WaitForState(GlobalManager.SN_CITY);
        Assert.Equal("Rowan", GlobalManager.main_actor!.GetMainActorController()!.actor_name);
    }

    private string LastCode() => Regex.Match(_server.World.Outbox.Kept[^1], @"(?<=code is )\w+").Value;
}
