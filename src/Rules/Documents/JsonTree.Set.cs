/*
 * Writes typed values at dotted paths. The setters wrap their value as a JsonValue and pass it to
 * Set, which checks for freezing, finds or makes the tree the path leads to, and stores there.
 * SetString alone also respects frozen keys.
 */
namespace Dravo.Rules;

public partial class JsonTree
{
    public void SetString(string path, string? value)
    {
        // Comes before Set, so a refused write leaves no newly made trees on the path.
        CheckKeyFrozen(path);
        Set(path, JsonValue.OfReference(value));
    }

    public void SetInt(string path, int value) => Set(path, JsonValue.Of(value));
    public void SetUint(string path, uint value) => Set(path, JsonValue.Of(value));
    public void SetInt64(string path, long value) => Set(path, JsonValue.Of(value));
    public void SetFloat(string path, float value) => Set(path, JsonValue.Of(value));
    public void SetBool(string path, bool value) => Set(path, JsonValue.Of(value));
    public void SetTime(string path, DateTime value) => Set(path, JsonValue.Of(value));
    public void SetObject(string path, object? value) => Set(path, JsonValue.Of(value));
    public void SetStringList(string path, List<string>? list) => Set(path, JsonValue.OfReference(list));
    public void SetIntList(string path, List<int>? list) => Set(path, JsonValue.OfReference(list));
    public void SetFloatList(string path, List<float>? list) => Set(path, JsonValue.OfReference(list));
    public void SetSubJsonTree(string path, JsonTree? tree) => Set(path, JsonValue.OfReference(tree));
    public void SetSubJsonTreeList(string path, List<JsonTree>? list) => Set(path, JsonValue.OfReference(list));

    private void Set(string path, in JsonValue value)
    {
        CheckFrozen("");
        // Setting "a.b" on an empty tree makes a tree at "a" and stores under "b" in it. A value
        // at "a" that is no tree is replaced by one.
        JsonTree node = EnsurePath(path, out string last);
        // A tree below can be frozen while this one is not, and EnsurePath hands back an existing
        // tree without checking it.
        if (node != this) node.CheckFrozen("");
        node.Store(last, value);
    }
}
