/*
 * Fills an icon box from typed records, table rows and JSON trees, with one method for each kind
 * of content. Filling begins with Clear, so a method sets only the parts its kind has and leaves
 * the rest as Clear left them. Tips are closures that keep the record but run later, while a level
 * or star number in them is fixed when the box is filled. For hero and skill icons an unknown id
 * ends right after Clear and leaves no content.
 */
namespace Dravo.Client;

/// <summary>Heroes, monsters, skills and what else has a face.</summary>
public static class HeroBoxes
{
    extension(XViewBox box)
    {
        public void SetHero(HeroRecord hero)
        {
            box.Clear();
            box.SetMaskTexture("hero");
            box.SetIcon(hero.Icon);
            box.SetBg("hero_quality_white_1");
            box.ContainsHero = true;
            // Quality 0 means that the hero has no quality of its own, so QualityLevelShow picks
            // the frame: with 0 and a shown level of 2 the border is step 2.
            box.SetBorder(hero.Quality != 0 ? MemoryController.GetQualitySN(hero) : hero.QualityLevelShow);
            int level = hero.Level;
            // showLevel is read only here, so it has to be set before the hero. Level 0 writes no
            // text.
            if (level != 0 && box.showLevel) box.SetRbText(level.ToString(CultureInfo.InvariantCulture));
            box.SetTip(() => UITip.ShowHeroTip(hero, level));
            box.SetStar(HeroController.GetHeroStar(hero));
            // The pattern rejects both null and an empty name, so a hero without a talent picture
            // leaves this corner unset.
            if (HeroController.GetTalentSpriteName(hero) is { Length: > 0 } talent) box.SetLtImg(talent);
            if (HeroController.GetElementSpriteName(hero) is { Length: > 0 } element) box.SetRtImg(element);
            box.KeepFaceFree();
        }

        public void SetHeroIcon(string heroID)
        {
            box.Clear();
            if (ConfigManager.tables.Row<ObjectRow>(heroID) is not { } row) return;
            box.SetMaskTexture("hero");
            box.SetIcon(row.Icon);
            box.SetBorder(1);
        }

        // Takes no record and sets no level, stars or tip, so the box gives away nothing about the
        // hero behind it.
        public void SetUnknownHero()
        {
            box.Clear();
            box.SetIcon("Tip_Icon_New_Hero");
            box.SetBg("hero_quality_white_1");
            box.SetBorder(1);
        }

        public void SetHeroCircle(HeroRecord hero)
        {
            box.Clear();
            box.SetMaskTexture("hero_circle");
            box.SetIcon(hero.Icon);
            box.SetBg("hero_circle_vb_bg");
            // The hero's own quality goes before the monster quality; if both are 0, no border is
            // set. Unlike SetHero, the level below does not depend on showLevel.
            int monster = hero.MonsterQuality;
            if (hero.Quality != 0) box.SetBorder(XViewBox.GetHeroQualityCircleBorder(MemoryController.GetQualitySN(hero)));
            else if (monster > 0) box.SetBorder(XViewBox.GetMonsterQualityCircleBorder(monster));
            int level = hero.Level;
            if (level != 0) box.SetRbText(level.ToString(CultureInfo.InvariantCulture));
            box.SetTip(() => UITip.ShowHeroTip(hero, level));
        }

        public void SetMonster(HeroRecord monster, int level)
        {
            box.Clear();
            box.SetIcon(monster.Icon);
            box.ContainsHero = true;
            box.SetBorder(monster.Quality != 0 ? MemoryController.GetQualitySN(monster) : 1);
            if (monster.MonsterType == "boss") box.SetBottomText(Localization.Get("s_boss"));
            // Level 0 asks for the monster's own level, or 1 if its record has none. A record of
            // level 12 gives 12 for level 0 and 30 for level 30. The number goes to the tip alone
            // and is not written on the box.
            int shown = level == 0 ? monster.Tree.GetInt("level", 1) : level;
            box.SetTip(() => UITip.ShowHeroTip(monster, shown));
        }

        public void SetSkill(SkillRecord skill)
        {
            // Has to come first, because it clears the box and would undo a mask or tip set before
            // it.
            box.SetSkillDisplay(skill, false);
            box.SetMaskTexture("finding");
            box.SetTip(() => UITip.ShowSkillTip(skill, false));
        }

        public void SetSkillIcon(string skillID)
        {
            box.Clear();
            if (ConfigManager.tables.Row<SkillRow>(skillID) is not { } row) return;
            box.SetIcon(row.Icon);
            box.SetBorder(XViewBox.GetSkillQualityBoder(1));
        }

        public void SetSkillDisplay(SkillRecord skill, bool isAratifactSkill)
        {
            box.Clear();
            box.SetIcon(skill.Icon);
            box.SetBorder(XViewBox.GetSkillQualityBoder(SkillController.GetSkillQuality(skill.Level)));
        }

        public void SetArtifactSkill(SkillRecord skill)
        {
            box.Clear();
            box.SetIcon(skill.Icon);
            box.SetMaskTexture("finding");
            // A usable skill is framed one step above the quality of its level, any other takes
            // step 1. Where the level maps to quality 2, that makes 3 or 1.
            box.SetBorder(XViewBox.GetSkillQualityBoder(skill.Usable ? SkillController.GetSkillQuality(skill.Level) + 1 : 1));
            box.SetTip(() => UITip.ShowSkillTip(skill, true));
        }

        public void SetTownSkill(CollegeSkillRow skill)
        {
            box.Clear();
            box.SetIcon(skill.Icon);
            box.SetBg("skill_vb_bg");
            box.SetMaskTexture("finding");
            // Without a main actor or town controller the level counts as 0, which gives the grey
            // frame. From 1 on the level itself is the quality step, with no detour through
            // GetSkillQuality.
            int level = GlobalManager.main_actor?.GetTownController()?.GetSkillBySkillID(skill.Id).GetInt("level") ?? 0;
            box.SetBorder(level < 1 ? "skill_quality_gray" : XViewBox.GetSkillQualityBoder(level));
            box.SetTip(() => UITip.ShowCollegeSkillTip(skill));
        }

        public void SetSkin(JsonTree skin)
        {
            box.Clear();
            box.SetIcon(skin.GetString("icon"));
            int stage = skin.GetInt("stage");
            // Stages below 1 skip the lookup, and a stage without a configuration falls back to
            // the same border 0.
            box.SetBorder(XViewBox.GetSoulEquipQualityBorder(stage < 1 ? 0 : SkinController.GetQualityCfg(stage)?.Quality ?? 0));
            box.SetMaskTexture("hero");
            box.SetTip(static () => { });
        }

        public void SetMount(JsonTree mount)
        {
            box.Clear();
            box.SetIcon(mount.GetString("icon"));
            box.SetMaskTexture("item");
            if (mount.GetInt("class") != 0 && box.showLevel) box.SetRbText(mount.GetString("class"));
        }

        public void SetSoulEquip(JsonTree sEquip, bool showEnchantLevel, int customStarLevel)
        {
            box.Clear();
            box.SetIcon(sEquip.GetString("icon"));
            box.SetMaskTexture("sequip");
            if (showEnchantLevel) box.SetSoulEquipEnchantLevel(sEquip.GetInt("enchant_level"));
            box.SetBg("sequip_bg");
            // Only -1 means the record's own stars; 0 is a real value. With a star_level of 3, -1
            // gives 3 and 0 gives 0. Border and tip share the result, so they agree.
            int stars = customStarLevel == -1 ? sEquip.GetInt("star_level") : customStarLevel;
            box.SetSoulEquipStarLevel(stars);
            box.SetTip(() => UITip.ShowSoulEquipTip(sEquip, stars));
        }

        public void SetNation(JsonTree nation)
        {
            box.Clear();
            box.SetIcon(nation.GetString("icon"));
            box.SetMaskTexture("sequip");
            box.SetBorder(XViewBox.GetSoulEquipQualityBorder(5));
        }

        public void SetMine(JsonTree mine)
        {
            box.Clear();
            box.SetIcon(mine.GetString("icon"));
        }

        public void SetActor(JsonTree actor) => box.SetActor(actor.GetString("arena.nobility"), actor.GetString("level"));

        public void SetActor(SceneObject actor)
        {
            // An actor without properties leaves the box untouched, not even cleared, since Clear
            // runs in the overload that takes strings.
            if (actor.GetPropController() is { } properties) box.SetActor(properties.GetString("arena.nobility"), properties.GetString("level"));
        }

        public void SetMainActor(SceneObject actor)
        {
            // The empty level makes the string overload leave out the level text.
            if (actor.GetPropController() is { } properties) box.SetActor(properties.GetString("arena.nobility"), "");
        }

        private void SetActor(string nobility, string level)
        {
            box.Clear();
            // An unknown nobility passes null on, so each override of SetIcon must accept it, as
            // XHeroCard does by returning early.
            box.SetIcon(ConfigManager.tables.Row<NobilityRow>(nobility)?.Icon);
            if (level.Length > 0) box.SetRbText(WidgetEx.Level(level));
        }
    }
}
