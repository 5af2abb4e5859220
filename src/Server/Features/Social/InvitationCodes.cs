/*
 * Activate looks a code up in a shared book and ties the two players together: the newcomer keeps
 * the inviter's uid, the inviter keeps the newcomer's. From then on Notice follows that tie,
 * turning a purchase into diamonds and a rise in level into letters for the inviter. Codes come
 * into being in InfoOf, when a player opens one of the two pages. Both kinds use the same paths
 * and differ only by the kind in them. While the setting is off, codes are turned down, pages stay
 * unanswered and existing ties earn nothing.
 */
using Dravo.Server.Accounts;

namespace Dravo.Server.Features;

/// <summary>
/// Two codes of each player that bring friends into the game, where the settings want it. Friends type them where gift codes go.
/// The first gives the inviter a share of the diamonds that they buy, the second a letter for levels that they reach.
/// </summary>
internal sealed class InvitationCodes : Module
{
    private const string Place = $"{PlayerWriter.Hidden}.share";
    private const string Luxury = "luxury";
    private const string Nobility = "nobility";
    private const int CodeLength = 9;
    private const int MostFriends = 10;
    /// <summary>
    /// Serves twice: as the most friends on a nobility code, and as the most letters an inviter
    /// gets for any one level.
    /// </summary>
    private const int MostRising = 30;
    private const int MostToday = 1000;
    private const int Share = 10; // per cent

    /// <summary>
    /// The level a friend must reach and the mail template that the inviter gets for it. The levels
    /// are also keys of the inviter's counters, so changing one starts a new counter.
    /// </summary>
    private static readonly (int Level, string Letter)[] s_levels =
        [(18, "13201"), (28, "13202"), (38, "13203"), (48, "13204"), (58, "13205"), (68, "13206"), (78, "13207")];

    private bool IsOffered => IsOfferedBy(World);

    /// <summary>Lets a player in on somebody's code; false when it is none.</summary>
    public static bool Activate(PlayerCall call, string code)
    {
        // These checks come before the lookup because BookOf cuts off the first character, which
        // an empty code lacks, and because a dot in the code would be read as a step in the path.
        if (!IsOfferedBy(call.World) || code.Length != CodeLength || !code.All(char.IsAsciiLetterOrDigit)) return false;
        // An entry reads "kind uid", as InfoOf writes it. An unknown code gives no such pair and
        // ends here.
        if (call.Shared(BookOf(code)).Text(code).Split(' ') is not [var kind, var uid]) return false;
        Refusal.When(uid == call.Player.Uid, "s_redeem_own");
        // The limit is one inviter for each kind, so a player may still use one luxury code and
        // one nobility code.
        Refusal.When(call.Player.Has($"{Place}.{kind}.inviter"), "s_redeem_used");
        PlayerWriter inviter = call.Other(uid);
        Refusal.When(FriendsOf(inviter, kind).Count >= MostOf(kind), "s_redeem_full");
        call.Player.Set($"{Place}.{kind}.inviter", uid);
        inviter.Set($"{Place}.{kind}.users.{call.Player.Uid}", 0);
        call.Reply["inviter"] = inviter.Role.Name;
        return true;
    }

    public override void Notice(PlayerWriter player, Deed deed)
    {
        if (deed.Name == Deeds.Recharged && InviterOf(player, Luxury) is { } friend) ShareDiamonds(player, friend, deed.Count);
        // The count of this deed is the number of levels gained, so taking it from the present
        // level gives the level before.
        if (deed.Name == Deeds.LevelUp && InviterOf(player, Nobility) is { } guide) TellOfLevels(player, guide, player.Int("level") - deed.Count);
    }

    [Endpoint("share/getLuxuryInviteInfo")]
    private void TellLuxury(PlayerCall call)
    {
        if (!IsOffered) return;
        JsonTree info = InfoOf(call, Luxury), users = new JsonTree();
        foreach (Role role in FriendsOf(call.Player, Luxury))
            users[role.Uid] = Trees.Of(("user_id", role.Uid), ("user_name", role.Name), ("user_level", role.Level), ("total_rebate", $"{call.Player.Int($"{Place}.{Luxury}.users.{role.Uid}")}"));
        info["total_rebate"] = $"{call.Player.Int($"{Place}.total")}";
        info["local_rebate"] = $"{call.Player.Int($"{Place}.today")}";
        info["max_local_rebate"] = $"{MostToday}";
        info["user_list"] = users;
    }

    [Endpoint("share/getNobilityInviteInfo")]
    private void TellNobility(PlayerCall call)
    {
        if (!IsOffered) return;
        InfoOf(call, Nobility)["level_list"] = Trees.Of([.. s_levels.Select(one => ($"{one.Level}", (object?)call.Player.Int($"{Place}.levels.{one.Level}")))]);
    }

    /// <summary>The code is made when somebody first asks for it.</summary>
    private static JsonTree InfoOf(PlayerCall call, string kind)
    {
        string code = call.Player.Text($"{Place}.{kind}.code");
        if (code.Length == 0)
        {
            code = Secrets.NewReadable(CodeLength).ToUpperInvariant();
            // Both entries are needed: the book lets Activate find the inviter, and the player's
            // own copy keeps the next request from making another code.
            call.Shared(BookOf(code)).Set(code, $"{kind} {call.Player.Uid}");
            call.Player.Set($"{Place}.{kind}.code", code);
        }
        JsonTree info = Trees.Of(("code", code), ("times", FriendsOf(call.Player, kind).Count), ("max_times", MostOf(kind)));
        call.Reply["info"] = info;
        return info;
    }

    private static void ShareDiamonds(PlayerWriter buyer, PlayerWriter inviter, int bought)
    {
        // The share is rounded down and cut to what is left of the day's limit. For 95 diamonds it
        // is 950 / 100 = 9, but with 995 already received today only 5 are given.
        int share = Math.Min(bought * Share / 100, MostToday - inviter.Int($"{Place}.today"));
        if (share <= 0) return;
        inviter.Add("diamond", share);
        inviter.Add($"{Place}.total", share);
        inviter.Add($"{Place}.{Luxury}.users.{buyer.Uid}", share);
        inviter.AddToday($"{Place}.today", share);
    }

    private static void TellOfLevels(PlayerWriter player, PlayerWriter inviter, int before)
    {
        foreach ((int level, string letter) in s_levels)
        {
            // Each listed level passed on the way counts, so a jump over several sends several
            // letters. Rising from 27 to 30 skips 18, which was reached before, reports 28 and
            // leaves 38 for later.
            if (level <= before || level > player.Int("level") || inviter.Int($"{Place}.levels.{level}") >= MostRising) continue;
            inviter.Add($"{Place}.levels.{level}", 1);
            inviter.SendMail(letter, ("ps_0", player.Role.Name), ("ps_1", level));
        }
    }

    /// <summary>
    /// Null when the setting is off, the player has no inviter, the inviter has left the game, or
    /// no call is under way through which to reach his record.
    /// </summary>
    private PlayerWriter? InviterOf(PlayerWriter player, string kind) =>
        IsOffered && player.Text($"{Place}.{kind}.inviter") is { Length: > 0 } uid && World.Roles.Find(uid) is not null ? player.Call?.Other(uid) : null;

    /// <summary>Whoever has left the game makes room for somebody else.</summary>
    private static List<Role> FriendsOf(PlayerWriter player, string kind) => [.. player.Keys($"{Place}.{kind}.users").Select(player.World.Roles.Find).OfType<Role>()];

    private static int MostOf(string kind) => kind == Luxury ? MostFriends : MostRising;

    /// <summary>
    /// Codes are spread over several shared records by their first character.
    /// </summary>
    private static string BookOf(string code) => $"codes:{code[..1]}";

    private static bool IsOfferedBy(GameWorld world) => world.Configuration.GetBool("support_invitation_codes", false);
}
