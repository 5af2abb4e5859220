/*
 * Ties one social account to one castle, keeps the friends who can still be invited, and pays once
 * for reaching the invitation target. What belongs to a player lies under Place in his own record;
 * which castle an account belongs to lies in shared records. Learn stores the list of friends a
 * single time, Invite moves names from that list into a count, and TakeReward compares the count
 * with Target. Binding may come before or after inviting, but the reward needs both.
 */
using Dravo.Server.Accounts;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>Facebook accounts that belong to castles, and friends invited from there. Only where the settings name a social network.</summary>
internal sealed class FacebookFriends : Module
{
    private const string Place = $"{PlayerWriter.Hidden}.facebook";
    private const string Platform = "facebook";
    private const string BindReward = "13220";
    private const string TargetReward = "95019";
    private const string Input = "s_error_input";
    private const int Target = 20;
    private const int MostFriends = 500;
    private const int LongestText = 100;

    private bool IsOffered => World.Configuration.HaveProperty("social_system");

    [Endpoint("facebook/getFacebook")]
    private void Tell(PlayerCall call)
    {
        // A client that asks without the offer gets a reply without "fb_info" and no refusal,
        // unlike with the other endpoints.
        if (!IsOffered) return;
        call.Reply["fb_info"] = Trees.Of(("is_bind", call.Player.Has($"{Place}.id")), ("cur_pro", call.Player.Int($"{Place}.invited")), ("all_pro", Target),
            ("is_take", call.Player.Bool($"{Place}.is_take")), ("is_init", call.Player.Bool($"{Place}.is_init")), ("invite_list", FriendsOf(call.Player)));
    }

    /// <summary>The token shows that the account is the player's. Each account belongs to one castle.</summary>
    [Endpoint("facebook/facebookBind")]
    private void Bind(PlayerCall call)
    {
        RequireOffer();
        string user = call.Body.GetString("fid");
        // The claimed id must equal the one that the token yields, so a valid token for another
        // account is refused too.
        Refusal.When(user.Length == 0 || ChannelProof.UserOf(World.Setting("channel_key"), Platform, call.Body.GetString("token")) != user, "s_error_session_expired");
        Refusal.When(call.Player.Has($"{Place}.id"), "s_account_already_bound");
        string name = Secrets.Digest(user);
        // The first two characters of the digest choose the shared record: a digest beginning with
        // "ab" is looked up in "facebook:ab" alone.
        RecordWriter known = call.Shared($"facebook:{name[..2]}");
        // Whoever has given up a castle may begin anew.
        Refusal.When(known.Has(name) && World.Roles.Has(known.Text(name)), "s_facebook_taken");
        known.Set(name, call.Player.Uid);
        call.Player.Set($"{Place}.id", user);
        call.Player.SendMail(BindReward);
    }

    /// <summary>The client sends those who can be invited as "game_friends", and those who already play as "friends".</summary>
    [Endpoint("facebook/initInviteFriends")]
    private void Learn(PlayerCall call)
    {
        RequireOffer();
        // A second list would bring back friends already taken out by Invite, and they could be
        // counted again.
        Refusal.When(call.Player.Bool($"{Place}.is_init"), Input);
        // One entry with an empty or overlong id or name refuses the whole request, before
        // anything is stored.
        List<object?> friends = call.Body.GetSubJsonTreeList("game_friends", MostFriends).DistinctBy(static one => one.GetString("id"))
            .Select(static object? (one) => Trees.Of(("id", Short(one, "id")), ("name", Short(one, "name")))).ToList();
        call.Player.Set($"{Place}.friends", friends);
        call.Player.Set($"{Place}.is_init", true);
    }

    /// <summary>Each friend counts once.</summary>
    [Endpoint("facebook/facebookInvite")]
    private void Invite(PlayerCall call)
    {
        RequireOffer();
        HashSet<string> invited = call.Body.GetSubJsonTreeList("friends").ConvertAll(static one => one.GetString("id")).ToHashSet();
        List<JsonTree> friends = FriendsOf(call.Player);
        // Ids that are not on the stored list have no effect. With 10 friends stored and 3 ids
        // sent, one of them unknown, 8 stay and the count grows by 2.
        List<object?> left = friends.Where(one => !invited.Contains(one.GetString("id"))).ToList<object?>();
        Refusal.When(left.Count == friends.Count, Input);
        call.Player.Add($"{Place}.invited", friends.Count - left.Count);
        call.Player.Set($"{Place}.friends", left);
    }

    [Endpoint("facebook/takeTargetReward")]
    private void TakeReward(PlayerCall call)
    {
        RequireOffer();
        // The flag under "is_take" makes this a single payment; 19 invited friends are refused, 20
        // are enough.
        Refusal.When(!call.Player.Has($"{Place}.id") || call.Player.Int($"{Place}.invited") < Target || call.Player.Bool($"{Place}.is_take"), Input);
        call.Player.Set($"{Place}.is_take", true);
        call.Player.GiveReward(World.Tables.Need<MailTemplateRow>(TargetReward));
    }

    /// <summary>Keeps who has brought a player here; the first one counts.</summary>
    [Endpoint("facebook/checkIsInRequest")]
    private void NoteInviter(PlayerCall call)
    {
        RequireOffer();
        call.Player.SetMissing($"{Place}.invited_by", Short(call.Body, "from_id"));
    }

    private static List<JsonTree> FriendsOf(PlayerWriter player) => player.Trees($"{Place}.friends");

    /// <summary>
    /// Refuses a text that is empty or longer than LongestText; it doesn't cut it.
    /// </summary>
    private static string Short(RequestBody record, string name)
    {
        string text = record.GetString(name);
        Refusal.When(text.Length is 0 or > LongestText, Input);
        return text;
    }

    private void RequireOffer() => Refusal.Unless(IsOffered, "s_facebook_is_not_support");
}
