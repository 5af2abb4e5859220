/*
 * Turns delimited texts and flat lists into typed lists and trees, with numbers parsed the same
 * under every system locale. The text form of the pair reader splits and passes on to the list
 * form, which ToID_CountJsonTree uses too. Where parsing stops at a bad number, what came before
 * is kept; ToFloatJsonTree throws instead.
 */
using System.Globalization;

namespace Dravo.Rules;

/// <summary>Comma-separated texts and flat lists as tables write them: "gold,100,wood,50".</summary>
public partial class JsonTree
{
    /// <summary>The numbers up to the first part that is none.</summary>
    public static List<float> ToFloatArray(string text)
    {
        List<float> list = new List<float>();
        foreach (string part in text.Split(','))
        {
            // "1,2,x,3" gives 1 and 2. An empty text splits into one empty part, which is no
            // number, so the list is empty.
            if (!float.TryParse(part, CultureInfo.InvariantCulture, out float number)) break;
            list.Add(number);
        }
        return list;
    }

    public static List<int> ToIntArray(string text, char sep = ',')
    {
        List<int> list = new List<int>();
        foreach (string part in text.Split(sep))
        {
            if (!int.TryParse(part, CultureInfo.InvariantCulture, out int number)) break;
            list.Add(number);
        }
        return list;
    }

    /// <summary>
    /// Empty parts are dropped, so positions shift: "a,,b" gives two elements, with b at index 1.
    /// </summary>
    public static List<string> ToStringArray(string text) => [.. text.Split(',', StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>
    /// Empty parts stay here, since dropping one would pair the later ids with the wrong counts.
    /// </summary>
    public static List<ID_Count> ToID_CountArray(string text) => ToID_CountArray(text.Split(','));

    /// <summary>Pairs of id and count, up to the first count that is no number.</summary>
    public static List<ID_Count> ToID_CountArray(IReadOnlyList<string> list)
    {
        List<ID_Count> pairs = new List<ID_Count>();
        // A last id without a count is left out: "gold,100,wood" gives one pair.
        for (int i = 0; i + 1 < list.Count; i += 2)
        {
            if (!int.TryParse(list[i + 1], CultureInfo.InvariantCulture, out int count)) break;
            pairs.Add(new ID_Count(list[i], count));
        }
        return pairs;
    }

    public static List<ID_Count> ToID_CountArray(JsonTree tree)
    {
        List<ID_Count> pairs = new List<ID_Count>(tree.Count);
        // Reads the tree's own members only; what its prototype has is not listed.
        for (int i = 0; i < tree.Count; i++) pairs.Add(new ID_Count(tree._keys[i], tree._values[i].ToInt32()));
        return pairs;
    }

    /// <summary>Like the list of pairs; an id that repeats is an error.</summary>
    public static JsonTree ToID_CountJsonTree(IReadOnlyList<string> list)
    {
        JsonTree tree = new JsonTree();
        foreach (ID_Count pair in ToID_CountArray(list)) tree.Add(pair.id, pair.count);
        return tree;
    }

    public static int GetIDCountObjCount(JsonTree? tree)
    {
        int sum = 0;
        // With no tree the comparison against null is false, so the sum is 0.
        for (int i = 0; i < tree?.Count; i++) sum += tree._values[i].ToInt32();
        return sum;
    }

    public static JsonTree ToFloatJsonTree(IReadOnlyList<string> list)
    {
        JsonTree tree = new JsonTree();
        // The id is used as a path, so one with a dot lands in a tree below, and a repeated id
        // overwrites the earlier number.
        for (int i = 0; i + 1 < list.Count; i += 2) tree.SetFloat(list[i], float.Parse(list[i + 1], CultureInfo.InvariantCulture));
        return tree;
    }
}
