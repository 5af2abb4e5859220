namespace Dravo.Client;

/// <summary>Reads of the client's own kinds of value, which travel in parameter trees beside plain data.</summary>
public static class JsonTreeObjects
{
    public static void SetEventCallback(this JsonTree tree, string path, CsCallbackFunc? callback) => tree.SetObject(path, callback);

    public static CsCallbackFunc? GetEventCallback(this JsonTree tree, string path) => tree.GetObject(path) as CsCallbackFunc;

    public static Action<JsonTree>? GetUIEventCallback(this JsonTree tree, string path) => tree.GetObject(path) as Action<JsonTree>;

    public static SceneObject? GetSceneObject(this JsonTree tree, string path) => tree.GetObject(path) as SceneObject;

    /// <summary>A time in seconds, moved by the distance between the server's clock and this one; 0 stays 0.</summary>
    public static int GetTimeInt(this JsonTree tree, string path, int def) => TimeMgr.instance?.GetTimeStamp(tree.GetInt(path, def)) ?? tree.GetInt(path, def);
}
