namespace Dravo.Server.Players;

/// <summary>Gives what tables and letters promise in the one form that all of them share.</summary>
internal static class Rewards
{
    private static readonly string[] s_amounts =
    [
        "diamond", "money", "honor", "w_boss_score", "union_score", "king_score", "endless_score", "water", "wood", "crystal",
        "energy", "stamina", "e_medal",
    ];

    /// <param name="reward">Amounts by name, "exp", "vip_exp", and items as a list of ids and counts.</param>
    public static void GiveReward(this PlayerWriter player, JsonTree reward)
    {
        foreach (var amount in s_amounts)
            if (reward.GetInt(amount, 0) is > 0 and var count) player.Add(amount, count);
        if (reward.GetInt("exp", 0) is > 0 and var experience) player.GainExperience(experience);
        if (reward.GetInt("vip_exp", 0) is > 0 and var loyalty) player.GainVip(loyalty);
        player.GiveItems(reward.GetStringList("item_list"));
        player.GiveItems(reward.GetStringList("item"));
    }

    /// <summary>Ranks follow from the sum of all loyalty.</summary>
    public static void GainVip(this PlayerWriter player, int amount)
    {
        var sum = player.Add("vip_exp", amount);
        var rank = player.Int("vip_level");
        while (player.Tables.Row<VipRow>(rank + 1) is { } next && sum >= next.Diamond) rank++;
        player.Set("vip_level", rank);
    }
}
