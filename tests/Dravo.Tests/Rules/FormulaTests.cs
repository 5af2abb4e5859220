/*
 * Checks the rules for combat power, monsters, experience, quality and lasting skills against one
 * small set of tables. Its numbers are chosen so that each expected result can be worked out by
 * hand. The tables are parsed once, frozen and shared by all the tests, so a changed number there
 * can move results in several of them. Heroes and monsters are parsed afresh for each case, as
 * some rules write into them.
 */
namespace Dravo.Tests.Rules;

public sealed class FormulaTests
{
    private static readonly JsonTree s_tables = JsonTree.Parse("""
    {
      "object": {
        "h": {"star": 3, "n_cp": {"attack": 100, "name": "x"}, "n_cp_grow": {"attack": 10, "speed": 4}, "skill": {"s100": 1, "s1": 1}},
        "m": {"n_cp": {"attack": 100, "max_hp": 20, "rate": 0}, "n_cp_grow": {"attack": 30}, "skill": {"s1": 1}}
      },
      "skill": {"s1": {"activate_level": 1, "skill_type": 4, "skill_effect_id": ["grow", "share"]}, "s100": {"activate_level": 100, "skill_type": 2}},
      "effect": {
        "grow": {"numeric_type": "attack", "base_value_added": 2, "level_grow": 0.5, "max_level": 3},
        "share": {"numeric_type": "max_hp", "base_value_added": 0.25, "max_level": 3}
      },
      "property_desc": {
        "attack": {"combat_power_unit": 1, "combat_power_conversion": 2, "type": 1},
        "max_hp": {"combat_power_unit": 8, "combat_power_conversion": 1, "type": 1},
        "rate": {"combat_power_unit": 0, "combat_power_conversion": 1, "type": 2}
      },
      "skill_levelup": {"1": {"level2power": 1.5}, "100": {"level2power": 50}},
      "hero_grow": {"10": {"level": 10, "need_exp": 100}, "11": {"level": 11, "need_exp": 200}, "12": {"level": 12, "need_exp": 300}},
      "hero_awake_grow": {"0": {"grow": 1}, "3": {"grow": 1.5}, "5": {"grow": 2}},
      "level2quality": {
        "1": {"quality": 1, "sub_quality": 0, "quality_level": 1}, "2": {"quality": 2, "sub_quality": 0, "quality_level": 2},
        "3": {"quality": 2, "sub_quality": 1, "quality_level": 3}, "4": {"quality": 3, "sub_quality": 0, "quality_level": 4}
      },
      "memory": {
        "1": {"quality": 1, "sub_quality": 0, "n_cp_grow": {"attack": 0.5}}, "2": {"quality": 2, "sub_quality": 0, "n_cp_grow": {"attack": -0.8, "luck": 1}},
        "3": {"quality": 2, "sub_quality": 1, "n_cp_grow": {"attack": 0.4}}, "4": {"quality": 3, "sub_quality": 0, "n_cp_grow": {"attack": 9}}
      },
      "misc": {"max_hero_quality": 3}
    }
    """)!.FreezeAll();

    /// <summary>
    /// Looks tables up by name in the tree above; one that isn't there yields null.
    /// </summary>
    private static readonly GameTables s_game = new(static name => s_tables.GetSubJsonTree(name) is { } table ? TableClasses.Apply(name, table) : null);

    private static JsonTree Tree(string text) => JsonTree.Parse(text)!;

    /// <summary>
    /// A property counts value / unit * conversion, and halves go to the even number: 20 / 8 = 2.5
    /// gives 2, 28 / 8 = 3.5 gives 4. A unit of 0 and an unknown name add nothing. A given t_cp is
    /// taken as it is, even below 0. In the fifth case attack gives 1 / 1 * 2 = 2, and the usable
    /// skill of level 150 takes the 50 of the highest row, 100, which makes 52.
    /// </summary>
    [Theory]
    [InlineData("""{"t_cp":-5}""", -5)]
    [InlineData("""{"t_cp":0,"cp":{},"n_cp":{"attack":5}}""", 0)]
    [InlineData("""{"cp":{"max_hp":20,"rate":7,"unknown":7}}""", 2)]
    [InlineData("""{"n_cp":{"max_hp":28}}""", 4)]
    [InlineData("""{"cp":{"attack":1},"skill":{"a":{"usable":true,"level":150},"b":{"usable":false,"level":1}}}""", 52)]
    [InlineData("""{}""", 0)]
    public void PowerSumsPropertiesAndSkills(string hero, int expected) => Assert.Equal(expected, CombatPower.Of(Tree(hero), s_game));

    /// <summary>
    /// At level 100 the growth of 30 counts once: 100 + 30 = 130, and a factor of 2 makes 160. With
    /// -9 the sum would be -170 and is held at 0. A property without growth gets the factor as an
    /// amount, so max_hp is 20 + 3; rate, of type 2, is counted in ten-thousandths, so "5000" adds
    /// 0.5.
    /// </summary>
    [Theory]
    [InlineData("null", "attack", 130)]
    [InlineData("""{"attack":2}""", "attack", 160)]
    [InlineData("""{"attack":-9}""", "attack", 0)]
    [InlineData("""{"rate":"5000"}""", "rate", 0.5f)]
    [InlineData("""{"max_hp":3,"nonsense":1}""", "max_hp", 23)]
    public void SpawnsScaleAMonstersGrowth(string factors, string property, float expected)
    {
        JsonTree monster = Tree($$"""{"id":"m","level":100,"monster_factor":{{factors}}}""");
        MonsterNumbers.Complete(monster, s_game);
        Assert.Equal(expected, monster.GetFloat($"n_cp.{property}"));
        Assert.False(monster.HaveProperty("n_cp.nonsense"));
        Assert.Same(s_game.Row<ObjectRow>("m")!.Tree, monster.prototype);
    }

    /// <summary>
    /// The skill opens at level 100: at 99 it is there but not usable, at 120 it is usable and its
    /// level stays at 100.
    /// </summary>
    [Theory]
    [InlineData(99, false, 99)]
    [InlineData(120, true, 100)]
    public void MonstersHaveTheSkillsOfTheirLevel(int level, bool usable, int skillLevel)
    {
        JsonTree monster = JsonTree.Create("id", "h", "level", level);
        MonsterNumbers.Complete(monster, s_game);
        Assert.Equal((usable, skillLevel), (monster.GetBool("skill.s100.usable"), monster.GetInt("skill.s100.level")));
        // The power written into the monster must equal the one reckoned from id and level alone.
        Assert.Equal(monster.GetInt("t_cp"), CombatPower.OfMonster("h", level, null, s_game));
    }

    /// <summary>
    /// Starts at level 10 with 50. A gain of 300 makes 350; 100 go for level 11 and 200 for level
    /// 12, which leaves 50. At the highest level the rest stops at its need of 300, and the largest
    /// int must not overflow on the way.
    /// </summary>
    [Theory]
    [InlineData(50, 11, 0)]
    [InlineData(300, 12, 50)]
    [InlineData(int.MaxValue, 12, 300)]
    public void ExperienceLeadsUpToTheHighestLevel(int gained, int level, int rest)
    {
        Assert.Equal((level, rest), HeroLevels.After(10, 50, gained, 12, s_game));
        // What still fits in is 100 + 200 + 300 - 50 = 550.
        Assert.Equal(550, HeroLevels.Room(10, 50, 12, s_game));
        Assert.Equal(0, HeroLevels.Room(12, 300, 12, s_game));
    }

    [Fact]
    public void QualityGoesStepByStep()
    {
        Assert.Equal(3, QualitySteps.LevelOf(new QualityStep(2, 1), s_game));
        // A step or level that the table lacks falls back to the first one.
        Assert.Equal(1, QualitySteps.LevelOf(new QualityStep(9, 9), s_game));
        Assert.Equal(new QualityStep(1, 0), QualityStep.Of(QualitySteps.RowOf(99, s_game)));
        Assert.Equal(3, QualitySteps.NumberOf(new QualityStep(2, 1), s_game));
        List<QualityStep> steps = new List<QualityStep>();
        // After gives null behind the last step, which ends the loop.
        for (QualityStep? step = new(1, 0); step is { } at; step = QualitySteps.After(at, s_game)) steps.Add(at);
        Assert.Equal([new(1, 0), new(2, 0), new(2, 1), new(3, 0)], steps);
    }

    [Fact]
    public void QualityAndStarsRaiseAHerosGrowth()
    {
        // The shares go 0.5, then not below 0, then 0.4.
        JsonTree growth = HeroNumbers.QualityGrowth("h", new QualityStep(2, 1), s_game);
        // Attack grows by 10 * (1 + 0.4) = 14, and speed, without a share, keeps its 4. Luck has a
        // share but no growth to raise: it is there with 0, else the default of -1 would show.
        Assert.Equal((14f, 4f, 0f), (growth.GetFloat("attack"), growth.GetFloat("speed"), growth.GetFloat("luck", -1)));
        JsonTree hero = Tree("""{"id":"h","level":10,"quality":2,"sub_quality":1}""");
        // The hero has no star of his own yet, so the 3 of his table row counts, with a growth of
        // 1.5. The 5 set below takes its place and gives 2.
        Assert.Equal(100 + 14 * 10 * 1.5f, HeroNumbers.Properties(hero, s_game).GetFloat("attack"));
        hero.SetInt("awake.star", 5);
        Assert.Equal(100 + 14 * 10 * 2f, HeroNumbers.Properties(hero, s_game).GetFloat("attack"));
    }

    [Fact]
    public void LastingSkillsAddAmountsAndShares()
    {
        JsonTree hero = Tree("""{"skill":{"s1":{"skill_id":"s1","usable":true,"level":9},"s100":{"skill_id":"s100","usable":true,"level":9}}}""");
        (JsonTree amounts, JsonTree shares) = CombatPower.SkillBonuses(hero, s_game);
        // Level 9 is held at the effect's max_level of 3, so attack gets 2 + 0.5 * 3 = 3.5. The
        // effect on max_hp has no level_grow and stays at 0.25, among the shares.
        Assert.Equal("""{"attack":3.5}{"max_hp":0.25}""", $"{amounts}{shares}");
    }
}
