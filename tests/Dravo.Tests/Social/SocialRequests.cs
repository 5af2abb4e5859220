namespace Dravo.Tests.Social;

internal sealed class SocialRequests : RequestCases
{
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("chat/speak", [("channel", "world"), ("words", "Too early")], "s_feature_no_open"),
        ("mail/takeMail", [("mail_uid", "")], Input),
        ("mail/takeMail", [("mail_uid", "m1.diamond")], Input),
        ("email/sendGMEmail", [("title", "Soup"), ("text", "")], Input),
        ("email/sendGMEmail", [("title", new string('x', 41)), ("text", "The soup is cold")], Input),
        ("rank/getRankList", [("category", "everybody")], Input),
        ("modelViewMgr/viewPlayerModeFormation", [("mode", "arena"), ("uid", "nobody")], "s_can_not_found_user"),
    ];
}
