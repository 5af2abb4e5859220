/*
 * Checks on the server that gifts for friends from outside are tied to proof. One test links
 * accounts of the network to castles with signed tokens and tries wrong ones in between. The other
 * passes invitation codes from one player to another and follows what the inviter gets from his
 * friend's purchase and levels. The steps build on each other, so their order matters.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.Social;

/// <summary>Friends from outside the game bring gifts: once each, and only for what is true.</summary>
public sealed class OutsideFriendsTests() : ServerTests(new ServerOptions
{
    PasswordRounds = 10,
    Testers = ["*"],
    Configuration = Trees.Of(("channel_key", Key), ("social_system", Trees.Of(("provider", "qarvo"))), ("support_invitation_codes", true)),
})
{
    // The server gets this key as channel_key, and the test signs its tokens with it. A token
    // signed with another key is refused.
    private const string Key = "a key of the test";

    [Fact]
    public async Task An_account_is_linked_by_its_owner_to_one_castle()
    {
        using ServerClient owner = await ServerClient.InWorld(_server), other = await ServerClient.InWorld(_server, "Tilda");
        // A token is made for one user, so that of fb2 proves nothing about fb1.
        string ofOwner = ChannelProof.Token(Key, "facebook", "fb1"), ofOther = ChannelProof.Token(Key, "facebook", "fb2");
        // The rows run in order on the same two castles. An empty token, a token of another user
        // and one with a guessed key fail first. Then the owner links fb1, after which he cannot
        // add fb2 and the other cannot have fb1, though the token is right; fb2 is still free for
        // her. The user stands on both sides of the comparison so that a failure shows whose row
        // it was.
        foreach (var (client, user, token, expected) in ((ServerClient, string, string, string)[])
        [
            (other, "fb1", "", "s_error_session_expired"), (other, "fb1", ofOther, "s_error_session_expired"),
            (other, "fb1", ChannelProof.Token("guessed", "facebook", "fb1"), "s_error_session_expired"),
            (owner, "fb1", ofOwner, "ok"), (owner, "fb2", ofOther, "s_account_already_bound"), (other, "fb1", ofOwner, "s_facebook_taken"), (other, "fb2", ofOther, "ok"),
        ])
            Assert.Equal((user, expected), (user, await client.Try("facebook/facebookBind", ("fid", user), ("token", token))));
        Assert.True((await owner.Do("facebook/getFacebook")).GetBool("fb_info.is_bind"));

        // He gives up his castle and begins anew.
        await owner.Do("nation/unbindActor", ("token", owner.Token), ("uid", owner.Uid));
        await owner.CreateRole("Rowan");
        await owner.Enter();
        // The link went with the old castle. If it had stayed, this would be refused as
        // s_facebook_taken.
        await owner.Do("facebook/facebookBind", ("fid", "fb1"), ("token", ofOwner));
    }

    [Fact]
    public async Task A_code_brings_a_share_of_purchases_and_letters_for_levels()
    {
        using ServerClient inviter = await ServerClient.InWorld(_server), friend = await ServerClient.InWorld(_server, "Tilda");
        // The two codes belong to two separate rewards, so a friend can redeem one of each.
        string luxury = (await inviter.Do("share/getLuxuryInviteInfo")).GetString("info.code"), nobility = (await inviter.Do("share/getNobilityInviteInfo")).GetString("info.code");
        foreach (var code in (string[])[luxury, nobility])
        {
            Assert.Equal("s_redeem_own", await inviter.Try("activity/redeem", ("code", code)));
            // The code is sent in small letters on purpose: typing it that way must work. Using it
            // up counts for the code itself, so the next try in its true spelling is refused.
            Assert.Equal("Rowan", (await friend.Do("activity/redeem", ("code", code.ToLowerInvariant()))).GetString("inviter"));
            Assert.Equal("s_redeem_used", await friend.Try("activity/redeem", ("code", code)));
        }
        // Noted before the sale, so that the inviter's share can be checked as a difference.
        var diamonds = inviter.Record.GetInt("diamond");
        // The sale is delivered straight through the server's own code with a made-up receipt,
        // without a shop.
        Assert.True(await Sales.Deliver(_server.World, new Payment("a receipt", friend.Uid, $"{friend.Uid}_1", Sales.Find(_server.World.Tables, "diamonds_320")!)));
        await friend.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 30));

        JsonTree info = (await inviter.Do("share/getLuxuryInviteInfo")).GetSubJsonTree("info")!;
        // The friend's purchase of diamonds_320 brings the inviter 32. As she is his one guest,
        // the total and her own line are equal.
        Assert.Equal(("32", "32", diamonds + 32), (info.GetString("total_rebate"), info.GetString($"user_list.{friend.Uid}.total_rebate"), inviter.Record.GetInt("diamond")));
        info = (await inviter.Do("share/getNobilityInviteInfo")).GetSubJsonTree("info")!;
        // The friend went to level 30, which passes 18 and 28 but not 38.
        Assert.Equal((1, 1, 0), (info.GetInt("level_list.18"), info.GetInt("level_list.28"), info.GetInt("level_list.38")));
    }
}
