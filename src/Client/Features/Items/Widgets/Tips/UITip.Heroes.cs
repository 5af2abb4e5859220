/*
 * Fills the tip's frames for heroes, skills, college skills and players. Fill in the same class
 * picks the method and passes the frame of that kind, whose widgets are looked up by name. A frame
 * can be filled again for other content, so each method sets its texts anew and hides or empties
 * what doesn't apply. The college skill's rows are built with AddRow and AddHeroes, which item
 * tips use too.
 */
namespace Dravo.Client;

public sealed partial class UITip
{
    private void ShowHero(SceneObject frame, HeroRecord hero)
    {
        frame.GetWidget<XViewBox>("vb")!.SetHero(hero);
        SceneObject power = frame.FindSubObjectRecursive("cp_area")!;
        // Combat power is worked out only for the types "hero" and "master"; for others the whole
        // area is hidden.
        power.SetActive(hero.Type is "hero" or "master");
        if (power.ActiveSelf) power.GetWidget<Label>("cp")!.SetInt(HeroController.GetCombatPower(hero));
        frame.GetWidget<Label>("name")!.SetHeroName(hero);
        // The hero's own level wins. The one given to ShowHeroTip is only the fallback, for a hero
        // whose tree has no "level".
        frame.GetWidget<Label>("level")!.Text = WidgetEx.Level(hero.Tree.GetInt("level", m_context.GetInt("level")));
        frame.GetWidget<XList>("star_list")!.Resize(HeroController.GetHeroStar(hero));
        frame.GetWidget<Label>("position_desc")!.Text = HeroController.DescribePosition(hero);
        frame.GetWidget<SpriteWidget>("icon_talent")!.SetSpriteName(HeroController.GetTalentSpriteName(hero));
        // The Host's story begins with "You", and another player's isn't that.
        bool isStranger = hero.Type == "master" && GlobalManager.main_actor?.GetHeroController()?.IsOwnHeroByUID(hero.Uid) == false;
        // The text is blanked only when the hero controller says the master isn't the player's
        // own; without a controller it stays.
        frame.GetWidget<Label>("desc")!.SetTextKey(isStranger ? "" : hero.Desc);
    }

    private static void ShowSkill(SceneObject frame, SkillRecord skill, bool isArtifact)
    {
        XViewBox box = frame.GetWidget<XViewBox>("vb")!;
        if (isArtifact) box.SetArtifactSkill(skill);
        else box.SetSkill(skill);
        // A stranger's skill has no level yet.
        int level = skill.Level;
        // Level 0 leaves the label empty. An ordinary skill that isn't usable is shown as level 0
        // even if it has a higher one, while an artifact's skill shows its level regardless.
        frame.GetWidget<Label>("level")!.Text = level == 0 ? "" : WidgetEx.Level(isArtifact || skill.Usable ? level : 0);
        Label name = frame.GetWidget<Label>("name")!;
        name.SetTextKey(skill.Name);
        // The colour follows the real level, also when the label above shows 0.
        name.TextColour = XColorTable.QualityToColor(SkillController.GetSkillQuality(level));
        frame.GetWidget<Label>("desc")!.Text = TagParser.instance.ParseSkillDesc(skill, Localization.Get(skill.Desc));
        Label next = frame.GetWidget<Label>("levelup_desc")!;
        // Only a skill with a level and a level-up text gets this line; otherwise the text is
        // empty and the label is hidden below.
        next.Text = level > 0 && skill.LevelupDesc is { Length: > 0 } key ? TagParser.instance.ParseSkillDesc(skill, Localization.Get(key)) : "";
        next.TextColour = XColorTable.quality_green;
        next.Object.SetActive(next.Text.Length > 0);
    }

    private static void ShowCollegeSkill(SceneObject frame, CollegeSkillRow skill)
    {
        // 0 when there is no player or no town controller.
        int level = GlobalManager.main_actor?.GetTownController()?.GetSkillBySkillID(skill.Id).GetInt("level") ?? 0;
        frame.GetWidget<XViewBox>("vb")!.SetTownSkill(skill);
        Label name = frame.GetWidget<Label>("name")!;
        name.SetTextKey(skill.Name);
        name.TextColour = XColorTable.QualityToColor(level);
        frame.GetWidget<Label>("level")!.Text = WidgetEx.Level(level);
        XLayout heroes = frame.GetWidget<XLayout>("heros")!;
        // The layout keeps the rows of the previous tip until they are cleared.
        heroes.Clear();
        heroes.SetCSSTag(DescriptionStyle).auto_adjust_size = true;
        AddRow(heroes, "tip/item/desc").BeginColor("yellow").AddTextKey(skill.Desc);
        // A skill at level 0 shows the value of level 1, so the player sees what learning it would
        // give.
        string value = Localization.Get(skill.LevelupDesc, TownController.GetSkillValue(skill, Math.Max(1, level)));
        AddRow(heroes, "tip/item/ncp").BeginColor("green").AddText(value);
        if (skill.EffectHero is { Count: > 0 } ids)
        {
            AddRow(heroes, "tip/item/hero_list_title").BeginColor("purple").AddTextKey("s_effect_heros");
            HeroController? owned = GlobalManager.main_actor?.GetHeroController();
            // The player's own hero is preferred, so the box shows its actual state; a hero not
            // owned is shown from its config row. Nothing is marked, hence the null.
            AddHeroes(heroes, ids.ConvertAll(id => owned?.GetHeroByID(id) ?? ConfigManager.tables.Row<ObjectRow>(id)), null);
        }
        // Comes after the last row, so that all of them are laid out.
        heroes.Layout();
    }

    private static void ShowPlayer(SceneObject frame, JsonTree player)
    {
        frame.GetWidget<XSpriteTexture>("vb")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(player.GetString("head_id")));
        frame.GetWidget<Label>("name")!.SetActorName(player.GetString("name"));
        frame.GetWidget<Label>("level")!.Text = WidgetEx.Level(player.GetInt("level"));
        frame.GetWidget<Label>("nation")!.SetTextKey(NationMgr.instance.GetNationName(player.GetString("nation_id")));
    }
}
