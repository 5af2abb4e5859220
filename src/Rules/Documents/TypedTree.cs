using System.Diagnostics.CodeAnalysis;

namespace Dravo.Rules;

/// <summary>
/// Names and types for what a tree holds, so that a misspelt one fails the build: <c>tree.As&lt;HeroRecord&gt;().Level</c>. It has
/// no values of its own: it reads and writes the tree, which may change under it at any time. A new one has a new tree.
/// </summary>
public abstract class TypedTree
{
    /// <summary>For names that are put together: <c>row.Tree.GetInt($"price_{size}")</c>.</summary>
    public JsonTree Tree { get => field ??= new JsonTree(); internal set; }

    [return: NotNullIfNotNull(nameof(typed))]
    public static implicit operator JsonTree?(TypedTree? typed) => typed?.Tree;

    // Two are the same when their tree is.
    public static bool operator ==(TypedTree? a, TypedTree? b) => a?.Tree == b?.Tree;

    public static bool operator !=(TypedTree? a, TypedTree? b) => !(a == b);

    public override bool Equals(object? other) => other is TypedTree typed && typed.Tree == Tree;

    public override int GetHashCode() => Tree.GetHashCode();

    public override string ToString() => Tree.ToString();
}

public partial class JsonTree
{
    /// <summary>
    /// The tree by the names of a class: a row, or a record that reads from its row what it lacks itself. It is made once, so that
    /// asking again costs nothing.
    /// </summary>
    public T As<T>() where T : TypedTree, new()
    {
        if (_typed is T known) return known;
        T made = this is TableRow.Kept { Row: T row } ? row : new() { Tree = this };
        _typed = made;
        return made;
    }
}
