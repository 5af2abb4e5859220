/*
 * Films the chat, mail, friend and guild screens twice: with a complete player, and with one of
 * level 30 who founds a guild on the way. Both films first bring about the state to be shown, by
 * asking the server and waiting a moment, and then hand each screen name to Take, which opens it,
 * chooses a tab if one is named and calls look.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>All that players see of each other: with many people around, and on the first evening.</summary>
public static class SocialShots
{
    /// <summary>
    /// A name after the slash is the tab to choose on that screen.
    /// </summary>
    private static readonly string[] s_screens =
    [
        "ChatMainUI", "ChatMainUI/private", "MailBoxUI", "GMMailUI", "FriendMainUI", "FriendMainUI/Request", "FriendMainUI/AddFriend", "FriendHireHeroListUI",
    ];

    private static readonly string[] s_guild =
    [
        "GuildMainUI", "GuildMemberListUI", "GuildReqListUI", "GuildManageUI", "GuildNoticeUI", "GuildLogoUI", "GuildChangeNameUI",
    ];

    [Shot("social")]
    public static Film Busy() => new(static look => TakeBusy(look));

    [Shot("social-first-evening")]
    public static Film Empty() => new(static look => TakeEmpty(look));

    private static IEnumerator TakeBusy(Func<string, IEnumerator> look)
    {
        yield return SamplePlayer.Enter(SamplePlayer.Complete);
        yield return SampleScenes.City();
        // Square brackets, a bold tag, two other scripts and an emoji, so that the picture shows
        // how chat deals with each.
        JsonTree words = JsonTree.Create("channel", "world", "words", "Has anybody seen [Maren Vale] with a [Wooden Spoon]? [b]No?[/b] שלום नमस्ते 👋", "head_id", "1");
        foreach (string channel in (string[])["world", "guild"])
        {
            words.SetString("channel", channel);
            Server.Ask("chat/speak", words, static () => { });
            yield return new WaitSeconds(1);
        }
        Server.Ask("email/sendGMEmail", JsonTree.Create("title", "The soup is cold", "text", "It has been cold since Monday. Could somebody look for the lid?"), static () => { });
        yield return new WaitSeconds(6);
        yield return look("hub");
        foreach (string screen in (string[])[.. s_screens, .. s_guild, "GuildListUI", "GuildCreateUI", "ReportGmUI"]) yield return Take(screen, look);
    }

    private static IEnumerator TakeEmpty(Func<string, IEnumerator> look)
    {
        yield return SamplePlayer.Enter();
        yield return SamplePlayer.SetLevel(30);
        yield return SamplePlayer.Command("addItem", "id", ItemRow.Diamonds, "count", 1000);
        yield return SampleScenes.City();
        MailController mails = GlobalManager.main_actor!.GetMailController()!;
        // ToList makes a copy, so the loop holds even if taking a letter changes mailList.
        mails.GetMailList(() => mails.mailList.ToList().ForEach(letter => mails.TakeMail(letter, null, null)));
        yield return new WaitSeconds(1);
        foreach (string screen in (string[])[.. s_screens, "GuildListUI", "GuildCreateUI"]) yield return Take(screen, look);
        // The list of guilds and the form for a new one are filmed before this, the guild's own
        // screens after it, because they need a guild.
        Server.Ask("guild/createGuild", JsonTree.Create("name", "One Spoon", "logo", "guild_logo_1"), static () => { });
        yield return new WaitSeconds(1);
        foreach (string screen in (string[])["GuildMainUI", "GuildMemberListUI", "GuildReqListUI"]) yield return Take(screen, look);
    }

    private static IEnumerator Take(string screen, Func<string, IEnumerator> look)
    {
        string[] parts = screen.Split('/');
        UIMgr.instance.ResetAllUI();
        if (parts[0] == "GuildMainUI") UIGuildMain.Show();
        else Roads.Open(parts[0]);
        yield return new WaitSeconds(1.2f);
        // Comes after the wait, since FindUI has to find the screen open. The chat's tabs hang on
        // another widget than those of the friends screen.
        if (parts.Length > 1) UIMgr.instance.FindUI(parts[0])!.GetComponent<XUI>()!.xWidget<UIToggleEx>(parts[0] == "ChatMainUI" ? "category" : "FuncBtns")!.SetTab(parts[1], true);
        yield return new WaitSeconds(0.6f);
        yield return look(screen.Replace('/', '-'));
    }
}
