namespace Dravo.Rules;

public partial class JsonTree
{
    /// <summary>Guards one key against <see cref="SetString"/>.</summary>
    public void FreezeKey(string path) => (_frozenKeys ??= []).Add(path);

    /// <summary>Freezes this tree and every tree below it.</summary>
    public JsonTree FreezeAll()
    {
        frozen = true;
        foreach (ref readonly JsonValue value in OwnValues) FreezeBelow(value.Reference);
        return this;
    }

    public void CheckFrozen(string path)
    {
        if (frozen) throw new InvalidOperationException("jsontree is frozen!");
        if (path.Length > 0) CheckKeyFrozen(path);
    }

    public void CheckKeyFrozen(string path)
    {
        if (_frozenKeys?.Contains(path) == true) throw new InvalidOperationException($"{path} is frozen!");
    }

    private static void FreezeBelow(object? value)
    {
        if (value is JsonTree tree) tree.FreezeAll();
        else if (value is List<object?> list) list.ForEach(FreezeBelow);
    }
}
