/*
 * Checks that music comes back from the disk without a changed sample. One Piece composes and
 * stores it; a second one on the same folder has a composer that throws, so what it plays can only
 * come from the disk.
 */
using Dravo.Desktop.Sound;
using Dravo.Engine;
using Dravo.Tests.Support;

namespace Dravo.Tests.Sound;

public sealed class PieceTests : IDisposable
{
    /// <summary>Some twelve seconds: a tone on each side, then the loudest noise that there can be.</summary>
    private static readonly short[] s_music =
    [
        .. Enumerable.Range(0, 1_100_000).Select(static i => (short)(9000 * Math.Sin(i / 2 * (i % 2 == 0 ? 0.05 : 0.08)))),
        short.MinValue, short.MaxValue, short.MaxValue, short.MinValue, short.MinValue, short.MaxValue, 0, -1,
    ];

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("dravo-music-");

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public async Task Music_from_the_disk_sounds_as_it_was_composed_from_wherever_it_begins()
    {
        Piece composed = new Piece(new BuiltThings(_folder.FullName), "tone", static () => s_music);
        composed.Read(0);
        Assert.Equal(s_music, await Hear(composed, 0));
        await Soon.Until(() => composed.IsOnDisk, "all of it is on the disk");

        Piece read = new Piece(new BuiltThings(_folder.FullName), "tone", static () => throw new InvalidOperationException("nobody composes it again"));
        // Of the 1,100,008 samples, the last 100,008 are heard first, then the million before
        // them.
        read.Read(1_000_000);
        Assert.Equal(s_music.AsSpan(1_000_000).ToArray().Concat(s_music.Take(1_000_000)), await Hear(read, 1_000_000));
        // Less than two thirds of the plain 16-bit size: it is stored compressed, yet without
        // loss.
        Assert.True(_folder.GetFiles("*", SearchOption.AllDirectories).Sum(static file => file.Length) < s_music.Length * sizeof(short) * 2 / 3);
    }

    /// <summary>Once round, as a voice does it.</summary>
    private static async Task<short[]> Hear(Piece piece, int from)
    {
        List<short> heard = [];
        await Soon.Until(
            () =>
            {
                // Asks for what follows the samples heard so far, wrapping at the end. A stretch
                // may reach beyond one round, so the surplus is cut off below.
                heard.AddRange(piece.From((from + heard.Count) % piece.Length));
                return heard.Count >= piece.Length;
            },
            "the whole piece");
        return [.. heard.Take(piece.Length)];
    }
}
