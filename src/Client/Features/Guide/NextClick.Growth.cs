namespace Dravo.Client;

/// <summary>When heroes have to grow, who of them, and by what.</summary>
public static partial class NextClick
{
    /// <summary>Levels by which a hero may be behind the player before the hand leads to the kitchen; in a team that is too weak nobody may be.</summary>
    private const int Behind = 1;

    /// <summary>Levels that a skill has to be behind its hero before it is worth three presses; who is too weak needs fewer.</summary>
    private const int WorthAClick = 4, WorthWhenWeak = 2;

    /// <summary>Steps of quality.</summary>
    private const int FarAhead = 1;

    /// <summary>Every so many levels a look at the heroes is due.</summary>
    private const int Stage = 4, Due = 3;

    /// <summary>The weakest first: a little helps him most.</summary>
    private static List<JsonTree> Team => [.. Campaign.GetTeamHeros().OrderBy(HeroController.GetCombatPower)];

    private static bool MustGrow => IsTooWeak && CanBeRaised;

    private static bool CanBeRaised => Practice is null && Team.Exists(CanGrow);

    /// <summary>In small portions: a little every few levels, and before foes who are far stronger.</summary>
    private static bool IsTimeToGrow => MustGrow || (!IsEnough && Ahead is { } level && PlaceOf(level) % Stage == Due && CanBeRaised);

    private static bool HasGrown => IsTooWeak ? Practice is not null && !Team.Exists(NeedsCare) : IsEnough;

    /// <summary>Whoever could win has grown enough for now. The city and the heroes' page both ask here, or the hand would go to and fro between them.</summary>
    private static bool IsEnough => GuideHand.instance.IsBeaten || GuideHand.instance.HadItsPortion;

    private static int EnoughLevel => Player.GetMainActorController()!.level - (IsTooWeak ? 0 : Behind);

    /// <summary>What a defeat calls for. The way back leads to the team, and to old levels.</summary>
    private static string WayToGrow() => IsTeamToChange ? "Back" : !MustGrow ? IsInvitationDue ? "GoToLottery" : "Back"
        : Team.Exists(IsHungry) ? "GoToHeroLevelUp" : Team.Exists(static hero => LooseSlot(hero) > 0) ? "GoToHeroList" : Team.Exists(CanRemember) ? "GoToMemory" : "GoToSkill";

    /// <summary>Null after fights outside the campaign.</summary>
    private static LevelsRow? Fought => GlobalManager.instance.currentBattleState is { name: GlobalManager.SN_MAINLINE } fight ? ConfigManager.tables.Row<LevelsRow>(fight.LevelID) : null;

    /// <summary>Somebody was in the team whom a foe of this fight is after.</summary>
    internal static bool HasAngered => Fought is { } level && Grudge.In(level) is { } grudge && Team.Exists(grudge.IsAbout);

    /// <summary>Others would have fought better there, or will.</summary>
    private static bool IsTeamToChange => (Fought ?? Campaign.NewLevel) is { } level && new TeamAdvice(level).NextChange(Campaign.team!) is not null;

    /// <summary>Who looks at memories already wakes them first. Then whoever can join, and one hero after the other, until it is enough for once.</summary>
    private static (string Screen, string Widget) Grow()
    {
        JsonTree chosen = Shown<UIHeroList>("HeroListUI").Chosen!;
        if (UIMgr.instance.IsUIActive("MemoryUI") && CanRemember(chosen)) return ("MemoryUI", "take");
        if (Guest is { } guest && CanPress("HeroListUI", FaceOf(guest))) return ("HeroListUI", FaceOf(guest));
        if (Campaign.IsInTeam(chosen) && CanGrow(chosen)) return GrowthOf(chosen);
        return ("HeroListUI", !HasGrown && Team.Find(CanGrow) is { } next ? FaceOf(next) : "BackToLastUI");
    }

    private static string FaceOf(JsonTree hero) => "MyHeroList." + hero.As<HeroRecord>().Id;

    /// <summary>Somebody whose whole invitation has been gathered.</summary>
    private static JsonTree? Guest => Player.GetHeroController()!.GetNoActivateHeros(static _ => true).Find(static hero => IsMarked($"actor.hero.{hero.Id}.activate"));

    /// <summary>Skills take the most presses, so they come last.</summary>
    private static bool CanGrow(JsonTree hero) => NeedsCare(hero) || (CanTrain(hero) && !Team.Exists(NeedsCare));

    private static bool NeedsCare(JsonTree hero) => IsHungry(hero) || LooseSlot(hero) > 0 || CanRemember(hero);

    /// <summary>A meal for whoever is behind, something to wear, a memory, and skills.</summary>
    private static (string Screen, string Widget) GrowthOf(JsonTree hero)
    {
        if (IsHungry(hero)) return ("HeroListUI", "level_up");
        if (LooseSlot(hero) is > 0 and var slot) return ("HeroListUI", $"equip.equip_{slot}");
        if (Training(hero) is not { } skill || CanRemember(hero)) return ("HeroListUI", "FuncTab.Memory");
        return !UIMgr.instance.IsUIActive("SkillUI") ? ("HeroListUI", "FuncTab.Skill") : ("SkillUI", Shown<UISkill>("SkillUI").IsChosen(skill) ? "AddSkillMax" : "skill_list." + skill.SkillId);
    }

    /// <summary>He is behind, and there is enough for a level.</summary>
    private static bool IsHungry(JsonTree hero) => hero.As<HeroRecord>().Level < EnoughLevel && Player.GetHeroController()!.GetAddExpHeroLevel(hero, Meals) > hero.As<HeroRecord>().Level;

    /// <summary>The experience that lies in the larder.</summary>
    private static int Meals => ItemController.s_expFruits.Sum(static meal => Player.GetItemController()!.GetItemCount(meal) * ConfigManager.tables.Need<ItemRow>(meal).Exp);

    private static UISimpleLevelUp Table => Shown<UISimpleLevelUp>("SimpleLevelUpUI");

    /// <summary>Whoever has been called to the table doesn't leave it hungry, though others may be hungrier.</summary>
    private static int LevelAtTable => Math.Max(EnoughLevel, Table.HeroLevel + 1);

    private static string Feeding() => Table.IsBeingFed ? "" : Table.NextMeal(LevelAtTable) is { } meal ? $"exp_list.{meal}" : XScreenModalShade.screenModalShadeName;

    /// <summary>One press on the hand gives a hungry hero all that he needs, as a held button would.</summary>
    internal static void FeedOn() => Table.FeedTo(LevelAtTable);

    private static bool CanTrain(JsonTree hero) => Training(hero) is not null;

    /// <summary>The first of his skills that can rise by several levels.</summary>
    private static SkillRecord? Training(JsonTree hero)
    {
        PropController player = Player.GetPropController()!;
        int enough = IsTooWeak ? WorthWhenWeak : WorthAClick;
        return player.GetInt("skill_points") < enough ? null : Player.GetSkillController()!.GetSkillList(hero)
            .Find(skill => hero.As<HeroRecord>().Level - skill.As<SkillRecord>().Level >= enough && SkillController.IsSkillCanAddPoint(hero, skill, player.GetInt("money")))?.As<SkillRecord>();
    }

    /// <summary>Where a hero wears nothing though the bag holds something for him, who is too weak also where it holds something of a higher quality; 0 if nowhere.</summary>
    private static int LooseSlot(JsonTree hero) => Player.GetEquipController()!.FindBest(hero)
        .FirstOrDefault(better => EquipController.GetEquip(hero, better.Key) is var worn && (worn.Count == 0 || (IsTooWeak && EquipController.CompaerEquip(better.Value, worn) > 0))).Key;

    /// <summary>Whoever is far ahead leaves the keepsakes and the coins to others, who get more for them.</summary>
    private static bool CanRemember(JsonTree hero) => HasMemory(hero) && !Team.Exists(other => HasMemory(other) && HeroController.QualityToQualityLevel(other) < HeroController.QualityToQualityLevel(hero) - FarAhead);

    private static bool HasMemory(JsonTree hero) => IsMarked($"actor.hero.{hero.As<HeroRecord>().Uid}.memory");
}
