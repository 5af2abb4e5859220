/*
 * Lets an icon box fill itself from JSON records, whose values are read by key. The filling
 * methods work through SetIcon, SetBg and SetBorder, which a subclass such as XHeroCard overrides
 * to change the look without touching this code. Two partial methods tie in with the rest of the
 * class: ShowHero passes a hero to SetHero, and ClearContent hides the model preview that SetModel
 * creates.
 */
using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>Heroes, monsters, skills and what else has a face.</summary>
public partial class XViewBox
{
    /// <summary>
    /// Levels 1 to 5 form the first tier, 6 to 10 the second.
    /// </summary>
    private const int StepsOfEnchantTier = 5;

    /// <summary>
    /// Null until SetModel first runs, then kept and reused.
    /// </summary>
    private XModelPreviewer? m_mp;

    partial void ShowHero(JsonTree hero) => SetHero(hero);

    public void SetHero(JsonTree hero)
    {
        Clear();
        SetMaskTexture("hero");
        SetIcon(hero.GetString("icon"));
        SetBg("hero_quality_white_1");
        ContainsHero = true;
        // A record with quality 0 is framed by quality_level_show, and by step 1 if that key is
        // missing too.
        SetBorder(hero.GetInt("quality") != 0 ? MemoryController.GetQualitySN(hero) : hero.GetInt("quality_level_show", 1));
        // Held in a local, so the tip names the level that the box was filled with, even if the
        // record changes afterwards.
        int level = hero.GetInt("level");
        if (level != 0 && showLevel) SetRbText(level.ToString(CultureInfo.InvariantCulture));
        SetTip(() => UITip.ShowHeroTip(hero, level));
        SetStar(HeroController.GetHeroStar(hero));
        if (HeroController.GetTalentSpriteName(hero) is { Length: > 0 } talent) SetLtImg(talent);
        if (HeroController.GetElementSpriteName(hero) is { Length: > 0 } element) SetRtImg(element);
    }

    public void SetHeroIcon(string heroID)
    {
        Clear();
        // The box is already cleared here, so an unknown id does not leave the previous hero on
        // display.
        if (ConfigManager.tables.Row<ObjectRow>(heroID) is not { } row) return;
        SetMaskTexture("hero");
        SetIcon(row.Icon);
        SetBorder(1);
    }

    public void SetUnknownHero()
    {
        Clear();
        SetIcon("Tip_Icon_New_Hero");
        SetBg("hero_quality_white_1");
        SetBorder(1);
    }

    public void SetHeroCircle(JsonTree hero)
    {
        Clear();
        SetMaskTexture("hero_circle");
        SetIcon(hero.GetString("icon"));
        SetBg("hero_circle_vb_bg");
        // Monster qualities count from 1, the array from 0, and higher ones share the last entry:
        // with four entries, quality 1 takes index 0, while 4 and 9 both take index 3. Zero must
        // not get there, as it would give index -1, hence the test for more than 0.
        int monster = hero.GetInt("monster_quality");
        if (hero.GetInt("quality") != 0) SetBorder(GetHeroQualityCircleBorder(MemoryController.GetQualitySN(hero)));
        else if (monster > 0) SetBorder(Circle + s_monsterSteps[Math.Min(monster, s_monsterSteps.Length) - 1]);
        int level = hero.GetInt("level");
        if (level != 0) SetRbText(level.ToString(CultureInfo.InvariantCulture));
        SetTip(() => UITip.ShowHeroTip(hero, level));
    }

    public void SetMonster(JsonTree monster, int level)
    {
        Clear();
        SetIcon(monster.GetString("icon"));
        ContainsHero = true;
        SetBorder(monster.GetInt("quality") != 0 ? MemoryController.GetQualitySN(monster) : 1);
        if (monster.GetString("monster_type") == "boss") SetBottomText("BOSS");
        // A level of 0 from the caller means the record's own, with 1 as the default.
        int shown = level == 0 ? monster.GetInt("level", 1) : level;
        SetTip(() => UITip.ShowHeroTip(monster, shown));
    }

    public void SetSkill(JsonTree skill)
    {
        // Clears the box, so mask and tip can only follow it.
        SetSkillDisplay(skill, false);
        SetMaskTexture("finding");
        SetTip(() => UITip.ShowSkillTip(skill, false));
    }

    public void SetSkillIcon(string skillID)
    {
        Clear();
        if (ConfigManager.tables.Row<SkillRow>(skillID) is not { } row) return;
        SetIcon(row.Icon);
        SetBorder(GetSkillQualityBoder(1));
    }

    public void SetSkillDisplay(JsonTree skill, bool isAratifactSkill)
    {
        Clear();
        SetIcon(skill.GetString("icon"));
        SetBorder(GetSkillQualityBoder(SkillController.GetSkillQuality(skill.GetInt("level"))));
    }

    public void SetArtifactSkill(JsonTree skill)
    {
        Clear();
        SetIcon(skill.GetString("icon"));
        SetMaskTexture("finding");
        // The extra step sets usable skills apart: quality 3 is framed as 4, while a skill that is
        // not usable gets 1 whatever its level.
        SetBorder(GetSkillQualityBoder(skill.GetBool("usable") ? SkillController.GetSkillQuality(skill.GetInt("level")) + 1 : 1));
        SetTip(() => UITip.ShowSkillTip(skill, true));
    }

    public void SetTownSkill(JsonTree skill)
    {
        Clear();
        SetIcon(skill.GetString("icon"));
        SetBg("skill_vb_bg");
        SetMaskTexture("finding");
        // Each missing link, from the main actor to the town controller, ends in level 0 and thus
        // in the grey frame.
        int level = GlobalManager.main_actor?.GetComponent<TownController>()?.GetSkillBySkillID(skill.GetString("id")).GetInt("level") ?? 0;
        SetBorder(level < 1 ? "skill_quality_gray" : GetSkillQualityBoder(level));
        SetTip(() => UITip.ShowCollegeSkillTip(skill));
    }

    public void SetSkin(JsonTree skin)
    {
        Clear();
        SetIcon(skin.GetString("icon"));
        int stage = skin.GetInt("stage");
        SetBorder(GetSoulEquipQualityBorder(stage < 1 ? 0 : SkinController.GetQualityCfg(stage)?.Quality ?? 0));
        SetMaskTexture("hero");
        SetTip(static () => { });
    }

    public void SetMount(JsonTree mount)
    {
        Clear();
        SetIcon(mount.GetString("icon"));
        SetMaskTexture("item");
        // The class is read as a number to leave out 0, and as text to be written.
        if (mount.GetInt("class") != 0 && showLevel) SetRbText(mount.GetString("class"));
    }

    public void SetSoulEquip(JsonTree sEquip, bool showEnchantLevel, int customStarLevel)
    {
        Clear();
        SetIcon(sEquip.GetString("icon"));
        SetMaskTexture("sequip");
        if (showEnchantLevel) SetSoulEquipEnchantLevel(sEquip.GetInt("enchant_level"));
        SetBg("sequip_bg");
        // -1 stands for the record's own star level; any other number replaces it in both border
        // and tip.
        int stars = customStarLevel == -1 ? sEquip.GetInt("star_level") : customStarLevel;
        SetSoulEquipStarLevel(stars);
        SetTip(() => UITip.ShowSoulEquipTip(sEquip, stars));
    }

    /// <summary>
    /// The star level chooses the frame and draws no stars; the stars on the box count enchant
    /// levels.
    /// </summary>
    public void SetSoulEquipStarLevel(int starLevel) => SetBorder(GetSoulEquipQualityBorder(starLevel));

    public void SetSoulEquipEnchantLevel(int enchantLevel)
    {
        // Level 7 gives tier (7 - 1) / 5 = 1 and so 7 - 5 = 2 stars in the second picture; level 5
        // stays in tier 0 with five stars. Subtracting 1 first is what keeps 5 and 10 in their own
        // tiers. Level 0 gives no stars. Only the picture index is capped, so levels beyond the
        // last tier still show one to five stars.
        int tier = Math.Max(0, (enchantLevel - 1) / StepsOfEnchantTier);
        SetStarLevel(enchantLevel - StepsOfEnchantTier * tier, s_soulEquipEnchatStar[Math.Min(tier, s_soulEquipEnchatStar.Length - 1)]);
    }

    public void SetNation(JsonTree nation)
    {
        Clear();
        SetIcon(nation.GetString("icon"));
        SetMaskTexture("sequip");
        SetBorder(GetSoulEquipQualityBorder(5));
    }

    public void SetMine(JsonTree mine)
    {
        Clear();
        SetIcon(mine.GetString("icon"));
    }

    public void SetActor(JsonTree actor) => SetActor(actor.GetString("arena.nobility"), actor.GetString("level"));

    public void SetActor(SceneObject actor)
    {
        // Without properties nothing is drawn or cleared, and the box keeps what it showed.
        if (actor.GetPropController() is { } properties) SetActor(properties.GetString("arena.nobility"), properties.GetString("level"));
    }

    public void SetMainActor(SceneObject actor)
    {
        if (actor.GetPropController() is { } properties) SetActor(properties.GetString("arena.nobility"), "");
    }

    /// <summary>
    /// Only switches the preview off, so that the next SetModel can use it again.
    /// </summary>
    partial void ClearContent() => m_mp?.Object.SetActive(false);

    private void SetActor(string nobility, string level)
    {
        Clear();
        SetIcon(ConfigManager.tables.Row<NobilityRow>(nobility)?.Icon);
        if (level.Length > 0) SetRbText("Lv." + level);
    }

    /// <summary>Shows a living model where the icon would be.</summary>
    private void SetModel(string res_path)
    {
        // Also true before the first call, when the field is still null.
        if (!m_mp.IsAlive())
        {
            // A child named "mp" is taken over if there is one; a new one gets the layer of the
            // box.
            SceneObject node = Object.Find("mp") ?? new SceneObject("mp", Object) { Layer = Object.Layer };
            m_mp = node.GetOrAddComponent<XModelPreviewer>();
            Widget iconWidget = icon!.GetComponent<Widget>()!;
            // Depth and size are copied only when the preview is made, so a later change to the
            // icon does not reach it.
            m_mp.Depth = iconWidget.Depth;
            (m_mp.Width, m_mp.Height) = (iconWidget.Width, iconWidget.Height);
        }
        // Needed on every call, because ClearContent may have switched the kept preview off.
        m_mp.Object.SetActive(true);
        m_mp.PreviewModel(res_path, 1, Vector3.Zero, "", "preview_" + res_path);
    }
}
