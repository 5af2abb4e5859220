/*
 * Takes away what open windows show and collects as faults the errors of the client and the
 * refusals of the server that follow. The large test goes in rounds: Furnish gives the player a
 * guild and goods, a group of screens is opened, TakeAway removes guild, items, friends and thirty
 * days, and then the buttons are pressed one after the other. Two smaller tests follow the way
 * back out of a window and the windows of a festival past its end. Changes made through Change
 * happen in the server's world, so the client has to synchronise before it knows of them.
 */
using System.Collections.Concurrent;
using Dravo.Server;
using Dravo.Server.Features;
using Dravo.Server.Players;

namespace Dravo.Tests.Player;

/// <summary>What a window is about ends or is taken away while it is open: the guild, friends, things, whatever was on.</summary>
[Collection("client")]
[TakesLong]
public sealed class TakenAwayTests
{
    private const int RichEnough = 1_000_000;

    /// <summary>The server's answers to questions that make no sense any more.</summary>
    private static readonly string[] s_tooLate = ["s_error_input", "s_guild_none", "s_activity_is_over", "s_rally_gone", "s_cancel_rally_success", "s_march_not_there", "s_round_match_over"];

    /// <summary>Their samples are made up, so the server knows nothing of what they show.</summary>
    private static readonly string[] s_madeUp = ["EndlessEndUI", "EvaluateUI", "MailUI", "MajorFestivalsUI", "PondUI"];

    /// <summary>
    /// One of these that still has its Ui after the guild is dismissed counts as a fault, even if
    /// nothing failed.
    /// </summary>
    private static readonly string[] s_ofGuild = ["GuildMainUI", "GuildManageUI", "GuildMemberListUI", "GuildNoticeUI", "GuildReqListUI", "UnionMainUI", "UnionBossListUI", "LaunchRallyUI", "UnionMineOccupiedUI"];

    [Fact]
    public void Each_window_closes_or_goes_on_when_its_subject_is_taken_away()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        ConcurrentQueue<string> refused = [];
        // The server reports refusals here while the test reads them, hence a queue that bears use
        // from several threads.
        player.Server.Refusing += refused.Enqueue;
        List<string> faults = [];
        int guild = 0;
        foreach (MidstOfIt[] together in MidstOfIt.Together(player.Game, ButtonRound.ScreensOfTheCity.Except(s_madeUp)))
        {
            // TakeAway dismissed the guild of the round before, so a new one is founded each time,
            // and the number keeps the names apart: Spoon 1, Spoon 2.
            Furnish(player, ++guild);
            foreach (MidstOfIt screen in together) screen.Open();
            // Errors from opening are dropped, so that what Note finds afterwards comes from the
            // taking away.
            player.Game.TakeErrors();
            TakeAway(player);
            refused.Clear(); // whoever asked by himself has been answered
            Note("without a touch");
            faults.AddRange(together.Where(static screen => screen.Ui is not null && s_ofGuild.Contains(screen.Screen)).Select(static screen => $"{screen.Screen} is open without a guild"));
            // The windows are fixed in an array before the first press, because presses can open
            // and close screens. Those that have closed already have no Ui and drop out.
            foreach (SceneObject ui in together.Select(static screen => screen.Ui).OfType<SceneObject>().ToArray())
            {
                refused.Clear();
                ui.SetActive(true); // a press before may have led to another page
                foreach (string place in ButtonRound.Buttons(ui, "").ToArray())
                {
                    // Buttons are kept as places and looked up anew before each press, since an
                    // earlier press may have destroyed the window or hidden or removed the button.
                    if (ui.IsDestroyed || ButtonRound.At(ui, place) is not { ActiveInHierarchy: true } button) continue;
                    UiInput.Current!.Click(button);
                    player.Game.Step(2);
                    player.Game.Waits(static () => !GlobalManager.requestMgr.isAwaited);
                    Note($"{ui.Name}: {button.Parent?.Name}/{button.Name}");
                }
            }
            UIMgr.instance.ResetAllUI();
            // A press may have led out of the city, or into a state that hasn't finished starting,
            // and the next round needs the city ready.
            if (GlobalManager.instance.currentState is not { isStartOK: true, name: GlobalManager.SN_CITY }) player.Do(SampleScenes.City());
            player.Game.TakeErrors();

            // Empties both sources at each call, so that a fault is named after the step just
            // done. Errors are cut to four lines. Refusals count only if they contain a code of
            // s_tooLate, and others are discarded.
            void Note(string when)
            {
                foreach (string error in player.Game.TakeErrors()) faults.Add($"{when}: {string.Join('\n', error.Split('\n').Take(4))}");
                while (refused.TryDequeue(out string? refusal))
                    if (s_tooLate.Any(code => refusal.Contains(code, StringComparison.Ordinal))) faults.Add($"{when}: {refusal}");
            }
        }
        Assert.True(faults.Count == 0, $"{string.Join('\n', faults)}");
    }

    /// <summary>He looks at something else when he is dismissed.</summary>
    [Fact]
    public void The_way_back_leads_into_no_guild_that_has_gone()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Do(SampleScenes.City());
        Roads.Open("guild");
        player.Game.WaitFor("GuildMainUI");
        // Opened over the guild's window, so that the way back would lead there if the guild still
        // existed.
        UIMgr.instance.ShowUI("HeroListUI");
        player.Game.WaitFor("HeroListUI");
        Change(player, static (call, writer) => Guild.Of(call.World, writer.Uid)!.Dismiss(call, writer));
        GlobalManager.requestMgr.SyncPlayerData();
        // The press must wait until the client itself knows that he is no member, or it would test
        // the state before the dismissal.
        player.Game.Until(static () => !GuildController.IsMember, what: "the news");
        player.Game.Click("HeroListUI", "BackToLastUI");
        player.Game.WaitFor("MainUI");
        player.Game.Run(1);
        Assert.False(UIMgr.instance.IsUIActive("GuildMainUI"));
    }

    [Fact]
    public void A_festival_takes_its_windows_with_it_and_is_forgotten_by_a_computer_that_slept()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        DateTimeOffset now = GlobalManager.serverLocalTime;
        // Goes to the first of this month, a month on, then nine days and twelve hours: from 17
        // May to 1 May, 1 June and noon on 10 June. The target is thus always ahead of now.
        player.WakeUp(now.Midnight().AddDays(1 - now.Day).AddMonths(1).AddDays(9).AddHours(12)); // there is one in each month's second week
        ActivityController activities = player.Actor.GetActivityController()!;
        activities.SyncAllActivity(null);
        player.Game.Run(1);
        ActivityRecord festival = activities.GetOpenActivityByType(ACTIVITY_TYPE.ACT_LOTTERY)!;
        Roads.Open("actLottery");
        player.Game.WaitFor("MajorFestivalsUI");
        UIPond.ShowCulture(festival.Id);
        UICulture.Show(1, festival.Id, 100, 0);
        UICultureRule.Show(festival.Reward, festival.Id, 1);
        string[] windows = ["MajorFestivalsUI", "PondUI", "CultureUI", "CultureRuleUI"];
        player.Game.Run(1);
        Assert.All(windows, static window => Assert.True(UIMgr.instance.IsUIActive(window), window));
        // The cast drops the fraction of a second, and the 2 carries the clock past the end all
        // the same: 100.7 seconds left become 102.
        player.Command("modify_time", "seconds", (int)(festival.EndTime - GlobalManager.serverUTCTime).TotalSeconds + 2);
        player.Game.Run(3);
        Assert.All(windows, static window => Assert.False(UIMgr.instance.IsUIActive(window), window));
        player.Command("modify_time", "seconds", 14 * 86_400);
        activities.SyncAllActivity(null);
        player.Game.Until(() => activities.GetActivity(festival.Id) is null, what: "the festival to be forgotten");
    }

    /// <summary>
    /// Diamonds are set and not added, so each round begins with the same sum, while a guild is
    /// founded only if the record names none.
    /// </summary>
    private static void Furnish(PlayingClient player, int number)
    {
        Change(player, (call, writer) => writer.Set("diamond", RichEnough));
        player.Command("addItem", "id", "5019", "count", 10);
        if (player.Record.GetString("guild.gid").Length == 0) player.Ask("guild/createGuild", JsonTree.Create("name", $"Spoon {number}", "logo", "guild_logo_2"));
    }

    /// <summary>
    /// Needs the guild that Furnish provides, for the dismissal takes it for granted. At the end it
    /// synchronises and waits for the answers, so that the windows have had their chance to react
    /// before the test looks at them.
    /// </summary>
    private static void TakeAway(PlayingClient player)
    {
        Change(player, static (call, writer) =>
        {
            Guild.Of(call.World, writer.Uid)!.Dismiss(call, writer);
            writer.Set("items", new JsonTree());
        });
        // The keys are copied first, because each answer may change the list of friends that is
        // being gone through.
        foreach (string friend in player.Record.GetSubJsonTree("friend.friends")?.Keys.ToArray() ?? []) player.Ask("friend/delFriend", JsonTree.Create("uid", friend));
        player.Command("modify_time", "seconds", (int)TimeSpan.FromDays(30).TotalSeconds);
        GlobalManager.requestMgr.SyncPlayerData();
        player.Game.Run(3);
        player.Game.Waits(static () => !GlobalManager.requestMgr.isAwaited);
    }

    /// <summary>
    /// Blocks until the transaction is over, so the change is complete, or its failure thrown, when
    /// this returns.
    /// </summary>
    private static void Change(PlayingClient player, Action<WorldCall, PlayerWriter> change) =>
        player.Server.World.Transactions.RunOutside(call => change(call, call.Other(player.Record.GetString("uid")))).Wait();
}
