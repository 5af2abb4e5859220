/*
 * Puts fighters into behaviour states and checks which state wins, how long it lasts and what it
 * does to position, health and the battle's result. A test builds its own Field, sets a state
 * through GotoState, OnDeath, an effect or a skill, and then lets time pass with Battle.Run or
 * Battle.StepOnce. Battle time advances only through those calls, so an assertion placed before
 * them checks what a state change does immediately. Durations are chosen to fall clearly before or
 * after the moment a state should end.
 */
namespace Dravo.Tests.Battle;

[Collection("client")]
public sealed class StateTests
{
    /// <summary>
    /// Two controls run side by side with their own clocks. Dizzy lasts 4 seconds and Frozen 1, so
    /// after 2 seconds only Dizzy is left, and after 4.5 seconds neither is.
    /// </summary>
    [Fact]
    public void Controls_share_a_fighter_and_end_one_by_one()
    {
        using Field field = new Field().Still();
        BehaviorController hero = field.A().GetBehaviorController()!;
        hero.GotoState("Dizzy", JsonTree.Create("keep_time", 4f));
        hero.GotoState("Frozen", JsonTree.Create("keep_time", 1f));
        Assert.Equal("Dizzy", hero.currentStateName);
        // The state name stays that of the first control, while desc lists the controls still
        // active; to see whether a later one is running, look at desc.
        Assert.Equal("_Dizzy_Frozen", hero.currentState!.desc);
        Assert.False(hero.IsCanUseActivateSkill());
        Assert.True(hero.IsTrackable());

        field.Battle.Run(2);
        Assert.Equal("_Dizzy", hero.currentState!.desc);
        field.Battle.Run(2.5f);
        Assert.NotEqual("Dizzy", hero.currentStateName);
    }

    /// <summary>
    /// The rows read: state entered first, state asked for next, state that must then be current.
    /// Frozen keeps its name against Dizzy and HitFly but yields to Alert and Death. Death refuses
    /// Alert and lets Reborn through, and a name that does not exist ends in Alert. No time passes
    /// between the two calls, so the outcome is decided inside GotoState.
    /// </summary>
    [Theory]
    [InlineData("Frozen", "Dizzy", "Frozen")]
    [InlineData("HitBack", "Bounce", "Bounce")]
    [InlineData("Frozen", "HitFly", "Frozen")]
    [InlineData("Frozen", "Alert", "Alert")]
    [InlineData("Frozen", "Death", "Death")]
    [InlineData("Death", "Alert", "Death")]
    [InlineData("Death", "Reborn", "Reborn")]
    [InlineData("Idle", "no such state", "Alert")]
    public void Some_states_take_the_next_one_in_and_some_refuse_it(string first, string then, string stays)
    {
        using Field field = new Field().Still();
        BehaviorController hero = field.A().GetBehaviorController()!;
        hero.GotoState(first, JsonTree.Create("distance", 2, "keep_time", 1f));
        hero.GotoState(then, JsonTree.Create("distance", 2, "keep_time", 1f));
        Assert.Equal(stays, hero.currentStateName);
    }

    [Fact]
    public void A_fighter_hit_from_the_front_is_pushed_back()
    {
        using Field field = new Field().Still();
        // Starting in row 6 with a push of distance 2, the fighter must end in row 4, away from
        // the sender and still in column 0. The push takes 0.5 seconds, so it is over within the
        // one second run.
        field.Place(field.A(), 0, 6);
        field.A().GetBehaviorController()!.GotoState("HitBack", JsonTree.Create("sender", field.B(), "distance", 2, "keep_time", 0.5f));
        field.Battle.Run(1);
        Assert.Equal((0, 4), field.CellOf(field.A()));
        Assert.StartsWith("Alert", field.A().GetBehaviorController()!.currentStateName, StringComparison.Ordinal);
    }

    [Fact]
    public void A_fighter_thrown_into_the_air_comes_down_where_it_was()
    {
        using Field field = new Field().Still();
        float ground = field.A().Position.Y;
        // At 0.8 seconds the fighter should still hang near the full height of 2, and the keep
        // time of 1 second has not passed. At 1.8 seconds it must be back on the ground and out of
        // Bounce.
        field.A().GetBehaviorController()!.GotoState("Bounce", JsonTree.Create("height", 2f, "floating_time", 0.5f, "keep_time", 1f));
        field.Battle.Run(0.8f);
        Assert.InRange(field.A().Position.Y - ground, 1.9f, 2.1f);
        field.Battle.Run(1);
        Assert.Equal(ground, field.A().Position.Y, 0.02f);
        Assert.NotEqual("Bounce", field.A().GetBehaviorController()!.currentStateName);
    }

    [Fact]
    public void The_reborn_have_their_share_of_health_at_once()
    {
        using Field field = new Field(a: 2, cp: JsonTree.Create("max_hp", 101)).Still();
        // Half of 101 is 50.5, and the expected health is the whole number 50. It is read before
        // the battle runs again, so Reborn has to set it on entry rather than during its later
        // steps.
        BehaviorController hero = field.A().GetBehaviorController()!;
        hero.__goDeath();
        Assert.True(hero.GotoState("Reborn", JsonTree.Create("base_value_added", 0.5f)));
        Assert.Equal(50, field.A().GetCombatController()!.GetHP());
        field.Battle.Run(2);
        Assert.StartsWith("Alert", hero.currentStateName, StringComparison.Ordinal);
    }

    /// <summary>The last enemy falls before he would have got up: nothing moves him any more, and he must not count as fallen.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(0.2f)]
    public void Who_would_get_up_after_the_last_blow_has_come_through(float seconds)
    {
        using Field field = new Field(a: 3).Still();
        // The trigger allows one rebirth for a0, and the short run lets it take hold before the
        // deaths. a1 falls without such help, and a2 stays up so that side a is not wiped out.
        field.A().Put(field.A(), "CombatEventTrigger", "event", "request_reborn", "count", 1, "cast_effect", new List<string> { "dwarf_axeman_passive_2" });
        field.Battle.Run(0.3f);
        field.A().GetBehaviorController()!.OnDeath(field.B());
        field.A(1).GetBehaviorController()!.OnDeath(field.B());
        // With 0 seconds the last enemy falls before any step has followed a0's death; with 0.2
        // some steps have run, but a0 is still dead. Both moments must give the same result.
        field.Battle.Run(seconds);
        Assert.True(field.A().IsDead());
        field.B().GetBehaviorController()!.OnDeath(field.A());
        field.Battle.Run(0.1f);
        Assert.Equal("success", field.Battle.Result);
        // The two results have to agree: a0 is missing from the list of the dead, and its entry
        // under "a0.S" differs from that of a1, who really fell.
        Assert.Equal(["a1"], field.Battle.aPlayerFormation.GetInitHeroDeadUidList());
        Assert.Equal(["H", "D", "I"], new[] { "a0", "a1", "a2" }.Select(uid => field.Battle.GetHeroState().GetString(uid + ".S")));
    }

    [Fact]
    public void The_reborn_still_have_what_they_always_had()
    {
        using Field field = new Field(a: 2).Still();
        // The heal is cast by the teammate and its keep time of 500 seconds far outlasts the test,
        // so only death or rebirth could end it.
        field.A(1).Put(field.A(), "Heal", "forever", true, "count", 500, "keep_time", 500f, "depth", 1f);
        field.Battle.Run(0.5f);
        field.A().GetBehaviorController()!.__goDeath();
        field.Battle.Run(1.2f);
        field.A().GetBehaviorController()!.GotoState("Reborn", JsonTree.Create("base_value_added", 0.5f));
        // Rebirth gives half of 1000. Rising to at least 550 in the next two seconds is then
        // possible only if the heal still works after death and rebirth.
        Assert.Equal(500, field.A().Hp());
        field.Battle.Run(2);
        Assert.InRange(field.A().Hp(), 550, 1000);
    }

    /// <summary>
    /// The order is part of the check: the victim hears first, then the killer, then the victim's
    /// teammate. b0 also listens for "teamate_die" and must stay silent, because the fallen fighter
    /// was on the other side.
    /// </summary>
    [Fact]
    public void Everybody_concerned_hears_of_a_death()
    {
        using Field field = new Field(a: 2).Still();
        List<string> heard = new List<string>();
        Listen(field.A(0), "die");
        Listen(field.A(1), "teamate_die");
        Listen(field.B(), "kill");
        Listen(field.B(), "teamate_die");
        field.A(0).GetBehaviorController()!.OnDeath(field.B());
        Assert.Equal(["a0 die", "b0 kill", "a1 teamate_die"], heard);

        // Prefixing the event with the listener's uid lets one shared list show both who heard and
        // in which order.
        void Listen(SceneObject who, string what) => who.GetEventController()!.SetEventListener(
            what, null, _ => heard.Add($"{who.GetPropController()!.GetString("uid")} {what}"), false);
    }

    [Fact]
    public void A_sleeper_wakes_when_an_enemy_comes_near_and_dies_when_it_must()
    {
        using Field field = new Field(b: 2).Still();
        // Sleep refuses Move, but OnDeath gets through even without a killer. After 5 seconds the
        // dead fighter can no longer be found by its uid; b1 is still standing, so the battle has
        // not ended with the death.
        BehaviorController sleeper = field.B().GetBehaviorController()!;
        sleeper.GotoState("Sleep", null);
        Assert.False(sleeper.IsTrackable());
        Assert.False(sleeper.GotoState("Move", null));
        sleeper.OnDeath(null);
        Assert.True(field.B().IsDead());
        field.Battle.Run(5);
        Assert.Null(field.Battle.GetHeroByUID("b0"));
    }

    [Fact]
    public void A_banished_fighter_comes_back()
    {
        using Field field = new Field(a: 2).Still();
        BehaviorController hero = field.A().GetBehaviorController()!;
        // Banishment makes the fighter untrackable at once, and the run of 1.3 seconds goes a
        // little past its keep time of 1.
        hero.GotoState("Banish", JsonTree.Create("keep_time", 1f));
        Assert.False(hero.IsTrackable());
        field.Battle.Run(1.3f);
        Assert.True(hero.IsTrackable());
    }

    [Fact]
    public void Super_armour_ends_with_its_attack_however_that_ends()
    {
        using Field field = new Field(b: 3).Still();
        BehaviorController hero = field.A().GetBehaviorController()!;
        SkillFindTargetsResult found = new SkillFindTargetsResult { targets = [field.B(0), field.B(1)] };
        JsonTree skill = hero.Object.GetCombatController()!.GetSkillProp("1001")!;
        // Alert breaks the attack off after 0.3 seconds, before it can finish by itself. Three
        // rounds show that the armour is gained and released equally often; a leftover from one
        // round would keep isBati true after the next Alert.
        for (int i = 0; i < 3; i++)
        {
            hero.GotoState("FlashAttack", JsonTree.Create("skill_prop", skill, "find_target_r", found));
            field.Battle.Run(0.3f);
            Assert.True(hero.isBati);
            hero.Alert();
            Assert.False(hero.isBati);
        }
    }

    /// <summary>
    /// Expects one "attack_end" per target, three in all, and the attacker back in the cell it
    /// left.
    /// </summary>
    [Fact]
    public void A_flash_attack_strikes_each_target_and_returns()
    {
        using Field field = new Field(b: 3).Still();
        BehaviorController hero = field.A().GetBehaviorController()!;
        (int, int) home = field.CellOf(field.A());
        int strikes = 0;
        JsonTree skill = hero.Object.GetCombatController()!.GetSkillProp("1001")!;
        field.A().GetEventController()!.SetEventListener("attack_end", null, _ => strikes++, false);
        hero.GotoState("FlashAttack", JsonTree.Create(
            "skill_prop", skill,
            "find_target_r", new SkillFindTargetsResult { targets = [field.B(0), field.B(1), field.B(2)] }));
        field.Battle.Run(4);
        Assert.Equal(3, strikes);
        Assert.Equal(home, field.CellOf(field.A()));
        // The expected loss is worked out from the skill's own execute_depth, so a changed table
        // value does not break the test. The tolerance of 3 absorbs rounding.
        Assert.Equal(1000 - 100 * skill.GetFloat("execute_depth"), field.B(0).GetCombatController()!.GetHP(), 3f);
    }

    /// <summary>Past the front row, whoever stood deepest seen from there stood behind the charger.</summary>
    [Fact]
    public void A_charge_at_the_back_row_passes_the_front_row()
    {
        using Field field = new Field(b: 2, change: static hero => hero.SetSubJsonTree("skill", JsonTree.Create(
            "1112", JsonTree.Create("skill_id", "1112", "usable", true, "level", 1)))).Still();
        // The charger stands in row 4, b0 in row 8 one column aside and b1 in row 15 straight
        // ahead. Unhurt health of 1000 for b0 and a loss for b1 prove that the charge went past
        // the nearer enemy.
        field.Place(field.A(), 0, 4);
        field.Place(field.B(0), 1, 8);
        field.Place(field.B(1), 0, 15);
        Assert.NotNull(field.A().GetCombatController()!.UseSkill("1112"));
        field.Battle.Run(2);
        Assert.Equal(1000, field.B(0).Hp());
        Assert.True(field.B(1).Hp() < 1000);
    }

    [Fact]
    public void A_charge_that_a_stun_ends_neither_rushes_on_nor_strikes()
    {
        using Field field = new Field(change: static hero => hero.SetSubJsonTree("skill", JsonTree.Create(
            "1112", JsonTree.Create("skill_id", "1112", "usable", true, "level", 1)))).Still();
        field.Place(field.A(), 0, 0);
        field.Place(field.B(), 0, 15);
        BehaviorController hero = field.A().GetBehaviorController()!;
        Assert.NotNull(field.A().GetCombatController()!.UseSkill("1112"));
        // UseSkill does not have to enter Charge at once, so the test steps until it does, giving
        // up after 90 steps. One more step puts the charger in motion before the stun arrives.
        for (int steps = 0; steps < 90 && hero.currentStateName != "Charge"; steps++) field.Battle.StepOnce();
        field.Battle.StepOnce();
        hero.GotoState("Dizzy", JsonTree.Create("keep_time", 3f));
        (int, int) stunnedAt = field.CellOf(field.A());

        // The stun lasts 3 seconds and the run only 2, so the fighter must still be dizzy, in the
        // same cell, with the enemy unhurt. A charge that kept moving or struck late would show up
        // in one of the last two checks.
        field.Battle.Run(2);
        Assert.Equal("Dizzy", hero.currentStateName);
        Assert.Equal(stunnedAt, field.CellOf(field.A()));
        Assert.Equal(1000, field.B().Hp());
    }

    [Fact]
    public void A_charger_killed_by_its_own_blow_stays_dead()
    {
        using Field field = new Field(a: 2, change: static hero => hero.SetSubJsonTree("skill", JsonTree.Create(
            "1112", JsonTree.Create("skill_id", "1112", "usable", true, "level", 1)))).Still();
        field.Place(field.A(), 0, 4);
        field.Place(field.B(), 0, 12);
        // The enemy reflects damage with a depth of 1000, enough for the charger's own blow to
        // kill it. The short run lets the effect take hold before the skill is used.
        field.B().Put(field.B(), "ReflectDamage", "keep_time", 60f, "depth", 1000f);
        field.Battle.Run(0.2f);
        Assert.NotNull(field.A().GetCombatController()!.UseSkill("1112"));
        // Checked step by step, because a charger at 0 HP that is not dead might be so only for a
        // moment. The loop ends as soon as the battle no longer knows a0; after 300 steps the
        // final assertion reports that it never left.
        for (int steps = 0; steps < 300 && field.Battle.GetHeroByUID("a0") is { } charger; steps++)
        {
            if (charger.Hp() == 0) Assert.True(charger.IsDead());
            field.Battle.StepOnce();
        }
        Assert.Null(field.Battle.GetHeroByUID("a0"));
    }

    /// <summary>Whoever is on its way by itself or by a blow waits for the caster, and then goes on.</summary>
    [Theory]
    [InlineData("Charge")]
    [InlineData("HitBack")]
    [InlineData("HitFly")]
    [InlineData("Bounce")]
    [InlineData("JumpAndAttack")]
    [InlineData("Vortex")]
    public void A_rage_skill_holds_everybody_on_the_way(string way)
    {
        using Field field = new Field(a: 2, canFreeze: true, change: static hero => hero.SetSubJsonTree("skill", JsonTree.Create(
            "1112", JsonTree.Create("skill_id", "1112", "usable", true, "level", 1)))).Still();
        field.Place(field.A(), 0, 4);
        field.Place(field.B(), 0, 18);
        SceneObject mover = field.A();
        Vector3 start = mover.Position;
        // The kinds of movement start in different ways: Charge through its skill, Vortex as an
        // effect cast by the enemy, the others directly as states. These share one set of
        // parameters that covers what the different states ask for.
        if (way == "Charge") Assert.NotNull(mover.GetCombatController()!.UseSkill("1112"));
        else if (way == "Vortex") field.B().Put(mover, "Vortex", "area_center", field.Cell(0, 9), "speed", 4f, "keep_time", 3f);
        else mover.GetBehaviorController()!.GotoState(way, JsonTree.Create(
            "targets", new List<SceneObject> { field.B() }, "keep_time", 1.5f, "height", 2f, "floating_time", 0.5f, "distance", 4, "angle", 60f));
        // The hold must catch the mover under way, so the test first waits until it is 0.3 from
        // its start. The NotEqual below makes sure that it moved at all; otherwise standing still
        // would pass as being held.
        for (int steps = 0; steps < 90 && Vector3.Distance(mover.Position, start) < 0.3f; steps++) field.Battle.StepOnce();
        Vector3 there = mover.Position;
        Assert.NotEqual(start, there);

        // From here until the matching NotifyUseRageSkillOver, the position must stay exactly the
        // same for 60 steps and the enemy must take no damage. Afterwards 0.2 seconds are enough
        // to show that the movement resumes.
        CombatFreezeManager.instance!.NotifyUseRageSkill("b0");
        for (int steps = 0; steps < 60; steps++)
        {
            field.Battle.StepOnce();
            Assert.Equal(there, mover.Position);
            Assert.Equal(1000, field.B().Hp());
        }
        CombatFreezeManager.instance.NotifyUseRageSkillOver("b0");
        field.Battle.Run(0.2f);
        Assert.NotEqual(there, mover.Position);
    }

    [Theory]
    [InlineData("JumpAndAttack", "Dizzy")]
    [InlineData("Bounce", "Death")]
    [InlineData("HitFly", "Death")]
    public void Who_is_stopped_in_the_air_comes_down_at_once(string flight, string then)
    {
        using Field field = new Field().Still();
        BehaviorController hero = field.A().GetBehaviorController()!;
        float ground = field.A().Position.Y;
        hero.GotoState(flight, JsonTree.Create(
            "targets", new List<SceneObject> { field.B() }, "keep_time", 1.2f, "height", 2f, "floating_time", 0.5f, "distance", 4, "angle", 60f));
        // Steps until the fighter is more than 0.5 above the ground, so that the next state really
        // interrupts a flight.
        for (int steps = 0; steps < 30 && field.A().Position.Y < ground + 0.5f; steps++) field.Battle.StepOnce();
        Assert.True(field.A().Position.Y > ground + 0.5f);
        hero.GotoState(then, JsonTree.Create("keep_time", 3f));
        // Checked from the very first step after the interruption: the fighter may neither glide
        // down nor be lifted again by what is left of the flight.
        for (int steps = 0; steps < 30; steps++)
        {
            field.Battle.StepOnce();
            Assert.Equal(ground, field.A().Position.Y, 0.01f);
        }
    }

    /// <summary>The rage skill that holds the battle is often the one that stuns.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_stun_begins_to_run_out_when_the_battle_goes_on(bool isFrozenBefore)
    {
        using Field field = new Field(canFreeze: true).Still();
        BehaviorController hero = field.A().GetBehaviorController()!;
        // With the short Frozen in place, Dizzy joins a control that is already running instead of
        // being entered afresh. Its clock must wait for the battle in both cases.
        if (isFrozenBefore) hero.GotoState("Frozen", JsonTree.Create("keep_time", 0.2f));
        CombatFreezeManager.instance!.NotifyUseRageSkill("b0");
        hero.GotoState("Dizzy", JsonTree.Create("keep_time", 1f));
        // The battle is held for 2 seconds, twice the length of the stun. After release, Dizzy
        // must still be there at 0.7 seconds and gone at 1.4, so none of the held time was
        // counted. In the frozen case the exact "_Dizzy" also shows that the 0.2 seconds of Frozen
        // have run out by then.
        field.Battle.Run(2);
        CombatFreezeManager.instance.NotifyUseRageSkillOver("b0");
        field.Battle.Run(0.7f);
        Assert.Equal("_Dizzy", hero.currentState!.desc);
        field.Battle.Run(0.7f);
        Assert.NotEqual("_Dizzy", hero.currentState!.desc);
    }
}
