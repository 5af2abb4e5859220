/*
 * Ends battles by decree and checks which music and starting sounds were heard. EndAll drives the
 * game: it decides each running battle and goes on until no new one has begun for a while. The
 * first test does this for the modes of RestlessFighter, won and lost, returning to the city after
 * each; the second follows one level back to its map.
 */
using Dravo.Engine.Sound;

namespace Dravo.Tests.Sound;

/// <summary>What is heard of a fight from its first blow to its rewards, in each mode.</summary>
[Collection("client")]
[TakesLong]
public sealed class FightMusicTests
{
    /// <summary>Until the winners have cheered and the server has answered; the next battle of a series begins before.</summary>
    private const float UntilResult = 6;

    /// <summary>
    /// Modes in neither list may have any fight music: it is taken from what was heard, so for them
    /// just the ending and the number of pieces are checked.
    /// </summary>
    private static readonly string[] s_arenas = ["ladder", "noble arena", "cup"], s_bosses = ["guild boss", "world boss"];

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Music_tells_what_is_fought_for_and_how_it_has_ended(bool isWon)
    {
        using Loudspeaker ear = new Loudspeaker();
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete);
        // The fixed seed gives the same random choices in each run, so that a fault can be
        // repeated.
        RestlessFighter fighter = new RestlessFighter(new XRandom(7));
        List<string> faults = [];
        foreach (string mode in RestlessFighter.Modes)
        {
            ear.Heard.Clear();
            fighter.Begin(mode);
            int battles = EndAll(playing.Game, isWon);
            // Distinct keeps the order of first appearance. A series that plays arena, arena,
            // victory becomes arena, victory, and a third piece would be a fault.
            string[] music = [.. ear.Heard.Where(static sound => sound.Clip.IsMusic).Select(static sound => sound.Clip.Name).Distinct()];
            string fight = s_bosses.Contains(mode) ? "boss" : s_arenas.Contains(mode) ? "arena" : music[0];
            // A boss is hit for rewards, whoever stands in the end; a watch lasts until it is lost.
            string end = mode != "watch" && (isWon || s_bosses.Contains(mode)) ? "victory" : "defeat";
            if (!music.SequenceEqual([fight, end])) faults.Add($"{mode}: {string.Join(", ", music)}");
            // Counted without Distinct, since a series of three battles must be opened three
            // times.
            int begun = ear.Heard.Count(static sound => sound.Clip.Name == "battle_start");
            if (begun != battles) faults.Add($"{mode}: the beginning of {begun} of {battles} battles is heard");
            playing.Do(SampleScenes.City());
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void Who_comes_back_to_a_map_hears_the_music_of_maps()
    {
        using Loudspeaker ear = new Loudspeaker();
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete);
        playing.Do(SampleScenes.City());
        UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("areaID", "1", "dungeonID", "11"));
        playing.Game.WaitFor("LevelMapUI");
        playing.Actor.GetMainlineController()!.EnterMainlineLevel(JsonTree.Create("area_id", "1", "dungeon_id", "11", "level_id", "1101"));
        playing.Game.WaitFor("CombatUI");
        EndAll(playing.Game, isWon: true);
        ResourceManager.DestroyAssetCache<AudioClip>(ConfigManager.misc.BgmMain); // he hasn't been in the city for a while
        playing.Game.Click("LevelCombatSuccessUI", "Back");
        playing.Game.WaitFor("LevelMapUI");
        playing.Game.Run(2);
        Assert.Equal("map", ear.Heard.FindLast(static sound => sound.Clip.IsMusic)!.Clip.Name);
    }

    /// <summary>
    /// Returns how many battles it has ended. The calm is measured anew from each ending, so a
    /// series is followed to its last battle; the time left over lets the result and its music
    /// come.
    /// </summary>
    private static int EndAll(GameDriver game, bool isWon)
    {
        int battles = 0;
        for (float calm = 0; calm < UntilResult; calm += GameDriver.Frame)
        {
            if (GlobalManager.instance.currentBattleState is { battleState: BATTLE_STATE.START } battle)
            {
                (SceneObject? a, SceneObject? b) = (battle.GetAPlayer, battle.GetBPlayer);
                // The winner comes first. The player stands on side A: a victory passes a and b, a
                // defeat b and a.
                battle.MarkGameOver(isWon ? a : b, isWon ? b : a);
                battles++;
                calm = 0;
            }
            game.Step();
        }
        return battles;
    }
}
