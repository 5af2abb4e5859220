using Dravo.Server;
using Dravo.Server.Features;
using Dravo.Server.Players;

namespace Dravo.Tests.Net;

/// <summary>Whoever stays in the game sees what a fresh start would show him, however he rises, whatever comes home and however long the line is lost.</summary>
[Collection("client"), TakesLong]
public sealed class WanderingThroughTimeTests
{
    /// <summary>A step here takes as long as so many requests of other wanderers.</summary>
    private const int RequestsOfAStep = 50;

    private const int MostDays = 31;

    /// <summary>On that day of each month the festival is on.</summary>
    private const int Festival = 12;

    /// <summary>Where a short walk begins: the festival and the first contests come with the next levels.</summary>
    private const int EarlyLevel = 10;

    /// <summary>They come by themselves, and the player reads them.</summary>
    private static readonly string[] s_news = ["LevelUpUI", "NewFunctionUI", "WorldMapCombatSuccessUI"];

    [Theory]
    [InlineData("level", SamplePlayer.New)]
    [InlineData("day", SamplePlayer.New)]
    [InlineData("day", SamplePlayer.Middle)]
    [InlineData("day", SamplePlayer.Complete)]
    [InlineData("hour", SamplePlayer.Middle)]
    [InlineData("line", SamplePlayer.Middle)]
    public void Whoever_stays_sees_what_a_fresh_start_would_show(string turn, string stage)
    {
        List<string> faults = [];
        foreach (Func<PlayingClient, SortedSet<string>> look in (Func<PlayingClient, SortedSet<string>>[])[Sight.OfTheHub, Sight.OfThePages])
        {
            using PlayingClient player = new PlayingClient(stage);
            player.Do(SampleScenes.City());
            int steps = WanderingPlayer.Setting("DRAVO_WANDER_STEPS", 2 * RequestsOfAStep) / RequestsOfAStep, levels = ConfigManager.misc.ActorMaxLevel;
            int level = 1;
            if (turn == "level")
            {
                DateTimeOffset now = GlobalManager.serverLocalTime;
                player.WakeUp(now.AddDays(Festival - now.Day).AddMonths(1));
                if (steps < levels) player.Command("setHeroLevel", "level", level = EarlyLevel);
            }
            for (int step = 1; step <= Math.Min(steps, turn == "level" ? levels - level : MostDays); step++)
            {
                Read(player);
                Pass(player, turn, level + step);
                player.Actor.GetSyncController()!.Sync(); // as every few minutes
                Read(player);
                player.Server.Clock.StandsAt = player.Server.Clock.UtcNow; // others go on talking and fighting
                SortedSet<string> stayed = look(player);
                player.StartAgain();
                Read(player);
                SortedSet<string> fresh = look(player);
                player.Server.Clock.StandsAt = null;
                faults.AddRange(stayed.Except(fresh).Select(line => $"{turn} {step}: still {line}"));
                faults.AddRange(fresh.Except(stayed).Select(line => $"{turn} {step}: not yet {line}"));
            }
        }
        Assert.True(faults.Count == 0, $"{faults.Count} differences\n{string.Join('\n', faults.Take(100))}");
    }

    private static void Pass(PlayingClient player, string turn, int level)
    {
        switch (turn)
        {
            case "level":
                player.Command("setHeroLevel", "level", level);
                break;
            case "day":
                player.Command("modify_time", "seconds", (int)TimeSpan.FromDays(1).TotalSeconds);
                player.Game.Run(16); // not all players ask at once
                break;
            case "hour":
                SendTeam(player);
                player.Command("modify_time", "seconds", (int)TimeSpan.FromHours(1).TotalSeconds);
                break;
            case "line":
                player.Server.World.Gateway.Close(player.Record.GetString("uid"));
                player.Server.Clock.Shift += TimeSpan.FromHours(1);
                player.Game.Run(12); // it comes again after some seconds
                break;
        }
    }

    /// <summary>Somebody guards a field for a while and is home within the hour.</summary>
    private static void SendTeam(PlayingClient player)
    {
        GameWorld world = player.Server.World;
        lock (world.Gate)
            world.Transactions.RunDue(call =>
            {
                PlayerWriter owner = call.Other(player.Record.GetString("uid"));
                if (Dravo.Server.Features.WorldMap.IsQueueFull(owner)) return;
                JsonTree states = HomeHeroes.States(owner);
                if (owner.Keys("hero").Find(hero => HomeHeroes.IsReady(owner, hero, states)) is not { } ready) return;
                Land field = Land.Today(world, owner.Role.Nation, false, "wood", 1, owner.Int("level")).First(land => !LandBook.IsEmpty(world, land) && LandBook.Holder(world, land) is null);
                DateTime end = call.Now.AddMinutes(10);
                string march = Marches.Start(owner, LandTarget.Of(field) with { IsNear = true }, Trees.Of((ready, new JsonTree())));
                Marches.Guard(owner, march, end, Trees.Of((field.Kind, field.Yield)));
                LandBook.Hold(call, field, owner.Uid, march, end);
            });
        player.Actor.GetCastleController()!.SyncAllMyRelations(null);
        player.Game.Run(1);
    }

    /// <summary>Some points look at the clock every few seconds.</summary>
    private static void Read(PlayingClient player)
    {
        player.Game.Run(6);
        foreach (string news in s_news) UIMgr.instance.CloseUI(news);
        player.ReadAdvice();
        Sight.Settle(player);
    }
}
