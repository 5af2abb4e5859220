using Dravo.Server.Content;
using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>What players say to all others and to their guild. Messages travel over the gateway; a client that was away asks for the last ones.</summary>
internal sealed class Chat : Module
{
    private const int LongestMessage = 200;
    private const string Silenced = "private.silenced_until";

    /// <summary>Number of the private words up to which the player has surely read, on whichever device: he has answered since.</summary>
    private const string Read = "chat.private_read";

    /// <summary>So the last words of others stay for a while, however much one player has to say.</summary>
    private const int LinesOfMinute = 5;

    public override void GrowSample(PlayerCall call, SampleStage stage)
    {
        foreach (Neighbour neighbour in World.Village.In(call.Role.Nation).Walkers.Take(3))
            if (VillageTalk.Line(call, ChatRoom.World, "greeting") is { } line) call.Say(ChatRoom.World, neighbour.Uid, line);
        if (World.Village.In(call.Role.Nation).Walkers.FirstOrDefault() is { } friend) call.Whisper(friend.Uid, call.Player.Uid, World.Village.Book.Replies("friend")[0]);
        call.Player.Set(Read, call.LastNumber());
        if (Guild.Of(World, call.Player.Uid) is not { } guild) return;
        foreach (string member in guild.Members.Where(World.Village.Has).Take(3))
            if (VillageTalk.Line(call, guild.Uid, "welcome") is { } line) call.Say(guild.Uid, member, line);
    }

    // Guilds are founded by then.
    public override int Order => 1;

    [Endpoint("chat/syncChat")]
    private void SendLast(PlayerCall call)
    {
        call.SendLast(call.Player);
        VillageVoices.Wake(call, ChatRoom.World);
        if (call.Player.Text("guild.gid") is { Length: > 0 } guild) VillageVoices.Wake(call, guild);
    }

    [Endpoint("chat/speak")]
    private void Speak(PlayerCall call)
    {
        string channel = call.Body.GetString("channel");
        Refusal.Unless(channel is "world" or "guild" or "private", "s_feature_no_open");
        string words = TypedText.Read(call.Body, "words", LongestMessage);
        Refusal.When(words.Length == 0, "s_error_input");
        Refusal.When(World.BadWords.Matches(words, call.Player.Text(BadWords.Language)), "s_is_bad_word_tip");
        Refusal.When(call.Player.Time(Silenced, call.Now) > call.Now, "s_chat_silenced");
        if (channel == "private")
        {
            Answer(call, words);
            return;
        }
        string place = channel == "world" ? PayForWorld(call) : call.Player.Text("guild.gid");
        Refusal.When(place.Length == 0, "s_guild_none");
        Refusal.When(call.LinesOfMinute(place, call.Player.Uid) >= LinesOfMinute, "s_chat_breath");
        call.Say(place, call.Player.Uid, words);
        call.Player.Did("chat.speak", of: channel);
        VillageVoices.Hear(call, place, words);
    }

    /// <summary>Private words go only to whoever has written to the player before.</summary>
    private static void Answer(PlayerCall call, string words)
    {
        string to = call.Body.GetString("uid");
        Refusal.Unless(call.Player.HasLetterFrom(to), "s_feature_no_open");
        Refusal.When(call.World.Roles.Find(to) is null, "s_player_gone");
        Refusal.When(call.Player.LinesOfMinute(call.Player.Uid) >= LinesOfMinute, "s_chat_breath");
        call.Answer(call.Player, to, words);
        call.Player.Set(Read, call.LastNumber());
        call.Player.Did("chat.speak", of: "private");
        VillageVoices.HearAlone(call, to, words);
    }

    [Endpoint("chat/clearPrivateMsg")]
    private void ClearWhispers(PlayerCall call) => ChatRoom.ClearWhispers(call.Player);

    /// <summary>Keeps somebody quiet for a while: "uid" and "minutes".</summary>
    [TesterCommand("silence")]
    private void Silence(PlayerCall call) =>
        call.Other(call.Body.GetString("uid")).Set(Silenced, call.Now.AddMinutes(Math.Clamp(call.Body.GetInt("minutes"), 0, 100_000)));

    private static string PayForWorld(PlayerCall call)
    {
        call.Player.RequireFeature("world_chat");
        call.Player.Pay("diamond", call.Tables.Misc.WorldChatCostDiamond);
        call.Player.Set("chat.last_world_chat_time", call.Now);
        return ChatRoom.World;
    }
}
