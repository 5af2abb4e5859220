using System.Collections.Concurrent;
using Dravo.Server;
using Dravo.Server.Players;

namespace Dravo.Tests.Ui;

/// <summary>
/// Whoever has used up his day and his purse reads so before he lines up a team or chooses anything, not from the server afterwards.
/// </summary>
[Collection("client")]
[TakesLong]
public sealed class RefusalTests
{
    private const int Most = 999;

    private static readonly string[] s_refusedRightly =
    [
        // The price stands there, red, and the answer names what is short.
        "s_error_no_enough_diamond", "s_error_no_enough_money", "s_error_no_enough_items", "s_wood_not_enough",
        // Only the server knows who leads a guild at this moment, and how long somebody has been there.
        "s_need_guild_leader_perm", "s_online_wait",
        // A parcel says for which rank it is.
        "s_vip_package_is_for_later",
        // Nobody has typed anything.
        "s_username_can_not_empty",
        // One of the buttons pressed here leaves the guild.
        "s_guild_none",
    ];

    /// <summary>Their samples show what this player doesn't have.</summary>
    private static readonly string[] s_madeUp =
        ["BloodBattleResetUI", "BuyWarHornUI", "CaptiveUI", "CultureUI", "FBInviteUI", "GemBoxUI", "GuildListUI", "MailUI", "MajorFestivalsUI", "PondUI", "RefineFastUI"];

    [Fact]
    public void Nobody_chooses_in_vain()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Do(SampleScenes.City());
        ConcurrentQueue<string> refused = [];
        player.Server.Refusing += refused.Enqueue;
        HashSet<string> faults = [];
        ButtonRound round = new ButtonRound(player, (what, _, _, press) =>
        {
            refused.Clear();
            press();
            while (refused.TryDequeue(out string? refusal))
                if (!s_refusedRightly.Any(code => refusal.Contains(code, StringComparison.Ordinal))) faults.Add($"{what}: {refusal}");
        });
        foreach (string screen in ButtonRound.ScreensOfTheCity.Except(s_madeUp))
        {
            Exhaust(player);
            round.PressAll(screen);
            player.Game.TakeErrors();
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private static void Exhaust(PlayingClient player)
    {
        player.Server.World.Transactions.RunFor(player.Record.GetString("uid"), static call =>
        {
            PlayerWriter writer = call.Player;
            foreach (CurrencyRow currency in call.Tables.Rows<CurrencyRow>())
                if (currency.Property != "exp") writer.Set(currency.Property, 0);
            writer.Set("items", new JsonTree());
            foreach (string bought in writer.Keys("vip").Where(static key => key.EndsWith("_times", StringComparison.Ordinal))) writer.Set($"vip.{bought}", Most);
            foreach (string tries in (string[])["skill_points", "twm.challenge_times", "arena.challenge_times", "arena.match_times", "endless.times", "blood_battle.reset_times", "jackpot.chance", "castle.cave_times"])
                writer.Set(tries, 0);
            foreach (string fights in (string[])["boss.union_boss", "boss.world_boss"]) writer.Set(fights, Most);
        }).GetAwaiter().GetResult();
        GlobalManager.requestMgr.SyncPlayerData();
        player.Game.Run(0.2f);
    }
}
