/*
 * Runs the measuring tools over the real sound folder. Each check writes its table into a
 * StringWriter that becomes the message of the assertion, so a failure shows the figures and not
 * just a number.
 */
using Dravo.Engine.Sound;
using Dravo.Engine.Sound.Music;
using Dravo.Engine.Sound.Synthesis;
using Dravo.Tests.Sound.Measurement;

namespace Dravo.Tests.Sound;

/// <summary>The ears of someone who cannot listen: measures what the descriptions become.</summary>
[TakesLong]
public sealed class SoundTests
{
    private static readonly string s_home = Path.Combine(Dravo.Engine.ContentFolder.Path, "sound");

    [Fact]
    public void Every_sound_keeps_to_its_family()
    {
        StringWriter report = new StringWriter();
        Assert.True(new SoundCheck(new SoundLibrary(s_home), report).Run() == 0, report.ToString());
    }

    [Fact]
    public void Instruments_are_in_tune_and_tunes_fit_their_chords()
    {
        StringWriter report = new StringWriter();
        MusicLibrary library = new MusicLibrary(s_home, new SoundLibrary(s_home).Materials);
        Assert.True(new InstrumentCheck(library, report).Run() == 0, report.ToString());
        // Writes each piece as notes and looks for clashes; the name of the piece is the message
        // on failure.
        foreach (string piece in library.Pieces.Keys)
            Assert.True(new HarmonyReport(library.Write(piece)).Clashes.Count == 0, piece);
    }

    [Fact]
    public void Every_name_in_use_leads_to_a_clip()
    {
        AudioClips clips = new AudioClips(s_home);
        // OtherNames come without the folder that Find is given here.
        Assert.All(clips.OtherNames, name => Assert.NotNull(clips.Find("sound/" + name)));
        // A name may lead to a clip with another name, while an unknown one gives null instead of
        // an exception.
        Assert.Equal("battle_death", clips.Find("knight_m_s_death")!.Name);
        Assert.Null(clips.Find("sound/there_is_none"));
    }
}
