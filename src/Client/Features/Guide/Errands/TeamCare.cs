namespace Dravo.Client;

/// <summary>Who of a team has to grow, and by what: a meal for whoever is behind, something to wear, a memory, and skills, which take the most presses.</summary>
internal sealed class TeamCare
{
    /// <summary>Levels by which a hero may be behind the player; in a team that is too weak nobody may be.</summary>
    private const int Behind = 1;

    /// <summary>Levels that a skill has to be behind its hero before it is worth three presses; who is too weak needs fewer.</summary>
    private const int WorthAClick = 4, WorthWhenWeak = 2;

    /// <summary>Steps of quality.</summary>
    private const int FarAhead = 1;

    /// <summary>By about this share a level makes a hero stronger, and by about so much a piece of gear or a memory.</summary>
    private const float LevelWorth = 0.05f, PieceWorth = 20;

    /// <summary>The weakest first: a little helps him most.</summary>
    private readonly List<JsonTree> m_team;

    private readonly float m_needed;

    public TeamCare(List<JsonTree> team, float needed)
    {
        m_team = [.. team.OrderBy(HeroController.GetCombatPower)];
        m_needed = needed;
        IsWeak = HeroController.GetTeamCombatPower(team) < needed;
        IsUrgent = m_team.Exists(NeedsCare);
        IsOfUse = IsUrgent || m_team.Exists(CanTrain);
    }

    /// <summary>The team would lose.</summary>
    public bool IsWeak { get; }

    /// <summary>Somebody is hungry, or could wear or remember something.</summary>
    public bool IsUrgent { get; }

    /// <summary>Anything at home would make the team stronger.</summary>
    public bool IsOfUse { get; }

    /// <summary>When everybody has eaten his share, dressed and remembered, the team is strong enough.</summary>
    public bool IsEnough => IsUrgent && m_needed <= m_team.Sum(hero => HeroController.GetCombatPower(hero) * (1 + LevelWorth * LevelsFrom(Meals / Math.Max(1, m_team.Count(IsHungry)), hero))
        + PieceWorth * (Player.GetEquipController()!.FindBest(hero).Count + (CanRemember(hero) ? 1 : 0)));

    private int LevelsFrom(int meals, JsonTree hero) => IsHungry(hero) ? Math.Min(EnoughLevel, Player.GetHeroController()!.GetAddExpHeroLevel(hero, meals)) - hero.As<HeroRecord>().Level : 0;

    private static SceneObject Player => GlobalManager.main_actor!;

    private int EnoughLevel => Player.GetMainActorController()!.level - (IsWeak ? 0 : Behind);

    /// <summary>Whoever has been called to the table doesn't leave it hungry, though others may be hungrier.</summary>
    public int LevelAtTable(UISimpleLevelUp table) => Math.Max(EnoughLevel, table.HeroLevel + 1);

    /// <summary>The ways from a lost fight.</summary>
    public string WayFromDefeat => m_team.Exists(IsHungry) ? "GoToHeroLevelUp" : m_team.Exists(hero => LooseSlot(hero) > 0) ? "GoToHeroList" : m_team.Exists(CanRemember) ? "GoToMemory" : "GoToSkill";

    /// <summary>Who looks at memories already wakes them first. Then whoever can join, and one hero after the other.</summary>
    /// <param name="hasGrown">It is enough for once: only the hero who is shown is finished.</param>
    public Spot? NextPress(bool hasGrown)
    {
        JsonTree chosen = UIMgr.instance.FindUI("HeroListUI")!.GetComponent<UIHeroList>()!.Chosen!;
        if (UIMgr.instance.IsUIActive("MemoryUI") && CanRemember(chosen)) return new Spot("MemoryUI", "take");
        if (Guest is { } guest) return FaceOf(guest);
        if (m_team.Contains(chosen) && CanGrow(chosen)) return GrowthOf(chosen);
        return !hasGrown && m_team.Find(CanGrow) is { } next ? FaceOf(next) : null;
    }

    public static string FaceOf(JsonTree hero) => "MyHeroList." + hero.As<HeroRecord>().Id;

    /// <summary>Somebody whose whole invitation has been gathered.</summary>
    private static JsonTree? Guest => Player.GetHeroController()!.GetNoActivateHeros(static _ => true).Find(static hero => IsMarked($"actor.hero.{hero.Id}.activate"));

    private static bool IsMarked(string point) => Player.GetGuideController()!.IsNeedHandle(point);

    private bool CanGrow(JsonTree hero) => IsUrgent ? NeedsCare(hero) : CanTrain(hero);

    private bool NeedsCare(JsonTree hero) => IsHungry(hero) || LooseSlot(hero) > 0 || CanRemember(hero);

    private Spot? GrowthOf(JsonTree hero)
    {
        if (IsHungry(hero)) return "level_up";
        if (LooseSlot(hero) is > 0 and var slot) return $"equip.equip_{slot}";
        if (Training(hero) is not { } skill || CanRemember(hero)) return "FuncTab.Memory";
        if (!UIMgr.instance.IsUIActive("SkillUI")) return "FuncTab.Skill";
        return new Spot("SkillUI", UIMgr.instance.FindUI("SkillUI")!.GetComponent<UISkill>()!.IsChosen(skill) ? "AddSkillMax" : "skill_list." + skill.SkillId);
    }

    /// <summary>He is behind, and there is enough for a level.</summary>
    private bool IsHungry(JsonTree hero) => hero.As<HeroRecord>().Level < EnoughLevel && Player.GetHeroController()!.GetAddExpHeroLevel(hero, Meals) > hero.As<HeroRecord>().Level;

    /// <summary>The experience that lies in the larder.</summary>
    private static int Meals => ItemController.s_expFruits.Sum(static meal => Player.GetItemController()!.GetItemCount(meal) * ConfigManager.tables.Need<ItemRow>(meal).Exp);

    /// <summary>Where a hero wears nothing though the bag holds something for him, who is too weak also where it holds something of a higher quality; 0 if nowhere.</summary>
    private int LooseSlot(JsonTree hero) => Player.GetEquipController()!.FindBest(hero)
        .FirstOrDefault(better => EquipController.GetEquip(hero, better.Key) is var worn && (worn.Count == 0 || (IsWeak && EquipController.CompaerEquip(better.Value, worn) > 0))).Key;

    /// <summary>Whoever is far ahead leaves the keepsakes and the coins to others, who get more for them.</summary>
    private bool CanRemember(JsonTree hero) => HasMemory(hero) && !m_team.Exists(other => HasMemory(other) && HeroController.QualityToQualityLevel(other) < HeroController.QualityToQualityLevel(hero) - FarAhead);

    private static bool HasMemory(JsonTree hero) => IsMarked($"actor.hero.{hero.As<HeroRecord>().Uid}.memory");

    private bool CanTrain(JsonTree hero) => Training(hero) is not null;

    /// <summary>The first of his skills that can rise by several levels.</summary>
    private SkillRecord? Training(JsonTree hero)
    {
        PropController player = Player.GetPropController()!;
        int enough = IsWeak ? WorthWhenWeak : WorthAClick;
        return player.GetInt("skill_points") < enough ? null : Player.GetSkillController()!.GetSkillList(hero)
            .Find(skill => hero.As<HeroRecord>().Level - skill.As<SkillRecord>().Level >= enough && SkillController.IsSkillCanAddPoint(hero, skill, player.GetInt("money")))?.As<SkillRecord>();
    }
}
