/*
 * Checks what the mesh cache leaves on disk, in a temporary folder that goes away with each test.
 * The cache is given a key and functions to build, read and write; which of them it calls, and
 * which files remain, shows whether it built anew or took what was stored.
 */
using Dravo.Engine.Figures;

namespace Dravo.Tests.World3D;

public sealed class MeshCacheTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("dravo-cache-");

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public void What_the_disk_has_no_room_for_leaves_nothing_there()
    {
        int[] built = new MeshCache(_folder.FullName).Get("number", "seven", static () => new[] { 7 }, static reader => reader.Read<int>(), static (writer, numbers) =>
        {
            writer.Write<int>(numbers);
            // Fails after something has been written, as a full disk would. The caller must still
            // get what was built, and no half file may stay for a later read.
            throw new IOException("No space left on device");
        });

        Assert.Equal([7], built);
        Assert.Empty(_folder.EnumerateFiles("*", SearchOption.AllDirectories));
    }

    [Fact]
    public void Of_what_is_large_only_the_latest_stay_on_disk()
    {
        MeshCache cache = new MeshCache(_folder.FullName);
        List<string> built = [];
        // With room for two, the repeated "first" is read from disk and becomes the latest. So
        // "third" pushes out "second", which has to be built again at the end, while "first" is
        // built only once.
        foreach (string asked in new[] { "first", "second", "first", "third", "first", "second" })
        {
            cache.Get("place", asked, () =>
            {
                built.Add(asked);
                return asked;
            }, static reader => new string(reader.Read<char>()), static (writer, text) => writer.Write<char>(text), most: 2);
        }

        Assert.Equal(["first", "second", "third", "second"], built);
        Assert.Equal(2, _folder.EnumerateFiles("place-*", SearchOption.AllDirectories).Count());
    }
}
