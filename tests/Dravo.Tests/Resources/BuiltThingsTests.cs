/*
 * Checks a store on disk for things that are costly to build: the first start builds and writes
 * them, later ones read them back. Get makes a new BuiltThings each time and so stands for another
 * start of the program. Files are written in the background, so the tests wait for IsKept before
 * they look at the folder or damage a file. Keep does both steps, but only in a folder without
 * other files.
 */
using Dravo.Engine;

namespace Dravo.Tests.Resources;

public sealed class BuiltThingsTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("dravo-built-");

    private FileInfo[] Files => _folder.GetFiles("*", SearchOption.AllDirectories);

    /// <summary>While it is being written, a file has a longer name.</summary>
    private bool IsKept => Files is [{ } file] && file.Name.Split('.').Length == 2;

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public async Task What_was_built_once_is_read_by_the_next_start_and_packed()
    {
        int[] made = [.. Enumerable.Repeat(7, 100_000)];
        // The first caller gets the very array that was built, without waiting for the file.
        Assert.Same(made, Get("seven", () => made));
        await Soon.Until(() => IsKept, "the file");

        // The builder throws here, so only the file can have given the answer.
        Assert.Equal(made, Get("seven", static () => throw new InvalidOperationException("built twice")));
        // 100,000 numbers of four bytes are 400,000 bytes, so less than 10,000 shows that the file
        // is packed.
        Assert.True(Files[0].Length < 10_000);
    }

    [Theory]
    [InlineData(0.02, false)]
    [InlineData(0.5, false)]
    [InlineData(1, false)] // the checksum
    [InlineData(0, true)]
    [InlineData(0.5, true)]
    public async Task A_damaged_file_is_built_again_and_replaced(double place, bool isCut)
    {
        // From 46,341 on the squares no longer fit an int and wrap around. That does no harm, as
        // the numbers only have to be the same each time.
        int[] made = [.. Enumerable.Range(0, 50_000).Select(static i => i * i)];
        await Keep("squares", made);
        string path = Files[0].FullName;
        byte[] whole = File.ReadAllBytes(path), damaged = [.. whole];
        // Place 1 would point just behind the end, so it is held to the last byte: of 1,000 bytes,
        // 0.02 gives 20 and 1 gives 999. When cutting, 0 leaves an empty file.
        int at = Math.Min((int)(whole.Length * place), whole.Length - 1);
        // Flipping some bits, unlike writing a fixed value, changes the byte whatever it was.
        damaged[at] ^= 0x55;
        File.WriteAllBytes(path, isCut ? whole[..at] : damaged);

        // Equal in content but another array, so Assert.Same shows that the builder ran, while the
        // new file can still match the old one byte for byte.
        int[] again = [.. made];
        Assert.Same(again, Get("squares", () => again));
        await Soon.Until(() => File.ReadAllBytes(path).SequenceEqual(whole), "a whole file");
    }

    [Fact]
    public async Task What_the_disk_has_no_room_for_leaves_nothing_there()
    {
        bool isTried = false;
        // Writes first and fails then, so that a begun file may be lying there. The caller still
        // gets what was built.
        int[] built = new BuiltThings(_folder.FullName).Get("number", "seven", static () => new[] { 7 }, static reader => reader.Read<int>(), (writer, numbers) =>
        {
            writer.Write<int>(numbers);
            isTried = true;
            throw new IOException("No space left on device");
        });

        Assert.Equal([7], built);
        // The folder is empty before writing begins, too, so isTried has to be set first.
        await Soon.Until(() => isTried && Files.Length == 0, "an empty folder");
    }

    [Fact]
    public async Task A_start_leaves_of_two_versions_what_was_asked_for_last()
    {
        await Keep("city", [1]);
        // The version in use has its own folder, made by Keep. The others are named by a Guid
        // without dashes, which "letters" is not.
        string own = _folder.GetDirectories().Single().Name, before = Guid.NewGuid().ToString("N");
        Fill("letters", "to-anna", daysAgo: 4, length: 10); // somebody else's
        Fill(Guid.NewGuid().ToString("N"), "scene-1.z", daysAgo: 3, length: 10);
        Fill(before, "scene-2.z", daysAgo: 2, length: 100_000_000);
        Fill(before, "scene-3.z", daysAgo: 1, length: 200_000_000);
        Fill(before, "scene-4", daysAgo: 1, length: 10); // not packed

        // Making the store is enough to clear up; nothing is asked of it.
        _ = new BuiltThings(_folder.FullName);

        string[] kept = [.. Files.Select(static file => $"{file.Directory!.Name}/{file.Name}")];
        Assert.Equal(3, kept.Length);
        Assert.Single(kept, file => file.StartsWith($"{own}/numbers-", StringComparison.Ordinal));
        Assert.Contains($"{before}/scene-3.z", kept);
        Assert.Contains("letters/to-anna", kept);
        // The oldest version has lost its folder along with its file.
        Assert.Equal(3, _folder.GetDirectories().Length);

        void Fill(string version, string name, int daysAgo, long length)
        {
            DirectoryInfo folder = _folder.CreateSubdirectory(version);
            FileInfo file = new FileInfo(Path.Combine(folder.FullName, name));
            using (FileStream made = file.Create()) made.SetLength(length);
            // The times are set last, since creating the file would move both to now. A later call
            // for the same folder sets that folder's time anew.
            file.LastWriteTimeUtc = folder.LastWriteTimeUtc = DateTime.UtcNow.AddDays(-daysAgo);
        }
    }

    private async Task Keep(string description, int[] made)
    {
        Get(description, () => made);
        await Soon.Until(() => IsKept, description);
    }

    private int[] Get(string description, Func<int[]> build) =>
        new BuiltThings(_folder.FullName).Get("numbers", description, build, static reader => reader.Read<int>(), static (writer, numbers) => writer.Write<int>(numbers));
}
