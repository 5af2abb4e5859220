/*
 * Fills the parts of the combat screen that tell who fights, how long the battle may last and
 * which log lines came last. UpdateUI runs the arena, time, index and log methods once OnShow has
 * stored both players and the battle type. Later log lines come through OnNotifyBattleLog, which
 * shares m_logs with ResetLog. UpdateArenaPlayerUI works only on the panel and player it is given,
 * and asks IconOf for a picture.
 */
namespace Dravo.Client;

/// <summary>Who fights whom, for how long, and what has happened.</summary>
public sealed partial class UICombatMain
{
    private const int MostLogLines = 2;

    private readonly List<string> m_logs = [];

    /// <summary>Both sides have a panel of their own.</summary>
    private bool m_is_1v1;

    /// <summary>The newest line stands below.</summary>
    [Message]
    public void OnNotifyBattleLog(string line)
    {
        m_logs.Add(line);
        if (m_logs.Count > MostLogLines) m_logs.RemoveAt(0);
        xLabel("battle_log_area/log1")!.Text = m_logs.Count > 1 ? m_logs[0] : "";
        xLabel("battle_log_area/log2")!.Text = m_logs[^1];
    }

    private void ResetLog()
    {
        xSubObject("battle_log_area")!.SetActive(SettingMgr.show_battle_log);
        if (!SettingMgr.show_battle_log) return;
        m_logs.Clear();
        // The empty line blanks both labels but counts as an entry, so the first real line still
        // stands below an empty one.
        OnNotifyBattleLog("");
    }

    private void UpdateArenaInfo()
    {
        SceneObject info = xSubObject("arena_info")!;
        info.SetActive(m_battleType != "endless");
        if (!info.ActiveSelf) return;
        UpdateArenaPlayerUI(info.FindSubObjectRecursive("a_player")!, m_a_player);
        UpdateArenaPlayerUI(info.FindSubObjectRecursive("b_player")!, m_b_player);
        // Endless battles return before this, and OnShow clears the flag first, so it doesn't
        // survive from an earlier battle.
        m_is_1v1 = true;
    }

    internal static void UpdateArenaPlayerUI(SceneObject panel, SceneObject? player)
    {
        if (player?.GetPropController() is not { } side) return;
        panel.GetWidget<Label>("actor_name")!.SetActorName(side.GetString("name"));
        panel.GetWidget<Label>("title_name")!.SetTextKey(side.GetString("title_name"));
        if (IconOf(player, side) is { Length: > 0 } icon) panel.GetWidget<XSpriteTexture>("icon")!.SetTextureBySpriteName(icon);
    }

    /// <summary>
    /// Tries three sources in order: an icon property, which wins even when its text is empty, then
    /// head_id, then the icon of the strongest hero in the formation's initial list. On an empty
    /// result the caller leaves the picture as it was.
    /// </summary>
    private static string IconOf(SceneObject player, PropController side)
    {
        if (side.__GetJsonTree().HaveProperty("icon")) return side.GetString("icon");
        if (side.GetString("head_id") is { Length: > 0 } head) return MainActorController.GetHeadSpriteName(head);
        return GetStrongestHero(player.GetFormationController()?.GetInitHeroList() ?? [])?.GetString("icon") ?? "";
    }

    private static JsonTree? GetStrongestHero(List<JsonTree> heroes) =>
        heroes.Where(static hero => HeroController.GetCombatPower(hero) > 0).MaxBy(HeroController.GetCombatPower);

    private void UpdateTimeInfo()
    {
        int limit = Battle!.maxBattleTime;
        xSubObject("Time")!.SetActive(limit >= 1);
        if (limit < 1) return;
        XBattleTimeCountDown clock = xWidget<XBattleTimeCountDown>("MaxTime")!;
        clock.flash = true;
        clock.StartCountdown(limit, XCountdown.MODE.M_S);
    }

    private void __update_battle_index()
    {
        xLabel("combat_name")?.SetTextKey(Battle!.BattleName);
        // The first battle, and one whose name already holds this text, shows no number.
        string number = Localization.Get("s_castle_battle_times", Battle!.BattleNo);
        SceneObject index = xSubObject("battleIndex")!;
        // The cup has the number in its battles' names.
        index.SetActive(Battle.BattleNo != 1 && !Battle.BattleName.Contains(number, StringComparison.Ordinal));
        if (index.ActiveSelf) index.GetWidget<Label>("Label")!.Text = number;
    }
}
