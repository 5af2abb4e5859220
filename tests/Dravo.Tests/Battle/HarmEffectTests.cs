/*
 * Runs effects that change health by themselves and reads the result from the health that is left.
 * A test opens a Field, puts an effect from its sender on its bearer with named settings, runs the
 * battle for some seconds and compares. Fighters have 1000 health and an attack of 100 unless a
 * test changes them, and the expected numbers rest on that. Damage worked out from attack is
 * checked within a small range, a share of health exactly.
 */
using static Dravo.Tests.Battle.EffectMaking;

namespace Dravo.Tests.Battle;

/// <summary>Effects that hurt, heal or kill on their own.</summary>
[Collection("client")]
public sealed class HarmEffectTests
{
    /// <summary>
    /// A count above zero fixes the ticks; otherwise they are the whole intervals that fit into
    /// keep_time, 3.5 / 1 giving 3. With neither count nor interval there is one tick. Each takes
    /// 5% of 1000, and the first has landed within 0.2 seconds.
    /// </summary>
    [Theory]
    [InlineData(0, 1f, 3.5f, 3)]
    [InlineData(4, 0f, 2f, 4)]
    [InlineData(0, 0f, 2f, 1)]
    public void A_curse_ticks(int count, float interval, float keepTime, int ticks)
    {
        using Field field = new Field().Still();
        field.A().Put(field.B(), "Curse", "count", count, "interval", interval, "keep_time", keepTime, "percent", 0.05f);
        field.Battle.Run(0.2f);
        Assert.Equal(950, field.B().Hp());
        field.Battle.Run(6);
        Assert.Equal(1000 - 50 * ticks, field.B().Hp());
    }

    [Fact]
    public void A_curse_without_a_share_hits_by_the_formula()
    {
        using Field field = new Field().Still();
        field.A().Put(field.B(), "Curse", "count", 1, "keep_time", 1f, "depth", 2f, "base_value_added", 50f);
        field.Battle.Run(0.2f);
        // Attack 100 times depth 2, plus 50, is a loss of about 250.
        Assert.InRange(field.B().Hp(), 747, 753);
    }

    [Fact]
    public void A_sacrifice_costs_a_share_for_each_dead_friend()
    {
        using Field field = new Field(b: 3).Still();
        XEffect effect = field.A().Put(field.B(), "BloodSacrifice", "percent", 0.1f, "keep_time", 5f);
        field.Battle.Run(0.2f);
        // No time passes between the death and the check, so the tenth must be taken within the
        // death itself. After Stop the next death costs nothing.
        field.B(1).GetBehaviorController()!.__goDeath();
        Assert.Equal(900, field.B().Hp());
        effect.Stop();
        field.B(2).GetBehaviorController()!.__goDeath();
        Assert.Equal(900, field.B().Hp());
    }

    /// <summary>
    /// The number of earlier uses picks the entry of the percent list: none takes 0.1, one takes
    /// 0.2, and five, past the end of the list, takes the last, 0.3.
    /// </summary>
    [Theory]
    [InlineData(0, 900)]
    [InlineData(1, 800)]
    [InlineData(5, 700)]
    public void A_sweeping_strike_grows_with_use(int uses, int left)
    {
        using Field field = new Field(b: 2).Still();
        for (int i = 0; i < uses; i++)
        {
            field.A().GetCombatController()!.UseSkill("1001");
            field.Battle.Run(2);
        }
        // The uses above may have hurt both foes already, so the loss is measured from here and
        // not from 1000.
        int[] before = [field.B(0).Hp(), field.B(1).Hp()];
        field.A().Put(field.A(), "SweepingStrike", "percent", new List<float> { 0.1f, 0.2f, 0.3f });
        field.Battle.Run(0.15f);
        Assert.Equal([before[0] - 1000 + left, before[1] - 1000 + left], [field.B(0).Hp(), field.B(1).Hp()]);
    }

    /// <summary>
    /// The limit is 0.2 of 1000 and is itself excluded: 190 dies, 200 lives. The effect stops in
    /// both cases.
    /// </summary>
    [Theory]
    [InlineData(190, true)]
    [InlineData(200, false)]
    public void An_execution_needs_a_weak_victim(int hp, bool dies)
    {
        using Field field = new Field(b: 2).Still();
        field.B().GetPropController()!.SetInt("hp", hp, true);
        XEffect effect = field.A().Put(field.B(), "Kill_Percent", "base_value_added", 0.2f);
        field.Battle.Run(0.2f);
        Assert.Equal(dies, field.B().IsDead());
        Assert.True(effect.IsStopped());
    }

    [Fact]
    public void A_delayed_death_pays_its_sender_once()
    {
        using Field field = new Field(b: 2, change: static hero => hero.SetInt("kill_recover_rage_value", 100)).Still();
        field.A().Put(field.B(), "Death", "keep_time", 2f);
        field.Battle.Run(1.8f);
        Assert.False(field.B().IsDead());
        field.Battle.Run(3);
        Assert.True(field.B().IsNullOrDead());
        Assert.Equal(100, field.A().GetCombatController()!.GetRage());
    }

    [Fact]
    public void Healing_comes_in_beats_unless_it_is_barred()
    {
        using Field field = new Field().Still();
        field.B().GetPropController()!.SetInt("hp", 100, true);
        // Three beats in three seconds fall about a second apart. The first gives 150, the second
        // falls while healing is barred and is not made up for, the third gives 200.
        field.A().Put(field.B(), "Heal", "count", 3, "keep_time", 3f, "base_value_added", 50f);
        field.Battle.Run(0.2f);
        Assert.Equal(150, field.B().Hp());
        field.A().Put(field.B(), "CanNotBeHeal", "keep_time", 1f);
        field.Battle.Run(1.2f);
        Assert.Equal(150, field.B().Hp());
        field.Battle.Run(3);
        Assert.Equal(200, field.B().Hp());
    }

    /// <summary>Ten per cent of a hundred attack a beat, on everybody in the field; half of it comes back to the bearer.</summary>
    [Fact]
    public void A_field_of_damage_hurts_all_within_and_feeds_its_end()
    {
        using Field field = new Field(a: 1, b: 3).Still();
        field.Place(field.A(), 0, 8);
        field.Place(field.B(0), 0, 9);
        field.Place(field.B(1), 1, 9);
        field.Place(field.B(2), 0, 16);
        // At depth 0.5 a beat costs about 50, so three beats leave about 850. The foe at row 16 is
        // outside the radius of 3 around row 8 and keeps both its health and its freedom from the
        // flag, which lands once a beat on the others.
        XEffect effect = field.A().Put(
            field.A(), "DamageGenerator", "count", 3, "keep_time", 3f, "depth", 0.5f, "radius", new List<int> { 3, 3 }, "percent", 0.5f, "cast_effect", Ids(RowOf("Flag")));
        field.Battle.Run(4);
        Assert.InRange(field.B(0).Hp(), 846, 854);
        Assert.InRange(field.B(1).Hp(), 846, 854);
        Assert.Equal(1000, field.B(2).Hp());
        // Half of what both victims lost, about 300, is summed up in heal_val.
        Assert.Equal((2000 - field.B(0).Hp() - field.B(1).Hp()) / 2, effect.prop.GetInt("heal_val"));
        Assert.Equal((3, 0), (field.B(0).Count(RowOf("Flag")), field.B(2).Count(RowOf("Flag"))));
    }

    [Fact]
    public void A_field_of_both_kinds_heals_friends()
    {
        using Field field = new Field(a: 2, b: 1).Still();
        field.Place(field.A(0), 0, 8);
        field.Place(field.A(1), 1, 8);
        field.Place(field.B(), 0, 9);
        // The friend is hurt first so that healing has room to show: about 100 more for it, about
        // 100 less for the foe.
        field.A(1).GetPropController()!.SetInt("hp", 500, true);
        field.A().Put(field.A(), "DamageGenerator", "count", 1, "keep_time", 1f, "radius", new List<int> { 3, 3 }, "damage_type", (int)DAMAGE_TYPE.PHYSICAL_AND_HEAL);
        field.Battle.Run(0.3f);
        Assert.InRange(field.A(1).Hp(), 598, 602);
        Assert.InRange(field.B().Hp(), 898, 902);
    }

    [Fact]
    public void Strikes_bring_life_back()
    {
        using Field field = new Field(b: 2).Still();
        field.A().GetPropController()!.SetInt("hp", 100, true);
        XEffect effect = field.A().Put(
            field.A(), "StrikeAndReturn", "count", 3, "keep_time", 1.5f, "percent", 0.5f, "targets", new List<SceneObject> { field.B(0), field.B(1) });
        field.Battle.Run(1.3f);
        int lost = 2000 - field.B(0).Hp() - field.B(1).Hp();
        // Only the sum over both targets is checked: three strikes of about 100, however they are
        // spread. The bearer starts at 100 so that its half, about 150, stays below full health.
        Assert.InRange(lost, 295, 305);
        Assert.InRange(field.A().Hp(), 100 + lost / 2 - 1, 100 + lost / 2 + 1);
        // The third strike ends the effect; keep_time, 1.5 seconds, has not run out yet.
        Assert.True(effect.IsStopped());
    }

    [Fact]
    public void Strikes_end_also_when_their_sender_is_gone()
    {
        using Field field = new Field(a: 2).Still();
        XEffect effect = field.A(0).Put(
            field.A(1), "StrikeAndReturn", "count", 2, "keep_time", 1f, "percent", 0.5f, "complete_fx_id", "fire_bolt", "targets", new List<SceneObject> { field.B() });
        field.Battle.Run(0.2f);
        // The sender goes after 0.2 seconds, yet both strikes count: about 200 is lost in the end,
        // and the effect still stops.
        field.A(0).DestroyNow();
        field.Battle.Run(1);
        Assert.True(effect.IsStopped());
        Assert.InRange(field.B().Hp(), 795, 805);
    }
}
