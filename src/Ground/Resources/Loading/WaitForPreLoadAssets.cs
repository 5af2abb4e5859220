/*
 * Turns a table of paths and kinds into one loading routine each and drives them together through
 * WaitMulti. StartLoad advances that by hand, a step a frame, and publishes the number of finished
 * routines, from which progress is derived. The job ends LOADED once they are through; it keeps
 * neither the assets nor a record of single failures.
 */
using Dravo.Engine.Drawing;
using Dravo.Engine.Sound;

namespace Dravo.Client;

/// <summary>Loads a table of assets side by side, so that they are at hand when they are wanted.</summary>
public sealed class WaitForPreLoadAssets(Dictionary<string, WaitForLoadLevel.enProloadTypes> assetNames) : IWaitForLoad
{
    private readonly List<IEnumerator> m_deps = [];
    private int m_loads;

    public int count => m_deps.Count;

    public int finished { get; private set; }

    public override float progress => m_state switch
    {
        STATE.UNLOADED => 0,
        STATE.LOADING => m_loads == 0 ? 0 : (float)finished / m_loads,
        _ => 1,
    };

    public override string loading_desc => Localization.Get("s_loading_bundles");

    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        foreach ((string path, WaitForLoadLevel.enProloadTypes type) in assetNames) m_deps.Add(Load(path, type));
        // Kept apart from the list, which Dispose can empty: progress still divides by the full
        // number, so 3 of 4 gives 0.75.
        m_loads = m_deps.Count;
        IEnumerator all = BehaviorRoutineExt.WaitMulti(m_deps);
        while (all.MoveNext())
        {
            // WaitMulti has to yield a boxed int here, the number finished so far; another type
            // would throw at the cast.
            finished = (int)all.Current!;
            if (finished == m_loads) break;
            yield return null;
        }
        m_state = STATE.LOADED;
        // The job yields itself, which ends at once only because LOADED was set before.
        yield return this;
    }

    /// <summary>What still loads is not carried on.</summary>
    public void Dispose() => m_deps.Clear();

    /// <summary>
    /// Not an iterator itself: an unknown kind throws while StartLoad fills the list, before
    /// WaitMulti is called.
    /// </summary>
    private static IEnumerator Load(string path, WaitForLoadLevel.enProloadTypes type) => type switch
    {
        WaitForLoadLevel.enProloadTypes.Template => ResourceManager.LoadAssetAsync<SceneObject>(path),
        WaitForLoadLevel.enProloadTypes.Audio => ResourceManager.LoadAssetAsync<AudioClip>(path),
        WaitForLoadLevel.enProloadTypes.Texture => ResourceManager.LoadAssetAsync<Texture>(path),
        WaitForLoadLevel.enProloadTypes.Material => ResourceManager.LoadAssetAsync<Material>(path),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, path),
    };
}
