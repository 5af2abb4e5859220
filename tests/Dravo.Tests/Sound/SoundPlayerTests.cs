/*
 * Plays through SDL's disk driver, which writes into a file what a card would play, and reads that
 * file back. The hints must be set before a player is made, so the constructor does it ahead of
 * each test. Time passes in RunUntil, which updates the player at each poll, or in Soon.Until
 * alone, where the player gets no updates.
 */
using System.Runtime.InteropServices;
using Dravo.Desktop.Sound;
using Dravo.Engine.Sound;
using Dravo.Rules;
using Dravo.Tests.Support;
using SDL;
using static SDL.SDL3;

namespace Dravo.Tests.Sound;

/// <summary>What leaves the loudspeaker, by a sound card that writes all it plays into a file.</summary>
public sealed class SoundPlayerTests : IDisposable
{
    private const int SampleRate = 44100, SamplesPerSecond = 2 * SampleRate;
    /// <summary>
    /// Seconds that each poll of RunUntil tells the player have passed.
    /// </summary>
    private const float Frame = 0.02f;

    private readonly string _file = Path.GetTempFileName();

    public SoundPlayerTests()
    {
        SDL_SetHint("SDL_AUDIO_DISK_OUTPUT_FILE", _file);
        UseCard("disk");
    }

    public void Dispose()
    {
        // Hints hold for the whole process and would otherwise reach the tests that follow.
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        SDL_ResetHint("SDL_AUDIO_DISK_TIMESCALE");
        File.Delete(_file);
    }

    [Fact]
    public async Task What_repeats_goes_on_while_the_game_is_busy_for_seconds()
    {
        using SoundPlayer player = NewPlayer();
        player.Play(Clip("ambience_wind"), 1, loop: true);
        // Updates go on only until the first sample arrives; from there the sound must continue
        // without them.
        await RunUntil(player, () => Heard().Length > 0);
        await Soon.Until(() => Heard().Length > 2 * SamplesPerSecond, "two seconds are heard"); // nobody calls Update

        // Looks at pieces of a twentieth of a second, 4,410 samples; a wholly silent one would be
        // a gap.
        Assert.DoesNotContain(Heard().Take(2 * SamplesPerSecond).Chunk(SamplesPerSecond / 20), static part => part.All(static sample => sample == 0));
    }

    [Fact]
    public async Task A_sound_card_that_comes_later_plays_what_repeats_and_no_click_of_before()
    {
        // No driver has this name, so the player starts without a card.
        UseCard("none");
        using SoundPlayer player = NewPlayer();
        IVoice click = player.Play(Clip("ui_click"), 1, loop: false), wind = player.Play(Clip("ambience_wind"), 1, loop: true);
        // The click has to run out even though nothing can be heard, or it would sound late once
        // the card is there.
        await RunUntil(player, () => !click.IsPlaying);

        Assert.True(wind.IsPlaying);
        UseCard("disk");
        await RunUntil(player, () => Heard().Length > 0);
        Assert.True(wind.IsPlaying);
    }

    [Fact]
    public async Task A_fanfare_is_heard_once()
    {
        // Shortens the driver's waits to a tenth, so the test needn't last as long as the music.
        // It must precede the player.
        SDL_SetHint("SDL_AUDIO_DISK_TIMESCALE", "0.1"); // it lasts seven seconds
        using SoundPlayer player = NewPlayer();
        // A loop is asked for, yet the voice has to end by itself; a second round would give about
        // fourteen seconds.
        IVoice victory = player.Play(Clip("victory"), 1, loop: true);
        await RunUntil(player, () => !victory.IsPlaying);
        Assert.InRange(Heard().Length, 7 * SamplesPerSecond, 9 * SamplesPerSecond);
    }

    private static SoundPlayer NewPlayer() => new(ContentFolder.At("sound"));

    private static AudioClip Clip(string name) => new AudioClips(ContentFolder.At("sound")).Find(name)!;

    private static void UseCard(string driver) => SDL_SetHint(SDL_HINT_AUDIO_DRIVER, driver);

    private static Task RunUntil(SoundPlayer player, Func<bool> isSo) => Soon.Until(
        () =>
        {
            player.Update(Frame);
            return isSo();
        },
        "what is to be heard");

    /// <summary>From the first sample that isn't silent to the last one: a busy machine notices late that there is nothing more.</summary>
    private short[] Heard()
    {
        using FileStream file = new(_file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        // Cuts to whole pairs of 16-bit samples, as the driver may still be writing: 10 bytes
        // become 8.
        byte[] bytes = new byte[file.Length & ~3];
        file.ReadExactly(bytes);
        return MemoryMarshal.Cast<byte, short>(bytes).Trim((short)0).ToArray();
    }
}
