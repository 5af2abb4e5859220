namespace Dravo.Client;

/// <summary>What lies over a page and has one obvious answer, whatever else is to be done.</summary>
internal static class Answers
{
    public const string Battlefield = "CombatUI";

    private static readonly Dictionary<string, Func<Outlook, string>> s_buttons = new()
    {
        ["MessageBox"] = static _ => Shown<UISkill>("SkillUI") is { IsAsking: true } ? "btnList.0" : "",
        ["HeroDialogUI"] = static _ => "NextBtn",
        ["GuideDialogUI"] = static _ => "GoOn",
        [Battlefield] = static _ => ReadyHeroes().FirstOrDefault(""),
        ["LevelCombatSuccessUI"] = static _ => "Back",
        ["LevelCombatFailUI"] = static now => now.Next?.Room == Room.Friends ? "GoToLottery" : now.Next?.Room == Room.Heroes ? now.Care.WayFromDefeat : "Back",
        ["LevelUpUI"] = static _ => XScreenModalShade.screenModalShadeName,
        ["HeroQualityLevelupUI"] = static _ => XScreenModalShade.screenModalShadeName,
        ["FetterChangeUI"] = static _ => XScreenModalShade.screenModalShadeName,
        ["NewFunctionUI"] = static _ => "OK",
        ["GetHeroUI"] = static _ => "Close",
        ["BoxRewardUI"] = static _ => "OK",
        ["TakeBabelBigBoxRewardUI"] = static _ => IsSeen("TakeBabelBigBoxRewardUI", "OK") ? "OK" : "Close",
        ["DailyBoxUI"] = static _ => "btn",
        ["HeroIntroUI"] = static _ => "activate_hero",
        ["AdjustTeamUI"] = static _ => OtherMember() ?? "OK",
        ["EquipListUI"] = static _ => Shown<UIEquipList>("EquipListUI")!.Best is >= 0 and var place ? $"equipList.{place}.button" : "Close",
        ["EquipOnInfoUI"] = static _ => Shown<UIEquipOnInfo>("EquipOnInfoUI")!.IsOutdone ? "ChangeBtn" : "",
        ["SweepsLevelRewardUI"] = static now => now.ToSweep is not null && IsSeen("SweepsLevelRewardUI", "Close") ? "againBtn" : "Close",
        ["SimpleLevelUpUI"] = static now => Feeding(Shown<UISimpleLevelUp>("SimpleLevelUpUI")!, now.Care),
    };

    public static bool Has(string screen) => s_buttons.ContainsKey(screen);

    /// <returns>Empty while there is nothing to press.</returns>
    public static string ButtonOf(string screen, Outlook now) => s_buttons[screen](now);

    private static T? Shown<T>(string screen) where T : XUI => UIMgr.instance.IsUIActive(screen) ? UIMgr.instance.FindUI(screen)!.GetComponent<T>() : null;

    private static bool IsSeen(string screen, string button) => UIMgr.instance.FindUI(screen)!.FindSubObjectRecursiveByPath(button) is { ActiveInHierarchy: true };

    /// <summary>Nobody where the skills go off by themselves, and after the last blow.</summary>
    public static IEnumerable<string> ReadyHeroes() =>
        GlobalManager.instance.currentBattleState is { IsTeamAutoUseActiveSkill: false, battleState: BATTLE_STATE.START }
            ? Shown<UICombatMain>(Battlefield)!.ReadyHeroes.Select(static hero => "SkillBtnList." + hero) : [];

    private static string? OtherMember() =>
        new TeamAdvice(Shown<UILevelInfo>("LevelInfoUI")?.Row).NextChange(UIAdjustTeam.s_team) is { } hero ? TeamCare.FaceOf(hero) : null;

    /// <summary>One press on the hand gives a hungry hero all that he needs, as a held button would.</summary>
    public static void FeedOn(TeamCare care)
    {
        if (Shown<UISimpleLevelUp>("SimpleLevelUpUI") is { } table) table.FeedTo(care.LevelAtTable(table));
    }

    private static string Feeding(UISimpleLevelUp table, TeamCare care) =>
        table.IsBeingFed ? "" : table.NextMeal(care.LevelAtTable(table)) is { } meal ? $"exp_list.{meal}" : XScreenModalShade.screenModalShadeName;
}
