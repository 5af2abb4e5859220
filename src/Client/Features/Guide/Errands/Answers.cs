namespace Dravo.Client;

/// <summary>What lies over a page and has one obvious answer, whatever else is to be done.</summary>
internal static class Answers
{
    public const string Battlefield = "CombatUI";

    private const string Defeat = "LevelCombatFailUI";

    private static readonly Dictionary<string, Func<Outlook, Spot>> s_buttons = new()
    {
        ["MessageBox"] = static _ => Shown<UISkill>("SkillUI") is { IsAsking: true } ? new("btnList.0") : Spot.None,
        ["HeroDialogUI"] = static _ => new("NextBtn"),
        ["GuideDialogUI"] = static _ => new("GoOn"),
        [Battlefield] = static _ => ReadyHeroes().FirstOrDefault() is { } hero ? new(hero) : Spot.None,
        ["LevelCombatSuccessUI"] = static _ => new("Back"),
        [Defeat] = static _ => new("Back"),
        ["LevelUpUI"] = static _ => Beside,
        ["HeroQualityLevelupUI"] = static _ => Beside,
        ["FetterChangeUI"] = static _ => Beside,
        ["NewFunctionUI"] = static _ => new("OK"),
        ["GetHeroUI"] = static _ => new("Close"),
        ["BoxRewardUI"] = static _ => new("OK"),
        ["TakeBabelBigBoxRewardUI"] = static _ => new(IsSeen("TakeBabelBigBoxRewardUI", "OK") ? "OK" : "Close"),
        ["DailyBoxUI"] = static _ => new("btn"),
        ["HeroIntroUI"] = static _ => new("activate_hero"),
        ["AdjustTeamUI"] = static _ => new TeamAdvice(Shown<UILevelInfo>("LevelInfoUI")?.Row).NextChange(UIAdjustTeam.s_team) is { } hero ? Spot.FaceOf(hero) : new("OK"),
        ["EquipListUI"] = static _ => new(Shown<UIEquipList>("EquipListUI")!.Best is >= 0 and var place ? $"equipList.{place}.button" : "Close"),
        ["EquipOnInfoUI"] = static _ => Shown<UIEquipOnInfo>("EquipOnInfoUI")!.IsOutdone ? new("ChangeBtn") : Spot.None,
        ["SweepsLevelRewardUI"] = static now => new(now.ToSweep is not null && IsSeen("SweepsLevelRewardUI", "Close") ? "againBtn" : "Close"),
        ["SimpleLevelUpUI"] = static now => Feeding(Shown<UISimpleLevelUp>("SimpleLevelUpUI")!, now.Care),
    };

    /// <summary>A click on the shade closes the window.</summary>
    private static Spot Beside => new(XScreenModalShade.screenModalShadeName);

    public static bool Has(string screen) => s_buttons.ContainsKey(screen);

    /// <param name="next">Where the player had better go; a lost fight offers ways there.</param>
    public static Spot ButtonOf(string screen, Outlook now, Room? next) => (screen == Defeat ? next?.FromDefeat : null)?.Invoke(now) ?? s_buttons[screen](now);

    private static T? Shown<T>(string screen) where T : XUI => UIMgr.instance.IsUIActive(screen) ? UIMgr.instance.FindUI(screen)!.GetComponent<T>() : null;

    private static bool IsSeen(string screen, string button) => UIMgr.instance.FindUI(screen)!.FindSubObjectRecursiveByPath(button) is { ActiveInHierarchy: true };

    /// <summary>Nobody where the skills go off by themselves, and after the last blow.</summary>
    public static IEnumerable<string> ReadyHeroes() =>
        GlobalManager.instance.currentBattleState is { IsTeamAutoUseActiveSkill: false, battleState: BATTLE_STATE.START }
            ? Shown<UICombatMain>(Battlefield)!.ReadyHeroes.Select(static hero => "SkillBtnList." + hero) : [];

    /// <summary>One press on the hand gives a hungry hero all that he needs, as a held button would.</summary>
    public static void FeedOn(TeamCare care)
    {
        if (Shown<UISimpleLevelUp>("SimpleLevelUpUI") is { } table) table.FeedTo(care.LevelAtTable(table.HeroLevel));
    }

    private static Spot Feeding(UISimpleLevelUp table, TeamCare care) =>
        table.IsBeingFed ? Spot.None : table.NextMeal(care.LevelAtTable(table.HeroLevel)) is { } meal ? new($"exp_list.{meal}") : Beside;
}
