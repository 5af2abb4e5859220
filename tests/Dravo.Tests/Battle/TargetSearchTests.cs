/*
 * Checks which fighters ObjectSearcher.FindXObjects returns, and in which order, for a given
 * FindParam. Search builds the common starting point, a0 looking from a chosen row, and the tests
 * then change the distance band, camp, filter, number or priority. Names turns the result into
 * uids joined by spaces, so one string comparison covers both membership and order.
 */
namespace Dravo.Tests.Battle;

[Collection("client")]
public sealed class TargetSearchTests
{
    private const FindParam.DISTANCES_TYPE Direction = FindParam.DISTANCES_TYPE.DIRECTION;
    private const FindParam.DISTANCES_TYPE Rear = FindParam.DISTANCES_TYPE.REAR;
    private const FindParam.DISTANCES_TYPE Rect = FindParam.DISTANCES_TYPE.RECT;

    /// <summary>Enemies in rows 12 and 14, looked at from row 10.</summary>
    [Theory]
    [InlineData(Direction, 1, 2, "b0", 12, 12)]
    [InlineData(Direction, 3, 6, "b0 b1", 12, 14)]
    [InlineData(Rear, 0, 1, "b1", 14, 14)]
    [InlineData(Direction, 0, 1, "", 12, 11)]
    [InlineData(Direction, 0, -1, "b0 b1", 12, 10)]
    [InlineData(Rect, 3, 5, "b0", 12, 12)]
    public void A_band_of_rows_slides_back_to_the_last_enemy(FindParam.DISTANCES_TYPE type, int near, int far, string found, int firstRow, int lastRow)
    {
        using Field field = new Field(b: 2).Still();
        field.Place(field.A(), 0, 9);
        field.Place(field.B(0), 0, 12);
        field.Place(field.B(1), 0, 14);
        // Seen from row 10, a Direction band of 3 to 6 would reach row 16, beyond the last enemy
        // in row 14; the expected area is rows 12 to 14 and holds both. A band of 0 to 1 ends at
        // row 11, short of the enemies, and comes back empty, with its first row 12 above its last
        // row 11.
        FindParam p = Search(field, 10);
        (p.distanceType, p.near, p.far) = (type, near, far);

        List<SceneObject> targets = ObjectSearcher.FindXObjects(p, out XXXZZ area);
        Assert.Equal(found, Names(targets));
        // The area is given in grid coordinates; subtracting the grid's reference row turns it
        // into the row numbers used by Place.
        Assert.Equal((firstRow, lastRow), (area.min_z - field.Grid.GetRefPosGZ(), area.max_z - field.Grid.GetRefPosGZ()));
    }

    [Fact]
    public void A_search_for_the_weakest_grave_finds_one_and_says_what_is_wrong()
    {
        using Field field = new Field().Still();
        // Two corpses compete for one place. The search has to return the first of them although a
        // NullReference error is expected along the way.
        for (int i = 0; i < 2; i++) field.Battle.CreateCorpse(field.Cell(i, 3));
        FindParam p = Search(field, 1);
        (p.targetCamp, p.filter, p.num) = (TARGET_CAMP.CORPSE, TARGET_FILTER_TYPE.MIN_HP, 1);
        Assert.Equal(field.Battle.GetCorpseList[0], Assert.Single(ObjectSearcher.FindXObjects(p)));
        field.Game.ExpectErrors("NullReference");
    }

    [Fact]
    public void Enemies_far_behind_the_others_are_out_of_reach()
    {
        using Field field = new Field(b: 2).Still();
        // From row 2 a far limit of 80 covers both enemies, yet b1 in row 21, sixteen rows behind
        // b0, must not be found. The gap between the enemies decides here, not p.far.
        field.Place(field.A(), 0, 1);
        field.Place(field.B(0), 0, 5);
        field.Place(field.B(1), 0, 21);
        FindParam p = Search(field, 2);
        (p.near, p.far) = (0, 80);
        Assert.Equal("b0", Names(ObjectSearcher.FindXObjects(p)));
    }

    /// <summary>
    /// b1 is two rows ahead of the reference cell, b2 two rows ahead and two columns aside, b0 four
    /// rows ahead, which gives the orders by distance. For health, b0 has 30, b2 500, and b1 keeps
    /// its starting value, the highest. By depth b0 leads from row 14, and the tie in row 12 comes
    /// out as b1 before b2.
    /// </summary>
    [Theory]
    [InlineData(TARGET_FILTER_TYPE.CLOSET, "b1 b2 b0")]
    [InlineData(TARGET_FILTER_TYPE.FARTHEST, "b0 b2 b1")]
    [InlineData(TARGET_FILTER_TYPE.MIN_HP, "b0 b2 b1")]
    [InlineData(TARGET_FILTER_TYPE.MAX_HP, "b1 b2 b0")]
    [InlineData(TARGET_FILTER_TYPE.TREAM_ATTACKER_DIR_MAX_Z, "b0 b1 b2")]
    public void Fighters_come_in_the_wanted_order(TARGET_FILTER_TYPE filter, string order)
    {
        using Field field = new Field(b: 3).Still();
        field.Place(field.B(0), 0, 14);
        field.Place(field.B(1), 0, 12);
        field.Place(field.B(2), 2, 12);
        field.B(0).GetPropController()!.SetInt("hp", 30, false);
        field.B(2).GetPropController()!.SetInt("hp", 500, false);
        FindParam p = Search(field, 10);
        (p.filter, p.num) = (filter, 3);
        Assert.Equal(order, Names(ObjectSearcher.FindXObjects(p)));
        p.num = 1;
        // Uids here are two characters long, so the first two characters of the expected order are
        // its first fighter. A limit of 1 must cut the sorted list, not pick before sorting.
        Assert.Equal(order[..2], Names(ObjectSearcher.FindXObjects(p)));
    }

    [Fact]
    public void Nobody_finds_the_dead_or_oneself()
    {
        using Field field = new Field(a: 2, b: 2).Still();
        field.B(0).GetBehaviorController()!.__goDeath();
        FindParam p = Search(field, 10);
        Assert.Equal("b1", Names(ObjectSearcher.FindXObjects(p)));
        // Searching one's own camp leaves out the searcher until includeSelf is set.
        p.targetCamp = TARGET_CAMP.MY_TREAM;
        Assert.Equal("a1", Names(ObjectSearcher.FindXObjects(p)));
        p.includeSelf = true;
        Assert.Equal("a0 a1", Names(ObjectSearcher.FindXObjects(p)));
    }

    [Fact]
    public void A_kind_of_hero_comes_first()
    {
        using Field field = new Field(b: 3).Still();
        field.B(0).GetPropController()!.SetString("talent", "healer", false);
        field.B(2).GetPropController()!.SetString("talent", "healer", false);
        FindParam p = Search(field, 10);
        (p.priorityType, p.priorityParams) = (PRIORITY_TYPE.HERO_TYPE, "healer");
        // The healers move ahead of the rest, but in reverse: b2 comes before b0. Whoever relies
        // on the filter's order within the preferred kind must reckon with this.
        Assert.Equal("b2 b0 b1", Names(ObjectSearcher.FindXObjects(p)));
    }

    /// <summary>Skills for "the toughest Guardian" look for one fighter, from the frailest up.</summary>
    [Theory]
    [InlineData(900, 800, 700, "b0")]
    [InlineData(700, 900, 800, "b1")]
    [InlineData(800, 700, 900, "b2")]
    public void Of_a_kind_of_hero_the_last_in_order_is_found(int first, int second, int third, string found)
    {
        using Field field = new Field(b: 4).Still();
        // In the first row the tanks sorted by rising health are b2 with 700, b1 with 800 and b0
        // with 900. Since the preferred kind comes out reversed, the single place goes to b0, the
        // healthiest tank, despite MIN_HP. The mage b3 has 1000 and still must not be chosen.
        foreach ((int i, int hp) in ((int, int)[])[(0, first), (1, second), (2, third), (3, 1000)])
        {
            field.B(i).GetPropController()!.SetInt("hp", hp, false);
            field.B(i).GetPropController()!.SetString("talent", i < 3 ? "tank" : "mage", false);
        }
        FindParam p = Search(field, 10);
        (p.filter, p.num, p.priorityType, p.priorityParams) = (TARGET_FILTER_TYPE.MIN_HP, 1, PRIORITY_TYPE.HERO_TYPE, "tank");
        Assert.Equal(found, Names(ObjectSearcher.FindXObjects(p)));
    }

    /// <summary>
    /// Looks from a0 on behalf of side a, with the reference point in column 0 of the given row.
    /// Everything else stays as FindParam.New leaves it, so tests set only what they examine.
    /// </summary>
    private static FindParam Search(Field field, int row)
    {
        FindParam p = FindParam.New();
        p.attackerCamp = field.Battle.aPlayerCamp;
        p.self = field.A();
        p.attackerPos = field.A().Position;
        p.refPos = field.Cell(0, row);
        return p;
    }

    /// <summary>
    /// Nobody found gives an empty string, which is what the test of bands compares with.
    /// </summary>
    private static string Names(List<SceneObject> found) => string.Join(' ', found.Select(static f => f.GetPropController()!.GetString("uid")));
}
