/*
 * Feeds small server files and notices to the static ResourceManager and reads back what it has
 * made of them: the notice, the status, the regions on offer and the addresses. BadWordManager is
 * tested here too, because its answer depends on the same server configuration. Language, channel
 * and configuration are static and outlast a test, so the constructor sets the first two anew and
 * the tests set the configuration they need.
 */
namespace Dravo.Tests.Resources;

/// <summary>What the client makes of the files that tell it where to play and what is new.</summary>
[Collection("client")]
public sealed class ServerFilesTests : IDisposable
{
    private readonly GameDriver _game = new();

    public ServerFilesTests()
    {
        _game.Step();
        LocalizationMgr.language = Languages.English; // the test before may have spoken another one
        ResourceManager.clientConfig = JsonTree.Create("channel", "local");
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// A block is a line of dashes with the language, a title, then content up to the next dashes.
    /// In the second case the English block has no closing dashes, so the Dutch one serves; in the
    /// third the only block is open and serves all the same. Without a block, title and content are
    /// empty.
    /// </summary>
    [Theory]
    [InlineData("---Dutch|Hallo|een|---English|Hello|one|two|---", "Hello", "one\ntwo\n")]
    [InlineData("---Dutch|Hallo|een|---English|Hello|one", "Hallo", "een\n")]
    [InlineData("---Dutch|Hallo|een", "Hallo", "een\n")]
    [InlineData("no block|{\"channel\":\"local\",\"status\":\"closed\"}", "", "")]
    public void A_notice_is_known_by_its_language_when_it_is_closed_else_the_first_serves(string lines, string title, string content)
    {
        JsonTree notice = ResourceManager.ParseNotice([.. lines.Split('|')]).GetSubJsonTree("notice")!;
        Assert.Equal((title, content), (notice.GetString("title"), notice.GetString("content")));
    }

    [Fact]
    public void The_last_status_line_of_our_channel_counts()
    {
        // The second line replaces the first, while the third, though later, belongs to another
        // channel and changes nothing. Without a notice there is an empty tree, not null.
        JsonTree result = ResourceManager.ParseNotice(["{\"channel\":\"local\",\"version\":\"1.0.0\"}", "{\"channel\":\"local\",\"version\":\"2.0.0\"}", "{\"channel\":\"x\"}"]);
        Assert.Equal("2.0.0", result.GetString("statusCfg.version"));
        Assert.Empty(result.GetSubJsonTree("notice")!);
    }

    /// <summary>
    /// Region b is for English devices, c for test devices. A test device sees all three, so German
    /// gets b there in spite of the filter.
    /// </summary>
    [Theory]
    [InlineData("English", false, "a,b")]
    [InlineData("German", false, "a")]
    [InlineData("German", true, "a,b,c")]
    public void Regions_show_by_language_and_all_of_them_on_a_test_device(string language, bool isTestDevice, string expected)
    {
        _game.World.Device.Language = language;
        _game.World.Device.Store.SetInt("test_device", isTestDevice ? 1 : 0);
        Apply("""{"regions":{"local":[{"name":"a"},{"name":"b","filter":{"lang":["English"]}},{"name":"c","test_region":true}]}}""");
        Assert.Equal(expected, string.Join(',', ResourceManager.GetRegionServerList().Select(static region => region.GetString("name"))));
    }

    [Fact]
    public void A_single_region_is_taken_over_and_a_missing_channel_offers_none_and_keeps_its_secrets()
    {
        Apply("""{"regions":{"local":[{"name":"a","server_url":"http://a","down_url":["http://d1","http://d2"]}]}}""");
        // With only one region nobody has to choose: its address and the first of its download
        // addresses are in force at once, the latter with the folders for the platform added.
        Assert.Equal("http://a", ResourceManager.serverUrl);
        Assert.Equal("http://d1/Windows64/bundles", ResourceManager.bundleDownRootUrl);

        // Without this the region from the first half would still be in force.
        ResourceManager.serverConfig = new JsonTree();
        // The secret stands at the top, in a list and deep inside a region, and the error about
        // the missing channel must show none of them.
        Apply("""{"secret_key":"porridge","keys":["porridge"],"regions":{"elsewhere":[{"name":"a","urls":["http://a"],"login":[{"token":"porridge"}]}]}}""");
        Assert.Empty(ResourceManager.GetRegionServerList());
        Assert.DoesNotContain(_game.LogLines, static line => line.Contains("porridge"));
        _game.ExpectErrors("client id not exist");
    }

    /// <summary>
    /// Without a publisher, only the platform of the third and fourth cases refuses the bad word,
    /// here in mixed case. With the publisher set, an empty name and one with the character U+4E00
    /// are refused, and a plain one passes.
    /// </summary>
    [Theory]
    [InlineData("", "qarvo", "shithead", false)]
    [InlineData("", "google-play", "shithead", false)]
    [InlineData("", "ulmek", "ShitHead", true)]
    [InlineData("", "ulmek", "Rowan", false)]
    [InlineData("ostrel", "google-play", "", true)]
    [InlineData("ostrel", "google-play", "Row\u4e00an", true)]
    [InlineData("ostrel", "google-play", "Rowan", false)]
    public void Which_names_are_refused_depends_on_publisher_and_platform(string publisher, string platform, string name, bool isRefused)
    {
        ResourceManager.serverConfig = JsonTree.Create("publisher_name", publisher, "login_platform", platform);
        Assert.Equal(isRefused, BadWordManager.Instance.isBadWord(name));
    }

    private static void Apply(string file)
    {
        JsonTree config = JsonTree.Parse(file)!;
        ResourceManager.ParseServerJson(config, "local");
        ResourceManager.SetCurrentServerConfig(config);
    }
}
