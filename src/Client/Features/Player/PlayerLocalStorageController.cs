namespace Dravo.Client;

/// <summary>What stays on this device but belongs to one role: every key carries the role's id.</summary>
[ActorComponent(1)]
public sealed class PlayerLocalStorageController : XActorBehaviour
{
    private string m_actor_id = "";

    private static KeyValueStore Store => World.Current.Device.Store;

    public override void OnStart()
    {
        base.OnStart();
        m_actor_id = Object.GetPropController()!.GetString("id");
    }

    public string GetString(string key, string def) => Store.GetText(__GetStorageKey(key), def);

    public void SetString(string key, string val) => Store.SetText(__GetStorageKey(key), val);

    public int GetInt(string key, int def) => Store.GetInt(__GetStorageKey(key), def);

    public void SetInt(string key, int val) => Store.SetInt(__GetStorageKey(key), val);

    /// <summary>For what must not be lost, whatever happens next: returns when the disk has it.</summary>
    public void Save() => Store.Save();

    private string __GetStorageKey(string key) => m_actor_id + "_" + key;
}

public static partial class SceneObjectComponentEx
{
    public static PlayerLocalStorageController? GetPlayerLocalStorageController(this SceneObject o) => o.GetComponent<PlayerLocalStorageController>();
}
