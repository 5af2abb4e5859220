/*
 * Provides small services to the battle code: configuration tables looked up by name, load jobs
 * run as routines, and local ids. Tables has to be filled before the lookups find anything, and
 * ResourceManager.instance is set only once that component has been created.
 */
namespace Dravo.Client;
public sealed class ConfigManager : Component
{
    public static readonly Dictionary<string, JsonTree> Tables = [];
    public static ConfigManager instance = null!;
    public static JsonTree misc => GetConfig("misc") ?? JsonTree.Empty;
    /// <summary>
    /// An unknown table gives null, which the overload with a key passes on; misc turns it into an
    /// empty tree instead.
    /// </summary>
    public static JsonTree? GetConfig(string name) => Tables.GetValueOrDefault(name);
    public static JsonTree? GetConfig(string name, string key) => GetConfig(name)?.GetSubJsonTree(key);
    /// <summary>
    /// The default covers both a missing table and a missing key.
    /// </summary>
    public static float GetFloat(string name, string key, float def) => GetConfig(name)?.GetFloat(key, def) ?? def;
    public void AddPreloadScriptNames(List<string> names) { }
}
public sealed class ResourceManager : XSmartBehaviour { public static ResourceManager instance = null!; protected override void OnCreated() => instance = this; public static IEnumerator LoadAssetAsync<T>(string s) { yield break; } public void ScheduleWaitForRequest(IWaitForLoad job) => StartRoutine(job.StartLoad()); }
public sealed class ResourcePackManager : XSmartBehaviour;
public sealed class ResourceObjectPool : XSmartBehaviour;
public sealed class EmptyObjectPool : XSmartBehaviour;
/// <summary>
/// ERROR counts as over too, so a waiter is not held up by a failed load. The base StartLoad leaves
/// the state alone, so a job that is waited for must set m_state itself.
/// </summary>
public abstract class IWaitForLoad : IAsyncOperation
{
    public enum STATE { UNLOADED = 0, LOADING = 1, LOADED = 2, ERROR = 3 }
    protected STATE m_state;
    public STATE state => m_state;
    public bool isLoadOver => m_state is STATE.LOADED or STATE.ERROR;
    bool IAsyncOperation.IsDone => isLoadOver;
    public virtual float progress => isLoadOver ? 1 : 0;
    public virtual IEnumerator StartLoad() { yield return 0; }
}
public interface ILoadLevelCallback { IEnumerator StartLoad(string name, JsonTree ps); float GetLoadProgress(); IEnumerator OnLoadOver(string name, JsonTree ps); }
/// <summary>
/// Ids run "c-0-0", "c-0-1" and so on, and begin again with each run of the program.
/// </summary>
public static class LocalUIDGenerator { static int n; public static string NextUID() => "c-0-" + n++; }
public static class MainActorController { public static string GetHeadSpriteName(string id) => id; }
public static class HeroController { public static int GetCombatPower(JsonTree hero) => 1; }
/// <summary>
/// The level is the row's key as text, so level 3 reads "3"; a missing row gives a reduction of 0.
/// </summary>
public static class CastleWallController { public static JsonTree GetCastleWallAddPercentCP(int level) => JsonTree.Create("dmg_decr", ConfigManager.GetConfig("city_wall", level.ToString())?.GetFloat("dmg_decr") ?? 0); }
public sealed class ModeFormationController { public static ModeFormationController instance = new(); public JsonTree? GetHeroTeam(string mode, int index) => null; }
public static class XUtil { public static int[] RandomSelect(int n, int count) => []; }
