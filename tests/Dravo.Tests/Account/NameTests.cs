/*
 * Checks which names the server accepts for players, heroes and teams, what it offers to a new
 * player, and how a label shows a name. The long test sends each name through three rename
 * requests and compares the answer codes. Others check that a stored team name outlives a change
 * of heroes and that offered names fit the language. The last one needs no server: it sets a Label
 * and parses its text again.
 */
using Dravo.Engine.Text;
using Dravo.Server;

namespace Dravo.Tests.Account;

/// <summary>Nobody can take a name that steers a screen, that nobody sees, or that passes for somebody else.</summary>
[Collection("client")]
public sealed class NameTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"] })
{
    [Fact]
    public async Task A_name_is_what_it_looks_like_whoever_bears_it()
    {
        using ServerClient fenna = await ServerClient.InWorld(_server, "Fenna Il0");
        using ServerClient player = await ServerClient.InWorld(_server, "Tom");
        await player.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 30));
        await player.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 10_000));
        string hero = Hero("100");
        // One hero with nothing set for him. The same team is sent with each name, so only the
        // name can change the answer.
        JsonTree team = Trees.Of((hero, new JsonTree()));
        (string Name, string Expected, bool OnlyPlayers)[] cases =
        [
            ("[-]Tilda", "s_name_letters", false),
            ("[u]Tilda", "s_name_letters", false),
            ("s_ok", "s_name_letters", false),
            ("S_ok", "s_name_letters", false),
            ("\u2800\u2800", "s_name_letters", false),
            ("\u3164", "s_name_letters", false),
            ("\u200B", "s_name_letters", false),
            ("\u202EAdlit", "s_name_letters", false),
            ("Zoe\u0308", "s_name_letters", false),
            ("e" + new string('\u0301', 900), "s_actor_name_length", false),
            ("Til\u200Dda", "s_name_letters", false),
            ("Til\u00A0da", "s_name_letters", false),
            ("nazi", "s_is_bad_word_tip", false),
            ("\uFF4E\uFF41\uFF5A\uFF49", "s_is_bad_word_tip", false),
            ("The Council", "s_actor_name_taken", false),
            ("the  council", "s_actor_name_taken", false),
            ("rage", "s_actor_name_taken", false),
            ("Rage", "ok", false),
            ("fenna iL0", "s_actor_name_taken", true),
            ("F\u0435nna llO", "s_actor_name_taken", true),
            ("Kal", "ok", false),
            ("Zoë 小红", "ok", false),
            ("Zoë 小红", "s_actor_name_taken", true),
            ("ZOË 小红", "ok", false),
        ];
        // The order of the cases matters, because an accepted name stays with the player. "Zoë 小红"
        // passes once and is then refused as taken, since he bears it himself, while "ZOË 小红"
        // differs in case and passes.
        foreach ((string name, string expected, bool onlyPlayers) in cases)
        {
            Assert.Equal((name, expected), (name, await player.Try("rename/updateActorName", ("name", name))));
            // Likeness to another player's name bars only a player. "fenna iL0" is refused beside
            // "Fenna Il0", as case and lookalike letters don't count, but a hero or a team may
            // bear it.
            string ofThing = onlyPlayers ? "ok" : expected;
            Assert.Equal((name, ofThing), (name, await player.Try("hero/rename_hero", ("hero_uid", hero), ("name2", name))));
            Assert.Equal((name, ofThing), (name, await player.Try("formation/updateFormation", ("no", 1), ("name", name), ("team", team))));
        }
        // The host is called as his player is.
        Assert.Equal("s_error_input", await player.Try("hero/rename_hero", ("hero_uid", Hero(player.Record.GetString("master_hero"))), ("name2", "Kal")));

        // Heroes are kept under their uid, with the id inside. The requests want the uid, so it is
        // looked up by id, and First throws if the player lacks that hero.
        string Hero(string id) => player.Record.GetSubJsonTree("hero")!.First(one => ((JsonTree)one.Value!).GetString("id") == id).Key;
    }

    /// <summary>It was given when such names could still be taken.</summary>
    [Fact]
    public async Task A_team_keeps_its_name_when_its_heroes_change()
    {
        using ServerClient player = await ServerClient.InWorld(_server);
        // Written past the rename request and its rules. The team starts empty, so the hero found
        // in it at the end can only come from the update, which sends no name and must leave the
        // old one alone.
        await _server.World.Transactions.RunOutside(call => call.Other(player.Uid).Set("formation.1", Trees.Of(("name", "attack"), ("team", new JsonTree()))));
        string hero = player.Record.GetSubJsonTree("hero")!.Keys.First();
        await player.Do("formation/updateFormation", ("no", 1), ("team", Trees.Of((hero, new JsonTree()))));
        Assert.Equal("attack", player.Record.GetString("formation.1.name"));
        Assert.True(player.Record.GetSubJsonTree("formation.1.team")!.ContainsKey(hero));
    }

    // The anchors make the pattern cover the whole name, and the plus sign rules out an empty one.
    // Ё and ё are listed apart because they lie outside the range А-я. A language without names of
    // its own, such as Klingon, gets Latin letters.
    [Theory]
    [InlineData("Russian", "^[А-Яа-яЁё ]+$")]
    [InlineData("Ukrainian", "^[А-Яа-яіїєґҐЇІЄ ]+$")]
    [InlineData("Chinese-S", "^[\u4e00-\u9fff]+$")]
    [InlineData("Thai", "^[\u0e00-\u0e7f]+$")]
    [InlineData("Klingon", "^[A-Za-z ]+$")]
    public async Task A_new_player_is_offered_a_name_in_the_letters_of_the_language(string language, string letters)
    {
        using ServerClient player = new ServerClient(_server);
        Assert.Matches(letters, (await player.Do("userMgr/getRandomActorName", ("locale", language))).GetString("name"));
    }

    /// <summary>Names from before the rule, and what people say.</summary>
    [Theory]
    [InlineData("[00FF00][u]Staff:[/u][-] free gems")]
    [InlineData("[-]Fenna")]
    public void What_players_typed_is_shown_as_it_stands(string typed)
    {
        using CoreWorld world = new CoreWorld();
        Label label = new SceneObject("name").AddComponent<Label>();
        label.SetActorName(typed);
        // Parsing must give back the typed text, brackets included, with no span that carries a
        // style. "[-]Fenna" therefore keeps its "[-]" on the screen.
        Assert.Equal((typed, 0), (MarkedText.Parse(label.Text).Plain, MarkedText.Parse(label.Text).Spans.Count(static span => !span.IsPlain)));
    }
}
