/*
 * Checks effects that change a fighter's attack, health and rage or a skill's values. Each test
 * puts an effect on a fighter of a stilled Field, with key and value pairs that describe the case,
 * lets battle time run and compares the numbers read from the fighter. Most also stop the effect,
 * since some changes go back then and others stay.
 */
namespace Dravo.Tests.Battle;

[Collection("client")]
public sealed class NumericEffectTests
{
    /// <summary>Attack is 100 at the start.</summary>
    [Theory]
    [InlineData(1, 1, 50f, false, 150, 100)]
    [InlineData(1, 2, 50f, false, 50, 100)]
    [InlineData(2, 1, 0.2f, false, 120, 100)]
    [InlineData(1, 1, 50f, true, 150, 150)]
    public void A_number_changes_for_as_long_as_the_effect_lasts(int unit, int buff, float value, bool isForever, int during, int after)
    {
        using Field field = new Field().Still();
        // Unit 1 adds the value itself, unit 2 that share of the number, so 0.2 of 100 makes 120.
        // Buff type 2 takes away: 100 less 50 leaves 50. Only "forever" keeps the change after
        // Stop.
        XEffect effect = field.A().Put(
            field.B(), "ObjectNumeric", "numeric_type", "attack", "unit", unit, "buff_type", buff, "base_value_added", value, "forever", isForever);
        // At once: the skill that puts it on already strikes with it.
        Assert.Equal(during, Attack(field.B()));
        field.Battle.Run(0.2f);
        Assert.Equal(during, Attack(field.B()));
        effect.Stop();
        Assert.Equal(after, Attack(field.B()));
    }

    [Fact]
    public void Hp_and_rage_change_for_good_and_past_their_bounds()
    {
        using Field field = new Field().Still();
        // Both effects are stopped as soon as they are put on, so the numbers read below are what
        // outlives them: 0.1 of 1000 health makes 1100.
        field.A().Put(field.B(), "ObjectNumeric", "numeric_type", "hp", "unit", 2, "base_value_added", 0.1f).Stop();
        field.A().Put(field.B(), "ObjectNumeric", "numeric_type", "rage", "buff_type", 2, "base_value_added", 10f).Stop();
        Assert.Equal((1100, 0), (field.B().Hp(), field.B().GetCombatController()!.GetRage()));
    }

    /// <summary>Whoever dies with a buff must not rise with it for ever.</summary>
    [Fact]
    public void The_dead_lose_what_they_had()
    {
        using Field field = new Field(b: 2).Still();
        XEffect running = field.A().Put(field.B(), "ObjectNumeric", "numeric_type", "attack", "base_value_added", 50f);
        XEffect stronger = field.A().Put(field.B(), "ObjectNumeric", "numeric_type", "max_hp", "unit", 2, "base_value_added", 1f);
        field.Battle.Run(0.2f);
        // No time runs between this effect and the death, and the test never stops it itself, so
        // death has to end it.
        XEffect waiting = field.A().Put(field.B(), "ObjectNumeric", "numeric_type", "attack", "base_value_added", 30f);
        field.B().GetBehaviorController()!.__goDeath();
        running.Stop();
        stronger.Stop();
        field.Battle.Run(0.2f);
        Assert.True(waiting.IsStopped());
        field.A().Put(field.B(), "Reborn", "base_value_added", 0.3f);
        field.Battle.Run(3);
        // 0.3 of 1000 is 300; with the doubled max_hp still on it would be 600. Attack would read
        // 50 if death and Stop had both taken the first buff away.
        Assert.Equal((300, 100), (field.B().Hp(), Attack(field.B())));
    }

    [Fact]
    public void Lost_hp_makes_stronger_step_by_step()
    {
        using Field field = new Field().Still();
        XEffect effect = field.B().Put(field.B(), "ObjectNumericByHpLoss", "numeric_type", "attack", "base_value_added", 0.5f);
        field.Battle.Run(0.2f);
        field.Hit(field.A(), field.B(), 500);
        Assert.Equal(100, Attack(field.B()));
        field.Hit(field.A(), field.B(), 30);
        // The gain comes in steps: 500 lost bring nothing, 30 more bring 0.25 of 100 attack, and
        // another 10 change nothing.
        Assert.Equal(125, Attack(field.B()));
        field.Hit(field.A(), field.B(), 10);
        Assert.Equal(125, Attack(field.B()));
        Assert.Equal(0.25f, effect.GetAddValue());
        effect.Stop();
        // Unlike ObjectNumeric without "forever", this effect leaves behind what it gave.
        Assert.Equal(125, Attack(field.B()));
    }

    [Fact]
    public void What_was_stolen_goes_back()
    {
        using Field field = new Field().Still();
        field.A().Put(field.B(), "StealNumeric", "numeric_type", "attack", "base_value_added", 0.1f, "unit", 2, "count", 2, "keep_time", 2f);
        field.Battle.Run(0.3f);
        // The first theft takes a tenth of 100, the second a tenth of the remaining 90, which is
        // 9: hence 119 and 81 below. After 2.3 seconds both thefts are undone.
        Assert.Equal((110, 90), (Attack(field.A()), Attack(field.B())));
        field.Battle.Run(1);
        Assert.Equal((119, 81), (Attack(field.A()), Attack(field.B())));
        field.Battle.Run(1);
        Assert.Equal((100, 100), (Attack(field.A()), Attack(field.B())));
    }

    [Theory]
    [InlineData("attack", 50f, 1)]
    [InlineData("attack", 0f, 0)]
    [InlineData("hp", 0f, 0)]
    public void Only_a_weaker_fighter_suffers(string property, float more, int cast)
    {
        using Field field = new Field().Still();
        // With 0 nothing is put on, so the two are equal, and equal is not weaker. With 50 the
        // caster has 150 attack against 100.
        if (more > 0) field.A().Put(field.A(), "ObjectNumeric", "numeric_type", property, "base_value_added", more);
        string mark = EffectMaking.RowOf("Flag");
        XEffect effect = field.A().Put(field.B(), "ConditionProperty", "numeric_type", property, "cast_effect", new List<string> { mark });
        field.Battle.Run(0.3f);
        Assert.True(effect.IsStopped());
        Assert.Equal(cast, field.B().GetEffectController()!.GetEffectCount(mark));
    }

    [Fact]
    public void A_skill_changes_while_the_effect_lasts()
    {
        using Field field = new Field().Still();
        string row = EffectMaking.RowOf("ChangeSkillProp");
        // The row points by EffectId to a second row, whose NumericType names the skill property
        // to watch.
        string number = ConfigManager.tables.Row<EffectRow>(row)!.EffectId;
        string name = ConfigManager.tables.Row<EffectRow>(number)!.NumericType;
        JsonTree skill = field.B().GetCombatController()!.GetSkillObject("1001")!.skillProp!;
        string before = Numbers();
        XEffect effect = field.A().Put(field.B(), "ChangeSkillProp", "effect_id", row, "skill_id", "1001");
        field.Battle.Run(0.2f);
        Assert.NotEqual(before, Numbers());
        effect.Stop();
        Assert.Equal(before, Numbers());

        string Numbers() => $"{skill.GetFloat(name)} {skill.GetFloat("e_cp." + name)} {skill.GetFloat("e_cp_p." + name)}";
    }

    private static int Attack(SceneObject fighter) => fighter.GetCombatController()!.GetCombatProps().GetInt("attack");
}
