/*
 * Checks how a PlayerWriter reports and undoes its changes, against one small frozen JSON record.
 * Each entry of the case table pairs a change with the exact change set it must yield; the theory
 * runs it on a fresh writer, then rolls back and expects the record as it began. Two further tests
 * guard ownership: trees read from a record refuse writes, and a table row put into a record stays
 * as it was.
 */
using Dravo.Server;
using Dravo.Server.Players;

namespace Dravo.Tests.Server;

public class RecordWriterTests
{
    private const string Before = """{"money":5,"hero":{"h1":{"level":1,"skill":{"a":{"level":1}}}},"items":{"i1":{"count":3}},"private":{"day":1}}""";

    // Needs no world around it as long as it only reads and writes.
    private static PlayerWriter Open() => new(new Dravo.Server.Storage.Record("p", JsonTree.Parse(Before)!.FreezeAll(), 0), null!);

    /// <summary>
    /// A change set maps paths to new values, with null for what is gone. Replacing hero.h1 (level
    /// 1 and a skill) by level 2 and exp 4 gives one line per member, the lost skill as null; the
    /// new hero.h2 is told as one tree, with the later level 9 already in it. Money that went to 6
    /// and back is still told, as 5.
    /// </summary>
    public static TheoryData<string, Action<PlayerWriter>, string> Cases => new()
    {
        { "a number", w => w.Set("money", 7), """{"money":7}""" },
        { "the same value", w => w.Set("money", 5), "{}" },
        { "the same value, as a fraction", w => w.Set("hero.h1", Trees.Of(("level", 1f), ("skill", w.Tree("hero.h1.skill")))), "{}" },
        { "a fraction more", w => w.Set("money", 5.5f), """{"money":5.5}""" },
        { "there and back", w => { w.Add("money", 1); w.Add("money", -1); }, """{"money":5}""" },
        { "below a record the client holds", w => w.Set("hero.h1.level", 2), """{"hero.h1.level":2}""" },
        { "a whole record over an old one", w => w.Set("hero.h1", Trees.Of(("level", 2), ("exp", 4))), """{"hero.h1.skill":null,"hero.h1.level":2,"hero.h1.exp":4}""" },
        { "a new record and then its member", w => { w.Set("hero.h2", Trees.Of(("level", 1))); w.Set("hero.h2.level", 9); }, """{"hero.h2":{"level":9}}""" },
        { "a path that leads nowhere yet", w => w.Set("a.b.c", true), """{"a.b.c":true}""" },
        { "gone", w => w.Remove("items.i1"), """{"items.i1":null}""" },
        { "gone already", w => w.Remove("items.i9"), "{}" },
        { "hidden", w => w.Set("private.day", 2), "{}" },
    };

    [Theory]
    [MemberData(nameof(Cases))]
    public void The_change_set_holds_what_changed_and_can_be_taken_back(string what, Action<PlayerWriter> change, string expected)
    {
        PlayerWriter writer = Open();
        change(writer);
        // Compared as text, so the order of the members counts here too.
        Assert.True(expected == writer.ChangeSet(writer.ChangedPaths()).ToString(), what);

        writer.RollBack();
        Assert.Empty(writer.ChangedPaths());
        Assert.Equal(Parsed(Before), Parsed(writer.Record.Tree.ToString()));
    }

    [Fact]
    public void Nobody_else_can_write_into_a_record()
    {
        PlayerWriter writer = Open();
        writer.Set("hero.h2", Trees.Of(("level", 1)));
        // Even hero.h2, which this writer has just set, can't be changed through the tree it hands
        // out.
        foreach (var path in new[] { "hero", "hero.h1.skill.a", "hero.h2" })
            Assert.Throws<InvalidOperationException>(() => writer.Tree(path)!["level"] = 99);
    }

    [Fact]
    public void What_a_record_took_from_a_table_leaves_the_table_alone()
    {
        JsonTree row = JsonTree.Parse("""{"reward":{"diamond":5}}""")!.FreezeAll();
        PlayerWriter writer = Open();
        // The frozen row goes in as it is, so the next write has to leave the row's 5 alone while
        // the record reads 9.
        writer.Set("gift", Trees.Of(("open", true), ("reward", row["reward"])));
        writer.Set("gift.reward.diamond", 9);
        Assert.Equal((5, 9), (row.GetInt("reward.diamond"), writer.Int("gift.reward.diamond")));
    }

    // Members that were removed and put back may stand in another order.
    private static string Parsed(string json) => string.Concat(json.Order());
}
