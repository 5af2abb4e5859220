namespace Dravo.Client;

/// <summary>What is left to win in each mode today, as its door tells it.</summary>
internal static class TodaysFights
{
    /// <summary>Fills the line "today" of a door; empty where a mode has no limit or is still closed.</summary>
    /// <param name="feature">The mode's row of table "feature".</param>
    public static void ShowToday(this SceneObject door, string feature)
    {
        if (door.GetWidget<Label>("today") is not { } line) return;
        bool isOpen = GlobalManager.main_actor!.GetFeatureController()!.IsFeatureOpen(feature);
        line.Text = isOpen ? Tell(feature, GlobalManager.main_actor!) : "";
    }

    private static string Tell(string feature, SceneObject player) => feature switch
    {
        "twm" => Left("s_today_ladder", player.GetTwmController()!.challenge_times, player.GetTwmController()!.bonus_add_honor),
        "ArenaUI" => Left("s_chat_portable", Localization.Get("s_noble_tickets"), player.GetArenaController()!.challenge_times), // they grow back all day
        "BloodBattleUI" => player.GetBloodBattleController()! is var march ? Left("s_today_march", march.LevelsLeft, march.resetTimes) : "",
        "Babel" => player.GetBabelController()!.CurLevel + 1 is var next && ConfigManager.tables.Row<BabelRow>(next) is null ? "" : Left("s_today_tower", next),
        "Endless" => Left("s_today_watches", player.GetEndlessController()!.canCombatTimes),
        "WorldBossMainUI" when player.GetBossNews()?.IsBossAway == true => Left("s_today_boss_away", ConfigManager.misc.WorldBossEveryHours),
        "WorldBossMainUI" => Left("s_today_fights", player.GetMonsterController()!.WorldBossFightsLeft),
        _ => "",
    };

    private static string Left(string text, params object[] numbers) => Localization.Get(text, numbers);
}
