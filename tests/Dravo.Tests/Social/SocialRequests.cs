/*
 * Lists chat, mail, rank, friend and guild requests as plain data, each case in Cheats with the
 * message key the server has to answer. Nothing is sent from here; the two overrides hand their
 * lists to whatever RequestCases does with them. Cheats holds requests that have to be turned
 * down, Orders one that comes without an expected answer.
 */
namespace Dravo.Tests.Social;

internal sealed class SocialRequests : RequestCases
{
    /// <summary>
    /// Expected wherever a membership is needed, guild chat and the union's name included. Creating
    /// and joining a guild expect Closed instead.
    /// </summary>
    private const string NoGuild = "s_guild_none";
    private const string Closed = "s_feature_no_open";
    /// <summary>
    /// Expected where a uid leads to no player, here "nobody" and "n2-3". The uid "n1-3" gets other
    /// answers, so the two must not be swapped.
    /// </summary>
    private const string Nobody = "s_player_gone";

    /// <summary>
    /// The two email cases fail for different reasons: one has an empty text under a good title,
    /// the other a title of 41 characters over a good text. An id with a dot, such as "n1-3.level",
    /// has the form of a path into a record, and counts as bad input.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("chat/speak", [("channel", "world"), ("words", "Too early")], Closed),
        ("chat/speak", [("channel", "private"), ("words", "Psst")], Closed),
        ("chat/speak", [("channel", "guild"), ("words", "Let me in")], NoGuild),
        // No social network belongs to a plain game.
        .. ((string[])["facebookBind", "initInviteFriends", "facebookInvite", "takeTargetReward", "checkIsInRequest"]).Select(static one => ($"facebook/{one}", ((string, object?)[])[], "s_facebook_is_not_support")),
        ("mail/takeMail", [("mail_uid", "")], Input),
        ("mail/takeMail", [("mail_uid", "m1.diamond")], Input),
        ("email/sendGMEmail", [("title", "Soup"), ("text", "")], Input),
        ("email/sendGMEmail", [("title", new string('x', 41)), ("text", "The soup is cold")], Input),
        ("rank/getRankList", [("category", "everybody")], Input),
        ("modelViewMgr/viewPlayerModeFormation", [("mode", "arena"), ("uid", "nobody")], Nobody),
        ("friend/requestAddFriend", [("uid", "n1-3")], Closed),
        ("friend/cancelRequestAddFriend", [("uid", "nobody")], Nobody),
        ("friend/refuseAddFriend", [("uid", "n2-3")], Nobody),
        ("friend/agreeAddFriend", [("uid", "n1-3")], Input),
        ("friend/delFriend", [("uid", "n1-3")], Input),
        ("friend/giveStamina", [("uid", "n1-3")], Input),
        ("friend/takeStamina", [("uid", "n1-3.level")], Input),
        ("friend/isCanFriendCombat", [("opponent_uid", "n1-3")], Input),
        ("friend/startFriendCombat", [("opponent_uid", "n1-3")], Input),
        ("guild/createGuild", [("name", "Too early"), ("logo", "guild_logo_1")], Closed),
        ("guild/requestJoin", [("gid", "g1-1")], Closed),
        ("guild/getGuildInfo", [], NoGuild),
        ("guild/listMember", [], NoGuild),
        ("guild/listRequests", [], NoGuild),
        ("guild/leaveGuild", [], NoGuild),
        ("guild/approveJoin", [("req_uid", "n1-3")], NoGuild),
        ("guild/denyRequest", [("req_uid", "n1-3")], NoGuild),
        ("guild/appointLeader", [("mem_uid", "n1-3"), ("gid", "g1-0")], NoGuild),
        ("guild/kickMember", [("mem_uid", "n1-3")], NoGuild),
        ("guild/changeNotice", [("notice", "Mine")], NoGuild),
        ("guild/setAutoJoin", [("auto_join", true)], NoGuild),
        ("guild/changeLogo", [("logo", "guild_logo_1")], NoGuild),
        ("guild/changeName", [("name", "Mine")], NoGuild),
        ("union/changeUnionName", [("union_name", "Mine")], NoGuild),
    ];

    public override IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) => [("friend/refreshSuggestFriends", [])];
}
