/*
 * Pins the contract of JsonTree: dotted paths, conversions, fallback to a prototype, freezing,
 * merging, cloning and sums. Trees are built from text through Tree or from names and values
 * through JsonTree.Create, then changed and compared by typed reads or by ToString. Because the
 * text shows members in order, those comparisons also fix where a new or overwritten member
 * stands. Tests with a prototype look at both trees, since a write to one must leave the other as
 * it was.
 */
namespace Dravo.Tests.Rules;

public sealed class JsonTreeTests
{
    private static JsonTree Tree(string text) => JsonTree.Parse(text)!;

    /// <summary>
    /// A member literally named "a.b" wins over the path, unless it is null; then the path is
    /// walked and finds "x". Numeric steps index lists of objects, while a bad index, or a step
    /// into a list of plain numbers, gives an empty string. In "a..b" the middle step is the member
    /// with the empty name.
    /// </summary>
    [Theory]
    [InlineData("""{"a":{"b":"x"},"a.b":"y"}""", "a.b", "y")]
    [InlineData("""{"a":{"b":"x"},"a.b":null}""", "a.b", "x")]
    [InlineData("""{"l":[{"x":1},{"x":2}]}""", "l.1.x", "2")]
    [InlineData("""{"l":[{"x":1},{"x":2}]}""", "l.2.x", "")]
    [InlineData("""{"l":[{"x":1},{"x":2}]}""", "l.-1.x", "")]
    [InlineData("""{"l":[{"x":1},{"x":2}]}""", "l.one.x", "")]
    [InlineData("""{"n":[1,2]}""", "n.0", "")]
    [InlineData("""{"a":{"":{"b":3}}}""", "a..b", "3")]
    [InlineData("""{"b":true}""", "b", "True")]
    [InlineData("""{"t":{"x":1}}""", "t", """{"x":1}""")]
    public void PathsFindValues(string text, string path, string expected) => Assert.Equal(expected, Tree(text).GetString(path));

    [Fact]
    public void MembersAreFoundWhateverCameAndWentBefore()
    {
        Dravo.Server.Dice dice = new(1);
        JsonTree tree = new();
        // This dictionary mirrors the tree. Names come from a small range, so they are added,
        // overwritten and removed again and again, and "5.x" must stay apart from "5".
        Dictionary<string, int> expected = [];
        for (int turn = 0; turn < 20_000; turn++)
        {
            string name = dice.Below(10) == 0 ? $"{dice.Below(60)}.x" : $"{dice.Below(60)}";
            if (dice.Below(2) == 0) tree[name] = expected[name] = turn;
            else if (expected.Remove(name)) Assert.True(tree.Remove(new KeyValuePair<string, object?>(name, tree[name])));
            string other = $"{dice.Below(60)}{(turn % 5 == 0 ? ".x" : "")}";
            // No turn is negative, so -1 can only mean that the name is missing.
            Assert.Equal(expected.GetValueOrDefault(other, -1), tree.GetInt(other, -1));
        }
    }

    /// <summary>
    /// Whole numbers keep their low 32 bits: 4294967297 is 2^32 + 1 and gives 1, and 2^31 wraps to
    /// int.MinValue. Halves round to the even neighbour, so 2.5 gives 2 and 3.5 gives 4. A null
    /// counts as missing and yields the default.
    /// </summary>
    [Theory]
    [InlineData("4294967297", 1)]
    [InlineData("2147483648", int.MinValue)]
    [InlineData("2.5", 2)]
    [InlineData("3.5", 4)]
    [InlineData("\" 7 \"", 7)]
    [InlineData("true", 1)]
    [InlineData("null", 9)]
    public void IntsAreConverted(string value, int expected) => Assert.Equal(expected, Tree($$"""{"n":{{value}}}""").GetInt("n", 9));

    [Fact]
    public void WhatIsNoNumberIsAnErrorForIntsAndTheDefaultForFloats()
    {
        JsonTree tree = Tree("""{"n":"abc","e":"","t":{},"k":"1,000.5"}""");
        Assert.Throws<FormatException>(() => tree.GetInt("n"));
        Assert.Throws<FormatException>(() => tree.GetInt("e"));
        Assert.Throws<InvalidCastException>(() => tree.GetInt("t"));
        Assert.Throws<FormatException>(() => tree.GetBool("n"));
        Assert.Equal([4, 4, 4, 1000.5f], new[] { tree.GetFloat("n", 4), tree.GetFloat("e", 4), tree.GetFloat("t", 4), tree.GetFloat("k", 4) });
    }

    [Fact]
    public void ReadsFallBackToThePrototype()
    {
        JsonTree tree = Tree("""{"own":5,"gone":null,"a":{"b":1}}""");
        tree.prototype = Tree("""{"own":{"x":1},"gone":7,"a":{"b":2,"c":3},"l":[1,2]}""");
        tree.prototype.prototype = Tree("""{"far":8}""");
        // Making a tree its own prototype leaves the former one in place, as the 7 and 8 below
        // show. Accepting it would send lookups round in a circle.
        tree.prototype = tree;
        // An own null falls through to the prototype (7) and an own value hides it (1). Nested
        // objects are completed member by member (3), and the search goes on to the prototype's
        // prototype (8).
        Assert.Equal((7, 1, 3, 8), (tree.GetInt("gone"), tree.GetInt("a.b"), tree.GetInt("a.c"), tree.GetInt("far")));
        // The indexer and Keys show only the tree's own members. The own 5 also hides the
        // prototype's object of that name, although it is no tree itself.
        Assert.Null(tree["gone"]);
        Assert.Null(tree.GetSubJsonTree("own"));
        Assert.Equal(["own", "gone", "a"], tree.Keys);
        // An inherited list is the very instance the prototype holds, so a change made to it would
        // show in both.
        Assert.Same(tree.prototype!.GetIntList("l"), tree.GetIntList("l"));
    }

    [Fact]
    public void WritesNeverReachThePrototype()
    {
        JsonTree row = Tree("""{"a":{"b":{"c":1},"z":5}}""").FreezeAll();
        JsonTree record = new JsonTree { prototype = row };
        // The record has no "a" of its own, so the first write brings over the row's "a" with its
        // contents and then appends x. The row itself must not change.
        record.SetInt("a.x", 1);
        record.SetInt("a.b.c", 2);
        Assert.False(new JsonTree { prototype = row }.Remove("a.z"));
        Assert.Equal("""{"a":{"b":{"c":1},"z":5}}""", row.ToString());
        Assert.Equal("""{"a":{"b":{"c":2},"z":5,"x":1}}""", record.ToString());
        // The sum starts from the 5 that came from the row: 5 + 1 = 6 in the record, while the row
        // keeps 5.
        Assert.Equal(6, record.AddInt("a.z", 1));
        Assert.Equal(5, row.GetInt("a.z"));
    }

    [Fact]
    public void WritesMakeTheirWay()
    {
        JsonTree tree = Tree("""{"a":5}""");
        // The number 5 stands in the way of the path, so an object takes its place.
        tree.SetInt("a.b", 1);
        // Removing along a missing path returns false, yet creates the object on the way; that is
        // why an empty x appears in the text below.
        Assert.False(tree.Remove("x.y"));
        Assert.True(tree.Remove("a.b"));
        Assert.Equal("""{"a":{},"x":{}}""", tree.ToString());
        // A last name without a value is dropped.
        Assert.Equal("""{"a":{"b":1}}""", JsonTree.Create("a.b", 1, "lost").ToString());
    }

    [Fact]
    public void FrozenTreesRefuseWrites()
    {
        JsonTree tree = JsonTree.Create("uid", "u", "n", 1);
        tree.FreezeKey("uid");
        Assert.Equal("uid is frozen!", Assert.Throws<InvalidOperationException>(() => tree.SetString("uid", "v")).Message);
        tree.SetInt("uid", 3);
        tree.frozen = true;
        Action[] writes = [() => tree.SetInt("n", 2), () => tree["n"] = 2, () => tree.Remove("n"), () => tree.Merge(Tree("""{"n":2}""")), () => tree.SetJsonString("n", "2")];
        Assert.All(writes, write => Assert.Equal("jsontree is frozen!", Assert.Throws<InvalidOperationException>(write).Message));
        // Replace and SetJsonString for a whole text work on a frozen tree too; frozen covers the
        // writes listed above.
        tree.Replace(Tree("""{"n":2}"""));
        Assert.Equal(2, tree.GetInt("n"));
        Assert.True(tree.SetJsonString("{}"));
    }

    [Fact]
    public void BadTextChangesNothing()
    {
        JsonTree tree = JsonTree.Create("a", 1);
        // Text that does not hold an object is refused with false. Malformed text for a single
        // member throws instead, and in both cases the tree stays as it was.
        Assert.False(tree.SetJsonString("[1]"));
        Assert.False(tree.SetJsonString("{"));
        Assert.False(tree.SetJsonString("a", "null"));
        Assert.Throws<FormatException>(() => tree.SetJsonString("a", "{"));
        Assert.Equal("""{"a":1}""", tree.ToString());
        Assert.Null(JsonTree.Parse("""{"a":1"""u8));
        Assert.Equal("é", JsonTree.Parse("""{"a":"é"}"""u8)!.GetString("a"));
    }

    [Fact]
    public void ReplaceMergesDeeply()
    {
        JsonTree tree = Tree("""{"a":{"x":1,"y":2},"l":[1,2],"k":1}""");
        JsonTree below = tree.GetSubJsonTree("a")!;
        // Objects merge member by member, whereas lists are exchanged whole. The sub-tree instance
        // survives, so references to it stay valid. A null overwrites the value and is still
        // written, but HaveProperty then says false.
        tree.Replace(Tree("""{"a":{"y":3},"l":[9],"k":null,"m":4}"""));
        Assert.Equal("""{"a":{"x":1,"y":3},"l":[9],"k":null,"m":4}""", tree.ToString());
        Assert.Same(below, tree.GetSubJsonTree("a"));
        Assert.False(tree.HaveProperty("k"));
    }

    [Fact]
    public void CloneIsDeepAndKeepsThePrototype()
    {
        JsonTree proto = new JsonTree();
        JsonTree tree = JsonTree.Create("i", 5, "f", 1.5f, "t", DateTime.UnixEpoch, "o", new object(), "s", JsonTree.Create("x", 1e-5f));
        tree.prototype = proto;
        JsonTree copy = tree.Clone();
        copy.SetInt("s.x", 2);
        // Cloning widens int to long and float to double, and turns values that JSON cannot
        // express into the same "not supported" that the writer gives.
        Assert.Equal([5L, 1.5, "not supported", "not supported"], copy.Values.Take(4));
        Assert.Same(proto, copy.prototype);
        Assert.Equal(1e-5f, tree.GetFloat("s.x"));
    }

    [Fact]
    public void ListsAreConvertedAndKeptOnRequest()
    {
        JsonTree tree = Tree("""{"a":{"l":[1,"2"]},"f":[1,2.5],"t":[{"x":1},null]}""");
        // With auto_convert_set the converted list takes the place of the original, so the next
        // read returns that same instance.
        Assert.Equal([1, 2], tree.GetIntList("a.l", auto_convert_set: true));
        Assert.Same(tree.GetIntList("a.l"), tree.GetObject("a.l"));
        Assert.Equal(["a", "f", "t"], tree.Keys);
        Assert.Equal([1, 2], tree.GetIntList("f"));
        Assert.Equal([1, null], tree.GetSubJsonTreeList("t").Select(t => t?.GetInt("x")));
        // The list for a missing name is not stored in the tree, so what is added to it is lost.
        tree.GetStringList("none").Add("x");
        Assert.Empty(tree.GetStringList("none"));
    }

    [Fact]
    public void EnumsAreNumbersOrNames()
    {
        // Zero counts as no value and gives the default, although DayOfWeek has a member 0. Names
        // match whatever their case, and digits in quotes are read as a number.
        JsonTree tree = Tree("""{"n":2,"name":"friday","zero":0,"digits":"3"}""");
        DayOfWeek Read(string key) => tree.GetEnum(key, DayOfWeek.Saturday);
        Assert.Equal([DayOfWeek.Tuesday, DayOfWeek.Friday, DayOfWeek.Saturday, DayOfWeek.Wednesday, DayOfWeek.Saturday],
            [Read("n"), Read("name"), Read("zero"), Read("digits"), Read("none")]);
    }

    [Fact]
    public void SumsKeepToNumbers()
    {
        JsonTree tree = Tree("""{"atk":10,"def":4,"name":"x"}""");
        tree.AddNumberic(Tree("""{"atk":5,"hp":2,"name":"y"}"""));
        tree.AddByPercent(Tree("""{"atk":0.5}"""));
        tree.EachMulNumber(2);
        tree.mulNumberic(Tree("""{"def":3}"""));
        // Worked through: atk is (10 + 5) * 1.5 * 2 = 45, with 22.5 kept as a fraction in between;
        // def is 4 * 2 * 3 = 24; hp starts at 2 and doubles to 4. Text is left alone, and a factor
        // applies only to names it mentions.
        Assert.Equal("""{"atk":45,"def":24,"name":"x","hp":4}""", tree.ToString());
        Assert.Equal(-2, JsonTree.Create("k", 1).AddFloat("k", -3, keepPositiveInt: true));
    }

    [Fact]
    public void FlatListsBecomePairs()
    {
        // Reading stops at the first count that is no number, so i3 is lost along with i2. A last
        // id without a count is dropped.
        Assert.Equal([new ID_Count("i1", 3)], JsonTree.ToID_CountArray("i1,3,i2,x,i3,4"));
        Assert.Equal([new ID_Count("i1", 3)], JsonTree.ToID_CountArray("i1,3,i2"));
        Assert.Throws<ArgumentException>(() => JsonTree.ToID_CountJsonTree(["a", "1", "a", "2"]));
        Assert.Equal(["a", "b"], JsonTree.ToStringArray(",a,,b,"));
        Assert.Equal([1.5f, 2], JsonTree.ToFloatArray("1.5,2,x,3"));
    }

    [Fact]
    public void ChangingATreeEndsItsEnumeration()
    {
        JsonTree tree = JsonTree.Create("a", 1, "b", 2);
        // Overwriting an existing value is enough to end the enumeration, even though no name
        // comes or goes.
        Assert.Throws<InvalidOperationException>(() =>
        {
            foreach (var (key, _) in tree) tree.SetInt(key, 0);
        });
    }
}
