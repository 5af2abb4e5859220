/*
 * Each public method takes one battle event, looks up the names through Localization and passes a
 * single tinted line to the "CombatUI" screen through UIMgr. Every line leaves through Post, which
 * drops it while s_show_log is false. Reset copies the player's setting into that flag, so a
 * change of the setting counts only after the next Reset.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>Turns what happens in a battle into short coloured lines for the combat screen. It keeps none of them.</summary>
public static class BattleLogMgr
{
    private static readonly SKColor s_loss = new(255, 0, 0), s_kill = new(0, 255, 0), s_change = new(255, 0, 255), s_end = new(255, 235, 4);

    private static bool s_show_log = true;

    /// <summary>The player's choice counts from the start of a battle to its end.</summary>
    public static void Reset() => s_show_log = SettingMgr.show_battle_log;

    public static void OnDie(SceneObject? dead, SceneObject? killer)
    {
        // Summoned monsters and soldiers fall without a line.
        if (!s_show_log || dead is null || dead.IsSummonMonster() || dead.IsSoldier()) return;
        // Comparing with true makes a missing battle state count as "not ours", so the line then
        // gets the colour of a kill.
        bool isOwn = GlobalManager.instance.currentBattleState?.aPlayerFormation.IsMyHero(dead) == true;
        string name = Localization.Get(Read(dead, "name2")), by = killer is null ? "" : NameOf(killer);
        // Poison may outlive whoever gave it.
        Post(by.Length > 0 ? "s_b_kill_a" : "s_dead", isOwn ? s_loss : s_kill, name, by);
    }

    public static void OnReborn(SceneObject? hero)
    {
        if (hero is not null) Post("s_log_hero_reborn", s_change, NameOf(hero));
    }

    public static void OnRenegade(SceneObject? hero)
    {
        if (hero is not null) Post("s_log_hero_renegade", s_change, NameOf(hero));
    }

    /// <summary>
    /// A battle without a winner still gets its line, with an empty name.
    /// </summary>
    public static void OnBattleOver(SceneObject? winner) =>
        Post("s_battle_over", s_end, winner is null ? "" : Localization.Get(Read(winner, "name")));

    private static void Post(string key, SKColor colour, string first, string second = "")
    {
        if (s_show_log) __post_to_view(XColorTable.TintString(Localization.Get(key, first, second), colour));
    }

    private static void __post_to_view(string line) => UIMgr.instance.OnEvent("CombatUI", "OnNotifyBattleLog", line);

    /// <summary>
    /// "name2" is preferred, and "name" steps in when the localized "name2" is empty.
    /// </summary>
    private static string NameOf(SceneObject hero) =>
        Localization.Get(Read(hero, "name2")) is { Length: > 0 } name ? name : Localization.Get(Read(hero, "name"));

    private static string Read(SceneObject actor, string property) => actor.GetPropController()?.GetString(property) ?? "";
}
