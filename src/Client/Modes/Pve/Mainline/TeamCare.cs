namespace Dravo.Client;

/// <summary>What makes a hero stronger, in the order in which he gets it. Skills take the most presses.</summary>
internal enum Need { Meal, Gear, Memory, Skill, Nothing }

/// <summary>Whether a team is strong enough, who of it has to grow, and by what.</summary>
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
        MostUrgent = m_team.Select(FirstNeed).Append(Need.Nothing).Min();
    }

    /// <summary>The team would lose.</summary>
    public bool IsWeak { get; }

    /// <summary>What comes first for anybody of them.</summary>
    public Need MostUrgent { get; }

    /// <summary>Somebody is hungry, or could wear or remember something.</summary>
    public bool IsUrgent => MostUrgent < Need.Skill;

    /// <summary>Anything at home would make the team stronger.</summary>
    public bool IsOfUse => MostUrgent < Need.Nothing;

    /// <summary>When everybody has eaten his share, dressed and remembered, the team is strong enough.</summary>
    public bool IsEnough => IsUrgent && m_needed <= m_team.Sum(PowerWhenGrown);

    private static SceneObject Player => GlobalManager.main_actor!;

    private int EnoughLevel => Player.GetMainActorController()!.level - (IsWeak ? 0 : Behind);

    /// <summary>Whoever has been called to the table doesn't leave it hungry, though others may be hungrier.</summary>
    public int LevelAtTable(int heroLevel) => Math.Max(EnoughLevel, heroLevel + 1);

    /// <summary>Who is to be looked after next.</summary>
    public JsonTree? Neediest => m_team.Find(hero => NeedOf(hero) is not Need.Nothing);

    /// <summary>Skills wait until everybody has what is urgent. Those who stay at home need nothing.</summary>
    public Need NeedOf(JsonTree hero) => m_team.Contains(hero) && FirstNeed(hero) is var need && (need < Need.Skill || !IsUrgent) ? need : Need.Nothing;

    private Need FirstNeed(JsonTree hero) => IsHungry(hero) ? Need.Meal : LooseSlot(hero) > 0 ? Need.Gear : CanRemember(hero) ? Need.Memory : Training(hero) is not null ? Need.Skill : Need.Nothing;

    /// <summary>He is behind, and there is enough for a level.</summary>
    private bool IsHungry(JsonTree hero) => LevelsFrom(Meals, hero) > 0;

    /// <summary>The experience that lies in the larder.</summary>
    private static int Meals => ItemController.s_expFruits.Sum(static meal => Player.GetItemController()!.GetItemCount(meal) * ConfigManager.tables.Need<ItemRow>(meal).Exp);

    private int LevelsFrom(int meals, JsonTree hero) =>
        Math.Max(0, Math.Min(EnoughLevel, Player.GetHeroController()!.GetAddExpHeroLevel(hero, meals)) - hero.As<HeroRecord>().Level);

    /// <summary>What a hero is worth when he has eaten his share, dressed and remembered.</summary>
    private float PowerWhenGrown(JsonTree hero)
    {
        int levels = LevelsFrom(Meals / Math.Max(1, m_team.Count(IsHungry)), hero);
        int pieces = Player.GetEquipController()!.FindBest(hero).Count + (CanRemember(hero) ? 1 : 0);
        return HeroController.GetCombatPower(hero) * (1 + LevelWorth * levels) + PieceWorth * pieces;
    }

    /// <summary>Where a hero wears nothing though the bag holds something for him, who is too weak also where it holds something of a higher quality; 0 if nowhere.</summary>
    public int LooseSlot(JsonTree hero) => Player.GetEquipController()!.FindBest(hero)
        .FirstOrDefault(better => EquipController.GetEquip(hero, better.Key) is var worn && (worn.Count == 0 || (IsWeak && EquipController.CompaerEquip(better.Value, worn) > 0))).Key;

    /// <summary>Whoever is far ahead leaves the keepsakes and the coins to others, who get more for them.</summary>
    public bool CanRemember(JsonTree hero) => HasMemory(hero) && !m_team.Exists(other => HasMemory(other) && HeroController.QualityToQualityLevel(other) < HeroController.QualityToQualityLevel(hero) - FarAhead);

    private static bool HasMemory(JsonTree hero) => Player.GetGuideController()!.IsNeedHandle($"actor.hero.{hero.As<HeroRecord>().Uid}.memory");

    /// <summary>The first of his skills that can rise by several levels.</summary>
    public SkillRecord? Training(JsonTree hero)
    {
        PropController player = Player.GetPropController()!;
        int enough = IsWeak ? WorthWhenWeak : WorthAClick;
        return player.GetInt("skill_points") < enough ? null : Player.GetSkillController()!.GetSkillList(hero)
            .Find(skill => hero.As<HeroRecord>().Level - skill.As<SkillRecord>().Level >= enough && SkillController.IsSkillCanAddPoint(hero, skill, player.GetInt("money")))?.As<SkillRecord>();
    }
}
