namespace Dravo.Client;

/// <summary>What heroes are busy with, as the opener tells it.</summary>
public sealed partial class UIAdjustTeam
{
    private const string Free = "ok";

    private static readonly string[] s_states = ["captive", "death", "used", "start_out", "defense", "guarding", "go_home", "temp_use"];

    public bool IsHeroInState(JsonTree hero, string flag) => StateOf(hero)?.GetBool(flag) ?? false;

    /// <summary>The weightiest of a hero's states, or "ok".</summary>
    public string GetHeroState(JsonTree hero) => Array.Find(s_states, flag => IsHeroInState(hero, flag)) ?? Free;

    public bool IsCaptive(JsonTree hero) => IsHeroInState(hero, "captive");

    public bool IsNotUsable(JsonTree hero) => IsHeroInState(hero, "used");

    public bool IsDead(JsonTree hero) =>
        StateOf(hero) is { } state && (state.GetBool("death") || state.GetString("S") == "D" || state.GetFloat("hp_percent", 1) == 0);

    public bool IsStartOut(JsonTree hero) => GetHeroState(hero) is "start_out" or "defense" or "go_home" or "guarding" or "captive" or "temp_use";

    private JsonTree? StateOf(JsonTree hero) => m_hero_states?.GetSubJsonTree(hero.GetString("uid"));
}
