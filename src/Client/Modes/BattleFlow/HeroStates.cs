namespace Dravo.Client;

/// <summary>
/// What keeps heroes from a task. Whoever asks the player for a team hands it over by uid: flags like "defense", and how a hero
/// came out of an earlier battle.
/// </summary>
internal static class HeroStates
{
    public const string Free = "ok";
    public const string Dead = "death";

    private static readonly string[] s_byWeight = ["captive", Dead, "used", "start_out", "defense", "guarding", "go_home", "temp_use"];

    public static JsonTree? Find(JsonTree? states, HeroRecord hero) => states?.GetSubJsonTree(hero.Uid);

    /// <summary>The weightiest of a hero's states, or "ok".</summary>
    public static string Of(JsonTree? states, HeroRecord hero) =>
        Find(states, hero) is { } state ? Array.Find(s_byWeight, flag => flag == Dead ? IsDead(state) : state.GetBool(flag)) ?? Free : Free;

    /// <summary>Elsewhere, whatever the task is.</summary>
    public static bool IsAway(string state) => state is not (Free or Dead or "used");

    public static bool IsDead(JsonTree state) => state.GetBool(Dead) || state.GetString("S") == "D" || state.GetFloat("hp_percent", 1) == 0;
}
