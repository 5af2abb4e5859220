namespace Dravo.Client;

/// <summary>Back, once more, or to what makes heroes stronger.</summary>
public sealed partial class UILevelCombatFail
{
    /// <summary>Each opens a screen over the city; the page of the hero list has a screen of its own.</summary>
    private static readonly (string Button, string Screen, string Tab, string Page)[] s_links =
    [
        ("GoToHeroLevelUp", "HeroListUI", "", "HeroListUI"),
        ("GoToSkill", "HeroListUI", "Skill", "SkillUI"),
        ("GoToMemory", "HeroListUI", "Memory", "MemoryUI"),
        ("GoToHeroList", "HeroListUI", "Equip", "EquipListUI"),
        ("GoToRune", "HeroListUI", "Rune", "RuneUI"),
        ("GoToLottery", "LotteryUI", "", "LotteryUI"),
    ];

    /// <summary>Only an advice leads here, not a button of its own.</summary>
    private static readonly (string Button, string Screen, string Tab, string Page)[] s_advised =
    [
        ("GoToHalo", "HeroListUI", "Strengthen", "AureoleMainUI"),
        ("GoToQuests", "DailyTaskUI", "", "DailyTaskUI"),
    ];

    private void BindLinks()
    {
        foreach ((string button, _, _, string page) in s_links)
        {
            SceneObject link = xSubObject(button)!;
            // A road that is still closed to him would strand the player in the city.
            link.SetActive(GlobalManager.main_actor?.GetFeatureController()?.IsFeatureOpen(page) != false);
            link.SetListener(() => Follow(button, null));
        }
    }

    /// <param name="hero">Whom it is about; without him the page shows the one looked at last.</param>
    private static void Follow(string button, HeroRecord? hero)
    {
        (_, string screen, string tab, _) = Array.Find([.. s_links, .. s_advised], link => link.Button == button);
        JsonTree ps = tab.Length > 0 ? JsonTree.Create("param_1", tab) : new JsonTree();
        if (hero is not null) ps.SetSubJsonTree("hero", hero);
        // The root runs it, because this screen goes away on the road.
        GlobalManager.instance.StartRoutine(GoTo(screen, ps));
    }

    private static IEnumerator GoTo(string screen, JsonTree ps)
    {
        yield return CityMgr.instance.EnterCityAsync(new JsonTree());
        yield return UIMgr.instance.ShowUIAsync(screen, ps);
    }

    public override void OnEscape() => ReturnCity();

    private void ReturnCity() => GlobalManager.instance.currentState?.ReturnToLastUI();

    private void OnRetry()
    {
        if (GlobalManager.main_actor is not { } actor) return;
        if (m_type == BabelController.Mode) actor.GetBabelController()!.StartBattle(m_info.GetInt("level_id"));
        else if (m_type == GlobalManager.SN_ENDLESS) actor.GetEndlessController()!.EnterLevel(actor.GetEndlessController()!.levelID);
        else if (m_type == Mainline) actor.GetMainlineController()!.EnterMainlineLevel(actor.GetMainlineController()!.levelInfo);
    }
}
