/*
 * Checks that JsonTree instances built from the same names do not affect one another when they are
 * written, cleared or stripped of members. Make yields trees with equal names and different
 * numbers, so a mix-up shows in the text. A second test reuses one tree after Clear, and a third
 * covers paths and repeated names in Create.
 */
namespace Dravo.Tests.Rules;

/// <summary>Trees that are made alike share their names; what is done to one must not show in another.</summary>
public sealed class SharedNamesTests
{
    [Fact]
    public void Trees_of_one_kind_go_their_own_ways()
    {
        JsonTree a = Make(1), b = Make(2);
        JsonTree empty = a.CreateAlike();
        Assert.False(empty.HaveProperty("x"));
        empty.SetInt("x", 5);
        a.SetInt("z", 3);
        b.Remove("x");
        a.Clear();
        a.SetInt("y", 7);
        Assert.Equal("""{"y":7}""", a.ToString());
        Assert.Equal("""{"y":{"deep":2}}""", b.ToString());
        // A tree made afterwards must still start with x and y, whatever happened to a and b.
        Assert.Equal("""{"x":1,"y":{"deep":1}}""", Make(1).ToString());
        Assert.Equal(5, empty.GetInt("x"));
    }

    [Fact]
    public void A_cleared_tree_forgets_everything_and_finds_what_comes_next()
    {
        JsonTree tree = new JsonTree();
        for (int round = 0; round < 3; round++)
        {
            // Names move on by one each round: round 1 writes k1 to k20, so nineteen names return
            // and k0 must be gone.
            for (int i = 0; i < 20; i++) tree.SetInt($"k{i + round}", i);
            Assert.Equal(20, tree.Count);
            Assert.Equal(19, tree.GetInt($"k{19 + round}"));
            Assert.False(tree.HaveProperty($"k{round - 1}"));
            tree.Clear();
            Assert.False(tree.HaveProperty($"k{round}"));
        }
    }

    [Fact]
    public void A_path_or_a_repeated_name_is_no_member_of_its_own() =>
        Assert.Equal("""{"y":{"deep":1,"far":2}}""", JsonTree.Create("y.deep", 1, "y.far", 3, "y.far", 2).ToString());

    private static JsonTree Make(int n) => JsonTree.Create("x", n, "y", JsonTree.Create("deep", n));
}
