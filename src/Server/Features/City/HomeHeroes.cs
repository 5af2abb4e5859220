namespace Dravo.Server.Features;

/// <summary>
/// How the heroes at home feel. Battles over castles and fields leave them hurt; they recover by themselves a little each
/// hour, faster in a higher Drill Hall, or at once with broth.
/// </summary>
internal static class HomeHeroes
{
    /// <summary>Only heroes who are hurt or away have an entry.</summary>
    public const string Root = $"{TownTime.Root}.heroes";

    /// <summary>What may keep a hero from home, as the states of the world map call it.</summary>
    private static readonly string[] s_absences = ["start_out", "guarding", "go_home", "captive"];

    /// <summary>Leaves a hero with a share of his health; the rest has to heal.</summary>
    public static void SetHealth(this PlayerWriter player, string hero, float share)
    {
        player.RequireHero(hero);
        SetMissing(player, hero, (int)((1 - Math.Clamp(share, 0, 1)) * (double)TownTime.FullHealth));
    }

    /// <param name="absence">"start_out", "guarding", "go_home" or "captive"; null when he is home again.</param>
    public static void SetAbsence(this PlayerWriter player, string hero, string? absence)
    {
        player.RequireHero(hero);
        if (absence is not null) BrothHouse.Discharge(player, hero);
        foreach (string known in s_absences)
        {
            if (known == absence) player.Set($"{Root}.{hero}.{known}", true);
            else player.Remove($"{Root}.{hero}.{known}");
        }
        Tidy(player, hero);
    }

    public static bool IsHome(PlayerWriter player, string hero) => s_absences.All(absence => !player.Bool($"{Root}.{hero}.{absence}"));

    public static bool IsHurt(PlayerWriter player, string hero) => MissingParts(player, hero) > 0;

    /// <summary>Which part of his health a hero has.</summary>
    public static float Share(PlayerWriter player, string hero) => 1 - player.Int($"{Root}.{hero}.missing") / (float)TownTime.FullHealth;

    /// <summary>Health that a hero lacks, in parts of <see cref="TownTime.FullHealth"/>.</summary>
    public static int MissingParts(PlayerWriter player, string hero) => player.Int($"{Root}.{hero}.missing");

    /// <summary>Health that a hero lacks, in his own points.</summary>
    public static int Missing(PlayerWriter player, string hero)
    {
        int most = MostHealth(player, hero);
        return most - Health(player, hero, most);
    }

    /// <summary>All heroes as the screens of castle and map read them.</summary>
    public static JsonTree States(PlayerWriter player)
    {
        JsonTree states = new JsonTree();
        foreach (string hero in player.Keys("hero"))
        {
            int most = MostHealth(player, hero);
            JsonTree state = Trees.Of(("hp", Health(player, hero, most)), ("max_hp", most), ("hp_percent", Share(player, hero)),
                ("defense", player.Has($"town.defense.{hero}")));
            foreach (string absence in s_absences) state[absence] = player.Bool($"{Root}.{hero}.{absence}");
            if (player.Has($"prison.captive.{hero}")) state["captive"] = true;
            states[hero] = state;
        }
        return states;
    }

    /// <summary>At home, nobody's guest, and able to stand.</summary>
    public static bool IsReady(PlayerWriter player, string hero, JsonTree states) =>
        IsHome(player, hero) && !player.Has($"prison.captive.{hero}") && states.GetFloat($"{hero}.hp_percent") > 0;

    /// <summary>How a hurt hero comes into a battle; null for one who is well.</summary>
    public static JsonTree? WoundOf(string hero, JsonTree states) =>
        states.GetSubJsonTree(hero) is { } state && state.GetFloat("hp_percent", 1) is var share && share < 1
            ? Trees.Of(("hp", state.GetInt("hp")), ("hp_percent", share), ("S", share > 0 ? "H" : "D")) : null;

    /// <summary>These heroes as a team that feels its wounds.</summary>
    public static JsonTree WithWounds(PlayerWriter player, IEnumerable<string> heroes)
    {
        JsonTree states = States(player);
        JsonTree team = new JsonTree();
        foreach (string hero in heroes) team[hero] = WoundOf(hero, states) is { } wound ? Trees.Of(("state", wound)) : new JsonTree();
        return team;
    }

    /// <param name="parts">Health won, in parts of <see cref="TownTime.FullHealth"/>.</param>
    public static void Recover(PlayerWriter player, string hero, long parts)
    {
        if (parts > 0 && IsHurt(player, hero) && IsHome(player, hero))
            SetMissing(player, hero, (int)Math.Max(0, MissingParts(player, hero) - parts));
    }

    private static void SetMissing(PlayerWriter player, string hero, int missing)
    {
        if (missing > 0) player.Set($"{Root}.{hero}.missing", missing);
        else player.Remove($"{Root}.{hero}.missing");
        Tidy(player, hero);
    }

    private static void Tidy(PlayerWriter player, string hero)
    {
        if (player.Keys($"{Root}.{hero}").Count == 0) player.Remove($"{Root}.{hero}");
    }

    private static int MostHealth(PlayerWriter player, string hero) => Math.Max(1, (int)player.Float($"hero.{hero}.n_cp.max_hp"));

    /// <summary>Who has any health left has at least one point: a living fighter without health can't fight.</summary>
    private static int Health(PlayerWriter player, string hero, int most) =>
        Share(player, hero) is > 0 and var share ? Math.Max(1, (int)(share * most)) : 0;
}
