/*
 * Loads resource packs from a small file server and checks how they are cached, how they depend on
 * each other and how they fail. AddPack puts a file on the server and announces it in the
 * manifest, Load runs the game until the job is over, and the test then looks at its state. The
 * manifest and the managers are shared by the whole process, so Dispose empties the manifest
 * again. Errors that a test provokes have to be named with ExpectErrors.
 */
namespace Dravo.Tests.Resources;

[Collection("client")]
public sealed class PackTests : IDisposable
{
    private readonly GameDriver _game = new();
    private readonly FileServer _server = new();
    private readonly JsonTree _index = new();
    private readonly JsonTree _bundles = new();

    public void Dispose()
    {
        ResourceManager.SetManifest(JsonTree.Empty, JsonTree.Empty);
        _server.Dispose();
        _game.Dispose();
    }

    /// <summary>
    /// Each call announces all packs so far, so packs can be added one after another. It also sets
    /// the root address, so a test that wants another must set it afterwards.
    /// </summary>
    private void AddPack(string name, byte[] bytes, string ending, string[] assets, params string[] needs)
    {
        string file = name + ending;
        _server.Add("bundles/" + file, bytes);
        foreach (string asset in assets) _index[asset] = name;
        // The hash is made from the name and not from the bytes, so a file replaced under the same
        // name keeps its hash.
        _bundles[name] = JsonTree.Create("name", name, "file", file, "hash", $"{name.GetHashCode():x32}", "size", bytes.Length,
            "deps_bundle", needs.ToList());
        ResourceManager.SetManifest(_index, _bundles);
        ResourceManager.bundleDownRootUrl = _server.Url + "/bundles";
    }

    /// <summary>
    /// Returns once the job is over, whether it loaded or failed; the caller has to check the
    /// state.
    /// </summary>
    private IWaitForLoadResourcePack Load(string name)
    {
        IWaitForLoadResourcePack job = ResourcePackManager.instance.LoadResourcePackAsync(name, false)!;
        _game.Until(() => job.isLoadOver, what: name);
        return job;
    }

    [Fact]
    public void A_pack_of_texts_serves_tables_and_is_fetched_once()
    {
        AddPack("script", FileServer.Zip(("a/pack_test.json", "{\"1\":{\"name\":\"one\"}}"), ("b/other.txt", "x")), ".zip", ["pack_test", "other"]);
        Assert.Equal(IWaitForLoad.STATE.LOADED, Load("script").state);
        Assert.Equal("one", ConfigManager.GetConfig("pack_test", 1)!.GetString("name"));
        // Tables are shared by all who read them, so a change has to throw. The key may be a
        // number or text.
        Assert.Throws<InvalidOperationException>(() => ConfigManager.GetConfig("pack_test", "1")!.SetInt("x", 1));
        ConfigManager.UnloadConfig("pack_test");

        ResourcePackManager.instance.UnloadBundle("script");
        Assert.Equal(IWaitForLoad.STATE.LOADED, Load("script").state);
        // The second load came from the cache: the server was asked once for both.
        Assert.Single(_server.Asked);
    }

    [Fact]
    public void Packs_that_build_on_each_other_both_load()
    {
        // Hen needs egg and egg needs hen, and a third pack doesn't exist. Neither may keep the
        // two from loading; both are only reported as errors.
        AddPack("hen", FileServer.Zip(("hen.txt", "hen")), ".pack", ["hen"], "egg", "missing");
        AddPack("egg", FileServer.Zip(("egg.txt", "egg")), ".pack", ["egg"], "hen");
        IWaitForLoadResourcePack hen = Load("hen");
        Assert.Equal("hen", hen.LoadAsset<TextAsset>("any/hen")!.Text);
        Assert.Equal("egg", ResourceManager.LoadTextAsset("egg"));
        // Only hen holds egg. The way back from egg to hen is not counted, or the two would keep
        // each other forever.
        Assert.Equal(1, ResourcePackManager.instance.GetResourcePack("egg")!.refCount);
        hen.Dispose();
        Assert.Equal(0, ResourcePackManager.instance.GetResourcePack("egg")!.refCount);
        _game.ExpectErrors("the pack egg builds on hen", "fail to find bundle missing");
    }

    /// <summary>A damaged file must not stay in the cache, or no later start would ever get past it.</summary>
    [Theory]
    [InlineData(".zip")]
    [InlineData(".pack")]
    public void A_damaged_pack_fails_and_is_fetched_again(string ending)
    {
        byte[] whole = FileServer.Zip(("broken.json", "{}"));
        // Half an archive lacks the directory at the end of a zip file, so it can't be opened.
        AddPack("broken", whole[..(whole.Length / 2)], ending, ["broken"]);
        Assert.Equal(IWaitForLoad.STATE.ERROR, Load("broken").state);
        Assert.Null(ResourcePackManager.instance.GetResourcePack("broken"));
        // Only the file on the server is replaced. The manifest still names the same hash, so a
        // damaged copy left in the cache would be found again.
        _server.Add("bundles/broken" + ending, whole);
        Assert.Equal(IWaitForLoad.STATE.LOADED, Load("broken").state);
        _game.ExpectErrors("broken");
    }

    [Fact]
    public void A_missing_file_tells_what_the_server_said()
    {
        WaitForDownloadFile job = ResourceManager.DownloadFile(_server.Url + "/nothing.json");
        _game.Until(() => job.isLoadOver);
        Assert.StartsWith("Not Found404Request Finished Successfully!\n", job.error);
        // Without a valid address no server answers, so the error has no status to tell.
        job = ResourceManager.DownloadFile("no address");
        _game.Until(() => job.isLoadOver);
        Assert.StartsWith("null resp", job.error);
    }

    [Fact]
    public void Paths_out_of_an_archive_or_the_resources_lead_nowhere()
    {
        string folder = Directory.CreateTempSubdirectory("dravo").FullName;
        try
        {
            DownloadCache cache = new DownloadCache(Path.Combine(folder, "cache"));
            _server.Add("../x", []);
            // Both the names inside the archive and the version asked for below try to climb out
            // of their folder.
            _server.Add("evil.zip", FileServer.Zip(("../../evil.txt", "evil"), ("/etc/evil2.txt", "evil")));
            Download file = cache.Fetch(_server.Url + "/evil.zip", "../../version");
            _game.Until(() => file.IsDone);
            ResourcePack pack = new ResourcePack(file.Bytes);
            Assert.Equal("evil", pack.ReadText("evil"));
            // The cache's folder is still the only thing here, so nothing was written beside it.
            Assert.Equal([Path.Combine(folder, "cache")], Directory.GetFileSystemEntries(folder));
            Assert.Single(Directory.GetFileSystemEntries(Path.Combine(folder, "cache")));
            // A new cache on the same folder finds the file again, so the odd version still serves
            // as a key.
            Assert.True(new DownloadCache(Path.Combine(folder, "cache")).Fetch(_server.Url + "/evil.zip", "../../version").IsFromCache);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
        Assert.Null(Assets.Load<TextAsset>("../tables/misc"));
        Assert.Null(Assets.Load<TextAsset>("/etc/passwd"));
    }

    [Fact]
    public void Loads_side_by_side_tell_how_far_they_are()
    {
        AddPack("a", FileServer.Zip(("a.txt", "a")), ".pack", ["a"]);
        AddPack("b", FileServer.Zip(("b.txt", "b")), ".pack", ["b"]);
        WaitForDownloadResourcePacks job = new WaitForDownloadResourcePacks(["a", "b", "none"]);
        ResourceManager.ScheduleWaitForRequest(job);
        _game.Until(() => job.isLoadOver);
        // The unknown pack is reported but not counted, so two of two are finished.
        Assert.Equal((2, 2, true), (job.finished, job.count, job.IsAllCached));
        Assert.True(job.totalSize > 0);
        _game.ExpectErrors("fail to find bundle none");

        ResourceManager.EnterStage(ResourceManager.STATE.DOWNING_BUNDLES, job);
        Assert.Equal(1, ResourceManager.progress, 1e-5f);
        ResourceManager.EnterStage(ResourceManager.STATE.DOWNING_NOTICE_SCRIPT, null);
        Assert.Equal(0.1f, ResourceManager.progress, 1e-5f);
        // The stage is shared, too, and must not stay behind for other tests.
        ResourceManager.EnterStage(ResourceManager.STATE.IDLE, null);
    }

    [Fact]
    public void A_pack_that_fails_at_once_fails_its_group()
    {
        AddPack("a", [], ".zip", ["a"]);
        // Set after AddPack, which would overwrite it. The download fails before anything is sent,
        // and the group still has to end, with an error, instead of waiting for it.
        ResourceManager.bundleDownRootUrl = "no address";
        WaitForDownloadResourcePacks job = new WaitForDownloadResourcePacks(["a"]);
        ResourceManager.ScheduleWaitForRequest(job);
        _game.Until(() => job.isLoadOver);
        Assert.Equal(IWaitForLoad.STATE.ERROR, job.state);
        _game.ExpectErrors("not a web address");
    }
}
