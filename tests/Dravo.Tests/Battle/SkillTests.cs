/*
 * Sets up small fields with chosen skills and checks the rules for picking, banning, paying for
 * and aiming them, and how long summons and passive effects last. The helpers at the end build the
 * skill sets, and Near brings the two fighters together and switches automatic skill use on. Tests
 * then drive the controllers directly and let time pass with Run, so the order of calls and the
 * seconds between them are part of what is tested. Each field is disposed at the end of its test.
 */
namespace Dravo.Tests.Battle;

[Collection("client")]
public sealed class SkillTests
{
    [Fact]
    public void Skills_take_turns_and_wait_for_their_time()
    {
        using Field field = ThreeSkills();
        Near(field);
        CombatController hero = field.A().GetCombatController()!;
        Assert.Equal("1001", hero.SelectSkill(out _));
        // Asked twice, it gives the same plain attack: the other two don't come up until their
        // cooldowns are reset.
        Assert.Equal("1001", hero.SelectSkill(out _));

        hero.ResetAllActiveSkillCD();
        // The fourth answer is 1002 again although nothing was cast, so choosing alone doesn't
        // start a cooldown.
        Assert.Equal(["1002", "1003", "1001", "1002"], Enumerable.Range(0, 4).Select(n => hero.SelectSkill(out JsonTree? _)));
        // With automatic use of cooldown skills off, 1001 remains, even though 1002 and 1003 have
        // just been ready.
        field.A().GetBehaviorController()!.SetAutoUseCDSkill(false);
        Assert.Equal("1001", hero.SelectSkill(out _));
    }

    [Fact]
    public void A_banned_skill_or_one_out_of_reach_is_not_used()
    {
        using Field field = ThreeSkills();
        CombatController hero = field.A().GetCombatController()!;
        Assert.False(hero.IsCanUseSkill("1001"));
        Near(field);
        Assert.True(hero.IsCanUseSkill("1001"));
        hero.ForbidSkillByType(SKILL_TYPE.NORMAL_ATTACK);
        Assert.False(hero.IsCanUseSkill("1001"));
        // The first ban is lifted before the second is set, so the next refusal can come only from
        // the ban by attribute.
        hero.UnForbidSkillByType(SKILL_TYPE.NORMAL_ATTACK);
        hero.ForbidSkill(SKILL_ATTRIBUTE.PHYSICAL);
        Assert.False(hero.IsCanUseSkill("1001"));
    }

    [Fact]
    public void A_rage_skill_costs_the_whole_bar_and_only_when_it_can_be_cast()
    {
        using Field field = RageSkill(canFreeze: true);
        field.Battle.Run(0.2f);
        Near(field);
        CombatController hero = field.A().GetCombatController()!;
        Assert.False(hero.IsCanUseSkill("1004"));
        hero.FillRage(true);
        Assert.True(hero.IsCanUseSkill("1004"));

        // The bar is full by now, so the refusal comes from the stun alone. The failed cast must
        // neither take rage nor freeze the battle.
        field.A().GetBehaviorController()!.GotoState("Dizzy", null);
        Assert.False(hero.IsCanUseSkill("1004"));
        Assert.Null(hero.UseSkill("1004"));
        Assert.Equal(1000, hero.GetRage());
        Assert.False(CombatFreezeManager.instance!.IsCombatFreezeState());

        // Alert ends the stun; the same call now succeeds, empties the bar and starts the freeze.
        field.A().GetBehaviorController()!.Alert();
        Assert.NotNull(hero.UseSkill("1004"));
        Assert.Equal(0, hero.GetRage());
        Assert.True(CombatFreezeManager.instance.IsCombatFreezeState());
    }

    /// <summary>While one casts, the clock and everybody else stand still; others' stuns and cooldowns last that much longer.</summary>
    [Fact]
    public void A_rage_skill_holds_the_battle()
    {
        using Field field = RageSkill(canFreeze: true);
        Near(field);
        field.Battle.Run(0.5f);
        BehaviorController enemy = field.B().GetBehaviorController()!;
        // A stun of one second, begun just before the freeze. After 1.2 + 0.8 = 2 seconds it must
        // still hold, because most of that time didn't count for the enemy; another 1.2 seconds
        // end it.
        enemy.GotoState("Dizzy", JsonTree.Create("keep_time", 1f));
        float used = field.Battle.useBattleTimeF;
        field.A().GetCombatController()!.ForceUseSkill("1004");
        field.Battle.Run(1.2f);
        // The clock may move by 0.04 s at most during 1.2 s of running.
        Assert.Equal(used, field.Battle.useBattleTimeF, 0.04f);
        Assert.True(enemy.IsPaused());

        field.Battle.Run(0.8f);
        Assert.False(CombatFreezeManager.instance!.IsCombatFreezeState());
        Assert.Equal("Dizzy", enemy.currentStateName);
        field.Battle.Run(1.2f);
        Assert.NotEqual("Dizzy", enemy.currentStateName);
    }

    [Fact]
    public void A_caster_that_dies_lets_the_battle_go_on()
    {
        using Field field = RageSkill(canFreeze: true);
        Near(field);
        field.A().GetCombatController()!.ForceUseSkill("1004");
        field.A().GetBehaviorController()!.OnDeath(null);
        // Checked before any step: the death itself must lift the freeze. One step is then enough
        // for the battle to be lost.
        Assert.False(CombatFreezeManager.instance!.IsCombatFreezeState());
        field.Battle.StepOnce();
        Assert.Equal("fail", field.Battle.Result);
    }

    [Fact]
    public void A_skill_hits_whom_it_finds_as_often_as_it_says()
    {
        using Field field = new Field(b: 2).Still();
        // Two enemies, each allowed three times, make room for 6 hits, so the wanted 5 are
        // reached.
        JsonTree skill = JsonTree.Create("target_type", 1, "target_count", 5, "target_overlay", 3);
        SkillFindTargetsResult found = SkillHelper.FindTarget(field.A(), field.B().Position, skill);
        Assert.Equal(5, found.targets.Count);
        // The list goes round the enemies: the third entry is the first one again.
        Assert.Equal(found.targets[0], found.targets[2]);
        // An unknown target type gives an error result and also logs an error, which the game has
        // to be told to expect.
        Assert.True(SkillHelper.FindTarget(field.A(), field.B().Position, JsonTree.Create("target_type", 4)).error);
        field.Game.ExpectErrors("unknow target_type");
    }

    [Fact]
    public void A_summon_lives_for_its_time_and_no_longer_than_its_master()
    {
        using Field field = new Field(a: 2).Still();
        JsonTree skill = JsonTree.Create("summon_keep_time", 2f, "summon_prop_percent", 0.5f);
        SceneObject first = SkillHelper.CreateSummonMonster(field.A(), skill, field.Cell(1, 3), "207")!;
        // Half of the master's 1000 HP. The formation counts the summon as a third member but
        // leaves its HP out of the sum, which stays at 2 * 1000.
        Assert.Equal(500, first.GetCombatController()!.GetMaxHP());
        Assert.Equal(3, field.Battle.aPlayerFormation.Count);
        Assert.Equal(2000, field.Battle.aPlayerFormation.GetHp());
        field.Battle.Run(2.5f);
        Assert.True(first.IsNullOrDead());

        SceneObject second = SkillHelper.CreateSummonMonster(field.A(), JsonTree.Create("summon_keep_time", 0f), field.Cell(1, 3), "207")!;
        // No time passes between the summoning and this death, so the second summon can only have
        // died with its master.
        field.A().GetBehaviorController()!.__goDeath();
        Assert.True(second.IsDead());

        // The first hero is dead by now, so the second one lays the mine. Mines are counted by
        // LandmineMgr.
        SceneObject mine = SkillHelper.CreateSummonMonster(field.A(1), JsonTree.Create("summon_keep_time", 1f), field.Cell(0, 8), "landmine")!;
        Assert.Equal(1, field.Battle.LandmineMgr.Count);
        field.Battle.Run(1.5f);
        Assert.False(mine.IsAlive());
    }

    /// <summary>Struck down it gets up again; when its time is over it doesn't.</summary>
    [Fact]
    public void A_summon_that_gets_up_again_does_not_outlive_its_time()
    {
        using Field field = new Field(a: 2).Still();
        SceneObject guard = SkillHelper.CreateSummonMonster(field.A(), JsonTree.Create("summon_keep_time", 4f, "summon_prop_percent", 0.5f), field.Cell(1, 3), "213")!;
        // The guard is struck down and the patient is left alone, so both ways to the end of the 4
        // seconds are covered.
        SceneObject patient = SkillHelper.CreateSummonMonster(field.A(), JsonTree.Create("summon_keep_time", 4f, "summon_prop_percent", 0.5f), field.Cell(2, 3), "213")!;
        field.Battle.Run(0.3f);
        guard.GetBehaviorController()!.__goDeath();
        field.Battle.Run(3);
        Assert.False(guard.IsNullOrDead());
        // Looks at 4.8 and again at 7.8 seconds: the summons must be gone when their time is over
        // and must not rise later.
        foreach (float later in (float[])[1.5f, 3])
        {
            field.Battle.Run(later);
            Assert.True(guard.IsNullOrDead());
            Assert.True(patient.IsNullOrDead());
        }
    }

    /// <summary>
    /// Puts the fighters on neighbouring cells of one column. Only the first gets automatic skill
    /// use; the other stays as the field made it.
    /// </summary>
    private static void Near(Field field)
    {
        field.Place(field.A(), 0, 8);
        field.Place(field.B(), 0, 9);
        field.A().GetBehaviorController()!.SetAutoUseSkill(true);
    }

    /// <summary>Below half health it counts twice, also when that was over before the second one took hold.</summary>
    [Fact]
    public void A_passive_skill_counts_twice_only_while_its_owner_is_hurt()
    {
        using Field field = new Field(b: 2, change: static hero => hero.SetSubJsonTree("skill", Skills("1001", "1355"))).Still();
        // The effect's id comes from the skill's row, so the test follows the table.
        string effect = ConfigManager.tables.Row<SkillRow>("1355")!.TargetEffect!.First().Value is JsonTree row ? row.GetString("id") : "";
        // Sets the HP values one straight after the other and only then lets 0.3 s pass. Several
        // values thus make a change that is over before the battle steps; with none, only time
        // passes.
        void Expect(int count, params ReadOnlySpan<int> hps)
        {
            foreach (int hp in hps) field.B().GetPropController()!.SetInt("hp", hp, true);
            field.Battle.Run(0.3f);
            Assert.Equal(count, field.B().Count(effect));
        }
        Expect(1, 1000);
        Expect(2, 400);
        Expect(1, 600);
        // A dip below half that is healed at once must leave no second count behind, and a further
        // dip must still bring it.
        Expect(1, 400, 600);
        Expect(2, 400, 600, 400);

        // Who falls in one blow and gets up hurt has it, too.
        Expect(1, 1000);
        // 5000 against 1000 HP fells the owner; the count must stay at one until it has been
        // raised.
        field.Hit(field.A(), field.B(), 5000);
        Expect(1);
        field.A().Put(field.B(), "Reborn", "base_value_added", 0.3f);
        Expect(2);
    }

    private static Field ThreeSkills() => new Field(change: hero => hero.SetSubJsonTree("skill", Skills("1001", "1002", "1003"))).Still();

    private static Field RageSkill(bool canFreeze) =>
        new Field(canFreeze: canFreeze, change: hero => hero.SetSubJsonTree("skill", Skills("1001", "1004"))).Still();

    /// <summary>
    /// Builds the skill tree that a hero's row holds: one entry per id, keyed by that id, usable
    /// and at level 1.
    /// </summary>
    private static JsonTree Skills(params string[] ids)
    {
        JsonTree skills = new JsonTree();
        foreach (string id in ids) skills[id] = JsonTree.Create("skill_id", id, "usable", true, "level", 1);
        return skills;
    }
}
