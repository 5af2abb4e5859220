/*
 * Tests effects whose job is to cast other effects: at once, on an event, at intervals or under a
 * condition. A test usually puts such an effect on b0 in a0's name, lets the battle run and counts
 * how many copies of a marker effect have arrived. The short runs after casting or firing an event
 * give the effects time to take hold before anything is counted.
 */
using static Dravo.Tests.Battle.EffectMaking;

namespace Dravo.Tests.Battle;

/// <summary>Effects that cast others when something happens.</summary>
[Collection("client")]
public sealed class TriggerEffectTests
{
    private static string Mark => RowOf("Flag");

    [Fact]
    public void A_composite_casts_its_parts_and_is_gone()
    {
        using Field field = new Field().Still();
        XEffect effect = field.A().Put(field.B(), "Composite", "keep_time", 10f, "attach_effect_id", Ids(Mark), "attacker_attach_effect_id", Ids(Mark, Mark));
        field.Battle.Run(0.3f);
        Assert.True(effect.IsStopped());
        // The one attached effect lands on the target b0, the two attacker effects on the caster
        // a0.
        Assert.Equal((1, 2), (field.B().Count(Mark), field.A().Count(Mark)));
    }

    /// <summary>
    /// Knocks come at about 1.1, 2.2 and 3.3 seconds. An interval of 2 swallows the second one, a
    /// count of 2 the third, and a condition effect that nobody carries swallows them all.
    /// </summary>
    [Theory]
    [InlineData(2f, 99, "", 2)]
    [InlineData(0f, 2, "", 2)]
    [InlineData(0f, 99, "", 3)]
    [InlineData(0f, 99, "nobody has it", 0)]
    public void An_event_triggers_as_often_as_it_may(float interval, int count, string condition, int times)
    {
        using Field field = new Field().Still();
        XEffect effect = field.A().Put(
            field.B(), "CombatEventTrigger", "event", "knock", "interval", interval, "count", count, "condition_effect_id", condition, "cast_effect", Ids(Mark));
        for (int i = 0; i < 3; i++)
        {
            field.Battle.Run(1.1f);
            field.B().FireBattleEvent("knock", JsonTree.Empty);
        }
        field.Battle.Run(0.3f);
        Assert.Equal(times, field.B().Count(Mark));
        // Only a used-up count ends the trigger; one that was merely held back by its interval or
        // condition goes on waiting.
        Assert.Equal(times == count, effect.IsStopped());
    }

    [Fact]
    public void An_event_passes_effects_on_to_those_it_names()
    {
        using Field field = new Field(a: 3, b: 1).Still();
        field.B().Put(field.B(), "CombatEventTrigger", "event", "knock", "cast_effect_attacker", Ids(Mark), "cast_effect_targets", Ids(Mark));
        field.Battle.Run(0.2f);
        // a1 is named as a target but already dead, so it must receive nothing, while the attacker
        // a0 and the living a2 get one marker each.
        field.A(1).GetBehaviorController()!.__goDeath();
        field.B().FireBattleEvent("knock", JsonTree.Create("attacker", field.A(), "targets", new List<SceneObject> { field.A(1), field.A(2) }));
        field.Battle.Run(0.2f);
        Assert.Equal((1, 0, 1), (field.A().Count(Mark), field.A(1).Count(Mark), field.A(2).Count(Mark)));
    }

    /// <summary>Each rebirth is good for one fall, also when several wait; one that was promised for a time holds for who falls in it.</summary>
    [Theory]
    [InlineData(0f, 0f, 2)]
    [InlineData(0f, 0.5f, 2)]
    [InlineData(0.5f, 0.5f, 1)]
    public void Nobody_is_helped_up_twice_at_once(float firstLasts, float secondLasts, int rebirths)
    {
        using Field field = new Field(b: 2).Still();
        // A time of 0 sets no limit. With one unlimited and one half-second rebirth, the first
        // fall has to use up the timed one: by the second fall, more than 2 seconds later, it
        // would be gone, and only the unlimited one can still help. Two timed ones therefore give
        // a single rebirth.
        foreach (float time in (float[])[firstLasts, secondLasts])
            field.A().Put(field.B(), "CombatEventTrigger", "event", "request_reborn", "count", 1, "keep_time", time, "cast_effect", Ids(RowOf("Reborn")));
        field.Battle.Run(0.3f);
        int risen = 0;
        // risen counts the falls the fighter got up from. The cap of 5 ends the loop if rebirths
        // never run out.
        for (; risen < 5; risen++)
        {
            field.B().GetBehaviorController()!.__goDeath();
            field.Battle.Run(2.5f);
            if (field.B().IsDead()) break;
        }
        Assert.Equal(rebirths, risen);
    }

    /// <summary>
    /// An interval of 1 kept for 3 seconds casts three times. With a count of 4 and no interval,
    /// the 2 seconds are divided into four beats. Without count, interval and time nothing is cast,
    /// and an interval without a time goes on, reaching four casts in the 5 seconds observed.
    /// </summary>
    [Theory]
    [InlineData(0, 1f, 3f, 3)]
    [InlineData(4, 0f, 2f, 4)]
    [InlineData(0, 0f, 0f, 0)]
    [InlineData(0, 1f, 0f, 4)]
    public void A_timer_casts_at_its_beats(int count, float interval, float keepTime, int times)
    {
        using Field field = new Field().Still();
        XEffect effect = field.A().Put(field.B(), "TimerTrigger", "count", count, "interval", interval, "keep_time", keepTime, "cast_effect", Ids(Mark));
        field.Battle.Run(0.3f);
        Assert.Equal(0, field.B().Count(Mark));
        field.Battle.Run(4.7f);
        Assert.Equal(times, field.B().Count(Mark));
        // The timer is still running only in the row that has an interval but no keep time.
        Assert.Equal(interval == 0 || keepTime > 0, effect.IsStopped());
    }

    /// <summary>
    /// A rate of 0 never casts and a rate of 1 does, provided the skill asked for is one that
    /// qualifies: "1001" does, "9999" does not. The effect stops in either case, so a refusal is
    /// final.
    /// </summary>
    [Theory]
    [InlineData(0f, "", 0)]
    [InlineData(1f, "", 1)]
    [InlineData(1f, "1001", 1)]
    [InlineData(1f, "9999", 0)]
    public void A_condition_decides_once(float rate, string skill, int times)
    {
        using Field field = new Field().Still();
        XEffect effect = field.A().Put(field.B(), "Condition", "condition_rate", rate, "condition_skill_id", skill, "attach_effect_id", Ids(Mark));
        field.Battle.Run(0.5f);
        Assert.True(effect.IsStopped());
        Assert.Equal(times, field.B().Count(Mark));
    }

    [Theory]
    [InlineData("100", 1, 0)]
    [InlineData("nobody", 0, 1)]
    public void A_condition_may_ask_for_a_friend(string hero, int present, int absent)
    {
        using Field field = new Field().Still();
        string other = RowOf("Basic");
        // The list holds the hero to look for, the effect cast if he is there, and the one cast if
        // he is not. Exactly one of the two arrives, even with a condition_rate of 0.
        field.A().Put(field.B(), "Condition", "condition_rate", 0f, "condition_hero_id", Ids(hero, Mark, other));
        field.Battle.Run(0.3f);
        Assert.Equal((present, absent), (field.B().Count(Mark), field.B().Count(other)));
    }

    [Fact]
    public void An_aura_takes_along_what_it_cast()
    {
        using Field field = new Field().Still();
        // With is_remove_flag the condition stays for its 2 seconds instead of ending at once. The
        // marker is there at 1.5 seconds and must have gone with it at 2.5.
        field.A().Put(field.B(), "Condition", "condition_rate", 1f, "is_remove_flag", true, "keep_time", 2f, "attach_effect_id", Ids(Mark));
        field.Battle.Run(1.5f);
        Assert.Equal(1, field.B().Count(Mark));
        field.Battle.Run(1);
        Assert.Equal(0, field.B().Count(Mark));
    }
}
