namespace Dravo.Client;

/// <summary>Back, once more, or to what makes heroes stronger.</summary>
public sealed partial class UILevelCombatFail
{
    /// <summary>Each opens a screen over the city, some with a page of it.</summary>
    private static readonly (string Button, string Screen, string Page)[] s_links =
    [
        ("GoToLottery", "LotteryUI", ""), ("GoToHeroLevelUp", "HeroListUI", "Equip"), ("GoToHeroList", "HeroListUI", "Equip"),
        ("GoToMemory", "HeroListUI", "Memory"), ("GoToSkill", "HeroListUI", "Skill"), ("GoToRune", "HeroListUI", "Rune"),
    ];

    private const string Runes = "RuneUI";

    private readonly MeantPress m_way = new();

    private static bool AreRunesOpen => GlobalManager.main_actor?.GetFeatureController()?.IsFeatureOpen(Runes) == true;

    private void BindLinks()
    {
        foreach ((string button, string screen, string page) in s_links)
            xButton(button).SetListener(() =>
            {
                if (!m_way.IsMeant()) return;
                // The root runs it, because this screen goes away on the road.
                if (button == "GoToRune" && !AreRunesOpen) UIMgr.instance.ShowMessage(GlobalManager.main_actor!.GetFeatureController()!.GetFeatureOpenStr(Runes));
                else GlobalManager.instance.StartRoutine(GoTo(screen, JsonTree.Create("param_1", page, "hero", WhomItHelps(button))));
            });
    }

    /// <summary>Of the campaign's team. Null where nobody stands out: the page knows whom it showed last.</summary>
    private static JsonTree? WhomItHelps(string button)
    {
        SceneObject player = GlobalManager.main_actor!;
        GuideController guide = player.GetGuideController()!;
        List<JsonTree> team = player.GetMainlineController()!.GetTeamHeros();
        return button switch
        {
            "GoToHeroLevelUp" => team.MinBy(static hero => hero.As<HeroRecord>().Level),
            "GoToHeroList" => team.Find(hero => guide.IsHeroEquipsNeedHandle(hero.As<HeroRecord>().Uid)),
            "GoToMemory" => team.Find(hero => guide.IsHeroMemorysNeedHandle(hero.As<HeroRecord>().Uid)),
            "GoToSkill" => team.Find(hero => guide.IsHeroSkillNeedHandle(hero.As<HeroRecord>().Uid)),
            _ => null,
        };
    }

    /// <summary>Whoever only wants the end of a lost battle clicks where the ways then come.</summary>
    public override void OnClickScreen()
    {
        if (!xSubObject("Ways")!.ActiveSelf) m_way.Hurry();
    }

    private static IEnumerator GoTo(string screen, JsonTree ps)
    {
        yield return CityMgr.instance.EnterCityAsync(new JsonTree());
        // Whoever is sent to the door on the way must find it, and not a page that covers it.
        if (GlobalManager.instance.currentState?.name == GlobalManager.SN_CITY) yield return UIMgr.instance.ShowUIAsync(screen, ps);
    }

    public override void OnEscape() => ReturnCity();

    private void ReturnCity() => GlobalManager.instance.currentState?.ReturnToLastUI();

    private void OnRetry()
    {
        if (GlobalManager.main_actor is not { } actor || !m_way.IsMeant()) return;
        if (m_type == BabelController.Mode) actor.GetBabelController()!.StartBattle(m_info.GetInt("level_id"));
        else if (m_type == GlobalManager.SN_ENDLESS) actor.GetEndlessController()!.EnterLevel(actor.GetEndlessController()!.levelID);
        else if (m_type == Mainline) actor.GetMainlineController()!.EnterMainlineLevel(actor.GetMainlineController()!.levelInfo);
    }
}
