/*
 * Finds assets by path and runs load jobs as routines. A synchronous load tries the asset cache,
 * then the pack that the manifest names, then the program's own assets; LoadAssetAsync can also
 * start the pack's load and wait for it. Jobs enter through ScheduleWaitForRequest, are stepped by
 * Run until they end, and are taken off the waiting list in SmartUpdate. The state is static, but
 * the routines run on the instance, so OnCreated must come before any job is scheduled.
 */
using Dravo.Engine.Drawing;
using Dravo.Engine.Sound;

namespace Dravo.Client;

/// <summary>
/// The one way to assets. It knows which come from downloaded packs and which came with the program, keeps them for a
/// while, and runs all load jobs.
/// </summary>
public sealed partial class ResourceManager : XSmartBehaviour
{
    private static readonly List<IWaitForLoad> s_waitingList = [];

    public static ResourceManager instance { get; private set; } = null!;

    public static bool IsMobilePlatform() => false;

    protected override void OnCreated()
    {
        // Static state outlives an instance, so a new one first empties what an earlier one may
        // have left: jobs, assets, levels, manifest and settings.
        instance = this;
        s_waitingList.Clear();
        AssetCache.Clear();
        ForgetLevels();
        SetManifest(JsonTree.Empty, JsonTree.Empty);
        (clientConfig, serverConfig, statusCfg, notice) = (new(), new(), new(), new());
        RefreshServerUrl();
        StartSmartUpdate();
    }

    /// <summary>The pack that holds a path's asset, by its base name alone; "" for what came with the program.</summary>
    public static string GetBundleNameByResPath(string path) => s_bundleIndex.GetValueOrDefault(ResourcePack.BaseName(path), "");

    public static T? Load<T>(string path) where T : class
    {
        T? asset = Find<T>(path);
        if (asset is null) Log.Warning($"there is no {typeof(T).Name} {path}");
        return asset;
    }

    /// <summary>The same for what need not be there.</summary>
    public static T? Find<T>(string path) where T : class
    {
        // The order matters: a cached asset spares the pack lookup, and a pack's asset goes before
        // one of the same path that came with the program.
        T? asset = AssetCache.__LoadFromCache<T>(path) ?? LoadFromPack<T>(path) ?? Assets.Load<T>(path);
        // Texts are not put in the cache, and neither is a miss, so a later call looks again.
        if (asset is not null && typeof(T) != typeof(TextAsset)) AssetCache.__AddToAssetCache(path, asset);
        return asset;
    }

    /// <summary>
    /// A missing text gives "", which the caller cannot tell from an empty one.
    /// </summary>
    public static string LoadTextAsset(string path)
    {
        if (Load<TextAsset>(path) is { } asset) return asset.Text;
        Log.Info("fail to find resource " + path);
        return "";
    }

    public static Texture? LoadTexture(string path) => Load<Texture>(path);

    public static Material? LoadMaterial(string path) => Load<Material>(path);

    public static AudioClip? LoadAudioClip(string path) => Load<AudioClip>(path);

    /// <summary>A routine whose result is the asset.</summary>
    public static IEnumerator LoadAssetAsync<T>(string path) where T : class
    {
        T? asset = AssetCache.__LoadFromCache<T>(path);
        if (asset is not null)
        {
            yield return asset;
            yield break;
        }
        // No pack means the asset came with the program. If a pack is named but the manifest has
        // no record of it, no job is made and the result is null.
        string bundle = GetBundleNameByResPath(path);
        if (bundle.Length == 0)
        {
            AssetRequest<T> request = Assets.LoadAsync<T>(path);
            while (!request.IsDone) yield return request;
            asset = request.Asset;
        }
        else if (ResourcePackManager.instance.LoadResourcePackAsync(bundle, false) is { } job)
        {
            // The reference keeps UnloadUnusedBundles from dropping the pack while this routine
            // waits. The finally block gives it back even if the routine is disposed halfway.
            job.IncRef();
            try
            {
                while (!job.isLoadOver) yield return null;
                // There may be no request, for which the result is null.
                AssetRequest<T>? request = job.LoadAssetAsync<T>(path);
                while (request is { IsDone: false }) yield return request;
                asset = request?.Asset;
            }
            finally
            {
                job.DecRef();
            }
        }
        AssetCache.__AddToAssetCache(path, asset);
        yield return asset;
    }

    public static void DestroyAssetCache<T>(string path) => AssetCache.DestroyAssetCache<T>(path);

    public static bool IsInCache(string path, Type type) => AssetCache.IsInCache(path, type);

    /// <summary>Starts a job at once; its first step runs inside this call.</summary>
    public static void ScheduleWaitForRequest(IWaitForLoad job)
    {
        // A job that is loaded already has nothing to run and would only pass through the list.
        if (job.state == IWaitForLoad.STATE.LOADED) return;
        s_waitingList.Add(job);
        instance.StartRoutine(Run(job));
    }

    public static WaitForDownloadFile DownloadFile(string url)
    {
        WaitForDownloadFile job = new WaitForDownloadFile(url);
        ScheduleWaitForRequest(job);
        return job;
    }

    /// <summary>
    /// Makes a new job at each call and does not enter it in ResourcePackManager; null means the
    /// manifest does not know the pack.
    /// </summary>
    public static WaitForDownloadResourcePack? DownloadResourcePack(string name)
    {
        if (GetBundleInfo(name) is not { } info) return null;
        WaitForDownloadResourcePack job = new WaitForDownloadResourcePack(bundleDownRootUrl, info);
        ScheduleWaitForRequest(job);
        return job;
    }

    /// <summary>
    /// Takes finished jobs off the list without disposing them, as whoever asked for them may still
    /// read the result.
    /// </summary>
    public override void SmartUpdate() => s_waitingList.RemoveAll(static job => job.isLoadOver);

    /// <summary>A job that breaks ends in an error, so that nobody waits for it for ever.</summary>
    private static IEnumerator Run(IWaitForLoad job)
    {
        IEnumerator steps = job.StartLoad();
        bool hasEnded = false;
        try
        {
            while (Advance(job, steps)) yield return steps.Current;
            // Reached when the steps ran out or one of them threw. If the routine is disposed
            // while it waits, this line is skipped, and the finally block fails the unfinished
            // job.
            hasEnded = true;
        }
        finally
        {
            (steps as IDisposable)?.Dispose();
            if (!hasEnded && !job.isLoadOver) job.Fail("the load was broken off");
        }
    }

    /// <summary>
    /// Stands apart from Run because C# allows no yield return inside a try block that has a catch.
    /// An exception marks the job as failed, is logged and ends the loop.
    /// </summary>
    private static bool Advance(IWaitForLoad job, IEnumerator steps)
    {
        try
        {
            return steps.MoveNext();
        }
        catch (Exception e)
        {
            job.Fail(e.Message);
            Log.Exception(e);
            return false;
        }
    }

    private static T? LoadFromPack<T>(string path) where T : class
    {
        string bundle = GetBundleNameByResPath(path);
        if (bundle.Length == 0) return null;
        // GetResourcePack starts nothing, so a synchronous load needs a pack that was requested
        // earlier. Otherwise the error is logged and Find goes on to the program's own assets.
        if (ResourcePackManager.instance.GetResourcePack(bundle) is { } pack) return pack.LoadAsset<T>(path);
        Log.Error($"Load Res Error:{path},bundle name:{bundle}");
        return null;
    }
}
