using System.Text;

namespace Dravo.Client;

/// <summary>What goes with documents: builders for long texts, and a self-test for the testers' tools.</summary>
public static class JsonTreeEx
{
    private static readonly SimplePool2<StringBuilder> s_sbPool = new(static builder => builder.Clear());

    public static StringBuilder AllocateSB() => s_sbPool.Allocate();

    public static void FreeSB(StringBuilder builder) => s_sbPool.Free(builder);

    public static bool IsNullOrEmpty([System.Diagnostics.CodeAnalysis.NotNullWhen(false)] JsonTree? tree) => JsonTree.IsNullOrEmpty(tree);

    extension(JsonTree)
    {
        /// <summary>What is wrong goes to the log, which decides about the test.</summary>
        public static void Test()
        {
            JsonTree.TestPropto();
            JsonTree tree = JsonTree.Create("id", LocalUIDGenerator.NextUID(), "name", "test", "list", new List<string> { "a", "b" });
            if (tree.Clone().ToString() != tree.ToString()) Log.Error("a copy differs from its tree");
        }

        /// <summary>Three trees, each with the next one behind it.</summary>
        public static void TestPropto()
        {
            JsonTree last = JsonTree.Create("c", 3), middle = JsonTree.Create("b", 2), first = JsonTree.Create("a", 1);
            (first.prototype, middle.prototype) = (middle, last);
            if (first.GetInt("a") + first.GetInt("b") + first.GetInt("c") != 6) Log.Error("a tree doesn't read what is behind it");
        }
    }
}
