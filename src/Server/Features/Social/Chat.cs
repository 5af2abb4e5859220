using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>What players say to all others. Messages travel over the gateway; a client that was away asks for the last ones.</summary>
internal sealed class Chat : Module
{
    private const string WorldChannel = "world";
    private const string Notification = "notify_chat_list";
    private const int MessagesKept = 50;
    private const int LongestMessage = 200;

    [Endpoint("chat/syncChat")]
    private void SendLast(PlayerCall call)
    {
        JsonTree? messages = call.Shared("chat").Tree(WorldChannel);
        if (messages is not null) call.Push(call.Player.Uid, Notification, Trees.Of((WorldChannel, messages.Clone())));
    }

    [Endpoint("chat/speak")]
    private void Speak(PlayerCall call)
    {
        var words = call.Body.GetString("words").Trim();
        Refusal.Unless(call.Body.GetString("channel") == WorldChannel, "s_feature_no_open");
        Refusal.When(words.Length is 0 or > LongestMessage || words.Any(char.IsControl), "s_error_input");
        Refusal.When(World.BadWords.Matches(words), "s_is_bad_word_tip");
        call.Player.RequireFeature("world_chat");
        call.Player.Pay("diamond", call.Tables.Misc("world_chat_cost_diamond"));
        call.Player.Set("chat.last_world_chat_time", call.Now);

        call.Player.Did("chat.speak", of: WorldChannel);

        JsonTree message = Keep(call.Shared("chat"), Describe(call, words));
        foreach (var role in World.Gateway.Connected) call.Push(role, Notification, Trees.Of((WorldChannel, new List<object?> { message })));
    }

    private static JsonTree Describe(PlayerCall call, string words) => Trees.Of(
        ("time", ServerClock.Text(call.Now)), ("channel", WorldChannel), ("uid", call.Player.Uid), ("name", call.Role.Name),
        ("head_id", call.Role.HeadId), ("server_id", call.Role.Nation), ("server_name", call.World.Nations.NameOf(call.Role.Nation)),
        ("level", call.Role.Level), ("words", words));

    private static JsonTree Keep(RecordWriter chat, JsonTree message)
    {
        var number = chat.Add("last_sn", 1);
        message["sn"] = number;
        chat.Set($"{WorldChannel}.m{number}", message);
        chat.Remove($"{WorldChannel}.m{number - MessagesKept}");
        return message;
    }
}
