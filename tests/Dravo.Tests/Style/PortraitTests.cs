/*
 * Poses figures and buildings anew in the studio and compares the likeness of each with the one
 * noted for it in a text list beside the pictures, so a changed model shows up as a picture to be
 * retaken. FindChanged does this for one folder and returns the names that differ. The second test
 * checks the comparison itself, which must accept the same pose twice and refuse a small change.
 */
using Dravo.Desktop.Studio;
using Dravo.Engine.Figures;

namespace Dravo.Tests.Style;

[TakesLong]
public sealed class PortraitTests
{
    [Fact]
    public void EverybodyLooksAsInHisPicture()
    {
        string[] changed = [.. FindChanged("", StudioShots.Face), .. FindChanged("large", StudioShots.Whole), .. FindChanged("buildings", StudioShots.Prop, isSquare: true)];

        // A figure can have both a face and a large picture, so a name may come twice; the count
        // includes both, the command names it once.
        Assert.True(changed.Length == 0, $"{changed.Length} figures and buildings have changed since their pictures were taken. Take them anew: tools/portraits/make {string.Join(' ', changed.Distinct())}");
    }

    [Fact]
    public void AChangeOfOneEyeTells()
    {
        StudioShot shot = StudioShots.Face("host_m");
        Corner[] changed = [.. shot.Corners];
        int eye = Array.FindIndex(changed, corner => corner.Bone == Bone.Head);
        // Twenty corners from the first one of the head get 60% of their brightness. They are
        // changed in a copy, so that shot still has the old colours for the comparison below.
        for (int i = eye; i < eye + 20; i++) changed[i] = changed[i] with { Colour = changed[i].Colour * 0.6f };

        Assert.True(shot.FindLikeness(138, 158).IsLike(StudioShots.Face("host_m").FindLikeness(138, 158)));
        Assert.False((shot with { Corners = changed }).FindLikeness(138, 158).IsLike(shot.FindLikeness(138, 158)));
    }

    /// <summary>Each picture has a line in the list beside it, and no line lacks its picture.</summary>
    private static IEnumerable<string> FindChanged(string folder, Func<string, StudioShot> pose, bool isSquare = false)
    {
        string pictures = ContentFolder.At("portraits", folder);
        Dictionary<string, Likeness> taken = File.ReadLines(Path.Combine(pictures, "taken.txt")).Select(static line => line.Split(' ')).ToDictionary(static words => words[0], static words => Likeness.Parse(words.Skip(1)));
        Assert.Equal(Directory.EnumerateFiles(pictures, "*.webp").Select(Path.GetFileNameWithoutExtension).Order(), taken.Keys.Order());
        // The sizes enter the likeness, so they must agree with those of the noted ones. The
        // parallel query yields names in no fixed order, hence the sorting.
        return taken.AsParallel().Where(entry => !pose(entry.Key).FindLikeness(138, isSquare ? 138 : 158).IsLike(entry.Value)).Select(static entry => entry.Key).Order();
    }
}
