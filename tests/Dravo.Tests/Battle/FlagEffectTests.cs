/*
 * Puts single effects on heroes in a small battle and reads what they change from the bearer's
 * behaviour, combat or effect controller. Field builds the sides, Put starts an effect, and a
 * short run lets it take hold before the test looks. Stopping the effect must take the change
 * back.
 */
namespace Dravo.Tests.Battle;

/// <summary>Effects that switch something about their bearer, ban skills, change sides or wake the dead.</summary>
[Collection("client")]
public sealed class FlagEffectTests
{
    [Theory]
    [InlineData("Wudi")]
    [InlineData("Bati")]
    [InlineData("NoDmg")]
    [InlineData("NoDirectDmg")]
    [InlineData("NoMiss")]
    [InlineData("NoMove")]
    [InlineData("NoAutoRestoreHp")]
    public void A_flag_is_up_while_its_effect_lasts(string type)
    {
        using Field field = new();
        BehaviorController b = field.B().GetBehaviorController()!;
        // Lowered by hand because the first assertion needs every flag to start down.
        b.SetNoAutoRestoreHp(false);
        XEffect effect = field.A().Put(field.B(), type);
        // Put alone raises nothing; the flag goes up during the following 0.2 s, while Stop lowers
        // it at once, with no step between.
        Assert.False(IsUp());
        field.Battle.Run(0.2f);
        Assert.True(IsUp());
        effect.Stop();
        Assert.False(IsUp());

        // The last arm serves NoAutoRestoreHp, so a new type in the theory needs an arm of its own
        // or it would be tested against noRestoreHp.
        bool IsUp() => type switch
        {
            "Wudi" => b.isWudi,
            "Bati" => b.isBati,
            "NoDmg" => b.noDamage,
            "NoDirectDmg" => b.isNoDirectDmg,
            "NoMiss" => b.noMiss,
            "NoMove" => b.isNoMove,
            _ => b.noRestoreHp,
        };
    }

    [Fact]
    public void Only_super_armour_adds_up()
    {
        using Field field = new Field().Still();
        BehaviorController b = field.B().GetBehaviorController()!;
        foreach (string type in (string[])["NoMiss", "Bati"])
        {
            // Two effects of one type overlap and only the first is stopped. Bati stays up through
            // the second, while NoMiss falls although its second effect was never stopped.
            XEffect first = field.A().Put(field.B(), type);
            field.A().Put(field.B(), type);
            field.Battle.Run(0.2f);
            first.Stop();
        }
        Assert.Equal((true, false), (b.isBati, b.noMiss));
    }

    [Theory]
    [InlineData("ForbidSkill", "skill_attr", 1, true)]
    [InlineData("ForbidSkill", "skill_attr", 2, false)]
    [InlineData("ForbidSkillType", "skill_type", 1, true)]
    [InlineData("ForbidSkillType", "skill_type", 3, false)]
    public void A_ban_breaks_off_the_skill_that_it_forbids(string type, string key, int banned, bool breaks)
    {
        using Field field = new Field().Still();
        field.Place(field.A(), 0, 8);
        field.Place(field.B(), 0, 9);
        CombatController a = field.A().GetCombatController()!;
        Assert.NotNull(a.UseSkill("1001"));
        XEffect effect = field.B().Put(field.A(), type, key, new List<int> { banned });
        // Brings the ban into force without a battle step, which could also carry the skill beyond
        // SkillPrepare.
        field.A().GetEffectController()!.__UpdateStateImmediately();
        Assert.Equal(breaks ? "LeanBack" : "SkillPrepare", field.A().GetBehaviorController()!.currentStateName);
        Assert.Equal(breaks, a.IsForbidSkill(SKILL_ATTRIBUTE.PHYSICAL) || a.IsForbidSkillType(SKILL_TYPE.NORMAL_ATTACK));
        effect.Stop();
        Assert.False(a.IsForbidSkill((SKILL_ATTRIBUTE)banned) || a.IsForbidSkillType((SKILL_TYPE)banned));
    }

    [Fact]
    public void A_captured_hero_fights_for_the_other_side()
    {
        using Field field = new Field(b: 2).Still();
        // Side B has two heroes, so it still has a fighter after losing one; an empty side would
        // end the battle.
        field.A().Put(field.B(), "ChangeCamp");
        field.Battle.Run(0.2f);
        Assert.True(field.Battle.IsAPlayerHero(field.B()));
        Assert.False(field.A().GetCombatController()!.IsEnemy(field.B()));
    }
}
