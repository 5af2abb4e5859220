using System.Globalization;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>
/// Says things in the channels of the chat. Whoever is there hears them at once; the last ones wait for those who come later.
/// A place is "world" or the id of a guild.
/// </summary>
internal static class ChatRoom
{
    public const string World = "world";
    private const string OfGuild = "guild";
    private const string News = "system";
    private const string Private = "private";
    private const string Notification = "notify_chat_list";
    private const string Letters = $"{PlayerWriter.Hidden}.chat";
    private const string Number = "last_sn";
    private const int MessagesKept = 50;

    /// <summary>Somebody speaks.</summary>
    public static void Say(this WorldCall call, string place, string uid, string words)
    {
        string channel = place == World ? World : OfGuild;
        JsonTree message = call.Keep(call.Shared(RecordOf(place)), "messages", Describe(call, uid, channel, words));
        call.Tell(call.Listeners(place), channel, message);
    }

    /// <summary>Whoever speaks is there: when each of the last speakers in some places was heard.</summary>
    public static Dictionary<string, DateTime> LastHeard(this WorldCall call, params string[] places) => (
        from place in places
        let record = call.Shared(RecordOf(place))
        from line in record.Keys("messages")
        group record.Time($"messages.{line}.time", default) by record.Text($"messages.{line}.uid"))
        .ToDictionary(static speaker => speaker.Key, static speaker => speaker.Max());

    /// <summary>Somebody says something to a single player.</summary>
    public static void Whisper(this WorldCall call, string from, string to, string words)
    {
        // Neighbours keep no letters.
        if (call.World.Roles.FindPerson(to) is not null) call.Tell([to], Private, call.Keep(call.Other(to), Letters, Describe(call, from, Private, words)));
    }

    /// <summary>A player answers somebody who has written to him, and keeps a copy.</summary>
    public static void Answer(this WorldCall call, PlayerWriter player, string to, string words)
    {
        Role reader = call.World.Roles.Find(to)!;
        call.Whisper(player.Uid, to, words);
        JsonTree copy = Describe(call, player.Uid, Private, words);
        copy["to"] = reader.Name;
        call.Tell([player.Uid], Private, call.Keep(player, Letters, copy));
    }

    public static bool HasLetterFrom(this PlayerWriter player, string uid) =>
        uid.Length > 0 && uid != player.Uid && player.Keys(Letters).Exists(letter => player.Text($"{Letters}.{letter}.uid") == uid);

    /// <summary>Of all that was ever said here.</summary>
    public static int LastNumber(this WorldCall call) => call.Shared("chat").Int(Number);

    /// <summary>How often somebody has spoken in a place within the last minute.</summary>
    public static int LinesOfMinute(this WorldCall call, string place, string uid) => Recent(call.Shared(RecordOf(place)), "messages", uid, call.Now);

    /// <summary>The same of the player's own private words.</summary>
    public static int LinesOfMinute(this PlayerWriter player, string uid) => Recent(player, Letters, uid, player.Now);

    /// <summary>News: a row of "notice", whose text takes the words.</summary>
    /// <param name="nation">Whose players hear it; empty for everybody.</param>
    public static void Announce(this WorldCall call, string nation, int notice, params List<string> words)
    {
        JsonTree message = Trees.Of(("time", ServerClock.Text(call.Now)), ("channel", News), ("uid", ""), ("id", notice), ("nation_id", nation), ("prama", words));
        call.Keep(call.Shared(RecordOf(News)), "messages", message);
        call.Tell(call.World.Gateway.Connected.Where(uid => Concerns(message, call.World.Roles.Find(uid))), News, message);
    }

    /// <summary>What has happened in a guild, for its members: a text key and its words.</summary>
    public static void NoteInGuild(this WorldCall call, Guild guild, string text, params List<string> words)
    {
        JsonTree message = Trees.Of(("time", ServerClock.Text(call.Now)), ("channel", OfGuild), ("uid", ""), ("name", guild.Name), ("words", text), ("prama", words));
        call.Tell(call.Listeners(guild.Uid), OfGuild, call.Keep(call.Shared(RecordOf(guild.Uid)), "messages", message));
    }

    /// <summary>The last messages of all channels that a player hears.</summary>
    public static void SendLast(this WorldCall call, PlayerWriter player)
    {
        JsonTree all = new JsonTree();
        Add(World, call.Shared(RecordOf(World)), "messages");
        Role? role = call.World.Roles.Find(player.Uid);
        Add(News, call.Shared(RecordOf(News)), "messages", news => Concerns(news, role));
        Add(Private, player, Letters);
        if (player.Text("guild.gid") is { Length: > 0 } guild) Add(OfGuild, call.Shared(RecordOf(guild)), "messages");
        call.Push(player.Uid, Notification, all);

        void Add(string channel, RecordWriter record, string path, Func<JsonTree, bool>? isFor = null) =>
            all[channel] = record.Keys(path).Select(key => record.Tree($"{path}.{key}")!).Where(line => isFor?.Invoke(line) != false).Select(object? (line) => line.CopyTrees()).ToList();
    }

    private static bool Concerns(JsonTree news, Role? role) => news.GetString("nation_id") is var nation && (nation.Length == 0 || nation == role?.Nation);

    public static void ClearWhispers(PlayerWriter player) => player.Remove(Letters);

    /// <summary>Who is there to hear what is said in a place.</summary>
    public static IEnumerable<string> Listeners(this WorldCall call, string place) => place == World
        ? call.World.Gateway.Connected
        : call.World.Gateway.Connected.Where(uid => Guild.GidOf(call.World, uid) == place);

    private static int Recent(RecordWriter record, string path, string uid, DateTime now) =>
        record.Keys(path).Count(line => record.Text($"{path}.{line}.uid") == uid && record.Time($"{path}.{line}.time", now) > now.AddMinutes(-1));

    private static string RecordOf(string place) => $"chat:{place}";

    private static void Tell(this WorldCall call, IEnumerable<string> listeners, string channel, JsonTree message)
    {
        JsonTree news = Trees.Of((channel, new List<object?> { message }));
        foreach (string uid in listeners) call.Push(uid, Notification, news);
    }

    // Numbers are never used twice on one server, since clients know messages by them.
    private static JsonTree Keep(this WorldCall call, RecordWriter record, string path, JsonTree message)
    {
        int number = call.Shared("chat").Add(Number, 1);
        message["sn"] = number;
        List<string> kept = record.Keys(path);
        if (kept.Count >= MessagesKept) record.Remove($"{path}.{kept.MinBy(static key => int.Parse(key[1..], CultureInfo.InvariantCulture))}");
        record.Set($"{path}.m{number}", message);
        return message;
    }

    private static JsonTree Describe(WorldCall call, string uid, string channel, string words)
    {
        Role role = call.World.Roles.Find(uid)!;
        return Trees.Of(
            ("time", ServerClock.Text(call.Now)), ("channel", channel), ("uid", uid), ("id", role.Id.ToString(CultureInfo.InvariantCulture)),
            ("name", role.Name), ("head_id", role.HeadId), ("server_id", role.Nation), ("server_name", call.World.Nations.NameOf(role.Nation)),
            ("level", role.Level), ("gname", Guild.Of(call.World, uid)?.Name ?? ""), ("house", role.IsNeighbour), ("words", words));
    }
}
