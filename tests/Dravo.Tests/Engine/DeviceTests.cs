/*
 * Checks what a Device keeps in its folder, settings in settings.json and secrets in vault, when
 * files are damaged, held by others or cannot be written. A second Device on the same folder plays
 * the next run of the program, as it can know only what reached the disk. Settings get there with
 * Store.Save, while Secrets.Set writes by itself. The last tests stand apart: they check how the
 * system's locales are read and which addresses may be opened.
 */
namespace Dravo.Tests.Engine;

[Collection("client")]
public sealed class DeviceTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Settings_and_credentials_outlast_the_program()
    {
        Device device = new Device(_folder);
        string id = device.Id;
        device.Store.SetFloat("volume", 0.25f);
        device.Store.SetText("gone", "x");
        // A deleted key must not come back with the next Device, which then answers with the
        // default it is given.
        device.Store.Delete("gone");
        device.Store.Save();
        device.Secrets.Set("password", "correct horse");

        Device later = new Device(_folder);
        Assert.Equal((id, 0.25f, "none"), (later.Id, later.Store.GetFloat("volume"), later.Store.GetText("gone", "none")));
        Assert.Equal("correct horse", later.Secrets.Get("password"));
        foreach (string file in Directory.GetFiles(_folder, "*", SearchOption.AllDirectories))
        {
            // The password must not stand readable in any file of the folder, whatever the file is
            // called. Outside Windows only the owner may read or write them.
            Assert.DoesNotContain("horse", File.ReadAllText(file));
            if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        }
    }

    [Fact]
    public void Damaged_files_cost_what_was_in_them_and_no_more()
    {
        Device device = new Device(_folder);
        device.Secrets.Set("password", "x");
        device.Store.SetInt("a", 1);
        device.Store.Save();
        // Three bytes less at the end spoil both files. Reading then gives the defaults, without
        // an exception, and the vault must still take a new password that the next Device finds.
        foreach (string file in Directory.GetFiles(_folder)) File.WriteAllBytes(file, File.ReadAllBytes(file)[..^3]);
        Device later = new Device(_folder);
        Assert.Equal("", later.Secrets.Get("password"));
        Assert.Equal(0, later.Store.GetInt("a"));
        later.Secrets.Set("password", "y");
        Assert.Equal("y", new Device(_folder).Secrets.Get("password"));
    }

    [Fact]
    public async Task What_another_program_holds_for_a_moment_is_waited_for()
    {
        KeepSomething();
        // On a busy machine the moment may last longer than anybody waits.
        await Soon.Until(async () =>
        {
            // Each attempt holds the files anew. The release runs on the thread pool, because the
            // constructor of Device keeps this thread busy while it waits for the files.
            List<FileStream> held = Hold();
            Task release = Task.Delay(200).ContinueWith(_ => held.ForEach(static file => file.Dispose()), TaskScheduler.Default);
            Device next = new Device(_folder);
            // The files must be closed before a failed attempt is repeated, or the next Hold could
            // not open them.
            await release;
            return Kept(next) == ("here", "here");
        }, "what was held for a moment");
    }

    [Fact]
    public void What_another_program_holds_for_long_is_not_written_over()
    {
        KeepSomething();
        List<FileStream> held = Hold();
        Device next = new Device(_folder);
        // The files stay held for longer than the constructor waits, so this Device starts with
        // nothing.
        Assert.Equal(("", ""), Kept(next));
        held.ForEach(static file => file.Dispose());
        next.Store.SetText("b", "x");
        next.Store.Save();
        next.Secrets.Set("other", "x");
        // Though it has saved "b" and "other" after the release, the older values must still be
        // there: a Device that could not read a file must not replace it with the little it knows.
        Assert.Equal(("here", "here"), Kept(new Device(_folder)));
    }

    [Fact]
    public void What_a_full_disk_has_refused_is_saved_when_there_is_room_again()
    {
        Device device = new Device(_folder);
        // A folder that bears the name of the new file makes writing it fail, as a full disk
        // would. Save and Set must bear this without an exception.
        string[] inTheWay = [.. new[] { "settings.json.new", "vault.new" }.Select(name => Directory.CreateDirectory(Path.Combine(_folder, name)).FullName)];
        device.Store.SetText("a", "here");
        device.Store.Save();
        device.Secrets.Set("password", "here");
        foreach (string folder in inTheWay) Directory.Delete(folder);
        // Nothing has changed since the failed attempts, so these calls write only if the failure
        // has been remembered.
        device.Store.Save();
        device.Secrets.Save();

        Device later = new Device(_folder);
        Assert.Equal(("here", "here"), (later.Store.GetText("a"), later.Secrets.Get("password")));
    }

    [Fact]
    public async Task There_is_room_again_before_the_game_is_killed()
    {
        Device device = new Device(_folder);
        string[] inTheWay = [.. new[] { "settings.json.new", "vault.new" }.Select(name => Directory.CreateDirectory(Path.Combine(_folder, name)).FullName)];
        World world = new World(Whereabouts.NewClock(), device);
        device.Store.SetText("a", "here");
        device.Secrets.Set("password", "here");
        world.Step(1);
        device.Store.Save();
        Assert.False(device.Secrets.IsSaved);
        foreach (string folder in inTheWay) Directory.Delete(folder);

        // Nobody calls Save once the folders are gone: the world itself has to try again within
        // these 20 seconds of game time.
        world.Run(seconds: 20);
        Assert.True(device.Secrets.IsSaved);
        // The settings may reach the disk a little later than Run returns, so they are asked for
        // repeatedly.
        await Soon.Until(() => new Device(_folder).Store.GetText("a") == "here", "the text on the disk");
        Assert.Equal("here", new Device(_folder).Secrets.Get("password"));
        // Disposed after the checks, so that nothing saved on the way out can count for a game
        // that is killed.
        world.Dispose();
    }

    /// <summary>What a program of earlier has left.</summary>
    private void KeepSomething()
    {
        Device device = new Device(_folder);
        device.Secrets.Set("password", "here");
        device.Store.SetText("a", "here");
        device.Store.Save();
    }

    /// <summary>
    /// FileShare.None keeps out other streams of this process too. FileMode.Open needs both files
    /// to exist, so KeepSomething has to run first.
    /// </summary>
    private List<FileStream> Hold() =>
        [.. new[] { "settings.json", "vault" }.Select(name => new FileStream(Path.Combine(_folder, name), FileMode.Open, FileAccess.ReadWrite, FileShare.None))];

    private static (string, string) Kept(Device device) => (device.Store.GetText("a"), device.Secrets.Get("password"));

    /// <summary>
    /// The language is the first known one of the whole list, the region that of the first entry
    /// alone: "da_DK nb en" passes over Danish and gives Norwegian with DK. For Chinese the script
    /// decides before the region, so Hans with HK is simplified. An empty text splits into one
    /// empty entry, so locales[0] exists.
    /// </summary>
    [Theory]
    [InlineData("de_DE.UTF-8", "German", "DE")]
    [InlineData("de_AT@euro", "German", "AT")]
    [InlineData("nn-NO nb-NO en-US", "Norwegian", "NO")]
    [InlineData("da_DK nb en", "Norwegian", "DK")]
    [InlineData("zh-Hant-HK", "ChineseTraditional", "HK")]
    [InlineData("zh-Hans-HK", "ChineseSimplified", "HK")]
    [InlineData("zh_TW.UTF-8", "ChineseTraditional", "TW")]
    [InlineData("C.UTF-8", "English", "")]
    [InlineData("fi_FI", "Unknown", "FI")]
    [InlineData("", "Unknown", "")]
    public void The_system_names_the_language_that_its_user_likes_best(string wanted, string language, string region)
    {
        string[] locales = wanted.Split(' ');
        Assert.Equal((language, region), (SystemLocale.LanguageOf(locales), SystemLocale.RegionOf(locales[0])));
    }

    [Fact]
    public void Only_pages_and_letters_are_opened()
    {
        List<string> opened = new List<string>();
        // Stands in for the system's browser and notes the scheme of what gets through. It is
        // static, so it is set back to null before the check, lest other tests meet it.
        WebPages.Opener = page =>
        {
            opened.Add(page.Scheme);
            return true;
        };
        foreach (string address in new[] { "https://example.org/a?b=c", "file:///etc/passwd", "calc.exe", "javascript:alert(1)", "mailto:help@example.org", "/bin/sh" })
            WebPages.Open(address);
        WebPages.Opener = null;
        Assert.Equal(["https", "mailto"], opened);
    }
}
