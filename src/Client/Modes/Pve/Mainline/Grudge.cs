namespace Dravo.Client;

/// <summary>Some foes are far stronger while one certain hero stands against them. Whoever leaves him at home has an easier fight.</summary>
/// <param name="Foe">Who is after him.</param>
/// <param name="HeroId">Whose presence makes the foe's skill work.</param>
internal sealed record Grudge(ObjectRow Foe, string HeroId)
{
    public static Grudge? In(LevelsRow level) =>
        FoesOf(level).SelectMany(static foe => Grudges.HeroesOf(foe, ConfigManager.tables).Select(hero => new Grudge(foe, hero))).FirstOrDefault();

    /// <summary>What this team has to reckon with: whoever is after one of them counts twice.</summary>
    public static int PowerOfFoes(LevelsRow row, int level, List<JsonTree> team)
    {
        WaveConfig wave = SpawnMgr.instance.getSpawnConfig(row.SpawnId);
        string? angry = In(row) is { } grudge && team.Exists(grudge.IsAbout) ? grudge.Foe.Id : null;
        return wave.hero_ids.Sum(id => HeroController.GetMonsterCombatPower(id, level, wave.monster_factor) * (id == angry ? 2 : 1));
    }

    /// <summary>Each kind once.</summary>
    public static IEnumerable<ObjectRow> FoesOf(LevelsRow level) =>
        SpawnMgr.instance.getSpawnConfig(level.SpawnId).hero_ids.Distinct().Select(static id => ConfigManager.tables.Row<ObjectRow>(id)).OfType<ObjectRow>();

    public static IEnumerable<SkillRow> SkillsOf(ObjectRow foe) =>
        (foe.Skill?.Keys ?? []).Select(static id => ConfigManager.tables.Row<SkillRow>(id)).OfType<SkillRow>();

    public bool IsAbout(JsonTree hero) => hero.As<HeroRecord>().Id == HeroId;
}
