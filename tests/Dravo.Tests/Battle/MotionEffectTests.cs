/*
 * Checks effects that change where their bearer stands, how large it is or which state it is in,
 * and those that call new fighters. Mostly a test puts an effect on, runs the battle and then
 * reads the state name, cell, position or formation. Cells are compared through field.CellOf, so
 * small shifts inside a cell do not matter. The test of growing builds its battles with
 * HeadlessBattle instead of Field, because it needs the same fight under two different views.
 */
namespace Dravo.Tests.Battle;

/// <summary>Effects that move, resize or take control of their bearer.</summary>
[Collection("client")]
public sealed class MotionEffectTests
{
    [Fact]
    public void An_effect_takes_its_bearer_into_the_state_of_its_name()
    {
        using Field field = new Field().Still();
        // With a negative keep_time the length comes from base_value_added: still frozen after 1.2
        // seconds, free again after 1.8, with 1.5 in between.
        XEffect frozen = field.A().Put(field.B(), "Frozen", "keep_time", -1f, "base_value_added", 1.5f);
        field.Battle.Run(0.2f);
        Assert.Equal("Frozen", field.B().GetBehaviorController()!.currentStateName);
        field.Battle.Run(1);
        Assert.Equal("Frozen", field.B().GetBehaviorController()!.currentStateName);
        field.Battle.Run(0.6f);
        Assert.NotEqual("Frozen", field.B().GetBehaviorController()!.currentStateName);
        Assert.True(frozen.IsStopped());

        // A name for which there is no state ends the effect at once, long before its five seconds
        // are over.
        XEffect unknown = field.A().Put(field.B(), "MoonRite", "keep_time", 5f);
        field.Battle.Run(0.2f);
        Assert.True(unknown.IsStopped());
    }

    /// <summary>No skill has prepared them, so they find their targets themselves.</summary>
    [Theory]
    [InlineData("FlashAttack")]
    [InlineData("Fuse")]
    [InlineData("AbsorbStrike")]
    public void An_attack_that_an_effect_starts_strikes_once_and_ends(string state)
    {
        using Field field = new Field().Still();
        JsonTree skill = JsonTree.Create("id", "test_strike", "skill_id", "test_strike", "target_type", 1, "target_count", 1, "damage_type", 1,
            "attack_type", "general", "execute_depth", 1f, "self_effect", JsonTree.Create("1", JsonTree.Create("id", "it would never end")));
        int strikes = 0;
        // Counts finished attacks, so that one strike can be told from none or several, which the
        // health of the victim alone would not show.
        field.A().GetEventController()!.SetEventListener("attack_end", null, _ => strikes++, false);
        field.A().Put(field.A(), state, "keep_time", 0.5f, "skill_prop", skill);
        field.Battle.Run(0.3f);
        Assert.Equal(state, field.A().GetBehaviorController()!.currentStateName);
        field.Battle.Run(5);
        Assert.Equal(1, strikes);
        Assert.True(field.B().Hp() < 1000);
        Assert.NotEqual(state, field.A().GetBehaviorController()!.currentStateName);
    }

    [Fact]
    public void Teleports_lead_before_the_target_and_back_to_ones_place()
    {
        using Field field = new Field(a: 2).Still();
        (int, int) home = field.CellOf(field.A());
        field.Place(field.B(), 1, 12);
        field.A().Put(field.A(), "Teleport", "targets", new List<SceneObject> { field.B() });
        field.Battle.Run(0.2f);
        Assert.Equal((1, 11), field.CellOf(field.A()));
        // A positive product means that the fighter looks towards its target and not away from it.
        Assert.True(Vector3.Dot(field.A().Forward, field.B().Position - field.A().Position) > 0);

        field.A().Put(field.A(), "TeleportBack");
        field.Battle.Run(0.2f);
        Assert.Equal(home, field.CellOf(field.A()));

        // Without targets there is nowhere to go, so the effect stops early in spite of its
        // keep_time.
        XEffect nowhere = field.A().Put(field.A(), "Teleport", "keep_time", 5f);
        field.Battle.Run(0.2f);
        Assert.True(nowhere.IsStopped());
    }

    [Theory]
    [InlineData(2, 2)]
    [InlineData(0, 0)]
    public void A_step_forward_leads_so_many_rows_on(int distance, int rows)
    {
        using Field field = new Field().Still();
        (int column, int row) = field.CellOf(field.A());
        field.A().Put(field.A(), "Move", "distance", distance, "keep_time", 1f);
        field.Battle.Run(1.5f);
        Assert.Equal((column, row + rows), field.CellOf(field.A()));
    }

    [Fact]
    public void A_vortex_gathers_all_on_a_ring()
    {
        using Field field = new Field(b: 2).Still();
        Vector3 centre = field.Cell(0, 10);
        field.Place(field.B(0), 0, 12);
        field.Place(field.B(1), 2, 10);
        foreach (SceneObject b in (SceneObject[])[field.B(0), field.B(1)])
        {
            // The direction from the centre, flat on the ground, before the pull. Afterwards the
            // foe must stand 1.04 away in nearly the same direction, so it was drawn straight in
            // and not swept round.
            Vector3 way = Vector3.Normalize(b.Position with { Y = 0 } - centre);
            field.A().Put(b, "Vortex", "area_center", centre, "speed", 10f, "keep_time", 1f);
            field.Battle.Run(1.2f);
            Vector3 now = b.Position with { Y = 0 } - centre;
            Assert.Equal(1.04f, now.Length(), 0.02f);
            Assert.True(Vector3.Dot(Vector3.Normalize(now), way) > 0.99f);
        }
    }

    [Fact]
    public void A_summoned_monster_joins_its_side()
    {
        using Field field = new Field().Still();
        XEffect effect = field.A().Put(field.A(), "Summon", "skill_prop", JsonTree.Create("summon_monster_id", "207", "level", 1));
        field.Battle.Run(0.2f);
        Assert.True(effect.IsStopped());
        Assert.Equal(2, field.Battle.aPlayerFormation.Count);
    }

    [Fact]
    public void Teleports_to_one_target_end_side_by_side()
    {
        using Field field = new Field(a: 3).Still();
        field.Place(field.B(), 1, 12);
        // All three set out for the same foe before the battle runs. Four different cells among
        // the four fighters show that none landed on another, and each must still be within 4 of
        // the foe.
        for (int i = 0; i < 3; i++) field.A(i).Put(field.A(i), "Teleport", "targets", new List<SceneObject> { field.B() });
        field.Battle.Run(0.2f);
        Assert.Equal(4, field.Battle.GetAllHeros().Select(field.CellOf).Distinct().Count());
        Assert.All(field.Battle.GetAllHeros(), fighter => Assert.True(Vector3.Distance(fighter.Position, field.B().Position) < 4));
    }

    [Fact]
    public void Summoned_monsters_walk_to_their_enemy_from_any_column()
    {
        using Field field = new Field(a: 5).Still();
        field.Place(field.B(), 0, 18);
        // Relies on the list beginning with side A. It is taken before the summoning, so that
        // Except below leaves just the new monsters.
        SceneObject[] masters = field.Battle.GetAllHeros()[..5];
        for (int i = 0; i < 5; i++)
        {
            field.Place(masters[i], i - 2, 4);
            masters[i].Put(masters[i], "Summon", "skill_prop", JsonTree.Create("summon_monster_id", "207", "level", 1, "summon_prop_percent", 1f));
        }
        field.Battle.Run(0.2f);
        SceneObject[] summons = [.. field.Battle.aPlayerFormation.Except(masters)];
        Assert.Equal(5, summons.Length);
        field.Battle.Run(4);
        // They start around row 4 and the enemy stands in row 18, so row 17 is the last one before
        // it. A monster stuck in an outer column would stay below row 10.
        Assert.All(summons, summon => Assert.InRange(field.CellOf(summon).Row, 10, 17));
    }

    [Fact]
    public void A_body_grows_whether_somebody_watches_or_not()
    {
        using GameDriver game = new GameDriver();
        game.Step();
        List<Vector3> sizes = new List<Vector3>();
        foreach (IBattleView view in (IBattleView[])[new SilentBattleView(), new BareBattleView()])
        {
            HeadlessBattle.View = view;
            FieldBattleState battle = HeadlessBattle.Start(HeadlessBattle.Between(HeadlessBattle.Side("a", 1, "100"), HeadlessBattle.Side("b", 1, "100"), limit: 0));
            SceneObject hero = battle.GetHeroByUID("a0")!;
            float before = hero.LocalScale.X;
            // The effect lasts longer than the two seconds run, so the size is read while it still
            // holds.
            hero.Put(hero, "Scale", "scale", 2f, "scale_speed", 5f, "keep_time", 5f);
            battle.Run(2);
            Assert.Equal(2 * before, hero.LocalScale.X, 0.01f);
            sizes.Add(hero.LocalScale);
        }
        // The view is static and would outlast this test, so the silent one is put back before the
        // last check can fail.
        HeadlessBattle.View = new SilentBattleView();
        Assert.Equal(sizes[0], sizes[1]);
    }

    [Fact]
    public void A_walker_feels_a_slowing_at_once()
    {
        using Field field = new Field().Still();
        // Row 40 is far enough away that the fighter is still on its way during all three
        // measurements. MoveTo is not called again, so the changes of speed must reach a walk
        // already begun.
        field.A().GetBehaviorController()!.MoveTo(field.Cell(0, 40));
        float Walk()
        {
            Vector3 before = field.A().Position;
            field.Battle.Run(0.3f);
            return Vector3.Distance(before, field.A().Position);
        }
        float usual = Walk();
        field.A().GetCombatController()!.AddEcp("move_speed", -50);
        Assert.Equal(usual / 2, Walk(), 0.1f);
        // The share applies to the lowered speed: if taking 50 halves the pace, the base is 100,
        // and (100 - 50) * (1 + 1) is 100 again.
        field.A().GetCombatController()!.AddEcp_P("move_speed", 1);
        Assert.Equal(usual, Walk(), 0.1f);
    }
}
