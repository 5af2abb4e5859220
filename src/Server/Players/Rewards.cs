namespace Dravo.Server.Players;

/// <summary>Gives what tables and letters promise in the one form that all of them share.</summary>
internal static class Rewards
{
    private static readonly string[] s_amounts =
    [
        "diamond", "money", "honor", "w_boss_score", "union_score", "king_score", "endless_score", "water", "wood", "crystal",
        "energy", "stamina", "e_medal",
    ];

    private static readonly string[] s_experience = ["exp", "vip_exp"];
    private static readonly string[] s_items = ["item_list", "item"];

    /// <param name="reward">Amounts by name, "exp", "vip_exp", and items as a list of ids and counts.</param>
    public static void GiveReward(this PlayerWriter player, JsonTree reward)
    {
        foreach (string amount in s_amounts)
            if (reward.GetInt(amount, 0) is > 0 and var count) player.Add(amount, count);
        if (reward.GetInt("exp", 0) is > 0 and var experience) player.GainExperience(experience);
        if (reward.GetInt("vip_exp", 0) is > 0 and var loyalty) player.GainVip(loyalty);
        foreach (string list in s_items) player.GiveItems(reward.GetStringList(list));
    }

    /// <summary>Two rewards in one; empty when neither gives anything.</summary>
    public static JsonTree Sum(JsonTree a, JsonTree b)
    {
        JsonTree sum = new JsonTree();
        foreach (string amount in s_amounts.Concat(s_experience))
            if ((long)a.GetInt(amount, 0) + b.GetInt(amount, 0) is > 0 and var both) sum[amount] = (int)Math.Min(int.MaxValue, both);
        foreach (string list in s_items)
        {
            List<string> items = Bag.Pairs([.. a.GetStringList(list), .. b.GetStringList(list)]).GroupBy(static pair => pair.Id, static pair => pair.Count)
                .SelectMany(static one => (string[])[one.Key, $"{one.Sum()}"]).ToList();
            if (items.Count > 0) sum[list] = items;
        }
        return sum;
    }

    /// <summary>Whether a member of a letter belongs to what it gives.</summary>
    public static bool IsPart(string member) => s_amounts.Contains(member) || s_experience.Contains(member) || s_items.Contains(member);

    /// <summary>Ranks follow from the sum of all loyalty.</summary>
    public static void GainVip(this PlayerWriter player, int amount)
    {
        int sum = player.Add("vip_exp", amount);
        int rank = player.Int("vip_level");
        while (player.Tables.Row<VipRow>(rank + 1) is { } next && sum >= next.Diamond) rank++;
        player.Set("vip_level", rank);
    }
}
