namespace Dravo.Tests.Sound;

/// <summary>What is heard of a fight from its first blow to its rewards, in each mode.</summary>
[Collection("client")]
[TakesLong]
public sealed class FightMusicTests
{
    /// <summary>Until the winners have cheered and the server has answered; the next battle of a series begins before.</summary>
    private const float UntilResult = 6;

    private static readonly Dictionary<string, string> s_pieces = new()
    {
        ["ladder"] = "arena", ["noble arena"] = "arena", ["cup"] = "arena", ["guild boss"] = "boss", ["world boss"] = "boss",
    };

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Music_tells_what_is_fought_for_and_how_it_has_ended(bool isWon)
    {
        using Loudspeaker ear = new Loudspeaker();
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete);
        RestlessFighter fighter = new RestlessFighter(new XRandom(7));
        List<string> faults = [];
        foreach (string mode in RestlessFighter.Modes)
        {
            ear.Heard.Clear();
            fighter.Begin(mode);
            int battles = EndAll(playing.Game, isWon);
            string[] music = [.. ear.Heard.Where(static sound => sound.Clip.IsMusic).Select(static sound => sound.Clip.Name).Distinct()];
            // A boss is hit for rewards, whoever stands in the end; a watch lasts until it is lost.
            string end = mode == "watch" || (!isWon && s_pieces.GetValueOrDefault(mode) != "boss") ? "defeat" : "victory";
            if (music.Length != 2 || music[1] != end || s_pieces.GetValueOrDefault(mode, music[0]) != music[0]) faults.Add($"{mode}: {string.Join(", ", music)}");
            int begun = ear.Heard.Count(static sound => sound.Clip.Name == "battle_start");
            if (begun != battles) faults.Add($"{mode}: the beginning of {begun} of {battles} battles is heard");
            playing.Do(SampleScenes.City());
        }
        Assert.Empty(faults);
    }

    private static int EndAll(GameDriver game, bool isWon)
    {
        int battles = 0;
        for (float calm = 0; calm < UntilResult; calm += GameDriver.Frame)
        {
            if (GlobalManager.instance.currentBattleState is { battleState: BATTLE_STATE.START } battle)
            {
                (SceneObject? a, SceneObject? b) = (battle.GetAPlayer, battle.GetBPlayer);
                battle.MarkGameOver(isWon ? a : b, isWon ? b : a);
                battles++;
                calm = 0;
            }
            game.Step();
        }
        return battles;
    }
}
