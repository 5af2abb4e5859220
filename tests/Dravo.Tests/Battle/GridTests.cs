/*
 * Checks the grid that fighters stand on: how a cell becomes one number and back, which cells lie
 * inside the field, and which cell a fighter gets when it looks for a free or near one. The
 * packing test needs only static methods; the others open a Field of their own and dispose it at
 * the end. Tests name cells by column and row counted from the reference position, so (0, 10) is
 * GetRefPosGX() + 0 and GetRefPosGZ() + 10, while the grid itself takes absolute positions or
 * packed ids.
 */
namespace Dravo.Tests.Battle;

[Collection("client")]
public sealed class GridTests
{
    /// <summary>
    /// The expected numbers fit x in the low 16 bits and z in the high 16, with a negative
    /// coordinate stored one lower. For (2, -3) that is -4 * 65536 + 2 = -262142. At -32767 the
    /// stored half is -32768, which still fits, so the last row tries the edge of the range.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(-1, -1, -65538)]
    [InlineData(2, -3, -262142)]
    [InlineData(32767, -32767, null)]
    public void A_cell_packs_into_one_number(int x, int z, int? id)
    {
        int packed = GridManagerBase.ComposeGridID(x, z);
        if (id is not null) Assert.Equal(id, packed);
        Assert.NotEqual(GridManagerBase.NO_GRID, packed);
        Assert.Equal(new XGridPos(x, z), GridManagerBase.GetGridPosByGridID(packed));
    }

    [Fact]
    public void Every_cell_of_the_field_holds_its_own_centre()
    {
        using Field field = new Field();
        for (int x = -2; x <= 3; x++)
            for (int z = 0; z <= 90; z++)
            {
                Vector3 centre = field.Cell(x, z);
                Assert.Equal(new XGridPos(field.Grid.GetRefPosGX() + x, field.Grid.GetRefPosGZ() + z), field.Grid.GetGridPos(centre));
            }
        // The columns are not symmetric about the reference: three to the right is still inside,
        // three to the left is not.
        Assert.True(field.Grid.IsGridInValidRange(field.Grid.GetRefPosGX() + 3, field.Grid.GetRefPosGZ()));
        Assert.False(field.Grid.IsGridInValidRange(field.Grid.GetRefPosGX() - 3, field.Grid.GetRefPosGZ()));
        Assert.False(field.Grid.IsGridInValidRange(field.Grid.GetRefPosGX(), field.Grid.GetRefPosGZ() - 1));
    }

    [Fact]
    public void A_free_cell_nearby_begins_before_or_behind_the_fighter()
    {
        using Field field = new Field(a: 3);
        SceneObject me = field.A();
        field.Place(me, 0, 10);
        Assert.Equal((0, 11), Found(front: true));
        Assert.Equal((0, 9), Found(front: false));

        field.Place(field.A(1), 0, 11);
        Assert.Equal((1, 11), Found(front: true));

        // A claimed cell counts as free here, though nobody else may enter it.
        field.Grid.SetWantGo(field.A(2), field.Grid.GetGridID(field.Cell(1, 11)));
        Assert.Equal((1, 11), Found(front: true));
        Assert.False(field.Grid.IsGridCanComeIn(me, field.Grid.GetGridID(field.Cell(1, 11))));

        (int, int) Found(bool front)
        {
            XGridPos at = field.Grid.FindEmptyGridNearby2(me, front, rand: false);
            return (at.x - field.Grid.GetRefPosGX(), at.z - field.Grid.GetRefPosGZ());
        }
    }

    /// <summary>
    /// The fighter stops where the rows between it and the target equal its reach, from either
    /// side: 15 - 2 = 13, 5 + 2 = 7. The target's column, one to the side, adds nothing to the
    /// distance.
    /// </summary>
    [Theory]
    [InlineData(15, 2, FIND_GRID_RESULT.FOUND, 13)]
    [InlineData(12, 2, FIND_GRID_RESULT.REACH, 10)]
    [InlineData(10, 1, FIND_GRID_RESULT.REACH, 10)]
    [InlineData(5, 2, FIND_GRID_RESULT.FOUND, 7)]
    public void A_fighter_goes_only_as_near_as_it_must(int targetRow, int reach, FIND_GRID_RESULT result, int row)
    {
        using Field field = new Field();
        SceneObject me = field.A();
        field.Place(me, 0, 10);
        me.GetPropController()!.SetInt("init_x", field.Grid.GetRefPosGX(), false);
        FindGridResult found = field.Grid.FindEmptyGridToGo(me, field.Grid.GetGridPos(field.Cell(1, targetRow)), reach);
        Assert.Equal(result, found.result);
        Assert.Equal(field.Grid.GetGridID(field.Cell(0, row)), found.grid_id);
    }

    [Fact]
    public void Blocked_cells_stop_the_walk_and_bar_one_side()
    {
        using Field field = new Field();
        SceneObject me = field.A();
        field.Place(me, 0, 10);
        me.GetPropController()!.SetInt("init_x", field.Grid.GetRefPosGX(), false);
        XGridPos target = field.Grid.GetGridPos(field.Cell(0, 15));

        Block(14, Grid_Nav.BLOCK_A);
        Assert.Equal(field.Grid.GetGridID(field.Cell(0, 13)), field.Grid.FindEmptyGridToGo(me, target, 2).grid_id);
        // Row 14 lay beyond the stopping row 13 and changed nothing. Row 12 lies on the way there,
        // and the answer is then NO_SPACE rather than the free row 11.
        Block(12, Grid_Nav.BLOCK_A);
        Assert.Equal(FIND_GRID_RESULT.NO_SPACE, field.Grid.FindEmptyGridToGo(me, target, 2).result);

        Assert.True(Grid_Nav.IsNavigable(field.B(), Grid_Nav.BLOCK_A));
        Assert.False(Grid_Nav.IsNavigable(field.B(), Grid_Nav.BLOCK_B));
        Assert.False(Grid_Nav.IsNavigable(field.B(), Grid_Nav.BLOCK_AB));

        void Block(int row, int flag) => field.Grid.SetBlockFlag(field.Grid.GetRefPosGX(), field.Grid.GetRefPosGZ() + row, flag);
    }

    [Fact]
    public void Rows_ahead_end_with_the_field()
    {
        using Field field = new Field();
        SceneObject me = field.A();
        field.Place(me, 0, 88);
        // Three rows on from 88 would be 91, so the last row, 90, is returned instead.
        Assert.Equal(field.Grid.GetGridID(field.Cell(0, 90)), me.GetFrontGrid(3));
        Assert.Equal(field.Grid.GetGridID(field.Cell(0, 85)), me.GetRearGrid(3));
        Assert.Equal(GridManagerBase.NO_GRID, me.GetFrontGrid(0));
        field.Place(me, 0, 0);
        Assert.Null(me.GetRearGridPosition(1));
    }
}
