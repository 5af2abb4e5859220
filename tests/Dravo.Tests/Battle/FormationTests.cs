/*
 * Checks how the heroes of a side are placed on the grid and how a side counts its members when
 * they die, are missing or change sides. Most tests build a Field and ask its formations; the last
 * calls the static Layout on bare records, with no battle at all.
 */
namespace Dravo.Tests.Battle;

[Collection("client")]
public sealed class FormationTests
{
    /// <summary>Side A's front row lies six rows ahead of its spawn point, and its later rows behind it.</summary>
    [Theory]
    [InlineData(new[] { 1, 1, 3, 3 }, "0,6 1,6 -1,5 0,5")]
    [InlineData(new[] { 1, 1, 1, 1 }, "0,6 1,6 -1,6 0,5")]
    [InlineData(new[] { 1, 1, 1, 1, 1, 1, 1, 1 }, "0,6 1,6 -1,6 0,5 1,5 -1,5 0,4 1,4")]
    [InlineData(new[] { 9 }, "0,0")]
    public void A_side_lines_up_by_row_and_place(int[] rows, string cells)
    {
        // The callback gives out the rows in the order in which it is called; the remainder keeps
        // the index valid if it is called for more heroes than there are rows.
        int i = 0;
        using Field field = new Field(a: rows.Length, change: hero => hero.SetInt("formation_row", rows[i++ % rows.Length]));
        // A full row fills columns 0, 1 and -1 in that order, so a fourth hero of row 1 spills
        // over to 0,5.
        Assert.Equal(cells, string.Join(' ', rows.Select((_, n) => field.CellOf(field.A(n))).Select(c => $"{c.Column},{c.Row}")));
    }

    [Fact]
    public void Sides_face_each_other()
    {
        using Field field = new Field();
        Assert.True(GlobalManager.IsPositiveAttackDirection(field.A()));
        Assert.False(GlobalManager.IsPositiveAttackDirection(field.B()));
        Assert.Equal((0, 12), field.CellOf(field.B()));
    }

    [Fact]
    public void The_dead_stay_in_their_side_until_they_are_gone()
    {
        using Field field = new Field(a: 2).Still();
        FormationController side = field.Battle.aPlayerFormation;
        field.A(1).GetBehaviorController()!.__goDeath();

        // Count still includes the fallen hero, while the living count, the hit points and the
        // rear hero leave it out.
        Assert.Equal(2, side.Count);
        Assert.Equal(1, side.GetCurLivingHeroCount());
        Assert.Equal(["a1"], side.GetInitHeroDeadUidList());
        Assert.Equal(1000, side.GetHp());
        Assert.Same(field.A(), side.GetRearHero(false));
        Assert.False(side.IsAllDead());

        // After five seconds the hero has left the formation and a corpse exists, but its uid
        // stays in the list of the dead.
        field.Battle.Run(5);
        Assert.Equal(1, side.Count);
        Assert.Equal(["a1"], side.GetInitHeroDeadUidList());
        Assert.Single(field.Battle.GetCorpseList);
    }

    [Fact]
    public void A_side_without_fighters_loses_at_once()
    {
        using Field field = new Field(a: 1, b: 0);
        field.Battle.StepOnce();
        Assert.Equal(BATTLE_STATE.END, field.Battle.battleState);
        Assert.Equal("success", field.Battle.Result);
    }

    [Fact]
    public void A_caught_hero_fights_for_the_other_side()
    {
        using Field field = new Field(b: 2).Still();
        SceneObject hero = field.B();
        // The second hero of side B remains as the enemy that the captured one must turn to.
        field.Battle.CaptureHero(hero);

        Assert.True(field.Battle.IsAPlayerHero(hero));
        Assert.Equal(field.Battle.aPlayerCamp, hero.GetCombatController()!.camp);
        Assert.True(hero.GetCombatController()!.IsEnemy(field.B(1)));
        Assert.Same(field.B(1), hero.GetBehaviorController()!.refTarget);
        // For its old side a captured hero counts among the lost, although it is alive.
        Assert.Equal(["b0"], field.Battle.bPlayerFormation!.GetInitHeroDeadUidList());
    }

    [Fact]
    public void A_preview_lines_up_hero_records_the_same_way()
    {
        FormationJsontreePos[,] layout = new FormationJsontreePos[7, 3];
        // The records come in reverse order, so the result shows that formation_row decides and
        // not the place in the list. Row 3 takes the second line of the layout, just as it stands
        // directly behind row 1 on the field.
        FormationController.Layout(
            [JsonTree.Create("id", "late", "formation_row", 3), JsonTree.Create("id", "first", "formation_row", 1, "formation_col", 1)], layout);
        Assert.Equal("first", layout[0, 0].heroList[0].GetString("id"));
        Assert.Equal("late", layout[1, 1].heroList[0].GetString("id"));
    }
}
