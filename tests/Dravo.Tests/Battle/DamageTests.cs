/*
 * Tests how CombatController turns a damage or heal context into lost HP, rage, death or cure.
 * Each test takes a stilled Field, where a0 strikes b0, alters numbers through Change or the
 * controllers, and calls DoDamage or DoHeal directly or through Hit. No battle time passes in
 * between, so the results come from those calls alone, and HP carries over from one blow to the
 * next within a test.
 */
namespace Dravo.Tests.Battle;

[Collection("client")]
public sealed class DamageTests
{
    /// <summary>100 attack against 1,000 HP. The spread of a hit is one in a hundred, so a range says enough.</summary>
    [Theory]
    [InlineData("", "", 1, 99, 101)]
    [InlineData("", "", 0.5, 49, 51)]
    [InlineData("", "physical_defense=50", 1, 49, 51)]
    [InlineData("", "physical_defense=999999", 1, 4, 5)]
    [InlineData("physical_through=1", "physical_defense=50", 1, 99, 101)]
    [InlineData("physical_through=1", "physical_defense=50 re_physical_through=1", 1, 49, 51)]
    [InlineData("dmg_incr=0.5", "dmg_decr=0.2", 1, 128, 132)]
    [InlineData("", "dmg_decr=1", 1, 0, 0)]
    [InlineData("attack=-100", "", 1, 0, 0)]
    [InlineData("critical_attack=1000000", "", 1, 197, 202)]
    [InlineData("critical_attack=1000000 critical_mult=1", "", 1, 296, 303)]
    [InlineData("critical_attack=1000000", "re_crit=1000000", 1, 99, 101)]
    public void A_hit_follows_attack_and_defence(string attacker, string target, float depth, int least, int most)
    {
        using Field field = new Field().Still();
        Change(field.A(), attacker);
        Change(field.B(), target);
        Hit(field, depth);
        // Damage is read as HP lost from 1000. Shares of increase and decrease add up: 100 * (1 +
        // 0.5 - 0.2) = 130, where multiplying 1.5 * 0.8 would give 120 and fall out of the range.
        // A critical hit doubles the 100, and critical_mult=1 adds another 100 to make 300.
        Assert.InRange(1000 - field.B().GetCombatController()!.GetHP(), least, most);
    }

    [Fact]
    public void Evaded_hits_do_nothing_and_effects_are_never_evaded()
    {
        using Field field = new Field().Still();
        // Far more than the cap needs, so the evasion rate sits at its upper limit: 200 * 4/5 =
        // 160 misses are expected. At depth 0.01 a hit costs about 1 HP, so b0 outlives the whole
        // test.
        Change(field.B(), "miss=100000000");
        int missed = 0;
        for (int i = 0; i < 200; i++)
            if (Hit(field, 0.01f).type == DMG_RESULT.MISS) missed++;
        // The rate never reaches more than four fifths.
        Assert.InRange(missed, 140, 180);

        // A context that carries an effect_ctx counts as an effect's damage, even when the tree is
        // empty, and so skips evasion.
        DamageContext effect = Context(field);
        effect.effect_ctx = new JsonTree();
        for (int i = 0; i < 50; i++) Assert.Equal(DMG_RESULT.NORMAL, CombatController.DoDamage(field.B(), effect, 0.01f).type);

        // The huge miss value still stands; the flag on the target overrides it.
        field.B().GetBehaviorController()!.SetNoMiss(true);
        for (int i = 0; i < 50; i++) Assert.NotEqual(DMG_RESULT.MISS, Hit(field, 0.01f).type);
    }

    [Fact]
    public void Listeners_change_a_hit_and_may_save_the_victim()
    {
        using Field field = new Field().Still();
        SceneObject victim = field.B();
        EventController bus = victim.GetEventController()!;
        bus.SetEventListener("damage_modify", null, e => ((DamageCalContext)e.ps.GetObject("damage_result")!).value = 5000, false);
        // Runs when a blow has taken the last HP, before death is settled, so healing 1 HP keeps
        // the victim alive.
        bus.SetEventListener("last_blood", null, _ => victim.GetCombatController()!.HealHP(1), true);

        Assert.Equal(5000, Hit(field).value);
        Assert.Equal(1, victim.GetCombatController()!.GetHP());
        Assert.False(victim.IsDead());

        // The rescue works once: the same 5000 damage now kills, and a further blow at the dead
        // gives EMPTY.
        Hit(field);
        Assert.True(victim.IsDead());
        Assert.Equal(DamageCalResult.EMPTY, Hit(field));
    }

    [Fact]
    public void The_invincible_and_the_immune_take_nothing()
    {
        using Field field = new Field().Still();
        BehaviorController target = field.B().GetBehaviorController()!;
        target.SetWudi(true);
        Assert.Equal(0, Hit(field).value);
        target.SetWudi(false);
        target.SetNoDirectDmg(true);
        DamageContext direct = Context(field);
        direct.directDmgValue = 300;
        Assert.Equal(0, CombatController.DoDamage(field.B(), direct, 1).value);
        target.SetNoDirectDmg(false);
        // The same context now counts in full. Direct damage has no spread, so the value is
        // exactly 300, and the 700 HP left show that the two blows before took nothing.
        Assert.Equal(300, CombatController.DoDamage(field.B(), direct, 1).value);
        Assert.Equal(700, field.B().GetCombatController()!.GetHP());
    }

    [Fact]
    public void Blows_and_kills_fill_the_rage()
    {
        // Field gives both fighters 1000 max HP and 1000 max rage, so with a factor of 0.5 a blow
        // of 200 brings its victim 100 rage.
        JsonTree cp = JsonTree.Create("behit_rage_recover_factor", 0.5f, "attack_rage_recover", 90);
        using Field field = new Field(cp: cp).Still();
        CombatController a = field.A().GetCombatController()!;
        CombatController b = field.B().GetCombatController()!;
        DamageContext direct = Context(field);
        direct.directDmgValue = 200;
        CombatController.DoDamage(field.B(), direct, 1);
        Assert.Equal(100, b.GetRage());

        direct.directDmgValue = 5000;
        CombatController.DoDamage(field.B(), direct, 1);
        Assert.Equal(0, b.GetRage());
        // The attacker has the reward for the kill and nothing else: the 90 of attack_rage_recover
        // isn't paid for these direct blows. Death has emptied the victim's rage.
        Assert.Equal(field.B().GetPropController()!.GetInt("kill_recover_rage_value"), a.GetRage());
        a.AddRage(100000);
        Assert.Equal(1000, a.GetRage());
    }

    [Fact]
    public void A_heal_stops_at_full_health()
    {
        using Field field = new Field().Still();
        CombatController target = field.B().GetCombatController()!;
        HealContext heal = new HealContext();
        heal.Init(field.B(), null);
        heal.directHealValue = 50;
        field.B().GetPropController()!.SetInt("hp", 900, false);
        CombatController.DoHeal(field.B(), heal, 1);
        Assert.Equal(950, target.GetHP());
        field.B().GetPropController()!.SetBool("can_not_be_heal", true, false);
        CombatController.DoHeal(field.B(), heal, 1);
        Assert.Equal(950, target.GetHP());
        field.B().GetPropController()!.SetBool("can_not_be_heal", false, false);
        heal.directHealValue = 0;
        // Without a direct value the heal is reckoned from attack and depth, 100 * 2 = 200.
        // cureValue tells that full amount, although only 50 HP were missing.
        Assert.InRange(CombatController.DoHeal(field.B(), heal, 2)!.Value.cureValue, 197, 202);
        Assert.Equal(1000, target.GetHP());
        // Whoever takes his armour off between two battles may have more than that.
        field.B().GetPropController()!.SetInt("hp", 1100, false);
        CombatController.DoHeal(field.B(), heal, 1);
        Assert.Equal(1100, target.GetHP());
    }

    [Fact]
    public void Broken_numbers_stay_numbers()
    {
        using Field field = new Field().Still();
        // float.Parse reads "Infinity" as a real infinity, which then goes through the whole
        // damage formula.
        Change(field.A(), "attack=Infinity");
        Hit(field);
        Assert.InRange(field.B().GetCombatController()!.GetHP(), 0, 1000);
    }

    /// <summary>Whoever reads it must find the row that is wrong.</summary>
    [Fact]
    public void A_blow_of_no_known_kind_names_its_skill_in_the_log()
    {
        using Field field = new Field().Still();
        // The blow still does its usual damage of about 100; only the log shows that the type was
        // bad, with skillProp written out as JSON.
        DamageContext blow = Context(field);
        (blow.damageType, blow.skillProp) = (DAMAGE_TYPE.NONE, JsonTree.Create("id", "1001"));
        Assert.InRange(CombatController.DoDamage(field.B(), blow, 1).value, 99, 101);
        field.Game.ExpectErrors("""bad damage type {"id":"1001"}""");
    }

    private static DamageCalResult Hit(Field field, float depth = 1) => CombatController.DoDamage(field.B(), Context(field), depth);

    /// <summary>
    /// Makes a new context on each call, so a test may change its own freely. A directDmgValue of
    /// -1 leaves the damage to be reckoned from attack and defence; tests that set a positive
    /// amount get just that amount.
    /// </summary>
    private static DamageContext Context(Field field) => new()
    {
        attackerUID = "a0",
        attacker = field.A(),
        attacker_cp = field.A().GetCombatController()!.GetCombatProps(),
        damageType = DAMAGE_TYPE.PHYSICAL_ATTACK,
        camp = field.Battle.aPlayerCamp,
        directDmgValue = -1,
    };

    /// <summary>
    /// Takes "name=value" pairs parted by spaces; an empty string changes nothing. Values are added
    /// to what the fighter has, so attack=-100 brings 100 down to 0. The invariant culture keeps
    /// "0.5" a half on machines that write a decimal comma.
    /// </summary>
    private static void Change(SceneObject fighter, string changes)
    {
        foreach (string change in changes.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            fighter.GetCombatController()!.AddEcp(change.Split('=')[0], float.Parse(change.Split('=')[1], System.Globalization.CultureInfo.InvariantCulture));
    }
}
