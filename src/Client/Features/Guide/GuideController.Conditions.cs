/*
 * Decides whether a lesson's row lets it begin, and gathers what the lesson will be about.
 * CheckGuide hands MayBegin a row and an empty tree; MayBegin looks up each name of the row's
 * Condition list in s_conditions and runs the checks in that order until one fails. The checks
 * read the controllers that OnStart has stored, or the running battle, and several write keys such
 * as hero_id into the tree. CheckGuide passes that tree on to StartGuide, so where two conditions
 * of a row write the same key, the later one wins.
 */
namespace Dravo.Client;

/// <summary>When a lesson may begin. A condition also notes what the lesson is about: a hero, a slot, an item.</summary>
public sealed partial class GuideController
{
    /// <summary>The daily task of raising a skill.</summary>
    private const string SkillTask = "1101";

    /// <summary>
    /// Slots are counted from 1, so the loop in CheckOnEquipGuide runs from 1 to 6 inclusive.
    /// </summary>
    private const int EquipmentSlots = 6;

    /// <summary>
    /// Each check gets the controller, the lesson's row for its settings, and the tree for its
    /// findings. The two hero counts differ: adjust_team wants more than the row's number, so with
    /// the default of 3 it holds from the fourth hero on, while hero_count wants exactly the
    /// number.
    /// </summary>
    private static readonly Dictionary<string, Func<GuideController, JsonTree, JsonTree, bool>> s_conditions = new()
    {
        ["activate_new_hero"] = static (c, _, ps) => c.CheckActivateNewHeroGuide(ps),
        ["new_feature_open"] = static (c, row, _) => c.CheckNewFeatureOpenGuide(row),
        ["new_mainline_dungeon"] = static (c, _, _) => c.CheckNewDungeonActivateGuide(),
        ["adjust_team"] = static (c, row, _) => c.m_heroCtrl?.ownHerosCount > row.GetInt("hero_count", 3),
        ["first_activate_skill"] = static (c, _, ps) => c.CheckCanActivateSkillGuide(ps),
        ["can_equip"] = static (c, _, ps) => c.CheckOnEquipGuide(ps),
        ["endless"] = static (_, _, _) => GlobalManager.instance.currentState is EndlessBattleState,
        ["has_item"] = static (c, row, ps) => c.CheckHasItems(row, ps),
        ["meet_enemy_hero"] = static (_, row, _) => IsEnemyMet(row.GetString("hero_id")),
        ["enter_level"] = static (_, row, _) => CheckLevelID(row.GetString("level_id")),
        ["achievement_can_finish"] = static (c, row, ps) => c.CheckAchievementCanFinish(row, ps),
        ["property"] = static (c, row, _) => c.CheckProperty(row),
        ["hero_count"] = static (c, row, _) => (c.m_heroCtrl?.ownHerosCount ?? 0) == row.GetInt("hero_count"),
        ["daily_task_upgrade_skill"] = static (c, _, ps) => c.CheckDailyTaskUpgradeSkill(ps),
        ["can_hero_upgrade"] = static (c, _, ps) => c.CheckUpgradeHero(ps),
    };

    /// <summary>All conditions must hold; an unknown one is passed over unless it comes first.</summary>
    private bool MayBegin(GuideTypeRow row, JsonTree ps)
    {
        List<string> names = row.Condition;
        // True only for an empty list, so a row without conditions may begin at once. With an
        // unknown name in front it is still false when the loop tests it, and the lesson is
        // refused; after a check that held, an unknown name leaves it true.
        bool holds = names.Count == 0;
        foreach (string name in names)
        {
            if (s_conditions.TryGetValue(name, out Func<GuideController, JsonTree, JsonTree, bool>? check)) holds = check(this, row, ps);
            else Log.Error("unknown guide type" + name);
            if (!holds) return false;
        }
        return holds;
    }

    private bool CheckActivateNewHeroGuide(JsonTree ps)
    {
        // Takes the first hero not yet activated for whom the bag holds enough fragments: with 30
        // needed, 30 will do and 29 won't.
        ObjectRow? hero = m_heroCtrl?.GetNoActivateHeros(static _ => true)
            .Find(row => m_itemCtrl!.GetItemCount(row.FragmentId) >= row.ActivateItemCount);
        ps.SetString("hero_id", hero?.Id);
        return hero is not null;
    }

    private bool CheckNewFeatureOpenGuide(JsonTree row)
    {
        string feature = row.GetString("sub_type");
        // The table is asked first, so a sub_type without a feature row fails before the feature
        // controller is needed.
        return ConfigManager.tables.Row<FeatureRow>(feature) is not null && Object.GetFeatureController()!.IsFeatureOpen(feature);
    }

    /// <summary>The campaign's second dungeon is open and untouched.</summary>
    private bool CheckNewDungeonActivateGuide()
    {
        if (Object.GetMainlineController() is not { } mainline || mainline.GetAreaList().FirstOrDefault() is not { } area) return false;
        // The pattern needs at least two dungeons in the first area; with a single one there is
        // nothing to open and the lesson waits.
        if (area.GetStringList("dungeon_ids") is not [_, string second, ..] || !mainline.IsDungeonActivate(area.GetString("id"), second, false)) return false;
        string first = ConfigManager.tables.Row<DungeonsRow>(second)!.LevelIds[0];
        // Untouched means that the first level of that dungeon isn't passed yet; once it is, this
        // lesson can no longer begin.
        return mainline.GetLevel(first) is { } level && !mainline.IsLevelPass(level);
    }

    /// <summary>The last hero with a skill to wake.</summary>
    private bool CheckCanActivateSkillGuide(JsonTree ps)
    {
        SkillController? skills = Object.GetSkillController();
        foreach (HeroRecord hero in m_heroCtrl ?? Enumerable.Empty<JsonTree>())
        {
            // There is no early return: a later hero overwrites both keys together, so the hero
            // and the skill noted belong to each other.
            if (skills?.GetSkillList(hero).Find(skill => skills.IsSkillCanAddActivatePoint(hero, skill)) is not { } found) continue;
            ps.SetString("hero_id", hero.Id);
            ps.SetString("skill_idx", found.GetString("id"));
        }
        return ps.GetString("skill_idx").Length > 0;
    }

    private bool CheckOnEquipGuide(JsonTree ps)
    {
        if (Object.GetEquipController() is not { } equipment) return false;
        foreach (HeroRecord hero in m_heroCtrl ?? Enumerable.Empty<JsonTree>())
        {
            for (int slot = 1; slot <= EquipmentSlots; slot++)
            {
                // Stops at the first hero, and at his lowest slot, for which the bag offers
                // something.
                if (equipment.GetHeroCanOnEquips(hero, slot).Count == 0) continue;
                ps.SetString("hero_id", hero.Id);
                ps.SetInt("slot_id", slot);
                return true;
            }
        }
        return false;
    }

    private bool CheckHasItems(JsonTree row, JsonTree ps)
    {
        // The order of item_ids decides: of several owned items the first listed is noted. Without
        // an item controller the comparison with null is false, and nothing is found.
        string? owned = row.GetStringList("item_ids").Find(id => m_itemCtrl?.GetItemCount(id) > 0);
        ps.SetString("item_id", owned);
        return owned is not null;
    }

    /// <summary>
    /// False outside a battle. Fallen fighters don't count, so the hero has to be alive at the
    /// moment of the check.
    /// </summary>
    private static bool IsEnemyMet(string heroId) =>
        GlobalManager.instance.currentBattleState?.bPlayerFormation is { } enemies
        && enemies.Any(fighter => !fighter.IsNullOrDead() && fighter.GetPropController()?.GetString("id") == heroId);

    /// <summary>
    /// An empty id is turned down first, or it would match a battle whose own LevelID is empty.
    /// </summary>
    private static bool CheckLevelID(string id) => id.Length > 0 && GlobalManager.instance.currentBattleState?.LevelID == id;

    /// <summary>
    /// Holds as soon as a task of the row's type is open, and notes which one is current; its
    /// progress isn't looked at.
    /// </summary>
    private bool CheckAchievementCanFinish(JsonTree row, JsonTree ps)
    {
        string type = row.GetString("task_type");
        if (m_taskCtrl?.IsTaskOpen(type) != true) return false;
        ps.SetString("task_id", m_taskCtrl.GetTask(type)?.GetString("cur_task"));
        return true;
    }

    private bool CheckProperty(JsonTree row)
    {
        List<string> pairs = row.GetStringList("property");
        // Names and wanted values alternate: "level", "5", "vip_level", "0" asks for level 5
        // exactly and vip_level 0. A name left over at the end is ignored, and an empty list
        // holds.
        for (int i = 0; i + 1 < pairs.Count; i += 2)
        {
            if (!int.TryParse(pairs[i + 1], CultureInfo.InvariantCulture, out int wanted) || m_propCtrl.GetInt(pairs[i]) != wanted) return false;
        }
        return true;
    }

    private bool CheckDailyTaskUpgradeSkill(JsonTree ps)
    {
        if (m_taskCtrl?.IsTaskOpen(SkillTask) != true || Object.GetSkillController() is not { } skills) return false;
        // Searches from the end of the hero list for one who has any skill; the lesson is then
        // about his skill at index 0.
        if (m_heroCtrl?.LastOrDefault(hero => skills.GetSkillList(hero).Count > 0) is not { } found) return false;
        ps.SetString("hero_id", found.GetString("id"));
        ps.SetInt("skill_idx", 0);
        return true;
    }

    private bool CheckUpgradeHero(JsonTree ps)
    {
        // The first hero in the list who can be upgraded with his next memory is taken; if there
        // is none, hero_id is set to null and the condition fails.
        HeroRecord? hero = m_heroCtrl?.FirstOrDefault(h => MemoryController.IsHeroCanUpgrade(h, MemoryController.GetNextMemoryNeedActivate(h)));
        ps.SetString("hero_id", hero?.Id);
        return hero is not null;
    }
}
