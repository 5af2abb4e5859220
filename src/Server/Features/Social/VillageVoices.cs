using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>
/// Neighbours in the chat. Now and then some of them talk for a while, and whoever speaks to them may get an answer. They are
/// quiet most of the time, and always when nobody is there.
/// </summary>
internal sealed class VillageVoices : Module
{
    private const double Answers = 0.7;
    private const double Remembers = 0.4;
    private const int MostRemarks = 3;
    private const int LeastPause = 8 * 60;
    private const int MorePause = 20 * 60;

    private static readonly (string Situation, string[] Signs)[] s_situations =
    [
        ("question", ["?", "？"]),
        ("thanks",
        [
            "thank", "thx", "danke", "merci", "gracias", "grazie", "obrigad", "спасибо", "дякую", "dzięk", "děkuj", "ďakuj", "köszön", "teşekkür", "bedankt", "dank je", "takk",
            "ありがと", "고마", "감사", "谢谢", "謝謝", "cảm ơn", "ขอบคุณ", "terima kasih", "makasih",
        ]),
        ("greeting",
        [
            "hello", "hi ", "hi!", "hey", "good morning", "good evening", "hallo", "guten morgen", "guten abend", "bonjour", "salut", "hola", "ciao", "buongiorno", "olá", "bom dia",
            "привет", "доброе утро", "привіт", "cześć", "dzień dobry", "ahoj", "dobrý den", "dobrý deň", "szia", "merhaba", "selam", "goedemorgen", "hei ", "hei!",
            "こんにちは", "こんちは", "おはよう", "こんばんは", "はじめまして", "よろしく", "안녕", "你好", "早上好", "早安", "xin chào", "chào", "สวัสดี", "halo", "selamat",
        ]),
    ];

    /// <summary>Somebody has come to a place: if no talk is to come there, one will.</summary>
    public static void Wake(WorldCall call, string place)
    {
        if (!call.Shared("chat").Bool($"talk.{place}")) Plan(call, place, 20 + call.World.Dice.Below(60), []);
    }

    /// <summary>Somebody has spoken; a neighbour may answer.</summary>
    public static void Hear(PlayerCall call, string place, string words)
    {
        if (SituationOf(words) is { } situation && call.World.Dice.Chance(Answers) && Speaker(call, place, "") is { } uid) SayLater(call, place, uid, situation);
    }

    /// <summary>Somebody has written to a single neighbour, who is polite.</summary>
    public static void HearAlone(PlayerCall call, string uid, string words)
    {
        if (SituationOf(words) is { } situation) WhisperLater(call, uid, call.Player.Uid, situation);
    }

    private static string? SituationOf(string words)
    {
        string heard = words.ToLowerInvariant() + " ";
        return Array.Find(s_situations, one => one.Signs.Any(heard.Contains)).Situation;
    }

    /// <summary>A neighbour says something that suits a situation, as soon as he has typed it.</summary>
    public static void SayLater(WorldCall call, string place, string uid, string situation) => Plan(call, uid, ("place", place), situation);

    /// <summary>Whoever was beaten remembers it, and now and then he tells the player so.</summary>
    /// <param name="what">"beaten" from his place, "match_lost" where none was at stake, "raided" at home, or "avenged" by now.</param>
    public static void Remember(WorldCall call, string neighbour, string player, string what)
    {
        GameWorld world = call.World;
        if (!world.Village.Has(neighbour) || world.Roles.FindPerson(player) is null || !world.Dice.Chance(Remembers)) return;
        if (call.Other(player).AddToday($"{PlayerWriter.Hidden}.remarks") <= MostRemarks) WhisperLater(call, neighbour, player, what);
    }

    /// <summary>The same to a single player.</summary>
    public static void WhisperLater(WorldCall call, string from, string to, string situation) => Plan(call, from, ("to", to), situation);

    // People speak for themselves.
    private static void Plan(WorldCall call, string uid, (string, object?) hearer, string situation)
    {
        if (call.World.Village.Has(uid)) call.World.Due.Add(call, call.Now.AddSeconds(5 + call.World.Dice.Below(12)), "chat.line", Trees.Of(hearer, ("uid", uid), ("situation", situation)));
    }

    [Due("chat.line")]
    private void Say(WorldCall call, JsonTree what)
    {
        (string place, string to, string uid) = (what.GetString("place"), what.GetString("to"), what.GetString("uid"));
        if (World.Roles.Find(uid) is null || (to.Length > 0 && World.Roles.Find(to) is null)) return;
        if (VillageTalk.Line(call, place.Length > 0 ? place : to, what.GetString("situation")) is not { } line) return;
        if (to.Length > 0) call.Whisper(uid, to, line);
        else call.Say(place, uid, line);
    }

    /// <summary>One line of a talk; the next one comes when somebody has thought about it.</summary>
    [Due("chat.talk")]
    private void GoOn(WorldCall call, JsonTree what)
    {
        string place = what.GetString("place");
        call.Shared("chat").Remove($"talk.{place}");
        if (!call.Listeners(place).Any()) return;
        List<string> lines = what.GetStringList("lines");
        if (lines.Count == 0) lines = VillageTalk.Conversation(call, place, place == ChatRoom.World ? "world" : "guild");
        if (lines.Count == 0 || Speaker(call, place, what.GetString("last")) is not { } speaker)
        {
            Plan(call, place, LeastPause + MorePause, []);
            return;
        }
        call.Say(place, speaker, lines[0]);
        bool isLast = lines.Count == 1;
        Plan(call, place, isLast ? LeastPause + World.Dice.Below(MorePause) : 8 + World.Dice.Below(14), lines[1..], isLast ? "" : speaker);
    }

    /// <summary>From the present moment on: what would have been said while the computer slept has been heard by nobody.</summary>
    private static void Plan(WorldCall call, string place, int seconds, List<string> lines, string last = "")
    {
        call.Shared("chat").Set($"talk.{place}", true);
        call.World.Due.Add(call, call.World.Clock.Present.AddSeconds(seconds), "chat.talk", Trees.Of(("place", place), ("lines", lines), ("last", last)));
    }

    /// <summary>A neighbour who is at home in a place, but not the one who spoke last.</summary>
    private static string? Speaker(WorldCall call, string place, string last)
    {
        GameWorld world = call.World;
        List<string> there = place == ChatRoom.World ? OfVillage(call) : [.. Guild.Find(world, place)?.Members.Where(world.Village.Has) ?? []];
        there.Remove(last);
        return there.Count == 0 ? null : there[world.Dice.Below(there.Count)];
    }

    private static List<string> OfVillage(WorldCall call)
    {
        List<string> nations = call.Listeners(ChatRoom.World).Select(uid => call.World.Roles.Find(uid)?.Nation).OfType<string>().Distinct().ToList();
        return nations.Count == 0 ? [] : call.World.Village.In(nations[call.World.Dice.Below(nations.Count)]).Walkers.Select(static neighbour => neighbour.Uid).ToList();
    }
}
