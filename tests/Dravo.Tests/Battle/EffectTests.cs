/*
 * Tests the life of an effect: being offered, taking hold at the bearer's next update, running out
 * and casting what follows, and the grounds for refusing it. Most tests use the type "Basic" with
 * row values of their own, made by EffectMaking under the id "test_Basic". Because Put only offers
 * the effect, a test has to run the battle for a moment before counts, exclusions and limits can
 * see it.
 */
using static Dravo.Tests.Battle.EffectMaking;

namespace Dravo.Tests.Battle;

/// <summary>What holds for every effect: how long it lasts, who takes it, what comes after it.</summary>
[Collection("client")]
public sealed class EffectTests
{
    [Theory]
    [InlineData(0, 4, 0f)]
    [InlineData(-1, 4, 3.5f)]
    [InlineData(-1, -2, 2f)]
    [InlineData(5, 4, 5f)]
    public void An_effect_lasts_as_its_row_says(float keepTime, int level, float seconds)
    {
        using Field field = new Field().Still();
        // A keep_time of 0 lasts for ever, a positive one is taken as it is, and -1 derives the
        // time from base and growth: at level 4 that is 2 + 3 * 0.5 = 3.5 seconds, while level -2
        // stays at the base of 2.
        XEffect effect = field.A().Put(field.B(), "Basic", "keep_time", keepTime, "level", level, "base_value_added", 2f, "level_grow", 0.5f, "max_level", 3);
        Assert.Equal(seconds, effect.keep_time);
        // Stops 0.2 seconds short of the end, and the next half second goes past it. An endless
        // effect gets 20 seconds to prove itself.
        field.Battle.Run(seconds > 0 ? seconds - 0.2f : 20);
        Assert.Equal(XEffect.STATE.STARTED, effect.state);
        field.Battle.Run(0.5f);
        Assert.Equal(seconds > 0, effect.IsStopped());
        Assert.Equal(seconds > 0 ? 0 : 1, field.B().GetEffectController()!.GetEffectCount());
    }

    [Fact]
    public void A_paused_battle_pauses_effects()
    {
        using Field field = new Field(canFreeze: true).Still();
        XEffect effect = field.A().Put(field.B(), "Basic", "keep_time", 5f);
        field.Battle.Run(1);
        field.Battle.Pause();
        field.Battle.Run(10);
        field.Battle.Resume();
        // 1 + 3.8 = 4.8 seconds of running time are still short of 5, and 0.6 more pass it. Had
        // the 10 seconds of pause counted, the effect would be over here.
        field.Battle.Run(3.8f);
        Assert.False(effect.IsStopped());
        field.Battle.Run(0.6f);
        Assert.True(effect.IsStopped());
    }

    [Fact]
    public void Armour_and_invincibility_stop_what_they_should()
    {
        using Field field = new Field().Still();
        (SceneObject a, SceneObject b) = (field.A(), field.B());
        string debuff = RowOf("ObjectNumeric", buff: 2);
        string buff = RowOf("ObjectNumeric", buff: 1);
        EffectController effects = b.GetEffectController()!;
        b.GetBehaviorController()!.AddBati();
        b.GetBehaviorController()!.SetWudi(true);
        // An empty string means refused. With both protections on, the bearer is told of bati;
        // only when that is gone does the refusal name wudi, which gives the order of the two
        // words below.
        Assert.Equal("", effects.AddEffect(a, null, debuff));
        // Rows with buff_type 1 get through what stops those with buff_type 2.
        Assert.NotEqual("", effects.AddEffect(a, null, buff));
        b.GetBehaviorController()!.ReduceBati();
        Assert.Equal("", effects.AddEffect(a, null, debuff));
        Assert.Equal(["flow_bati", "flow_wudi"], RecordingAvatar.Lines.Select(static line => line.Split(' ')[3]).Where(static word => word.StartsWith("flow_")));
    }

    [Fact]
    public void Effects_of_one_kind_exclude_each_other_once_they_hold()
    {
        using Field field = new Field().Still();
        (SceneObject a, SceneObject b) = (field.A(), field.B());
        a.Put(b, "Basic", "overlay_type", 2);
        // Accepted because the first one only waits so far; exclusion looks at effects that
        // already hold.
        a.Put(b, "Basic", "overlay_type", 2);
        field.Battle.Run(0.2f);
        Assert.Equal(2, b.GetEffectController()!.GetEffectCount("test_Basic"));
        Assert.Null(a.TryPut(b, "Basic", "overlay_type", 2));
        // With overlay_type 2 only the same effect_id is excluded, so a new id gets in. With
        // overlay_type 1 even a new id is refused.
        Assert.NotNull(a.TryPut(b, "Basic", "overlay_type", 2, "effect_id", "other"));
        Assert.Null(a.TryPut(b, "Basic", "overlay_type", 1, "effect_id", "third"));
    }

    [Fact]
    public void Nobody_bears_more_than_24_of_one_effect()
    {
        using Field field = new Field().Still();
        XEffect first = field.A().Put(field.B(), "Basic");
        // Starts at 1 because the first effect is already offered: 1 + 23 = 24.
        for (int i = 1; i < 24; i++) field.A().Put(field.B(), "Basic");
        field.Battle.Run(0.2f);
        Assert.Null(field.A().TryPut(field.B(), "Basic"));
        field.B().GetEffectController()!.RemoveEffect(first.uid);
        // Lets the removal be carried out before a place is asked for again.
        field.Battle.Run(0.2f);
        Assert.NotNull(field.A().TryPut(field.B(), "Basic"));
    }

    [Fact]
    public void The_dead_take_no_effects_and_lose_those_that_wait()
    {
        using Field field = new Field(b: 2).Still();
        // The second fighter on side b keeps that side alive when b0 dies. The effect is offered
        // while b0 lives and must still be IDLE afterwards, without having shown its text.
        XEffect waiting = field.A().Put(field.B(), "Basic", "flow_tip", "never seen");
        field.B().GetBehaviorController()!.__goDeath();
        Assert.Null(field.A().TryPut(field.B(), "Basic"));
        field.Battle.Run(0.2f);
        Assert.Equal(XEffect.STATE.IDLE, waiting.state);
        Assert.DoesNotContain(RecordingAvatar.Lines, static line => line.Contains("never seen"));
    }

    [Fact]
    public void An_end_casts_on_the_bearer_then_on_the_sender()
    {
        using Field field = new Field().Still();
        string next = RowOf("Flag");
        // heal_val has no use for "Basic" itself; it is there to show that the context is handed
        // on to the effects cast at the end, which keep a0 as their sender on both fighters.
        XEffect effect = field.A().Put(field.B(), "Basic", "keep_time", 0.5f, "heal_val", 7, "end_effect", Ids(next), "end_effect_sender", Ids(next));
        field.Battle.Run(1);
        foreach (SceneObject fighter in (SceneObject[])[field.B(), field.A()])
        {
            EffectController effects = fighter.GetEffectController()!;
            Assert.Equal(1, effects.GetEffectCount(next));
            XObjectEffect made = (XObjectEffect)effects.GetAllEffect().GetAt(0).Value;
            Assert.Equal(field.A(), made.sender);
            Assert.Equal(7, made.GetIntInContext("heal_val", 0));
        }
        // A second end would cast everything again.
        effect.Stop();
        // Anything cast by the second Stop would take hold only at an update, so without this run
        // the count could not notice it.
        field.Battle.Run(0.2f);
        Assert.Equal(1, field.A().GetEffectController()!.GetEffectCount());
    }

    [Fact]
    public void A_hit_of_less_than_one_is_no_hit()
    {
        using Field field = new Field().Still();
        // Made but never offered to the bearer; it serves only as the source of the damage.
        XObjectEffect effect = (XObjectEffect)field.A().Make(field.B(), "Basic");
        effect.DoDirectDamage(field.B(), 0, DAMAGE_TYPE.PHYSICAL_ATTACK, 0);
        Assert.Equal(1000, field.B().GetCombatController()!.GetHP());
        effect.DoDirectDamage(field.B(), 30, DAMAGE_TYPE.PHYSICAL_ATTACK, 0);
        Assert.Equal(970, field.B().GetCombatController()!.GetHP());
    }

    [Fact]
    public void Nothing_is_made_without_a_bearer_or_a_known_type()
    {
        using Field field = new Field().Still();
        Assert.Null(EffectBuilder.CreateEffect(JsonTree.Create("effect_type", "Basic")));
        Assert.Null(field.A().Make(field.B(), "Nonsense"));
        Assert.Null(EffectBuilder.CreateSkillNumberEffect(JsonTree.Create("effect_id", "x")));
        // One message for each of the three failed attempts above, in their order.
        field.Game.ExpectErrors("create effect master is null", "unknown effect type Nonsense, effect id :test_Nonsense", "create effect failed effect_idx");
    }

    [Theory]
    [InlineData(2_000_000f, 0, 5, 1, " +MAX")]
    [InlineData(0.155f, 2, 5, 2, " -15.5%")]
    [InlineData(12f, 1, 5, 1, " +12")]
    public void An_effect_says_what_it_is_worth(float value, int unit, int most, int buff, string end)
    {
        using Field field = new Field().Still();
        // Unit 2 shows a share as a percentage, 0.155 as 15.5%, and buff_type 2 turns the sign to
        // minus. The value 12 is shown whole although max_val is 5. Only the end is compared,
        // since a name stands before it.
        XEffect effect = field.A().Make(
            field.B(), "Basic", "base_value_added", value, "unit", unit, "max_val", most, "buff_type", buff, "numeric_type", "attack");
        Assert.EndsWith(end, effect.GetFormattedDesc());
    }

    [Theory]
    [InlineData("Dizzy", "")]
    [InlineData("DamageMulti", "physical_damage")]
    public void One_that_changes_no_property_has_only_a_name(string type, string numericType)
    {
        using Field field = new Field().Still();
        // The value 4 must not show up in the text, so here the whole description is compared and
        // not just its end.
        XEffect effect = field.A().Make(field.B(), type, "prefix_text", "s_skill_knight_m_cd2", "numeric_type", numericType, "base_value_added", 4f);
        Assert.Equal(Localization.Get("s_skill_knight_m_cd2"), effect.GetFormattedDesc());
    }
}
