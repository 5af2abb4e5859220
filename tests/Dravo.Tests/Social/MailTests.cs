/*
 * Follows letters from the server into the mail box screen and the player's record, and a player's
 * own letter through the form for the makers. Each test drives a client with GameDriver, while
 * PlayingClient.Send puts a letter into the box as the server would. Client and server work beside
 * each other, so the tests wait with Until for the list to change before they look at a screen.
 */
namespace Dravo.Tests.Social;

/// <summary>Letters from the server to the bag.</summary>
[Collection("client")]
public sealed class MailTests : IDisposable
{
    private readonly PlayingClient _player = new();

    private GameDriver Game => _player.Game;

    private MailController Mails => _player.Actor.GetMailController()!;

    public void Dispose() => _player.Dispose();

    [Fact]
    public void Letters_are_read_and_taken_until_the_box_closes()
    {
        Game.Root.GotoState("City", false, null);
        Game.WaitForState("City");
        // On some days a festival has sent one, too.
        Mails.GetMailList(null);
        // The list is asked for and comes later. Without the wait the loop below could run over an
        // empty list and leave a festival's letter lying there.
        Game.Until(() => Mails.mailList.Count > 0, what: "the letters");
        // Takes everything but the welcome letter, so that the box holds exactly two letters once
        // the parcel has come.
        foreach (JsonTree gift in Mails.mailList.Where(static mail => mail.GetString("id") != "welcome"))
            _player.Ask("mail/takeMail", JsonTree.Create("mail_uid", gift.GetString("uid")));
        // The text carries a colour mark, a placeholder and a link, none of which may take effect
        // on the screen. The item list holds id and count in turn: two of 5004 and one of 5020.
        _player.Send("parcel", ("ps_0", "[ff0000]{0}[url=x]"), ("diamond", 50), ("union_score", 7), ("vip_exp", 3), ("item_list", new List<string> { "5004", "2", "5020", "1" }));
        Assert.True(_player.Actor.GetGuideController()!.IsNeedHandle("mail"));
        // Read before the letter is taken, since the parcel's 50 diamonds are checked as a
        // difference.
        int diamonds = _player.Record.GetInt("diamond");

        Game.Click("MainUI", "mail_box");
        Game.WaitFor("MailBoxUI");
        // The newest letter lies on top and is the one that the box opens with.
        Assert.Equal(["parcel", "welcome"], Mails.mailList.Select(static mail => mail.GetString("id")));
        Assert.StartsWith("[ff0000]{0}[url=x]", Game.Widget("MailBoxUI", "text_text").GetComponent<Label>()!.PlainText);
        // Diamonds, union score, vip experience and two kinds of items make 3 + 2 = 5 boxes.
        // Hidden children of the layout do not count.
        Assert.Equal(5, Game.Widget("MailBoxUI", "reward_layout").Children.Count(static box => box.ActiveSelf));
        Game.Click("MailBoxUI", "take");
        Game.Until(() => Mails.mailList.Count == 1, what: "the letter to be taken");
        Assert.Equal((diamonds + 50, 7), (_player.Record.GetInt("diamond"), _player.Record.GetInt("union_score")));

        // The list is shorter before the screen has moved on to the next letter, so it gets a
        // moment to do so.
        Game.Run(0.3f);
        Assert.Equal(Localization.Get("s_letter_welcome_title"), Game.TextOf("MailBoxUI", "title_text"));
        Game.Click("MailBoxUI", "take");
        // Taking the last letter closes the screen by itself, and the mark on the mail box goes
        // out with it.
        Game.Until(static () => !UIMgr.instance.IsUIActive("MailBoxUI"), what: "the empty box to close");
        Assert.False(_player.Actor.GetGuideController()!.IsNeedHandle("mail"));

        // The empty box can still be looked into.
        Game.Run(1);
        Game.Click("MainUI", "mail_box");
        Game.WaitFor("MailBoxUI");
        Assert.True(Game.Widget("MailBoxUI", "nothing").ActiveInHierarchy);
    }

    [Fact]
    public void A_letter_that_comes_while_another_is_read_lies_in_the_open_box()
    {
        Game.Root.GotoState("City", false, null);
        Game.WaitForState("City");
        Game.Click("MainUI", "mail_box");
        Game.WaitFor("MailBoxUI");
        // The count and the open title are noted before the parcel is sent. Afterwards there must
        // be one letter more under the same title.
        int letters = Mails.mailList.Count;
        string reading = Game.TextOf("MailBoxUI", "title_text");
        _player.Send("parcel", ("ps_0", "soup"), ("diamond", 50));
        Game.Until(() => Mails.mailList.Count == letters + 1, what: "the new letter");
        Game.Run(0.3f);
        // New letters go to the top of the list, and yet the one being read must not be swapped
        // for the newcomer.
        Assert.Equal(reading, Game.TextOf("MailBoxUI", "title_text"));
        Assert.Contains(Localization.Get("s_letter_parcel_title"), Game.Widget("MailBoxUI", "mail_list").GetComponentsInChildren<Label>().Select(static label => label.Text));
    }

    /// <summary>
    /// Blanks count as empty. If both fields are empty, one message speaks for both; otherwise the
    /// field at fault is named. A title of one letter is too short and "Soup" is long enough, while
    /// "cold" is too short for a text.
    /// </summary>
    [Theory]
    [InlineData("  ", " ", "s_input_is_empty")]
    [InlineData("  ", "The soup is cold", "s_suggest_title_empty_tip")]
    [InlineData("Soup", "", "s_suggest_content_empty_tip")]
    [InlineData("S", "The soup is cold", "s_hero_gmmail_title_limit_1")]
    [InlineData("Soup", "cold", "s_suggest_content_empty_tip_1")]
    [InlineData("Soup", "The soup is cold", "s_send_email_success")]
    public void A_letter_to_the_makers_is_whole_or_not_sent(string title, string text, string answer)
    {
        UIMgr.instance.ShowUI("GMMailUI");
        Game.WaitFor("GMMailUI");
        Game.Type("GMMailUI", "title_area", title);
        Game.Type("GMMailUI", "content", text);
        Game.Click("GMMailUI", "send");
        // Some messages have a placeholder that is filled in when they are shown, so the
        // comparison stops before the first brace.
        string start = Localization.Get(answer).Split('{')[0];
        Game.Until(() => UIMgr.instance.IsUIActive("AutoHiddenMessageUI")
            && Game.Widget("AutoHiddenMessageUI", "UI").GetComponentInChildren<Label>()!.Text.StartsWith(start, StringComparison.Ordinal), what: start);
        // The form closes after success and stays open after a refusal, so that what was typed is
        // not lost.
        Game.Until(() => UIMgr.instance.IsUIActive("GMMailUI") == (answer != "s_send_email_success"), what: "the form's end");
    }
}
