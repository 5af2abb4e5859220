namespace Dravo.Client;

/// <summary>
/// What keeps heroes from a task. Whoever asks the player for a team hands it over by uid: flags like "defense", and how a hero
/// came out of an earlier battle.
/// </summary>
internal static class HeroStates
{
    public const string Free = "ok";
    public const string Dead = "death";

    /// <summary>Up to here a health bar is red, and a hero's power promises more than he can do.</summary>
    private const float LowHealth = 0.5f;

    private static readonly string[] s_byWeight = ["captive", Dead, "used", "start_out", "defense", "guarding", "go_home", "temp_use"];

    public static JsonTree? Find(JsonTree? states, HeroRecord hero) => states?.GetSubJsonTree(hero.Uid);

    /// <summary>The weightiest of a hero's states, or "ok".</summary>
    public static string Of(JsonTree? states, HeroRecord hero) =>
        Find(states, hero) is { } state ? Array.Find(s_byWeight, flag => flag == Dead ? IsDead(state) : state.GetBool(flag)) ?? Free : Free;

    /// <summary>Elsewhere, whatever the task is.</summary>
    public static bool IsAway(string state) => state is not (Free or Dead or "used");

    /// <summary>These keep a hero out of any team.</summary>
    public static bool IsKept(string state) => state == Dead || IsAway(state);

    /// <summary>A share; whoever has no state is well.</summary>
    public static float HealthOf(JsonTree? states, HeroRecord hero) =>
        Find(states, hero) is not { } state ? 1 : IsDead(state) ? 0 : state.GetFloat("hp_percent", 1);

    public static bool IsLow(float health) => health <= LowHealth;

    public static bool IsAnyLow(JsonTree? states, IEnumerable<JsonTree> heroes) => heroes.Any(hero => IsLow(HealthOf(states, hero)));

    public static bool IsDead(JsonTree state) => state.GetBool(Dead) || state.GetString("S") == "D" || state.GetFloat("hp_percent", 1) == 0;
}
