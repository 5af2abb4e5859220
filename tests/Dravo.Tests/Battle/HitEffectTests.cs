/*
 * Sends single hits of known size through effects that lessen, raise, share, return or feed on
 * them. A test puts the effects on, runs the battle for 0.2 seconds so that they have begun, and
 * only then deals the hit with field.Hit. What a hit costs its victim is read at once, whereas
 * answers and shares for somebody else need more running time before they land. Where one answer
 * could set off another, tests also count lines in RecordingAvatar.Lines.
 */
namespace Dravo.Tests.Battle;

/// <summary>Effects that have their say in single hits. A deals, B bears the effect unless a test says otherwise.</summary>
[Collection("client")]
public sealed class HitEffectTests
{
    private const DAMAGE_TYPE Physical = DAMAGE_TYPE.PHYSICAL_ATTACK, Magical = DAMAGE_TYPE.MAGICAL_ATTACK;

    /// <summary>
    /// Flat numbers come off the hit as points, shares as parts of it, and neither takes it below
    /// zero: 300 points or a share of 1.5 make it cost nothing. A numeric_type for the other kind
    /// of damage, or an unknown one, leaves the hit at 100.
    /// </summary>
    [Theory]
    [InlineData("DamageDecrease", "decrease_damage", 30f, Magical, 70)]
    [InlineData("DamageDecrease", "physical_decrease_damage", 300f, Physical, 0)]
    [InlineData("DamageDecrease", "physical_decrease_damage", 30f, Magical, 100)]
    [InlineData("DamageDecrease", "magical_decrease_damage", 30f, Magical, 70)]
    [InlineData("DamageDecrease", "nonsense", 30f, Magical, 100)]
    [InlineData("DamagePercentDecrease", "all_decrease_damage", 0.35f, Physical, 65)]
    [InlineData("DamagePercentDecrease", "decrease_damage", 1.5f, Physical, 0)]
    [InlineData("DamagePercentDecrease", "magical_decrease_damage", 0.35f, Physical, 100)]
    [InlineData("DamageMulti", "physical_damage", 0.2f, Physical, 120)]
    [InlineData("DamageMulti", "physical_damage", 0.2f, Magical, 100)]
    [InlineData("DamageMulti", "magical_damage", 0.2f, Magical, 120)]
    [InlineData("DamageToHp", "damage_to_hp", 0.25f, Physical, 50)]
    [InlineData("DamageToHp", "magical_damage_to_hp", 0.25f, Physical, 100)]
    public void A_hit_of_100_costs(string type, string numericType, float value, DAMAGE_TYPE damage, int lost)
    {
        using Field field = new Field().Still();
        // Half health leaves room for an effect that gives health back; at 1000 such a gain could
        // not show.
        field.B().GetPropController()!.SetInt("hp", 500, false);
        field.A().Put(field.B(), type, "numeric_type", numericType, "base_value_added", value);
        field.Battle.Run(0.2f);
        field.Hit(field.A(), field.B(), 100, damage);
        Assert.Equal(500 - lost, field.B().Hp());
    }

    [Fact]
    public void A_shield_lasts_until_its_points_are_used_up()
    {
        using Field field = new Field().Still();
        // The two shields hold 150 points together, 100 from this one and 50 from the second. A
        // hit of 30 leaves 120, so of the next 140 only 20 get through.
        XEffect shield = field.A().Put(field.B(), "DamageDecrease", "numeric_type", "decrease_damage", "base_value_added", 0.1f, "unit", 2);
        XEffect second = field.A().Put(field.B(), "DamageDecrease", "numeric_type", "decrease_damage", "base_value_added", 50f);
        field.Battle.Run(0.2f);
        field.Hit(field.A(), field.B(), 30);
        Assert.Equal(1000, field.B().Hp());
        field.Hit(field.A(), field.B(), 140);
        Assert.Equal(980, field.B().Hp());
        // The battle must run a moment before the used-up shields are looked at; both have stopped
        // by then.
        field.Battle.Run(0.2f);
        Assert.True(shield.IsStopped() && second.IsStopped());
        field.Hit(field.A(), field.B(), 100);
        Assert.Equal(880, field.B().Hp());
    }

    [Fact]
    public void Two_mirrors_pass_a_hit_back_only_once()
    {
        using Field field = new Field().Still();
        // Depth is the share that goes back: 101 * 0.5 comes out as 50. The bearer itself loses
        // nothing, and A's own mirror does not send the 50 on.
        field.A().Put(field.B(), "ReflectDamage", "depth", 0.5f);
        field.B().Put(field.A(), "ReflectDamage");
        field.Battle.Run(0.2f);
        field.Hit(field.A(), field.B(), 101);
        Assert.Equal((950, 1000), (field.A().Hp(), field.B().Hp()));
        Assert.Contains(RecordingAvatar.Lines, static line => line.Contains("b0") && line.EndsWith("flow_reflect_dmg 50"));
    }

    /// <summary>One that flies strikes when it arrives; any other a step later. Magic is not answered here.</summary>
    [Theory]
    [InlineData("heavy_hit", 0.05f)]
    [InlineData("fire_bolt", 2f)]
    public void A_blow_is_answered_once_even_between_two_who_answer(string fx, float seconds)
    {
        using Field field = new Field(cp: JsonTree.Create("hit", 100000)).Still();
        foreach ((SceneObject by, SceneObject on) in ((SceneObject, SceneObject)[])[(field.A(), field.B()), (field.B(), field.A())])
            by.Put(on, "ReflectAttack", "depth", 1f, "hit_fx_id", fx, "in_damage_type", new List<int> { 1 });
        field.Battle.Run(0.2f);
        field.Hit(field.A(), field.B(), 100, Magical);
        // Long enough for the slower of the two answers to arrive, so an unchanged A shows that
        // the magic hit was not answered.
        field.Battle.Run(2.2f);
        Assert.Equal((1000, 900), (field.A().Hp(), field.B().Hp()));

        field.Hit(field.A(), field.B(), 100);
        // The answer is not part of the hit: A is still whole until the battle runs on.
        Assert.Equal(1000, field.A().Hp());
        field.Battle.Run(seconds);
        int left = field.A().Hp();
        // How much the answer takes is left open. It is kept in left instead, and the next check
        // shows that nothing further follows in three seconds.
        Assert.InRange(left, 1, 999);
        field.Battle.Run(3);
        Assert.Equal((left, 800), (field.A().Hp(), field.B().Hp()));
        Assert.Single(RecordingAvatar.Lines, static line => line.Contains("flow_reflect_attack"));
    }

    /// <summary>Poison outlives who gave it.</summary>
    [Fact]
    public void A_hit_from_one_who_is_gone_is_not_answered()
    {
        using Field field = new Field().Still();
        field.A().Put(field.A(), "ReflectAttack", "depth", 1f, "hit_fx_id", "fire_bolt");
        field.Battle.Run(0.2f);
        // The damage is dealt directly, with the attacker given by uid only and an empty camp. The
        // hit must still cost its full 100 in that case.
        CombatController.DoDamage(field.A(), new DamageContext { attackerUID = "b0", camp = "", damageType = DAMAGE_TYPE.PHYSICAL_ATTACK, directDmgValue = 100 }, 1);
        field.Battle.Run(1);
        Assert.Equal(900, field.A().Hp());
    }

    [Fact]
    public void A_part_of_a_hit_goes_to_another_a_moment_later()
    {
        using Field field = new Field(a: 2).Still();
        field.A(0).Put(field.A(1), "DamageTransfer", "base_value_added", 0.3f);
        field.Battle.Run(0.2f);
        field.Hit(field.B(), field.A(0), 100);
        // The bearer is spared 30 of 100 at once, but the other pays them only when the battle
        // runs on.
        Assert.Equal((930, 1000), (field.A(0).Hp(), field.A(1).Hp()));
        field.Battle.Run(0.1f);
        Assert.Equal(970, field.A(1).Hp());
    }

    [Fact]
    public void An_answer_that_is_shared_out_is_not_answered_again()
    {
        using Field field = new Field(a: 2).Still();
        field.A(0).Put(field.A(1), "DamageTransfer", "base_value_added", 0.3f);
        field.A(1).Put(field.A(1), "ReflectAttack", "depth", 1f, "hit_fx_id", "heavy_hit");
        field.Battle.Run(0.2f);
        // The share of 30 reaches A(1), who answers hits. In the three seconds that follow there
        // may be one answer and no chain of them.
        field.Hit(field.B(), field.A(0), 100);
        field.Battle.Run(3);
        Assert.Single(RecordingAvatar.Lines, static line => line.Contains("flow_reflect_attack"));
    }

    [Fact]
    public void Only_so_many_hits_heal_their_dealer()
    {
        using Field field = new Field().Still();
        field.A().GetPropController()!.SetInt("hp", 500, false);
        field.A().Put(field.A(), "SuckBlood", "base_value_added", 0.1f, "count", 3);
        field.Battle.Run(0.2f);
        // A tenth of 5 rounds down to no health, yet that hit uses up one of the three. So the
        // hits give 10, 0 and 10, the fourth gives nothing, and 500 becomes 520.
        foreach (int hit in (int[])[100, 5, 100, 100]) field.Hit(field.A(), field.B(), hit);
        Assert.Equal(520, field.A().Hp());
    }

    [Fact]
    public void A_stopped_effect_hears_of_no_more_hits()
    {
        using Field field = new Field().Still();
        // A share of 1 would swallow the whole hit, so a loss of the full 100 proves that the
        // effect no longer takes part, even with no time run since Stop.
        XEffect effect = field.A().Put(field.B(), "DamagePercentDecrease", "numeric_type", "decrease_damage", "base_value_added", 1f);
        field.Battle.Run(0.2f);
        effect.Stop();
        field.Hit(field.A(), field.B(), 100);
        Assert.Equal(900, field.B().Hp());
    }
}
