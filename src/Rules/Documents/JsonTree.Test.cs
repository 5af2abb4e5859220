/*
 * Checks prototype lookup, a round trip through text, and copying, on small trees built here. A
 * wrong result is logged rather than thrown, so the later checks still run.
 */
namespace Dravo.Rules;

/// <summary>What testers run on a machine that behaves strangely.</summary>
public partial class JsonTree
{
    public static void Test()
    {
        TestPropto();
        JsonTree tree = Create("name", "test", "list", new List<string> { "a", "b" }, "tree", Create("n", 7));
        // Compares texts, since reading back may change a value's type, such as int to 64-bit. A
        // failed parse gives null and counts as a difference.
        if (Parse(tree.ToString())?.ToString() != tree.ToString()) RulesHost.LogError("a tree is read differently than it was written");
        if (tree.CopyTrees().GetInt("tree.n") != 7) RulesHost.LogError("a copy lacks something");
    }

    /// <summary>Three trees, each the prototype of the next.</summary>
    public static void TestPropto()
    {
        JsonTree first = Create("a", 1), second = Create("b", 2), third = Create("c", 3);
        (second.prototype, third.prototype) = (first, second);
        // "a" is found two steps up the chain, "b" one step up, and "c" in the tree itself.
        if ((third.GetInt("a"), third.GetInt("b"), third.GetInt("c")) != (1, 2, 3)) RulesHost.LogError("a tree doesn't know its prototype's values");
    }
}
