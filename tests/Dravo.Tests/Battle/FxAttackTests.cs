/*
 * Executes hand-built skills through AttackMgr and checks that damage falls when the effect
 * arrives, not when the attack starts. Attack builds the skill and its context, the battle is then
 * stepped, and Hurt tells which of the three heroes of side B have lost hit points. The heroes'
 * places matter where a line or an area decides who is hit, so those tests set them first.
 */
namespace Dravo.Tests.Battle;

/// <summary>Attacks whose hits wait for something that flies, falls or jumps.</summary>
[Collection("client")]
public sealed class FxAttackTests : IDisposable
{
    /// <summary>
    /// Written into the effect's target_type, which settles where the effect is aimed.
    /// </summary>
    private const int AtTarget = 2, AtCentre = 4, AtPlaceOfTarget = 7;

    private readonly Field _field = new Field(a: 2, b: 3).Still();

    public void Dispose() => _field.Dispose();

    [Fact]
    public void Each_projectile_hits_its_own_target_when_it_arrives()
    {
        // The interval sets the shots apart, so b0 is hurt while b2 is not yet. The death of b1 on
        // the way must not keep the attack from reaching END.
        AttackController attack = Attack("fly", "arrow", AtTarget, "interval", 0.2f);
        Assert.Equal([false, false, false], Hurt());
        _field.B(1).GetBehaviorController()!.__goDeath();
        RunUntil(() => Hurt()[0]);
        Assert.False(Hurt()[2]);
        RunUntil(() => Hurt()[2]);
        _field.Battle.Run(0.5f);
        Assert.Equal(AttackController.STATE.END, attack.state);
    }

    [Fact]
    public void One_that_flies_to_a_place_stands_for_the_whole_attack()
    {
        Attack("fly", "arrow", AtCentre);
        RunUntil(() => Hurt()[0]);
        // A single arrival at the centre deals the damage to the whole target list at once.
        Assert.Equal([true, true, true], Hurt());
    }

    [Fact]
    public void A_line_passes_friends_by()
    {
        // All three stand in column 0 on the way to b1. The friend in row 4 is passed unharmed,
        // and b0 in row 6 is hit although only b1 was named as a target.
        _field.Place(_field.A(1), 0, 4);
        _field.Place(_field.B(0), 0, 6);
        _field.Place(_field.B(1), 0, 8);
        Attack("fly_collider", "arrow_line", AtPlaceOfTarget, [_field.B(1)]);
        _field.Battle.Run(2);
        Assert.Equal([true, true, false], Hurt());
        Assert.Equal(1000, _field.A(1).GetCombatController()!.GetHP());
    }

    /// <summary>A link takes 0.3 s; the dead take none, and a battle that stands still holds the chain.</summary>
    [Theory]
    [InlineData("chain_many", "lightning_chain")]
    [InlineData("fly_many", "ice_bolt")]
    public void A_chain_goes_from_target_to_target(string type, string fx)
    {
        _field.B(1).GetBehaviorController()!.__goDeath();
        AttackController attack = Attack(type, fx, AtTarget);
        // b0 is due at 0.3 s, between the two short runs. b1 is dead and costs no link, so b2 is
        // due at 0.6 s. The pause at 0.4 s leaves 0.2 s to go, which the last run of 0.3 s covers.
        _field.Battle.Run(0.2f);
        Assert.False(Hurt()[0]);
        _field.Battle.Run(0.2f);
        Assert.True(Hurt()[0]);
        Assert.False(Hurt()[2]);
        attack.Pause();
        _field.Battle.Run(2);
        Assert.False(Hurt()[2]);
        attack.Resume();
        _field.Battle.Run(0.3f);
        Assert.True(Hurt()[2]);
    }

    [Fact]
    public void What_falls_hits_around_where_it_lands()
    {
        // The area is 3 by 3 cells around b0, so b1 one column beside it is inside and b2 six
        // columns away is outside.
        _field.Place(_field.B(0), 0, 8);
        _field.Place(_field.B(1), 1, 8);
        _field.Place(_field.B(2), 6, 8);
        AttackController attack = Attack("fall", "falling_star", AtPlaceOfTarget, [_field.B(0)]);
        _field.Battle.Run(0.3f);
        Assert.Equal([false, false, false], Hurt());
        // The attack stays open while the star is still falling; it ends only after the landing.
        Assert.Equal(AttackController.STATE.START, attack.state);
        _field.Battle.Run(1);
        Assert.Equal([true, true, false], Hurt());
        Assert.Equal(AttackController.STATE.END, attack.state);
    }

    [Fact]
    public void A_fall_on_a_grave_uses_it_up()
    {
        SceneObject grave = _field.Battle.CreateCorpse(_field.B(0).Position)!;
        // The target is the grave itself, yet b0 is hurt because it stands where the star lands,
        // and the corpse is gone from the battle's list afterwards.
        Attack("fall", "falling_star", AtPlaceOfTarget, [grave], "camp", 3);
        _field.Battle.Run(1.5f);
        Assert.True(Hurt()[0]);
        Assert.Empty(_field.Battle.GetCorpseList);
    }

    /// <summary>
    /// Tests the condition before each step, so it stops at the first step that fulfils it. The
    /// limit of 150 steps turns a hit that never comes into a failed test instead of an endless
    /// loop.
    /// </summary>
    private void RunUntil(Func<bool> isDone)
    {
        for (int steps = 0; !isDone(); steps++)
        {
            Assert.True(steps < 150, "nothing happens");
            _field.Battle.StepOnce();
        }
    }

    /// <summary>
    /// Indexes follow b0, b1, b2; a hero counts as hurt once it is below its full 1000 hit points.
    /// </summary>
    private bool[] Hurt() => [.. Enumerable.Range(0, 3).Select(n => _field.B(n).GetCombatController()!.GetHP() < 1000)];

    private AttackController Attack(string type, string fx, int where, params object?[] more) =>
        Attack(type, fx, where, [_field.B(0), _field.B(1), _field.B(2)], more);

    private AttackController Attack(string type, string fx, int where, List<SceneObject> targets, params object?[] more)
    {
        JsonTree skill = JsonTree.Create("attack_type", type, "id", "test", "small_target_range_camp", 0);
        JsonTree shown = JsonTree.Create("id", fx, "target_type", where);
        (more is ["interval", ..] ? shown : skill).Merge(JsonTree.Create(more));
        // Only a fall gets an area here; the other types hit by target list or by path.
        if (type == "fall") skill.SetIntList("small_target_range", [3, 3]);
        skill.SetSubJsonTree("execute_fx", JsonTree.Create("1", shown));
        SceneObject attacker = _field.A();
        // The attacker is a0, and camp and combat properties are read from it at the moment of the
        // call, so a test must finish changing the attacker before it attacks.
        return AttackMgr.instance.ExecSkillAttack(new AttackContext
        {
            attacker = attacker,
            attackerUID = "a0",
            attackerID = "100",
            attackerLevel = 1,
            attacker_cp = attacker.GetCombatController()!.GetCombatProps(),
            skillProp = skill,
            damageType = DAMAGE_TYPE.PHYSICAL_ATTACK,
            camp = attacker.GetCombatController()!.camp,
            targets = targets,
            spots = [],
            areaCenter = _field.B(0).Position,
        })!;
    }
}
