/*
 * Checks how command lines are read, who gets a data folder and which version the program file
 * carries. Both readers answer null to words they don't accept, and the theories press a result
 * into one string, so that a row states it whole.
 */
using Dravo.Desktop.Shots;
using Dravo.Desktop.Window;

namespace Dravo.Tests.Style;

public sealed class CommandLineTests
{
    [Theory]
    [InlineData("", "1280x800, no server")]
    [InlineData("--window 1920x1080 --full-screen", "1920x1080, no server, full")]
    [InlineData("--server http://127.0.0.1:41730/x", "1280x800, http://127.0.0.1:41730/x")]
    [InlineData("--server file:///etc/passwd", null)]
    [InlineData("--server", null)]
    [InlineData("--window 0x800", null)]
    [InlineData("--fullscreen", null)]
    public void TheGameStartsAsAskedOrNotAtAll(string words, string? expected)
    {
        // Dropping empty entries turns "" into no words at all instead of one empty word.
        LaunchOptions? options = LaunchOptions.Read(words.Split(' ', StringSplitOptions.RemoveEmptyEntries));

        string? result = options == null
            ? null
            : $"{options.Width}x{options.Height}, {options.Server?.ToString() ?? "no server"}{(options.IsFullScreen ? ", full" : "")}";
        Assert.Equal(expected, result);
    }

    [Fact]
    public void A_data_folder_serves_one_game_at_a_time()
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("dravo-claim-");
        // While the first claim is held, the second one gets null. Leaving the using gives the
        // folder back, which the next line proves by claiming it again.
        using (DataClaim.Take(folder.FullName)) Assert.Null(DataClaim.Take(folder.FullName));
        DataClaim.Take(folder.FullName)!.Dispose();
        folder.Delete(recursive: true);
    }

    [Fact]
    public void A_data_folder_that_cannot_be_written_is_not_taken_for_a_second_game()
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("dravo-claim-");
        File.WriteAllText(Path.Combine(folder.FullName, "file"), "");
        // A file stands where a parent folder would have to be, so the folder can't be made. That
        // must throw, because null means that another game holds the folder.
        Assert.Throws<UnauthorizedAccessException>(() => DataClaim.Take(Path.Combine(folder.FullName, "file", "data")));
        folder.Delete(recursive: true);
    }

    [Fact]
    public void The_program_file_tells_the_version_that_the_game_shows() => Assert.Equal(VersionNo.core_version_string, new Device().AppVersion);

    [Theory]
    [InlineData("out", "0 names, out, 1280x800")]
    [InlineData("kit icons out --size 2560x1600", "2 names, out, 2560x1600")]
    [InlineData("--size 800x600 kit out", "1 names, out, 800x600")]
    [InlineData("kit out --size", null)]
    [InlineData("--help", null)]
    [InlineData("kit --long-text out", null)]
    [InlineData("", null)]
    public void ShotsTakeNamesAFolderAndASize(string words, string? expected)
    {
        // The last word that isn't an option is the folder and those before it are names, so "out"
        // alone gives 0 names. The size may stand before or after them.
        ShotOrder? order = ShotOrder.Read(words.Split(' ', StringSplitOptions.RemoveEmptyEntries));

        Assert.Equal(expected, order == null ? null : $"{order.Names.Count} names, {order.Folder}, {order.Width}x{order.Height}");
    }
}
