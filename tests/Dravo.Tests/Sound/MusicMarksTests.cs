/*
 * Checks that a piece resumes at its marked place after 45 seconds, but begins at 0 after 75 or if
 * another piece was marked.
 */
using Dravo.Engine.Sound;

namespace Dravo.Tests.Sound;

public sealed class MusicMarksTests
{
    [Theory]
    [InlineData("city", 45, 12.5f)]
    [InlineData("city", 75, 0)]
    [InlineData("boss", 45, 0)]
    public void A_piece_goes_on_if_it_is_asked_for_within_a_minute(string piece, int secondsLater, float begin)
    {
        MusicMarks marks = new();
        marks.Set("city", 12.5f, TimeSpan.FromSeconds(100));
        Assert.Equal(begin, marks.Find(piece, TimeSpan.FromSeconds(100 + secondsLater)));
    }
}
