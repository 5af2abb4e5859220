/*
 * Reads curves as JSON content writes them, checks their value at a given time, and checks that a
 * mistake names its file and line.
 */
using System.Text.Json;
using Dravo.Engine.Reading;

namespace Dravo.Tests.Engine;

public sealed class CurveTests
{
    /// <summary>
    /// Three plain numbers spread over a life from 0 to 1, so 0.75 lies halfway between 1 and 0.5.
    /// Points carry seconds: at 1, halfway from 1 to 5, the value is 3. After the last point its
    /// value stays: A5, 880 Hz.
    /// </summary>
    [Theory]
    [InlineData("0.4", 5, 0.4)]
    [InlineData("[0, 1, 0.5]", 0.75, 0.75)]
    [InlineData("[[0, 1], [2, 5], [3, 0]]", 1, 3)]
    [InlineData("[[0, \"A4\"], [0.1, \"A5\"]]", 9, 880)]
    public void A_curve_is_a_number_a_life_or_points_in_seconds(string written, double time, double value)
    {
        using JsonDocument document = JsonDocument.Parse(written);
        Curve curve = (Curve)JsonFile.Convert(document.RootElement, typeof(Curve))!;
        Assert.Equal(value, curve.At(time), 0.001);
    }

    /// <summary>
    /// Each text has its mistake on the third line: a number mixed with a point, an unknown note, a
    /// name that Wave lacks.
    /// </summary>
    [Theory]
    [InlineData("{\n\"at\":\n[0, [1, 2]] }")]
    [InlineData("{\n\"at\":\n\"H4\" }")]
    [InlineData("{\n\n\"att\": 1 }")]
    public void A_mistake_is_told_with_file_and_line(string written)
    {
        string path = Path.Combine(Directory.CreateTempSubdirectory().FullName, "odd.json");
        File.WriteAllText(path, written);
        ContentException mistake = Assert.Throws<ContentException>(() => JsonFile.Read<Wave>(path));
        Assert.Contains("odd.json line 3", mistake.Message);
        Directory.Delete(Path.GetDirectoryName(path)!, recursive: true);
    }

    private sealed record Wave(Curve At);
}
