namespace Dravo.Client;

/// <summary>When heroes have to grow, who of them, and by what.</summary>
public static partial class NextClick
{
    /// <summary>Levels by which a hero may be behind the player before the hand leads to the kitchen; after a defeat nobody may be.</summary>
    private const int Behind = 1;

    /// <summary>Levels that a skill has to be behind its hero before it is worth three presses; after a defeat fewer are enough.</summary>
    private const int WorthAClick = 4, WorthAfterDefeat = 2;

    /// <summary>Every so many levels a look at the heroes is due.</summary>
    private const int Stage = 4;

    internal static int TeamPower => Campaign.GetTeamCombatPower();

    private static List<JsonTree> Team => [.. Player.GetHeroController()!.Where(static hero => Campaign.IsInTeam(hero))];

    /// <summary>In small portions: a little every few levels, and before foes who are far stronger.</summary>
    private static bool IsTimeToGrow => MustGrow || (CanTeamGrow && Ahead is { } level && PlaceOf(level) % Stage == 1);

    /// <summary>Nobody goes back into a lost fight as weak as he was, nor into one that he would lose.</summary>
    private static bool MustGrow => CanTeamGrow && (GuideManager.instance.IsBeaten || (Ahead is { } level && ShareOf(level) < UILevelInfo.Outmatched));

    private static bool CanTeamGrow => !GuideManager.instance.HasGrown && Team.Exists(CanGrow);

    /// <summary>The level that is to be won next, behind the first dungeon: until then nothing holds a new player up.</summary>
    private static LevelsRow? Ahead => Campaign.NewLevel is { DungeonId: not UILevelInfo.GuidedDungeon } level ? level : null;

    /// <summary>Of the foes' power, without whom one of them is after: he will stay at home.</summary>
    private static float ShareOf(LevelsRow level)
    {
        Grudge? grudge = Grudge.In(level);
        List<JsonTree> team = Team.FindAll(hero => grudge?.IsAbout(hero) != true);
        return (float)HeroController.GetTeamCombatPower(team) / Grudge.PowerOfFoes(level, level.Level, team);
    }

    private static int EnoughLevel => Player.GetMainActorController()!.level - (GuideManager.instance.IsBeaten ? 0 : Behind);

    /// <summary>What a defeat calls for: first what helps most. The way back leads to the team. Whoever practises at home eats and dresses, too.</summary>
    private static string WayToGrow() => IsTeamToChange ? "Back"
        : Team.Exists(CanTrain) ? "GoToSkill" : Team.Exists(CanRemember) ? "GoToMemory" : Team.Exists(CanGrow) ? "GoToHeroList" : IsInvitationDue ? "GoToLottery" : "Back";

    /// <summary>Null after fights outside the campaign.</summary>
    private static LevelsRow? Fought => GlobalManager.instance.currentBattleState is { name: GlobalManager.SN_MAINLINE } fight ? ConfigManager.tables.Row<LevelsRow>(fight.LevelID) : null;

    /// <summary>Somebody was in the team whom a foe of this fight is after.</summary>
    internal static bool HasAngered => Fought is { } level && Grudge.In(level) is { } grudge && Team.Exists(grudge.IsAbout);

    /// <summary>Others would have fought better there.</summary>
    private static bool IsTeamToChange => Fought is { } level && new TeamAdvice(level).NextChange(Campaign.team!) is not null;

    /// <summary>First whoever can join, then one hero after the other, until it is enough for once.</summary>
    private static (string Screen, string Widget) Grow()
    {
        JsonTree chosen = Shown<UIHeroList>("HeroListUI").Chosen!;
        if (Guest is { } guest && CanPress("HeroListUI", FaceOf(guest))) return ("HeroListUI", FaceOf(guest));
        if (Campaign.IsInTeam(chosen) && CanGrow(chosen)) return GrowthOf(chosen);
        return ("HeroListUI", !GuideManager.instance.HasGrown && Team.Find(CanGrow) is { } next ? FaceOf(next) : "BackToLastUI");
    }

    private static string FaceOf(JsonTree hero) => "MyHeroList." + hero.As<HeroRecord>().Id;

    /// <summary>Somebody whose whole invitation has been gathered.</summary>
    private static JsonTree? Guest => Player.GetHeroController()!.GetNoActivateHeros(static _ => true).Find(static hero => IsMarked($"actor.hero.{hero.Id}.activate"));

    /// <summary>Skills take the most presses, so they come last, but for a defeat.</summary>
    private static bool CanGrow(JsonTree hero) => NeedsCare(hero) || (CanTrain(hero) && (GuideManager.instance.IsBeaten || !Team.Exists(NeedsCare)));

    private static bool NeedsCare(JsonTree hero) => IsHungry(hero) || LooseSlot(hero) > 0 || CanRemember(hero);

    /// <summary>A meal for whoever is behind, something to wear, a memory, and skills. After a defeat the open page decides, since both are due.</summary>
    private static (string Screen, string Widget) GrowthOf(JsonTree hero)
    {
        if (IsHungry(hero)) return ("HeroListUI", "level_up");
        if (LooseSlot(hero) is > 0 and var slot) return ("HeroListUI", $"equip.equip_{slot}");
        bool isPractising = UIMgr.instance.IsUIActive("SkillUI");
        SkillRecord? skill = Training(hero);
        if (skill is null || (CanRemember(hero) && !(isPractising && GuideManager.instance.IsBeaten))) return UIMgr.instance.IsUIActive("MemoryUI") ? ("MemoryUI", "take") : ("HeroListUI", "FuncTab.Memory");
        return !isPractising ? ("HeroListUI", "FuncTab.Skill") : ("SkillUI", Shown<UISkill>("SkillUI").IsChosen(skill) ? "AddSkillMax" : "skill_list." + skill.SkillId);
    }

    private static bool IsHungry(JsonTree hero) =>
        hero.As<HeroRecord>().Level < EnoughLevel && Player.GetItemController()!.GetItemCount(ItemController.s_expFruits[0]) > 0;

    private static bool CanTrain(JsonTree hero) => Training(hero) is not null;

    /// <summary>The first of his skills that can rise by several levels.</summary>
    private static SkillRecord? Training(JsonTree hero)
    {
        PropController player = Player.GetPropController()!;
        int enough = GuideManager.instance.IsBeaten ? WorthAfterDefeat : WorthAClick;
        return player.GetInt("skill_points") < enough ? null : Player.GetSkillController()!.GetSkillList(hero)
            .Find(skill => hero.As<HeroRecord>().Level - skill.As<SkillRecord>().Level >= enough && SkillController.IsSkillCanAddPoint(hero, skill, player.GetInt("money")))?.As<SkillRecord>();
    }

    /// <summary>Where a hero wears nothing though the bag holds something for him, after a defeat also where it holds something of a higher quality; 0 if nowhere.</summary>
    private static int LooseSlot(JsonTree hero) => Player.GetEquipController()!.FindBest(hero)
        .FirstOrDefault(better => EquipController.GetEquip(hero, better.Key) is var worn && (worn.Count == 0 || (GuideManager.instance.IsBeaten && EquipController.CompaerEquip(better.Value, worn) > 0))).Key;

    private static bool CanRemember(JsonTree hero) => IsMarked($"actor.hero.{hero.As<HeroRecord>().Uid}.memory");
}
