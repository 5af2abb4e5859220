/*
 * Makes connections, requests and values go wrong against a running test server and checks that
 * the damage stays where it belongs. Two tests put a FaultyServer in front of _server and talk to
 * its Url; the purchase test also keeps a client that goes to the server directly, so that it can
 * read the true balance. Others send broken forms, half a request or values of the wrong type. The
 * last one sends nothing: it searches the server's source files for text keys and looks them up in
 * the English texts.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.RegularExpressions;
using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>What goes wrong on the way must neither cost a player anything nor disturb the others.</summary>
public sealed class FaultTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"] })
{
    [Fact]
    public async Task Whatever_happens_to_a_purchase_it_is_paid_once()
    {
        using ServerClient player = await ServerClient.InWorld(_server);
        using FaultyServer faulty = new FaultyServer(_server.Url);
        using ServerClient client = new ServerClient(faulty.Url) { Session = player.Session, Uid = player.Uid };
        // This has to come before the loop, which counts down from a balance of 1000: 950 after
        // the first fault, 900 after the second.
        await player.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 700));
        var diamonds = 1000;
        // The loop goes through the enum itself, so a new Fault is covered without a change here.
        foreach (Fault fault in Enum.GetValues<Fault>())
        {
            // Both attempts of a round carry this one message, which marks the second as a
            // repetition. A fresh message for the second attempt would make it a purchase of its
            // own.
            var message = ServerClient.NewMessage();
            faulty.Spoil(fault);
            // Faults may surface as different exceptions, hence any type will do. The name differs
            // per fault, so no round asks for the name that the last one set.
            await Assert.ThrowsAnyAsync<Exception>(() => client.Ask("rename/updateActorName", message, ("name", $"Name {(int)fault}")));
            await client.Ask("rename/updateActorName", message, ("name", $"Name {(int)fault}"));
            diamonds -= 50;
            Assert.Equal(diamonds, (await player.Do("sync/syncActorData")).GetInt("actor_data.diamond"));
        }
    }

    [Fact]
    public async Task A_closed_port_and_a_slow_reply_reach_the_client_as_errors()
    {
        using FaultyServer faulty = new FaultyServer(_server.Url);
        using HttpClient http = new HttpClient();
        using HttpClient hasty = new HttpClient { Timeout = TimeSpan.FromMilliseconds(100) };
        Assert.Equal("ok", await http.GetStringAsync(faulty.Url + "/ping"));
        TaskCompletionSource patience = new TaskCompletionSource();
        // The reply waits for this task, which outlasts the 100 milliseconds of the hasty client.
        // Once completed it holds up nothing more, so the later requests need no reset.
        faulty.Held = patience.Task;
        await Assert.ThrowsAsync<TaskCanceledException>(() => hasty.GetStringAsync(faulty.Url + "/ping"));
        patience.SetResult();
        faulty.Refuse();
        await Assert.ThrowsAsync<HttpRequestException>(() => http.GetStringAsync(faulty.Url + "/ping"));
        // The same Url has to work again after the refusal, without a new FaultyServer.
        faulty.Answer();
        Assert.Equal("ok", await http.GetStringAsync(faulty.Url + "/ping"));
    }

    [Theory]
    [InlineData("data=", HttpStatusCode.BadRequest)]
    [InlineData("data=%7B%22cipher%22%3Atrue%2C%22data%22%3A%22AAAA%22%7D", HttpStatusCode.BadRequest)]
    [InlineData("data=%7B%22compress%22%3Atrue%2C%22data%22%3A%22eJw%3D%22%7D", HttpStatusCode.BadRequest)]
    [InlineData("no form at all", HttpStatusCode.BadRequest)]
    public async Task Unreadable_requests_are_turned_away(string form, HttpStatusCode expected)
    {
        using HttpClient http = new HttpClient();
        using StringContent content = new StringContent(form, Encoding.ASCII, "application/x-www-form-urlencoded");
        using HttpResponseMessage response = await http.PostAsync(_server.Url + "/vip/buyStamina", content);
        Assert.Equal(expected, response.StatusCode);
    }

    [Fact]
    public async Task A_request_that_breaks_off_is_forgotten()
    {
        using ServerClient player = await ServerClient.InWorld(_server);
        using (TcpClient socket = new TcpClient())
        {
            await socket.ConnectAsync(IPAddress.Loopback, new Uri(_server.Url).Port);
            // The header promises 500 bytes but only 8 follow, and leaving the block closes the
            // socket while the server still waits for the rest.
            await socket.GetStream().WriteAsync("POST /vip/buyStamina HTTP/1.1\r\nHost: x\r\nContent-Type: application/x-www-form-urlencoded\r\nContent-Length: 500\r\n\r\ndata=%7B"u8.ToArray());
        }
        // A normal request of the player must still be answered afterwards.
        await player.Do("sync/slowSync");
    }

    // The cases are words where a number or a yes or no belongs, a count above the 2,147,483,647
    // of an int, a list position written "+0", and an id with a dot, the sign that separates the
    // steps of a path in a record.
    [Fact]
    public async Task Values_of_the_wrong_kind_refuse_the_request()
    {
        using ServerClient player = await ServerClient.InWorld(_server);
        (string Path, (string, object?)[] Body)[] cases =
        [
            ("item/saleItem", [("item_id", "5020"), ("count", "many")]),
            ("item/saleItem", [("item_id", "5020"), ("count", 5_000_000_000)]),
            ("mainline/sweepsLevel", [("level_id", "1101"), ("multi", "perhaps")]),
            ("formation/update_mode_formation", [("mode", "mainline"), ("formation", Trees.Of(("+0", new Dravo.Rules.JsonTree())))]),
            ("guide/setFinishFlag", [("type_id", "a.b")]),
        ];
        foreach (var (path, body) in cases) Assert.Equal("s_error_input", await player.Try(path, body));
    }

    /// <summary>A code without a text would reach the player as it stands, and nobody fills a gap in the text of a refusal.</summary>
    [Fact]
    public void Every_refusal_has_an_english_text_without_a_gap()
    {
        var content = _server.World.Content.Folder;
        JsonTree texts = Dravo.Rules.GameTexts.ReadEnglish(content);
        List<string> sources = [.. Directory.EnumerateFiles(Path.Combine(content, "..", "src", "Server"), "*.cs", SearchOption.AllDirectories).Select(File.ReadAllText)];
        IEnumerable<string> mistakes = sources.SelectMany(KeysIn).Where(key => !texts.HaveProperty(key));
        // Takes the text from the call up to the next semicolon, across line breaks too, so keys
        // in later arguments are found as well.
        IEnumerable<string> refusals = sources.SelectMany(static source => Regex.Matches(source, @"(Refusal(\.\w+)?|UseToday)\([^;]+;")).SelectMany(static refusal => KeysIn(refusal.Value));
        // Only texts used in refusals may not contain a brace; other texts may have gaps that get
        // filled. The queries are lazy and run when Assert.Empty walks through them.
        mistakes = mistakes.Concat(refusals.Concat(_server.World.Content.Features.ShortTexts.Values).Where(key => texts.GetString(key).Contains('{')));
        Assert.Empty(mistakes);

        // Finds only literals that consist of a key as a whole: "s_error_input" counts, a key
        // inside a longer sentence does not.
        static IEnumerable<string> KeysIn(string source) => Regex.Matches(source, "\"(s_\\w+)\"").Select(static match => match.Groups[1].Value);
    }
}
