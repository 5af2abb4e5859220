/*
 * Lets three players, from rich to new, send random requests to one server and gathers whatever
 * goes wrong, to fail once at the end with the seed and the whole list. Each step asks for one
 * path and compares the player's state before and after; between the steps time jumps, guilds
 * form, players log in anew and the server restarts. One seeded dice makes all the choices here.
 * The clock stands still except while a wait moves it, so a change between two looks comes from
 * the request. Records are read under the world's gate or in one of its errands.
 */
using Dravo.Server;
using Dravo.Server.Features;
using Dravo.Server.Players;

namespace Dravo.Tests.Server;

/// <summary>
/// Players who do whatever can be done, in any order, at any time. After each step their clients know what the server knows, and nothing has come from nowhere.
/// </summary>
[TakesLong]
public sealed class WanderingPlayerTests : IDisposable
{
    private const int StepsToRestart = 700;

    /// <summary>A line of quests can have 30 rewards ready, each to be had once.</summary>
    private const int MostForNothing = 40;

    /// <summary>Under these names an answer tells what it brings.</summary>
    private static readonly string[] s_gifts = ["item_list", "items", "rewards", "reward", "drop_items", "extra_items"];

    /// <summary>Marks in a gift that are nothing to be had, and experience, which turns into levels.</summary>
    private static readonly string[] s_marks = ["star_level", "exp", "actor_exp", "hero_exp", "vip_exp"];

    private static readonly TimeSpan[] s_waits = [TimeSpan.FromMinutes(5), TimeSpan.FromHours(1), TimeSpan.FromHours(7), TimeSpan.FromDays(1), TimeSpan.FromDays(7)];

    /// <summary>What the Grand Cup has to offer.</summary>
    private static readonly string[] s_cupDays = ["signup", "score", "16->8", "8->4", "4->2", "2->1"];

    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;
    private readonly int _seed = WanderingPlayer.Setting("DRAVO_WANDER_SEED", 1);
    private readonly Dice _dice;
    /// <summary>
    /// A set, so the same fault on the same path is told once, however often it is met.
    /// </summary>
    private readonly HashSet<string> _faults = [];
    /// <summary>
    /// Faults of a state, without the path that showed them; see NoteOnce.
    /// </summary>
    private readonly HashSet<string> _lasting = [];

    /// <summary>How each request has been answered: "ok" if ever, else the last refusal.</summary>
    private readonly Dictionary<string, string> _answers = [];
    /// <summary>
    /// Replaced at every restart, after which the clients have to be moved to the new one.
    /// </summary>
    private GameServer _server;

    public WanderingPlayerTests()
    {
        _dice = new Dice((ulong)_seed);
        _server = Start();
    }

    public void Dispose()
    {
        // The server goes first, for its database lies in the folder.
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public async Task Whatever_is_asked_for_the_accounts_are_right()
    {
        // Sorted, so that a seed leads to the same paths again. The test command is left out: it
        // hands out things for nothing, which Ask would count as a fault.
        string[] paths = [.. _server.World.Endpoints.PlayerPaths.Where(static path => path != "test/execCmd").Order()];
        Person[] players = [await Arrive("Rich", "complete", 100_000), await Arrive("Halfway", "middle", 100_000), await Arrive("New", "20", 0)];
        // Can only be done when all have arrived; the list holds the player's own uid too.
        foreach (Person one in players) one.Hand.People = [.. players.Select(static other => other.Client.Uid)];
        await Gather(players);
        // The path that is to end a fight just begun, or empty. While it is set, the same player
        // stays on, for the fight is his.
        string next = "";
        Person player = players[0];
        for (int step = WanderingPlayer.Setting("DRAVO_WANDER_STEPS", 150); step > 0; step--)
        {
            if (next.Length == 0) player = OneOf(players);
            // With the usual 150 steps this makes about four waits and three new logins, while a
            // second gathering comes in about half of the runs.
            if (_dice.Below(40) == 0) await Wait(players);
            if (_dice.Below(200) == 0) await Gather(players);
            if (_dice.Below(50) == 0) await LogInAnew(player);
            // The steps count down, so the last one, step 1, has a restart before its request even
            // in a short run; 1500 steps have theirs at 1401, 701 and 1.
            if (step % StepsToRestart == 1) await StartAnew(players);
            string path = next.Length > 0 ? next : player.Hand.Next(paths);
            bool begins = await Ask(player, path) == "ok" && _server.World.Endpoints.FindFight(path) is { BeginsFight: true };
            // Most fights are seen through.
            next = begins && _dice.Below(5) > 0
                ? OneOf([.. paths.Where(other => WanderingPlayer.AreOfOneKind(path, other) && _server.World.Endpoints.FindFight(other) is { EndsFight: true }), ""]) : "";
        }
        // On demand, writes to the named file which paths have not once been answered with "ok",
        // to show what the wandering doesn't reach.
        if (Environment.GetEnvironmentVariable("DRAVO_WANDER_LEFT") is { Length: > 0 } list) await File.WriteAllLinesAsync(list, paths.Where(path => _answers.GetValueOrDefault(path) != "ok").Select(path => $"{path} ({_answers.GetValueOrDefault(path, "never asked")})"));
        Assert.True(_faults.Count == 0, $"{_faults.Count} faults with seed {_seed}\n{string.Join('\n', _faults)}");
    }

    /// <summary>Asks for something and looks whether it was done right. What brings something for nothing is asked for again until it ends.</summary>
    private async Task<string> Ask(Person player, string path)
    {
        var body = player.Hand.AnythingFor(path);
        string answer = "ok";
        // The same body is sent again while it is accepted and the player's wealth grows without
        // any loss. A refusal, no change or a price paid ends it; a 40th gain in a row is a fault.
        for (int times = 1; ; times++)
        {
            (string hidden, SortedDictionary<string, long> before, int errors) = (Hidden(player), Wealth(player), _server.Errors);
            JsonTree reply = await player.Client.Ask(path, null, body);
            SortedDictionary<string, long> after = Wealth(player);
            // Only the first reply is passed on to the hand; the repetitions serve the check
            // alone.
            if (times == 1) player.Hand.Hear(path, body, reply);
            answer = reply.GetString("errorCode");
            // An "ok" stays, even if later requests to the path are refused.
            if (_answers.GetValueOrDefault(path) != "ok") _answers[path] = answer;
            if (_server.Errors > errors) _faults.Add($"{path}: an error of the server");
            // A refusal has to come before anything is written, or a request that failed would
            // leave half its work behind.
            if (answer != "ok" && hidden != Hidden(player)) _faults.Add($"{path}: refused with {answer}, but changed what is hidden");
            foreach (string fault in Mirror.Faults(_server, player.Client.Uid, player.Client.Record)) _faults.Add($"{path} ({answer}): {fault}");
            // What these find lies in the state and would turn up again after every step, hence
            // NoteOnce.
            lock (_server.World.Gate)
                foreach (string fault in Possessions.Faults(_server.World.Records.Get(player.Client.Uid).Tree, _server.Clock.UtcNow)) NoteOnce(path, fault);
            if (answer == "ok") foreach (string fault in Ties.Faults(_server.World, player.Hand.People)) NoteOnce(path, fault);
            // A refusal of a repetition still counts as "ok", since the first request was done;
            // the main loop relies on this to know that a fight has begun. Both dictionaries are
            // sorted alike, so they can be compared pair by pair.
            if (answer != "ok" || after.SequenceEqual(before)) return times == 1 ? answer : "ok";
            foreach (string fault in Untrue(reply.GetSubJsonTree("body")!, before, after)) _faults.Add($"{path}: {fault}");
            // Something has been paid: money from 500 to 400 for one more chest is a purchase, not
            // a gift. What is missing afterwards counts as 0.
            if (before.Any(one => after.GetValueOrDefault(one.Key) < one.Value)) return "ok";
            if (times < MostForNothing) continue;
            // Lists the new totals of what has changed in the last round, not the gains.
            _faults.Add($"{path} gives {string.Join(' ', after.Except(before))} for nothing, again and again");
            return "ok";
        }
    }

    /// <summary>What is wrong stays so; only the first who sees it has to do with it.</summary>
    private void NoteOnce(string path, string fault)
    {
        if (_lasting.Add(fault)) _faults.Add($"{path}: {fault}");
    }

    /// <param name="time">At which the last server has ended.</param>
    private GameServer Start(DateTime? time = null)
    {
        // Each start uses the same folder, so a server after a restart has the records of the one
        // before. Without a time the clock is stopped at the moment of the start.
        GameServer server = GameServer.Start(new ServerOptions { DataFolder = _folder, PasswordRounds = 10, Seed = (ulong)_seed, Testers = ["*"], IsHurried = true, StandsAt = time });
        server.Clock.StandsAt = server.Clock.UtcNow; // nothing may grow back between two looks
        return server;
    }

    /// <summary>For a while, until something happens, or until a contest begins.</summary>
    private async Task Wait(Person[] players)
    {
        // The clock is let go for the jump and held again at the moment it then shows.
        _server.Clock.StandsAt = null;
        DateTime now = _server.Clock.UtcNow;
        TimeSpan time = OneOf(s_waits);
        // In half of the cases goes one second past one of the next ten moments: for work due in
        // 30 minutes that is 1801 seconds. The added "now" keeps the choice from being empty and
        // gives a wait of one second.
        if (_dice.Below(2) == 0) time = OneOf([.. Moments(players).Where(moment => moment > now).Order().Take(10), now]) - now + TimeSpan.FromSeconds(1);
        // In one of four cases the cup is moved on instead, and the time drawn above is not used.
        if (_dice.Below(4) == 0) await players[0].Client.Do("test/execCmd", ("name", "changeRankArenaState"), ("state", OneOf(s_cupDays)));
        else await players[0].Client.Do("test/execCmd", ("name", "modify_time"), ("seconds", (int)time.TotalSeconds));
        _server.Clock.StandsAt = _server.Clock.UtcNow;
        // All clients catch up here, or what the time has changed could be laid to the next
        // request.
        foreach (Person player in players) await player.Client.Do("sync/slowSync");
    }

    /// <summary>When something is due, a march arrives or guests come to the nation.</summary>
    private List<DateTime> Moments(Person[] players)
    {
        lock (_server.World.Gate)
        {
            JsonTree ReadRecord(string id) => _server.World.Records.Get(id).Tree;
            // The due work lies two levels deep, in sheaves; without any the list is empty.
            IEnumerable<JsonTree> due = ReadRecord("shared:due").GetSubJsonTree("work")?.Values.OfType<JsonTree>().SelectMany(static sheaf => sheaf.Values.OfType<JsonTree>()) ?? [];
            IEnumerable<JsonTree> marches = players.SelectMany(one => ReadRecord(one.Client.Uid).GetSubJsonTree(Marches.Root)?.Values.OfType<JsonTree>() ?? []);
            int pause = _server.World.Tables.Misc.WorldBossEveryHours;
            // The list is filled here, while the gate is held; a lazy query would read the records
            // after its release. With a pause of 8 hours the last part gives today's 0, 8 and 16
            // o'clock, and Wait drops what is past.
            return [.. due.Select(static work => Time(work, "time")), .. marches.Select(static march => Time(march, "arrive_time")),
                .. Enumerable.Range(0, 24 / pause).Select(part => _server.Clock.StartOf(_server.Clock.Day).AddHours(part * pause))];
        }

        // A time that can't be read becomes the earliest there is, which Wait drops as well.
        static DateTime Time(JsonTree tree, string name) => ServerClock.Parse(tree.GetString(name), DateTime.MinValue);
    }

    /// <summary>Those who are in no guild come to that of the first who leads one, or found one.</summary>
    private async Task Gather(Person[] players)
    {
        Person? leader = players.FirstOrDefault(one => GuildOf(one)?.LeaderUid == one.Client.Uid);
        if (leader is null)
        {
            leader = players[0];
            // The first player may be a plain member elsewhere, so he leaves before he founds.
            // Either request may be refused; the look at his guild below decides whether it goes
            // on.
            await leader.Client.Try("guild/leaveGuild");
            await leader.Client.Try("guild/createGuild", ("name", $"Table {_dice.Below(1_000_000)}"), ("logo", "guild_logo_2"));
        }
        if (GuildOf(leader) is not { } guild) return;
        foreach (Person one in players.Where(one => GuildOf(one) is null))
        {
            // The request has to be there before the leader can approve it.
            await one.Client.Try("guild/requestJoin", ("gid", guild.Uid));
            await leader.Client.Try("guild/approveJoin", ("req_uid", one.Client.Uid));
        }
    }

    private Guild? GuildOf(Person player)
    {
        lock (_server.World.Gate) return Guild.Of(_server.World, player.Client.Uid);
    }

    private async Task<Person> Arrive(string name, string stage, int diamonds)
    {
        ServerClient client = await ServerClient.InWorld(_server, name);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", stage));
        if (diamonds > 0) await client.Do("test/execCmd", ("name", "addItem"), ("id", ItemRow.Diamonds), ("count", diamonds));
        return new Person(_server, client, _dice);
    }

    /// <summary>
    /// As text in a fixed order, so that two looks can be compared as strings.
    /// </summary>
    private string Hidden(Person player)
    {
        lock (_server.World.Gate) return Mirror.Ordered(_server.World.Records.Get(player.Client.Uid).Tree.GetSubJsonTree(PlayerWriter.Hidden));
    }

    /// <summary>All that can be paid with, used up or sold.</summary>
    private SortedDictionary<string, long> Wealth(Person player)
    {
        SortedDictionary<string, long> wealth = new(StringComparer.Ordinal);
        lock (_server.World.Gate)
        {
            JsonTree tree = _server.World.Records.Get(player.Client.Uid).Tree;
            foreach (CurrencyRow currency in _server.World.Tables.Rows<CurrencyRow>()) wealth[currency.Property] = tree.GetInt64(currency.Property);
            // Stacks of the same thing are added up: 30 and 20 of one id count as 50, so splitting
            // a stack is no change.
            foreach (JsonTree item in tree.GetSubJsonTree("items")!.Values.OfType<JsonTree>()) wealth[item.GetString("id")] = wealth.GetValueOrDefault(item.GetString("id")) + item.GetInt("count");
        }
        return wealth;
    }

    /// <summary>What an answer says that it brings must have come, unless some of the same was paid.</summary>
    private static IEnumerable<string> Untrue(JsonTree reply, SortedDictionary<string, long> before, SortedDictionary<string, long> after)
    {
        Dictionary<string, long> told = [];
        foreach (string name in s_gifts) Read(name, reply.GetObject(name));
        // The net change has to be exactly what was told: for 3 told, from 10 to 13 is right and
        // from 10 to 12 a fault.
        return told.Where(one => after.GetValueOrDefault(one.Key) - before.GetValueOrDefault(one.Key) != one.Value)
            .Select(one => $"tells of {one.Value} {one.Key}, but {after.GetValueOrDefault(one.Key) - before.GetValueOrDefault(one.Key)} came");

        // Goes down through trees, where the innermost key names the thing: a reward with money 50
        // is 50 money. A list of strings is read as id and count in turn, so its length must be
        // even; anything else that isn't a whole number is passed over.
        void Read(string name, object? gift)
        {
            if (gift is JsonTree tree) foreach (var (key, value) in tree) Read(key, value);
            else if (gift is System.Collections.IList list && list.Count % 2 == 0 && list.Cast<object?>().All(static one => one is string))
                foreach (var (id, count) in Bag.Pairs([.. list.Cast<string>()])) Add(id, count);
            else if (gift is int or long) Add(name, Convert.ToInt64(gift));
        }

        void Add(string id, long count)
        {
            // Turns the short names of an answer into those under which Wealth counts. "EXP"
            // becomes "exp", which is then dropped as a mark; the same id in several gifts is
            // added up.
            id = id switch { ItemRow.Diamonds => "diamond", "G" => "money", "EXP" => "exp", _ => id };
            if (!id.StartsWith("base_", StringComparison.Ordinal) && !s_marks.Contains(id)) told[id] = told.GetValueOrDefault(id) + count;
        }
    }

    /// <summary>Whoever comes back finds what he has left.</summary>
    private async Task LogInAnew(Person player)
    {
        // Brings the client's record up to date first, so that a difference after the login is the
        // login's own.
        await player.Client.Do("sync/slowSync");
        // A fight that he has left ends when he comes back.
        lock (_server.World.Gate)
            if (_server.World.Records.Get(player.Client.Uid).Tree.HaveProperty($"{PlayerWriter.Hidden}.contest")) return;
        string before = Mirror.Of(player.Client.Record);
        await player.Client.Enter();
        if (Mirror.Of(player.Client.Record) is var after && after != before) _faults.Add($"a new login shows {Difference(before, after)}");
        foreach (JsonTree letter in (await player.Client.Do("mail/getMails")).GetSubJsonTreeList("mails"))
            if (await player.Client.Try("mail/takeMail", ("mail_uid", letter.GetString("uid"))) is not "ok" and var answer) _faults.Add($"a letter can't be taken ({answer}): {letter}");
    }

    private static string Difference(string before, string after)
    {
        // Finds the common beginning, then the common end in what is left of the shorter text, so
        // the two can't overlap: for "aa" and "aaa" the beginning takes 2 and the end 0.
        int begin = 0, end = 0;
        while (begin < Math.Min(before.Length, after.Length) && before[begin] == after[begin]) begin++;
        while (end < Math.Min(before.Length, after.Length) - begin && before[^(end + 1)] == after[^(end + 1)]) end++;
        // Up to 80 signs before the first difference are shown, to tell where in the record it is.
        int from = Math.Max(0, begin - 80);
        return $"{Cut(after[from..^end])} instead of {Cut(before[from..^end])}";
    }

    private static string Cut(string text) => text.Length > 300 ? text[..300] : text;

    /// <summary>The server knows from its records what it knew before. Nothing may go on between the two looks.</summary>
    private async Task StartAnew(Person[] players)
    {
        // A match still running or work still due would change the records between the two looks
        // and pass for a loss.
        await Soon.Until(IsQuiet, "the end of all matches");
        Dictionary<string, string> before = await Everything();
        // The time is read before the server ends, and the new one stands at it, so that nothing
        // falls due in between.
        DateTime end = _server.Clock.UtcNow;
        _server.Dispose();
        _server = Start(end);
        Dictionary<string, string> after = await Everything();
        // An id known to one side only is compared with an empty text, so it is found whether it
        // was lost or came from nowhere.
        foreach (string id in before.Keys.Union(after.Keys))
            if (before.GetValueOrDefault(id, "") is var old && after.GetValueOrDefault(id, "") is var now && now != old) _faults.Add($"after a restart {id} is {Difference(old, now)}");
        foreach (Person player in players) player.Client = player.Client.At(_server);
    }

    /// <summary>Nothing is left to be done by now, nor will a match bring any more.</summary>
    private async Task<bool> IsQuiet()
    {
        await _server.World.Due.CatchUp();
        lock (_server.World.Gate) return !_server.World.Matches.AreRunning;
    }

    /// <summary>Of what has come and gone with a neighbour nothing is kept, not even the empty place.</summary>
    private static JsonTree Kept(Dravo.Server.Storage.Record record) => record.Made is null ? record.Tree : WithoutEmpty(record.Tree);

    /// <summary>
    /// Builds a copy from the inside out, so a branch that holds nothing but empty trees goes as a
    /// whole: {a: {b: {}}} becomes {}. Empty lists and null stay.
    /// </summary>
    private static JsonTree WithoutEmpty(JsonTree tree)
    {
        JsonTree full = new JsonTree();
        foreach (string key in tree.Keys.Where(tree.HaveOwnValue))
            if ((tree.GetObject(key) is JsonTree part ? WithoutEmpty(part) : tree.GetObject(key)) is not JsonTree { Count: 0 } and var value) full[key] = value;
        return full;
    }

    private async Task<Dictionary<string, string>> Everything()
    {
        // Some records may so far stand only in the journal. UNION drops doubles, on which
        // ToDictionary would throw.
        List<string> ids = await _server.World.Database.Run(static db => db.Rows("SELECT id FROM records UNION SELECT record FROM journal", static row => row.GetString(0)));
        List<string> lists = await _server.World.Database.Run(static db => db.Rows("SELECT DISTINCT list FROM scores", static row => row.GetString(0)));
        // Runs as one errand, so that records, scores and roles are read together; the prefixes
        // "scores" and "role" keep their keys apart from the ids of records.
        return await _server.World.Errands.Run(() =>
        {
            Dictionary<string, string> all = ids.ToDictionary(static id => id, id => Mirror.Ordered(Kept(_server.World.Records.Get(id))));
            foreach (string list in lists) all[$"scores {list}"] = string.Join(' ', _server.World.Scores[list].All.Select(static score => score.ToString()));
            foreach (Role role in _server.World.Roles.People) all[$"role {role.Uid}"] = $"{role.Name} {role.Nation} {role.Level} {role.Power} {role.TeamPower} {role.NobleTeams} {role.Heroes} {role.Nobility} {role.Title} {role.HeadId}";
            return all;
        });
    }

    private T OneOf<T>(T[] values) => values[_dice.Below(values.Length)];

    private sealed class Person
    {
        /// <summary>
        /// The hand gets a function and not the record itself, so it reads from whichever client
        /// the person has now, also after a restart has replaced it.
        /// </summary>
        public Person(GameServer server, ServerClient client, Dice dice) => (Client, Hand) = (client, new WanderingPlayer(server.World.Tables, () => Client!.Record, dice));

        public ServerClient Client { get; set; }
        public WanderingPlayer Hand { get; }
    }
}
