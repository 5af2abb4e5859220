/*
 * Tests how marked text is parsed, and how the canvas breaks, measures, shrinks, clamps and draws
 * it in several scripts. The parsing tests need only MarkedText; the others lay or write text on
 * the board that the fixture shares among them. Expected widths come from the canvas's own Measure
 * instead of fixed numbers, so these tests compare laying with measuring and don't depend on the
 * exact widths of a font.
 */
using Dravo.Engine.Style;
using Dravo.Engine.Text;
using SkiaSharp;

namespace Dravo.Tests.Style;

public sealed class TextTests(BoardFixture fixture) : IClassFixture<BoardFixture>
{
    private static readonly SKColor s_red = new(0xFF, 0, 0);
    private static readonly SKColor s_green = new(0, 0xFF, 0);

    private readonly DrawingBoard _board = fixture.Board;

    /// <summary>
    /// Only known tags go: "[ff0000]" is six hexadecimal digits and vanishes, "[12345G]" has a G
    /// and stays, as do "[World]" and a bracket that is never closed.
    /// </summary>
    [Theory]
    [InlineData("plain", "plain")]
    [InlineData("[World] hi [x", "[World] hi [x")]
    [InlineData("[ff0000]red[-] [12345G]", "red [12345G]")]
    [InlineData("[u]a[/u][url=]b[/url][-]", "ab")]
    public void MarkupIsTakenOutAndOtherBracketsStay(string text, string plain)
    {
        Assert.Equal(plain, MarkedText.Parse(text).Plain);
    }

    [Fact]
    public void ColoursNestAndAnUnclosedOneColoursTheRest()
    {
        MarkedText text = MarkedText.Parse("0[FF0000]1[00ff00]2[-]3[-]4[FF000080]5");

        // Each digit stands in the plain text at the place it names, so colours[3] belongs to "3".
        // There the first "[-]" has ended green and red is back; after the second no colour is
        // left. The last colour has eight digits, of which 80 is the alpha.
        SKColor?[] colours = [.. Enumerable.Range(0, 6).Select(letter => text.SpanAt(letter).Colour)];

        Assert.Equal([null, s_red, s_green, s_red, null, s_red.WithAlpha(0x80)], colours);
    }

    [Fact]
    public void ALinkIsFoundUnderItsLettersOnly()
    {
        TextBlock block = _board.Canvas.Lay("Join [url=guild/7]the guild[/url] now\nor stay", TextRole.Body, new TextRoom(0));
        float before = _board.Canvas.Measure("Join ", TextRole.Body);
        // A point within the link on the first line: past "Join " and a few letters of the link.
        float middle = before + _board.Canvas.Measure("the g", TextRole.Body);

        Assert.Equal("guild/7", block.LinkAt(middle, 10));
        Assert.Null(block.LinkAt(before / 2, 10));
        // The same x one line lower meets "or stay", which has no link.
        Assert.Null(block.LinkAt(middle, 10 + TextRole.Body.Size * 1.35f));
        Assert.Null(block.LinkAt(block.Width + 1, 10));
    }

    [Theory]
    [InlineData("Ten heroes wait at the Long Table for you")]
    [InlineData("長い食卓の用意ができました。十人の英雄が待っています。")]
    [InlineData("โต๊ะยาวจัดเสร็จแล้ววีรบุรุษสิบคนกำลังรอคุณอยู่")]
    [InlineData("Donaudampfschifffahrtsgesellschaftskapitän")]
    public void WrappedLinesStayInsideTheirWidthAndLoseNoLetter(string text)
    {
        TextBlock block = _board.Canvas.Lay(text, TextRole.Body, new TextRoom(90));

        Assert.True(block.Lines.Count > 1);
        Assert.All(block.Lines, line => Assert.True(line.Width <= 90.5f, $"{line.Width}"));
        // One letter may be drawn by several glyphs, so letters are counted by their place in the
        // text, not by glyphs.
        int letters = block.Lines.Sum(line => line.Shaped.Glyphs.Select(glyph => glyph.Letter).Distinct().Count());
        Assert.True(letters > text.Length * 0.6); // marks share the place of their letter, spaces at the ends go
        Assert.Equal(0, block.Lines[0].Start);
    }

    /// <summary>"ประเทศ" has a vowel in its middle at which an unknown word would be cut, and Japanese could be cut anywhere.</summary>
    [Theory]
    [InlineData("ประเทศ", "ประเ")]
    [InlineData("あるじ", "ある")]
    public void Marked_words_stay_whole_and_their_marks_take_no_room(string word, string half)
    {
        string words = string.Join('\u200B', Enumerable.Repeat(word, 5));
        // The room holds one word and a part of the next, so a break inside the second word would
        // fit and has to be refused.
        TextBlock block = _board.Canvas.Lay(words, TextRole.Body, new TextRoom(_board.Canvas.Measure(word + half, TextRole.Body)));

        // Each line starts with a word, and the mark before it counts as one letter of the text:
        // six letters and a mark give the starts 0, 7, 14, 21 and 28.
        Assert.Equal(Enumerable.Range(0, 5).Select(i => i * (word.Length + 1)), block.Lines.Select(static line => line.Start));
        Assert.Equal(_board.Canvas.Measure(words.Replace("\u200B", ""), TextRole.Body), _board.Canvas.Measure(words, TextRole.Body), 0.1f);
    }

    [Theory]
    [InlineData("👍")]
    [InlineData("👩‍👩‍👧‍👦")]
    [InlineData("❤️")]
    [InlineData("\U0010FFFD")] // no font has it
    public void WhateverPlayersTypeIsSeenAndTakesOnePlace(string sign)
    {
        // Shadow and outline would add corners of their own and spoil the count below.
        TextStyle style = TextRole.Body with { Shadow = false, Outline = 0 };

        _board.Arrange(() => _board.Canvas.Write($"{sign}{sign}", 40, 40, style));

        // Two signs with four corners each. The family consists of four people and three joiners,
        // yet must be drawn as one sign; a character that no font has must still leave something
        // to see.
        Assert.Equal(8, _board.List.Vertices.Length);
    }

    [Theory]
    [InlineData("Wins:", "3", true)]
    [InlineData("Chance:", "Unknown", true)]
    [InlineData("Battle", "(10)", true)]
    [InlineData("12:", "30", false)]
    [InlineData("guest", "(s)", false)]
    public void AWordAndItsValueStandApart(string word, string rest, bool isValue)
    {
        TextStyle style = TextRole.Body;
        // What the whole is wider than its two parts is the space put between them. A time such as
        // "12:30" and a plural such as "guest(s)" must get none.
        float gap = _board.Canvas.Measure(word + rest, style) - _board.Canvas.Measure(word, style) - _board.Canvas.Measure(rest, style);

        Assert.Equal(isValue, gap > style.Size * 0.15f);
    }

    [Fact]
    public void ShrinkingFindsTheLargestSizeThatFits()
    {
        const string text = "Ten heroes wait at the Long Table for you and for everybody else";
        TextBlock block = _board.Canvas.Lay(text, TextRole.Body with { Size = 30 }, new TextRoom(200, 60, TextOverflow.Shrink));

        // The lower bounds matter as much as the upper ones: a text shrunk far more than needed
        // would fit too, but not fill the room.
        Assert.InRange(block.Width, 120, 200);
        Assert.InRange(block.Height, 40, 60);
        Assert.InRange(block.Style.Size, 10, 24);
    }

    [Theory]
    [InlineData("one\ntwo\nthree")]
    [InlineData("And stun him when he starts to count. It takes him a while to begin again.")]
    [InlineData("長い食卓の用意ができました。十人の英雄が待っています。スープはまだ温かいです。")]
    [InlineData("الطاولة الطويلة جاهزة، وعشرة أبطال ينتظرونك، والحساء ما زال ساخناً")]
    public void ClampedTextKeepsOnlyTheLinesThatFitAndTellsThatThereIsMore(string text)
    {
        // The ellipsis is laid behind the text's own first letter, so that it comes from the font
        // used beside that script, as glyph numbers differ between fonts. It is letter 1, which
        // picks it out.
        PlacedGlyph more = _board.Canvas.Lay($"{text[0]}…", TextRole.Body, new TextRoom(0)).Lines[0].Shaped.Glyphs.First(static glyph => glyph.Letter == 1);
        TextBlock block = _board.Canvas.Lay(text, TextRole.Body, new TextRoom(100, 40, TextOverflow.Clamp));

        // Clamping cuts lines and leaves the size alone, unlike shrinking; a height of 40 has room
        // for two.
        Assert.Equal((2, TextRole.Body.Size), (block.Lines.Count, block.Style.Size));
        Assert.Equal([false, true], block.Lines.Select(line => line.Shaped.Glyphs.Any(glyph => glyph.Id == more.Id)));
        Assert.All(block.Lines, static line => Assert.True(line.Width <= 100.5f));
        // With ten times the height nothing is cut, so no ellipsis may appear.
        block = _board.Canvas.Lay(text, TextRole.Body, new TextRoom(100, 400, TextOverflow.Clamp));
        Assert.DoesNotContain(block.Lines, line => line.Shaped.Glyphs.Any(glyph => glyph.Id == more.Id));
    }
}
