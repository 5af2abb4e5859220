/*
 * Guards trees against writes on two levels: a flag for a whole tree, and a set of single keys
 * kept per tree. The check methods only throw; a write is stopped because the writing method calls
 * them before it stores.
 */
using System.Runtime.CompilerServices;

namespace Dravo.Rules;

public partial class JsonTree
{
    // Beside the trees, since only a fighter's has any.
    private static readonly ConditionalWeakTable<JsonTree, HashSet<string>> s_frozenKeys = [];

    /// <summary>Guards one key against <see cref="SetString"/>.</summary>
    public void FreezeKey(string path)
    {
        s_frozenKeys.GetOrCreateValue(this).Add(path);
        // Lets CheckKeyFrozen skip the table lookup for trees without frozen keys.
        _hasFrozenKeys = true;
    }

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
        // An empty path asks about the tree alone.
        if (path.Length > 0) CheckKeyFrozen(path);
    }

    public void CheckKeyFrozen(string path)
    {
        // Compares the path as written: freezing "a.b" here doesn't stop a write of "b" made
        // directly on the tree at "a".
        if (_hasFrozenKeys && s_frozenKeys.TryGetValue(this, out HashSet<string>? keys) && keys.Contains(path)) throw new InvalidOperationException($"{path} is frozen!");
    }

    private static void FreezeBelow(object? value)
    {
        if (value is JsonTree tree) tree.FreezeAll();
        else if (value is List<object?> list) list.ForEach(FreezeBelow);
    }
}
