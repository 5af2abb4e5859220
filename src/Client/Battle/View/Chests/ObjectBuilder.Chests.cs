/*
 * Places a chest through Leave and hands its contents and callback to the matching box controller,
 * whose Init also starts the countdown to opening.
 */
namespace Dravo.Client;

/// <summary>The chests that beaten enemies drop.</summary>
public sealed partial class ObjectBuilder
{
    public static SceneObject? CreateBox(Vector3 position, Quaternion rotation, string res_path, ItemRow item, Action? cb)
    {
        SceneObject? box = Leave(res_path, position, rotation, GlobalManager.TAG_BOX, "box");
        // When Leave gives null, Init is skipped, so cb is never kept or called, and the caller
        // gets null.
        box?.CheckAddComponent<ItemBoxController>().Init(item, cb);
        return box;
    }

    public static SceneObject? CreateMoneyBox(Vector3 position, Quaternion rotation, string res_path, int count, Action? cb)
    {
        SceneObject? box = Leave(res_path, position, rotation, GlobalManager.TAG_BOX, "box");
        box?.CheckAddComponent<MoneyBoxController>().Init(count, cb);
        return box;
    }
}
