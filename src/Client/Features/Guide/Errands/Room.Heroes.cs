namespace Dravo.Client;

/// <summary>Where heroes get what they need.</summary>
internal sealed partial record Room
{
    /// <summary>Who looks at memories already wakes them first. Then whoever can join, and one hero after the other.</summary>
    private static Spot Growth(Outlook now)
    {
        JsonTree chosen = UIMgr.instance.FindUI("HeroListUI")!.GetComponent<UIHeroList>()!.Chosen!;
        if (UIMgr.instance.IsUIActive("MemoryUI") && now.Care.CanRemember(chosen)) return new("take", "MemoryUI");
        if (Guest is { } guest) return Spot.FaceOf(guest);
        if (now.Care.NeedOf(chosen) is not Need.Nothing and var need) return ButtonFor(need, chosen, now.Care);
        // When it is enough for once, only the hero who is shown is finished.
        return !now.HasGrown && now.Care.Neediest is { } next ? Spot.FaceOf(next) : Spot.WayOut;
    }

    /// <summary>Somebody whose whole invitation has been gathered.</summary>
    private static JsonTree? Guest => Player.GetHeroController()!.GetNoActivateHeros(static _ => true).Find(static hero => IsMarked($"actor.hero.{hero.Id}.activate"));

    private static Spot ButtonFor(Need need, JsonTree hero, TeamCare care)
    {
        if (need is Need.Meal) return new("level_up");
        if (need is Need.Gear) return new($"equip.equip_{care.LooseSlot(hero)}");
        if (need is Need.Memory) return new("FuncTab.Memory");
        if (!UIMgr.instance.IsUIActive("SkillUI")) return new("FuncTab.Skill");
        SkillRecord skill = care.Training(hero)!;
        return new(UIMgr.instance.FindUI("SkillUI")!.GetComponent<UISkill>()!.IsChosen(skill) ? "AddSkillMax" : "skill_list." + skill.SkillId, "SkillUI");
    }

    private static Spot GrowthAfterDefeat(Outlook now) => new(now.Care.MostUrgent switch
    {
        Need.Meal => "GoToHeroLevelUp",
        Need.Gear => "GoToHeroList",
        Need.Memory => "GoToMemory",
        _ => "GoToSkill",
    });
}
