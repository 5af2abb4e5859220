/*
 * Checks how text that mixes reading directions is shown, and how a player's own words are marked.
 * The theory cuts a sentence into runs with TextDirection.Split and puts them together as the eye
 * meets them from the left. The other tests pass words through MarkedText.Alone and Parse, once
 * with Label.LocalizeDesign in between.
 */
using Dravo.Engine.Text;

namespace Dravo.Tests.Ui;

public sealed class ReadingDirectionTests
{
    /// <summary>Names from everywhere stand in the game's own sentences, which are read from the left in all its languages.</summary>
    [Theory]
    [InlineData("שלום has joined the guild.", false, "םולש has joined the guild.")]
    [InlineData("שלום (42级)", false, "םולש (42级)")]
    [InlineData("שלום גל: 1,284", false, "לג םולש: 1,284")]
    [InlineData("来了 שלום!", false, "来了 םולש!")]
    [InlineData("שלום, Annika!", true, "!Annika ,םולש")]
    [InlineData("Hi שלום 42!", true, "Hi 42 םולש!")]
    public void A_name_from_the_right_turns_no_sentence_round(string text, bool isWritten, string seen)
    {
        // The runs are joined in the order Split returns them, and those read from the right are
        // reversed by character. "Hi שלום 42!" as written text thus becomes "Hi 42 םולש!": the
        // digits keep their order but change places with the word.
        IEnumerable<string> runs = TextDirection.Split(text, isWritten).Select(run => text.Substring(run.Start, run.Length) is var part && run.RightToLeft
            ? new string([.. part.Reverse()]) : part);
        Assert.Equal(seen, string.Concat(runs));
    }

    [Fact]
    public void Words_of_a_player_alone_are_known_by_an_invisible_sign()
    {
        MarkedText words = MarkedText.Parse(MarkedText.Alone(MarkedText.Escape("שלום [all]")));
        Assert.Equal(("שלום [all]", true), (words.Plain, words.IsWritten));
        // Without a letter read from the right, Alone hands the text back unchanged.
        Assert.Equal("Hi [all]", MarkedText.Alone("Hi [all]"));
    }

    [Theory]
    [InlineData("s_ok")]
    [InlineData("s_nooze")]
    public void Words_of_a_player_are_no_key_of_a_text(string words) =>
        Assert.Equal(words, MarkedText.Parse(Label.LocalizeDesign(MarkedText.Alone(words))).Plain);
}
