using Dravo.Server.Players;

namespace Dravo.Tests.Player;

/// <summary>What is open when the server's day begins.</summary>
[Collection("client")]
[TakesLong]
public sealed class NewDayTests
{
    /// <summary>
    /// They tell of people, the land, the post or the bag as it was when one asked, at six as at any other hour. So nothing changes there.
    /// </summary>
    private static readonly string[] s_goOn =
    [
        "AddHeroExpUI", "ArenaRankUI", "BabelUI", "ChatMainUI", "EndlessRankUI", "GuildListUI", "GuildMainUI", "GuildMemberListUI", "GuildReqListUI",
        "HallOfFameUI", "HeroRankUI", "IntegralRankUI", "ItemDetailUI", "MonsterCastleUI", "PlaygroundUI", "RankUI", "ResourceCastleUI", "SearchUI", "TwmRankUI", "UnionMainUI", "WorldBossCastleUI",
    ];

    /// <summary>At six everything is as on a screen that opens then, on which the player has chosen, typed and scrolled the same.</summary>
    [Fact]
    public void Whoever_is_in_the_midst_of_something_at_six_goes_on_in_the_new_day()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Game.Root.GotoState("City", false, null);
        player.Game.WaitForState("City");
        List<string> faults = [];
        int compared = 0;
        foreach (MidstOfIt[] open in MidstOfIt.Together(player.Game, ButtonRound.ScreensOfTheCity))
        {
            foreach (MidstOfIt screen in open)
            {
                screen.Explore();
                UIMgr.instance.ResetAllUI();
            }
            (MidstOfIt Screen, string Fault)[] different = PassSix(player, open, faults, ref compared);
            // What one chooses on one of them may change another: only what is also so alone is a fault.
            foreach ((MidstOfIt screen, _) in different) faults.AddRange(PassSix(player, [screen], faults, ref compared).Select(static one => one.Fault));
        }
        Assert.True(compared > 200, $"only {compared} screens could be compared");
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Has screens open while the day begins.</summary>
    /// <returns>Those that then aren't as they would be if they were opened now.</returns>
    private static (MidstOfIt Screen, string Fault)[] PassSix(PlayingClient player, MidstOfIt[] open, List<string> errors, ref int compared)
    {
        List<(MidstOfIt, string)> different = [];
        GoTo(player, -TimeSpan.FromMinutes(1));
        UseUp(player);
        MidstOfIt[] begun = [.. open.Where(static screen => screen.Begin())];
        Dictionary<MidstOfIt, HashSet<string>> before = begun.Where(screen => s_goOn.Contains(screen.Screen)).ToDictionary(static screen => screen, static screen => screen.Look());
        player.Game.TakeErrors();
        GoTo(player, TimeSpan.FromMinutes(1));
        player.Game.Until(() => player.Record.GetInt("endless.times") > 0, what: "the new day");
        Rest(player);
        errors.AddRange(player.Game.TakeErrors());
        var seen = begun.Where(static screen => screen.Ui?.GetComponent<XUI>() is { holdsNews: false }).Select(static screen => (screen, Look: screen.Look())).ToArray();
        foreach ((MidstOfIt screen, HashSet<string> look) in seen)
        {
            if (screen.Screen == "MailBoxUI") continue; // its letters move down as new ones come
            bool goesOn = before.TryGetValue(screen, out HashSet<string>? anew);
            if (!goesOn && !screen.Begin()) continue;
            compared++;
            anew ??= screen.Look();
            if (!goesOn && !look.SetEquals(anew))
            {
                Rest(player); // some things come one after the other
                anew = screen.Look();
            }
            // What is another each time tells nothing.
            if (!goesOn && !look.SetEquals(anew) && screen.Begin())
            {
                HashSet<string> changing = [.. anew.Except(screen.Look()).Concat(screen.Look().Except(anew)).Select(PlaceOf)];
                look.RemoveWhere(line => changing.Contains(PlaceOf(line)));
                anew.RemoveWhere(line => changing.Contains(PlaceOf(line)));
            }
            look.RemoveWhere(IsTalk);
            anew.RemoveWhere(IsTalk);
            if (!look.SetEquals(anew)) different.Add((screen, $"{screen.Screen} shows\n  {string.Join("\n  ", look.Except(anew))}\ninstead of\n  {string.Join("\n  ", anew.Except(look))}"));
        }
        UIMgr.instance.ResetAllUI();
        player.Game.Run(0.1f);
        player.Game.TakeErrors();
        return [.. different];
    }

    /// <summary>Neighbours chat at every hour.</summary>
    private static bool IsTalk(string line) => line.Contains("/ChatList/", StringComparison.Ordinal);

    private static string PlaceOf(string line) => line[..line.IndexOf(':', StringComparison.Ordinal)];

    /// <summary>To some time before or after the hour at which the next day begins.</summary>
    private static void GoTo(PlayingClient player, TimeSpan fromSix)
    {
        DateTimeOffset now = GlobalManager.serverLocalTime, six = now.Midnight().AddHours(6);
        if (fromSix < TimeSpan.Zero && six + fromSix < now) six = six.AddDays(1);
        player.Command("modify_time", "seconds", (int)(six + fromSix - now).TotalSeconds);
        Rest(player);
    }

    /// <summary>He has done and bought today what one can.</summary>
    private static void UseUp(PlayingClient player)
    {
        player.Server.World.Transactions.RunOutside(call =>
        {
            PlayerWriter writer = call.Other(player.Record.GetString("uid"));
            foreach (string tries in (string[])["endless.times", "twm.challenge_times", "arena.match_times", "blood_battle.reset_times", "lottery.common.free_times"])
                writer.Set(tries, 0);
            foreach (string counter in writer.Keys("vip").Where(static key => key.EndsWith("_times", StringComparison.Ordinal))) writer.Set($"vip.{counter}", 1);
            foreach (string quest in writer.Keys("tasks")) writer.Set($"tasks.{quest}.value", 1);
        }).Wait();
        player.Ask("signin/signin");
        Assert.Equal(0, player.Record.GetInt("endless.times"));
    }

    private static void Rest(PlayingClient player)
    {
        player.Game.Run(2);
        player.Game.Until(static () => !GlobalManager.requestMgr.isAwaited, what: "the answers");
        player.Game.Run(1);
    }
}
