using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>Finds who stands in the way: a copy of somebody's team that is a little stronger from level to level.</summary>
internal static class MarchOpponents
{
    // Shares of the player's own team. Wounds are never healed, so a team like his own would stop him in the first third.
    private const double Weakest = 0.25;
    private const double Strongest = 0.661;

    /// <summary>The more skills heroes have, the better they get along with their wounds.</summary>
    private const double StrongerWithLevel = 0.00212;

    private static readonly string[] s_strength = ["attack", "max_hp", "physical_defense", "magical_defense"];

    /// <summary>Gives a level its opponent, unless it has one.</summary>
    public static void Match(PlayerWriter player, int level) => Refusal.Unless(TryMatch(player, level), "s_search_no_find");

    /// <returns>False when nobody else lives there.</returns>
    public static bool TryMatch(PlayerWriter player, int level)
    {
        string path = $"blood_battle.levels.{level}";
        player.Set($"{path}.activate", true);
        if (player.Has($"{path}.match")) return true;
        int levels = player.Tables.Table<BloodBattleRow>().Count;
        double strongest = Strongest + StrongerWithLevel * player.Int("level");
        int wanted = (int)(PlayerCard.BestPower(player.Record.Tree) * (Weakest + (strongest - Weakest) * (level - 1) / Math.Max(1, levels - 1)));
        HashSet<string> met = player.Keys("blood_battle.levels").Select(other => player.Text($"blood_battle.levels.{other}.match.uid")).ToHashSet();
        // In a small village somebody stands in the way again before the last level.
        Role? found = Company.WithPower(player.World, player.Role, [wanted], role => !met.Contains(role.Uid)).FirstOrDefault() ?? Company.WithPower(player.World, player.Role, [wanted]).FirstOrDefault();
        if (found is null) return false;
        player.Set($"{path}.match", Dress(player, found, wanted));
        player.Remove($"{path}.opponent_state");
        return true;
    }

    private static JsonTree Dress(PlayerWriter player, Role role, int wanted)
    {
        JsonTree card = PlayerCard.Of(player.World, role.Uid, "arena");
        card.Remove("hero_state");
        card["ride"] = player.World.Records.Get(role.Uid).Tree.GetString("ride");
        JsonTree team = new JsonTree();
        int power = Math.Max(1, card.GetInt("formation.0.t_cp"));
        foreach ((string uid, object? hero) in card.GetSubJsonTree("formation.0.heroes")!)
        {
            team[uid] = new JsonTree();
            Scale((JsonTree)hero!, (float)wanted / power);
        }
        card["team"] = team;
        card["t_cp"] = wanted;
        card.SetInt("formation.0.t_cp", wanted);
        return card;
    }

    /// <summary>Nobody in the village may be exactly as strong as the march wants him, so he eats more or less before.</summary>
    private static void Scale(HeroRecord hero, float factor)
    {
        hero.Tree["t_cp"] = (int)(hero.TCp * factor);
        foreach (JsonTree numbers in new[] { hero.NCp, hero.Cp }.OfType<JsonTree>())
            foreach (string name in s_strength)
                if (numbers.HaveOwnValue(name)) numbers[name] = (int)(numbers.GetInt(name) * factor);
    }
}
