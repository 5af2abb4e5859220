namespace Dravo.Client;

/// <summary>
/// The configuration tables. Each is read when somebody first asks for it and then kept; everything handed out is frozen,
/// so that nobody changes what all share. The table "script_fix" replaces or extends others for one publisher.
/// </summary>
public sealed class ConfigManager : Component
{
    private enum ExMode { None = 0, Replace = 1, Extend = 2 }

    private static readonly Dictionary<string, JsonTree?> s_scripts = [];
    private static JsonTree? s_scriptFix = JsonTree.Empty;
    private static List<string>? s_scriptNames;

    public static ConfigManager instance { get; private set; } = null!;

    /// <summary>Never none, so that every reader falls back to its own default.</summary>
    public static MiscValues misc => tables.Misc;

    public static FormulaValues formula => tables.Formula;

    public static JsonTree? currency => GetConfig("currency");

    /// <summary>The same tables for the formulas that client and server share.</summary>
    public static GameTables tables { get; } = new(GetConfig);

    protected override void OnCreated() => instance = this;

    public void AddPreloadScriptNames(List<string> names) => s_scriptNames = names;

    /// <summary>Reads the listed tables once, so that a broken one shows at the start; only the overrides are kept, and nothing of an earlier start.</summary>
    public void Preload()
    {
        s_scripts.Clear();
        foreach (string name in s_scriptNames ?? [])
        {
            JsonTree? tree = __LoadScript(name);
            if (name == "script_fix") s_scriptFix = tree;
        }
    }

    public static JsonTree? GetConfig(string name)
    {
        __CheckLoad(name);
        return Freeze(s_scripts.GetValueOrDefault(name));
    }

    public static JsonTree? GetConfig(string name, string key)
    {
        __CheckLoad(name);
        return Freeze(s_scripts.GetValueOrDefault(name)?.GetSubJsonTree(key));
    }

    public static JsonTree? GetConfig(string name, int key) => GetConfig(name, key.ToString());

    public static int GetInt(string name, string key, int def) => GetConfig(name)?.GetInt(key, def) ?? def;

    public static string GetString(string name, string key, string def) => GetConfig(name)?.GetString(key, def) ?? def;

    public static float GetFloat(string name, string key, float def) => GetConfig(name)?.GetFloat(key, def) ?? def;

    public static List<string> GetStringList(string name, string key) => (GetConfig(name) ?? JsonTree.Empty).GetStringList(key);

    public static List<int> GetIntList(string name, string key) => (GetConfig(name) ?? JsonTree.Empty).GetIntList(key);

    public static bool IsLoaded(string name) => s_scripts.ContainsKey(name);

    public static void UnloadConfig(string name) => s_scripts.Remove(name);

    public static void ReloadConfig(string name)
    {
        UnloadConfig(name);
        __CheckLoad(name);
    }

    public static void __CheckLoad(string name)
    {
        if (!s_scripts.ContainsKey(name)) LoadJsonScript(name);
    }

    /// <summary>Whether a table was stored. One that is missing is tried again next time; one that broke is kept empty.</summary>
    public static bool LoadJsonScript(string name)
    {
        string key = ResourcePack.BaseName(name);
        try
        {
            if (!TryRead(key, out JsonTree? tree)) return false;
            if (s_scripts.TryGetValue(key, out JsonTree? known) && known is not null && tree is not null)
            {
                known.Replace(tree);
                TableClasses.Apply(key, known);
                Log.Info("reload script " + key);
            }
            else
            {
                s_scripts[key] = tree is null ? null : TableClasses.Apply(key, tree);
            }
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            s_scripts[key] = new JsonTree { frozen = true };
            return false;
        }
    }

    /// <summary>Reads one text resource; none when it is missing or broken.</summary>
    public static JsonTree? __LoadScript(string name)
    {
        string key = ResourcePack.BaseName(name);
        try
        {
            ResourceManager.DestroyAssetCache<TextAsset>(key);
            string text = ResourceManager.LoadTextAsset(key);
            if (text.Length == 0) return null;
            JsonTree tree = new JsonTree();
            if (tree.SetJsonString(text)) return tree;
            Log.Error("fail to parse json " + key);
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
        return null;
    }

    /// <summary>False when a text that is needed is missing. An unknown mode gives a table without a tree.</summary>
    private static bool TryRead(string key, out JsonTree? tree)
    {
        string publisher = ResourceManager.serverConfig.GetString("publisher_name");
        JsonTree? fix = publisher.Length > 0 ? s_scriptFix?.GetSubJsonTree(key) : null;
        tree = null;
        switch ((ExMode)(fix?.GetInt("ex_mode") ?? 0))
        {
            case ExMode.None:
                return TryLoad(key, out tree);
            case ExMode.Replace:
                string source = fix!.GetString(publisher, key);
                if (!TryLoad(source, out tree)) return false;
                Log.Info("replace with " + source);
                return true;
            case ExMode.Extend:
                tree = __LoadScript(key);
                string extra = fix!.GetString(publisher);
                if (extra.Length == 0) return true;
                if (!TryLoad(extra, out JsonTree? extension)) return false;
                if (tree is null) throw new InvalidOperationException($"there is no table {key} to extend with {extra}");
                tree.Replace(extension!);
                Log.Info("extend with " + extra);
                return true;
            default:
                return true;
        }
    }

    private static bool TryLoad(string source, out JsonTree? tree)
    {
        tree = __LoadScript(source);
        if (tree is null) Log.Error("fail to load " + source);
        return tree is not null;
    }

    private static JsonTree? Freeze(JsonTree? tree)
    {
        if (tree is not null) tree.frozen = true;
        return tree;
    }
}
