/*
 * Sends the requests of registration, login, role-making and account care to a test server and
 * checks who gets in, who is refused and with which code. A ServerClient carries one player's
 * token, session and uid; its Try gives back the answer's code, Do the answer itself. Login yields
 * a token, and Enter opens the session that game requests such as sync/slowSync need. Limits on
 * guessing and on newcomers are checked directly on AccountBook and PasswordTurns. LastCode reads
 * codes from the newest mail in the outbox, so a code must be fetched before another mail is sent.
 */
using Dravo.Server;
using Dravo.Server.Accounts;

namespace Dravo.Tests.Account;

[TakesLong]
public sealed class LoginTests() : ServerTests(new ServerOptions { PasswordRounds = 10 })
{
    [Fact]
    public async Task A_new_player_walks_from_registration_into_the_world()
    {
        using ServerClient client = new ServerClient(_server);
        await client.Register("Fenna", "secret");
        Assert.Empty((await client.Do("userMgr/getActorInfoListAsync", ("token", client.Token))).GetStringList("actor_list"));

        await client.CreateRole("Wobblefox");
        await client.Enter();

        Assert.Equal("Wobblefox", client.Record.GetString("name"));
        Assert.Equal("1", client.Record.GetString("nation_id"));
        Assert.NotNull(client.Record.GetSubJsonTree("property_cd.stamina"));
        Assert.Null(client.Record.GetSubJsonTree("private"));
        Assert.Equal(1, client.Record.GetInt("level", 0));
    }

    [Fact]
    public async Task An_amount_that_no_longer_grows_back_is_not_waited_for()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        // A counter marked full_state is written straight into the stored record. On entering it
        // must be left out, while stamina stays and shows that not all counters are dropped.
        await _server.World.Transactions.RunOutside(call => call.Other(client.Uid).Set("property_cd.patience", Trees.Of(("property", "patience"), ("max_value", 9), ("full_state", true))));
        await client.Enter();
        Assert.False(client.Record.HaveProperty("property_cd.patience"));
        Assert.True(client.Record.HaveProperty("property_cd.stamina"));
    }

    [Fact]
    public async Task Names_and_passwords_are_checked()
    {
        using ServerClient client = new ServerClient(_server);
        await client.Register("Fenna", "secret");
        (string Path, string Name, string Password, string Expected)[] cases =
        [
            ("register", "fenna", "other", "s_username_taken"),
            ("register", "", "x", "s_username_can_not_empty"),
            ("register", "Tom", "", "s_password_can_not_empty"),
            ("register", "a'b", "x", "s_username_format_error"),
            ("register", "Guest_anna", "x", "s_username_taken"), // guests have no password that a thief would be asked for
            ("login", "", "", "s_username_can_not_empty"),
            ("login", "Fenna", "", "s_password_can_not_empty"),
            ("login", "Fenna", "Secret", "s_error_username_or_password"),
            ("login", "Nobody", "secret", "s_error_username_or_password"),
            ("login", "FENNA", "secret", "ok"),
        ];
        // Names are compared without regard to case, passwords with it: FENNA gets in with secret,
        // Fenna doesn't with Secret. An unknown name gets the same code as a wrong password, so a
        // failed login doesn't tell which names exist.
        foreach (var (path, name, password, expected) in cases)
            Assert.Equal(expected, await client.Try($"qarvoUserMgr/{path}", ("username", name), ("password", password)));

        await client.Register("Rowan", "x");
        await client.CreateRole("Rowan");
        // Two spaces count as an empty name, rowan as the Rowan just made, and 22 characters are
        // too long.
        foreach (var (name, expected) in new[] { ("  ", "s_actor_name_can_not_empty"), ("rowan", "s_actor_name_taken"), ("a name that never ends", "s_actor_name_length") })
            Assert.Equal(expected, await client.Try("userMgr/newRole", ("token", client.Token), ("nation_id", "1"), ("name", name), ("master_hero", "140")));
    }

    [Fact]
    public async Task Whoever_guesses_has_to_pause_and_keeps_nobody_else_waiting()
    {
        using ServerClient client = new ServerClient(_server);
        await client.Register("Fenna", "secret");
        AccountBook accounts = _server.World.Accounts;
        // Passwords 0 to 9 are wrong and give null. The next try from the same place is refused
        // even with the right password, and fenna and Fenna count as one name. From home the same
        // login works, so the owner isn't locked out by somebody else's guesses.
        for (var i = 0; i < 10; i++) Assert.Null(await accounts.LogIn("fenna", $"{i}", "thief"));
        await Assert.ThrowsAsync<Refusal>(() => accounts.LogIn("Fenna", "secret", "thief"));
        Assert.NotNull(await accounts.LogIn("Fenna", "secret", "home"));

        PasswordTurns turns = new PasswordTurns();
        using ManualResetEventSlim end = new ManualResetEventSlim();
        // Twenty pieces of work from one place wait for end, which fills what that place may have;
        // the next one from there is refused. The 100 seconds are a limit for a test that goes
        // wrong.
        List<Task<bool>> flood = [.. Enumerable.Range(0, 20).Select(_ => turns.Take("thief", () => end.Wait(100_000)))];
        await Assert.ThrowsAsync<Refusal>(() => turns.Take("thief", () => true));
        // True if the work from home ran while the flood was still held up. Had it queued behind
        // the flood, it would wait for an end that is set further down.
        Assert.True(await turns.Take("home", () => !end.IsSet));
        end.Set();
        Assert.All(await Task.WhenAll(flood), Assert.True);
    }

    [Fact]
    public async Task A_flood_from_everywhere_keeps_itself_waiting()
    {
        PasswordTurns turns = new PasswordTurns();
        using SemaphoreSlim work = new SemaphoreSlim(0);
        // Each of the 400 comes from a place of its own, so no limit per place can stop them;
        // those that get a turn block on work, which has no permit yet.
        List<Task<bool>> flood = [.. Enumerable.Range(0, 400).Select(place => turns.Take($"{place}", () => work.Wait(100_000)))];
        Task<bool> honest = turns.Take("home", () => true);
        // One permit ends one blocked piece of work. That must be enough for the honest one to get
        // his turn, though hundreds asked before him.
        work.Release();
        Assert.True(await honest.WaitAsync(TimeSpan.FromSeconds(100)));
        Assert.InRange(flood.Count(static one => one.IsCompletedSuccessfully), 0, 1);
        // Who has waited longest hears that he should try again.
        Assert.InRange(flood.Count(static one => one.IsFaulted), 100, 300);
        work.Release(400);
        // WhenAll waits for the whole flood but ends in failure because some were refused; the
        // empty continuation keeps that from failing the test.
        await Task.WhenAll(flood).ContinueWith(static _ => { });
    }

    [Fact]
    public async Task Nobody_begins_without_an_end_but_on_this_machine()
    {
        AccountBook accounts = _server.World.Accounts;
        // This machine may begin a thousand times, another address 300 times; its 301st is
        // refused, and that doesn't touch the address next to it.
        for (var i = 0; i < 1000; i++) accounts.Welcome("127.0.0.1");
        for (var i = 0; i < 300; i++) accounts.Welcome("203.0.113.7");
        Assert.Throws<Refusal>(() => accounts.Welcome("203.0.113.7"));
        accounts.Welcome("203.0.113.8");

        using ServerClient client = new ServerClient(_server);
        await client.Register();
        // The address has used up its 300, yet the first role passes; a second role for the same
        // account counts as a newcomer and is refused.
        await Begin("Rowan"); // he was counted with his account
        Assert.Equal("s_many_newcomers", (await Assert.ThrowsAsync<Refusal>(() => Begin("Fenna"))).Code);

        // Calls the endpoint without a socket, since that is how From can be set to a foreign
        // address.
        Task Begin(string name) => _server.World.Endpoints.FindOpenEndpoint("userMgr/newRole")!(new OpenCall(_server.World,
            new RequestBody(Trees.Of(("token", client.Token), ("nation_id", "1"), ("name", name), ("master_hero", "139"))) { From = "203.0.113.7" }));
    }

    /// <summary>Whoever plays on this machine finds his mails in the folder.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Only_players_on_this_machine_read_where_mails_lie(bool isElsewhere)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("dravo-mails-");
        using (GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 0, DataFolder = folder.FullName, ServesTexts = isElsewhere }))
        {
            using ServerClient client = new ServerClient(server);
            await client.Register("Fenna", "old");
            JsonTree sent = await client.Do("qarvoUserMgr/sendRandomEmailCode", ("token", client.Token), ("email", "fenna@home.example"));
            // With ServesTexts the answer repeats the address; without it, it names the outbox
            // folder under DataFolder, where the player can open the mail himself.
            Assert.Equal(isElsewhere ? "fenna@home.example" : Path.Combine(folder.FullName, "outbox"), sent.GetString("email"));
        }
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task A_forgotten_password_is_replaced_by_a_mailed_code()
    {
        using ServerClient client = new ServerClient(_server);
        await client.Register("Fenna", "old");
        Assert.Equal("s_password_needed", await client.Try("qarvoUserMgr/setEmail", ("platform_user_id", client.UserId), ("email", "a@b.c")));
        await client.Do("qarvoUserMgr/sendRandomEmailCode", ("token", client.Token), ("email", "fenna@home.example"));
        await client.Do("qarvoUserMgr/setEmail", ("token", client.Token), ("email", "fenna@home.example"), ("security_code", LastCode()));

        // Whoever knows the name can ask for this, so the answer shows just the first letter:
        // fenna becomes f***.
        Assert.Equal("f***@home.example", (await client.Do("qarvoUserMgr/sendRandomRescueCode", ("username", "Fenna"))).GetString("email"));
        Assert.Equal("s_error_refresh_later", await client.Try("qarvoUserMgr/sendRandomRescueCode", ("username", "Fenna")));
        var code = LastCode();
        // Checking doesn't use the code up, changing the password does: the same code works in the
        // next request and is refused at the end.
        await client.Do("qarvoUserMgr/checkRescueCode", ("username", "Fenna"), ("security_code", code));
        await client.Do("qarvoUserMgr/useRescueCodeChangePassword", ("username", "Fenna"), ("security_code", code), ("password", "new"));
        Assert.Equal("ok", await client.Try("qarvoUserMgr/login", ("username", "Fenna"), ("password", "new")));
        Assert.Equal("s_error_session_expired", await client.Try("userMgr/getActorInfoListAsync", ("token", client.Token)));
        Assert.Equal("s_error_security_code", await client.Try("qarvoUserMgr/checkRescueCode", ("username", "Fenna"), ("security_code", code)));
    }

    /// <summary>Whoever has somebody's session, and even his login of an hour ago, can neither lead it elsewhere nor stay when the password changes.</summary>
    [Fact]
    public async Task A_stolen_session_takes_no_account()
    {
        using ServerClient owner = new ServerClient(_server), thief = new ServerClient(_server), stolen = new ServerClient(_server);
        await owner.Register("Fenna", "secret");
        await owner.CreateRole("Fenna");
        await owner.Enter();
        await owner.Do("qarvoUserMgr/sendRandomEmailCode", ("token", owner.Token), ("email", "fenna@home.example"));
        await owner.Do("qarvoUserMgr/setEmail", ("token", owner.Token), ("email", "fenna@home.example"), ("security_code", LastCode()));
        await thief.Register("Thief", "secret");
        (stolen.Session, stolen.Uid) = (owner.Session, owner.Uid);
        (string Key, object? Value) old = ("token", await AgedToken(owner.UserId));

        // The aged token hasn't expired, but changing the address or linking the account asks for
        // a password typed more recently. The link brings the thief's own valid token for his
        // side, so it is the owner's that fails.
        Assert.Equal("s_password_needed", await stolen.Try("qarvoUserMgr/sendRandomEmailCode", old, ("email", "thief@home.example")));
        Assert.Equal("s_password_needed", await stolen.Try("qarvoUserMgr/setEmail", old, ("email", "thief@home.example"), ("security_code", "123456")));
        Assert.Equal("s_password_needed", await stolen.Try("account/link", ("link_uid", thief.UserId), ("link_platform", "qarvo"), ("token", thief.Token), ("owner_token", old.Value)));

        using ServerClient home = new ServerClient(_server);
        await home.Do("qarvoUserMgr/changePassword", ("username", "Fenna"), ("old_password", "secret"), ("new_password", "other"));
        Assert.Equal("s_error_session_expired", await stolen.Try("sync/slowSync"));
        Assert.StartsWith("To: fenna@home.example", _server.World.Outbox.Kept[^1]);
        home.Uid = owner.Uid;
        await home.LogIn("Fenna", "other");
        await home.Enter();
        Assert.Equal(2, (await home.Do("mail/getMails")).GetSubJsonTreeList("mails").Count(static letter => letter.GetString("id") == "account"));
    }

    /// <summary>A login whose password was typed an hour ago.</summary>
    private async Task<string> AgedToken(string account)
    {
        // The table gets the digest, and the caller the token itself. The expiry lies 6 days and
        // 23 hours ahead, which is how a login of seven days looks after one hour.
        string token = Secrets.NewToken();
        await _server.World.Database.Run(db => db.Execute("INSERT INTO tokens (digest, account, expires) VALUES (?1, ?2, ?3)",
            Secrets.Digest(token), account, ServerClock.Text(ServerClock.MachineNow.AddDays(7).AddHours(-1))));
        return token;
    }

    /// <summary>He can neither use up the owner's tries nor make his letter worthless by asking for the next one.</summary>
    [Fact]
    public async Task A_stranger_keeps_nobody_from_a_new_password()
    {
        using ServerClient client = new ServerClient(_server);
        await client.Register("Fenna", "old");
        await client.Do("qarvoUserMgr/sendRandomEmailCode", ("token", client.Token), ("email", "a@b.c"));
        await client.Do("qarvoUserMgr/setEmail", ("token", client.Token), ("email", "a@b.c"), ("security_code", LastCode()));
        using ServerClient stranger = new ServerClient(_server);
        (string, object?)[] Rescue(string code) => [("username", "Fenna"), ("security_code", code), ("password", "new")];
        await client.Do("qarvoUserMgr/sendRandomRescueCode", ("username", "Fenna"));
        var code = LastCode();
        // Fifty wrong codes, 000000 to 000049, must not use up the tries of the owner, who sends
        // the right one later.
        for (var i = 0; i < 50; i++) Assert.Equal("s_error_security_code", await stranger.Try("qarvoUserMgr/useRescueCodeChangePassword", Rescue($"{i:000000}")));
        _server.Clock.Shift += TimeSpan.FromMinutes(2);
        await stranger.Do("qarvoUserMgr/sendRandomRescueCode", ("username", "Fenna"));
        Assert.NotEqual(code, LastCode());
        // The older code still works two minutes later, although a newer one with other digits has
        // been sent in between.
        Assert.Equal("ok", await client.Try("qarvoUserMgr/useRescueCodeChangePassword", Rescue(code)));
        Assert.Equal("s_error_security_code", await stranger.Try("qarvoUserMgr/useRescueCodeChangePassword", Rescue(LastCode())));
    }

    /// <summary>Knowing somebody's ids, which other players see, must open nothing.</summary>
    [Fact]
    public async Task Ids_of_others_open_nothing()
    {
        using ServerClient victim = await ServerClient.InWorld(_server, "Victim");
        using ServerClient thief = await ServerClient.InWorld(_server, "Thief");
        (string Path, (string, object?)[] Body, string Expected)[] cases =
        [
            ("userMgr/getActorInfoListAsync", [("userID", victim.UserId), ("session_id", "")], "s_error_session_expired"),
            ("userMgr/enterWorld", [("token", thief.Token), ("userID", victim.UserId), ("account_uid", victim.UserId), ("select_uid", victim.Uid)], "s_player_gone"),
            ("nation/unbindActor", [("uid", victim.Uid)], "s_player_gone"),
            ("sync/syncActorData", [("actor_uid", victim.Uid)], "s_error_session_expired"),
            ("account/link", [("link_uid", victim.UserId), ("link_platform", "qarvo"), ("token", thief.Token)], "s_error_session_expired"),
            ("account/unlink", [("link_uid", victim.UserId), ("link_platform", "qarvo")], "s_password_needed"),
        ];
        // Each case gets a client of its own with the thief's uid, and his session except for
        // userMgr, which is called before there is one.
        foreach (var (path, body, expected) in cases)
        {
            using ServerClient stranger = new ServerClient(_server) { Session = path.StartsWith("userMgr") ? "" : thief.Session, Uid = thief.Uid };
            Assert.Equal(expected, await stranger.Try(path, body));
        }
        await victim.Do("sync/syncActorData");
    }

    /// <summary>Whoever runs the server has put another world back, and the game still has a session in that one.</summary>
    [Fact]
    public async Task A_token_that_nobody_owns_founds_no_castle_for_somebody_else()
    {
        using ServerClient player = await ServerClient.InWorld(_server);
        Assert.Equal("s_error_session_expired", await Found("somebody", "Other"));
        // His own token has run out while he played. Some channels take the names of this server.
        foreach (string platform in (string[])["qarvo", "welmo"]) Assert.Equal("ok", await Found(player.UserId, $"At {platform}", platform));

        // The token is worthless in each call, so the answer hangs on whether the user named is
        // the one whose client, with its session, is asking.
        Task<string> Found(string user, string name, string platform = "qarvo") => player.Try("userMgr/newRole",
            ("token", "of nobody"), ("userID", user), ("login_platform_id", platform), ("nation_id", "2"), ("name", name), ("master_hero", "139"));
    }

    /// <summary>He types it where his channel is not at hand.</summary>
    [Fact]
    public async Task Whoever_has_come_through_a_channel_can_have_a_name_for_his_castle()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 0, Configuration = Trees.Of(("channel_key", "a key")) });
        using ServerClient ann = new ServerClient(server) { UserId = "ann", Token = ChannelProof.Token("a key", "ulmek", "ann") };
        (string, object?)[] channel = [("login_platform_id", "ulmek"), ("userID", "ann"), ("token", ann.Token)];
        await ann.Do("userMgr/newRole", [.. channel, ("nation_id", "1"), ("name", "Ann"), ("master_hero", "139")]);
        (string, object?)[] name = [("username", "ann"), ("password", "porridge")];
        // The name is still free and the user right, so it is the made-up proof that is refused;
        // the next request differs in the token alone.
        Assert.Equal("s_error_session_expired", await ann.Try("qarvoUserMgr/bindQarvoAccount", [.. name, ("userID", "ann"), ("login_platform_id", "ulmek"), ("token", "made up")]));
        await ann.Do("qarvoUserMgr/bindQarvoAccount", [.. name, .. channel]);
        // Comes with a token from the new name this time; the account has its name already and
        // gets no second binding.
        Assert.Equal("s_account_already_bound", await ann.Try("qarvoUserMgr/bindQarvoAccount", [("username", "ann"), ("password", "porridge"), ("userID", "ann"), ("token", await TokenOf("ann"))]));
        using ServerClient home = new ServerClient(server) { Token = await TokenOf("ann") };
        Assert.Equal("Ann", (await home.Do("userMgr/getActorInfoListAsync", ("token", home.Token))).GetSubJsonTreeList("actor_list").Single().GetString("name"));

        // Logs in by name, so it works after the binding and not before. The token outlives the
        // client that fetched it.
        async Task<string> TokenOf(string user)
        {
            using ServerClient client = new ServerClient(server);
            await client.LogIn(user, "porridge");
            return client.Token;
        }
    }

    [Fact]
    public async Task The_second_device_takes_over_and_a_released_role_is_gone()
    {
        using ServerClient first = await ServerClient.InWorld(_server);
        using ServerClient second = new ServerClient(_server) { Token = first.Token, Uid = first.Uid };
        // Same token and uid on another client: entering opens a new session and ends the first
        // one, which gets a code of its own rather than s_error_session_expired.
        await second.Enter();
        Assert.Equal("s_error_login_by_other_devices", await first.Try("sync/slowSync"));
        await second.Do("sync/slowSync");
        await second.Do("nation/unbindActor", ("uid", second.Uid));
        Assert.Equal("s_error_session_expired", await second.Try("sync/slowSync"));
    }

    // The lookbehind keeps the words before the code out of the match: "code is 123456" gives
    // 123456. A newest mail without these words gives an empty text.
    private string LastCode() => System.Text.RegularExpressions.Regex.Match(_server.World.Outbox.Kept[^1], @"(?<=code is )\w+").Value;
}
