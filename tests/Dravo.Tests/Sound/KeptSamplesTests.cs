/*
 * Stores made samples through BuiltThings, reads them back through a new instance, and checks that
 * they are unchanged and smaller on disk.
 */
using Dravo.Desktop.Sound;
using Dravo.Engine;

namespace Dravo.Tests.Sound;

public sealed class KeptSamplesTests
{
    [Fact]
    public async Task Kept_music_sounds_as_it_was_made_and_takes_less_room()
    {
        // A tone on each side, and the loudest noise that there can be.
        short[] made = [.. Enumerable.Range(0, 100_000).Select(static i => (short)(9000 * Math.Sin(i / 2 * (i % 2 == 0 ? 0.05 : 0.08)))), short.MinValue, short.MaxValue, short.MaxValue, short.MinValue, short.MinValue, short.MaxValue, 0, -1];
        DirectoryInfo folder = Directory.CreateTempSubdirectory("dravo-music-");

        new BuiltThings(folder.FullName).Get("music", "tone", () => made, Samples.Read, Samples.Write);
        // Get may return before the file is complete, so the test waits for a single file with one
        // dot in its name.
        await Soon.Until(() => folder.GetFiles("*", SearchOption.AllDirectories) is [{ } file] && file.Name.Count(static letter => letter == '.') == 1, "the file");

        // This maker yields nothing, so equal samples can only come from the disk.
        Assert.Equal(made, new BuiltThings(folder.FullName).Get("music", "tone", static () => [], Samples.Read, Samples.Write));
        // 100,008 samples take 200,016 bytes; the file must stay below 133,344.
        Assert.True(folder.GetFiles("*", SearchOption.AllDirectories)[0].Length < made.Length * sizeof(short) * 2 / 3);
        folder.Delete(recursive: true);
    }
}
