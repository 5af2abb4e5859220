using Dravo.Server.Accounts;

namespace Dravo.Server.Players;

/// <summary>The items of a role. Equal items lie on one stack; each piece of equipment is a record of its own.</summary>
internal static class Bag
{
    private const string MoneyItem = "G";
    private const string ExperienceItem = "EXP";

    /// <summary>How many of an item lie in the bag. What heroes wear does not.</summary>
    public static int CountItem(this PlayerWriter player, string id) => player.Keys("items").Where(uid => IsItem(player, uid, id)).Sum(uid => player.Int($"items.{uid}.count"));

    public static void GiveItem(this PlayerWriter player, string id, int count)
    {
        if (count <= 0) return;
        switch (id)
        {
            case ItemRow.Diamonds: player.Add("diamond", count); return;
            case MoneyItem: player.Add("money", count); return;
            case ExperienceItem: player.GainExperience(count); return;
        }
        bool isEquipment = player.Tables.Row<ItemRow>(id)?.Type == Equipment.ItemType;
        if (!isEquipment && player.Keys("items").Find(uid => IsItem(player, uid, id)) is { } stack)
        {
            player.Add($"items.{stack}.count", count);
            return;
        }
        for (int piece = 0; piece < (isEquipment ? count : 1); piece++)
        {
            string uid = $"i{Secrets.NewReadable(9)}";
            player.Set($"items.{uid}", Trees.Of(("uid", uid), ("id", id), ("count", isEquipment ? 1 : count)));
        }
    }

    /// <summary>Takes items away, or refuses the request when there are too few. The plainest go first.</summary>
    public static void TakeItem(this PlayerWriter player, string id, int count)
    {
        if (count < 0) throw new ArgumentOutOfRangeException(nameof(count), count, $"items {id} to take");
        List<string> free = player.Keys("items").Where(uid => IsItem(player, uid, id))
            .OrderBy(uid => Equipment.Worth(player.Tree($"items.{uid}")!)).ToList();
        Refusal.When(free.Sum(uid => (long)player.Int($"items.{uid}.count")) < count, "s_error_no_enough_items");
        foreach (string uid in free)
        {
            int taken = Math.Min(count, player.Int($"items.{uid}.count"));
            if (taken == 0) break;
            player.UseUp(uid, taken);
            count -= taken;
        }
    }

    /// <summary>The one way in which things leave the bag for good. Gems that were in them stay.</summary>
    public static void UseUp(this PlayerWriter player, string uid, int count)
    {
        ItemRecord thing = player.Tree($"items.{uid}")!;
        Refusal.When(count < 0 || thing.Amount < count, "s_error_no_enough_items");
        if (count == 0) return;
        if (player.Add($"items.{uid}.count", -count) == 0) player.Remove($"items.{uid}");
        foreach (string gem in Gems.In(thing)) player.GiveItem(gem, 1);
    }

    /// <summary>Pays with a list of item ids and counts in turn, as the tables write them.</summary>
    public static void TakeItems(this PlayerWriter player, IReadOnlyList<string> pairs, int times = 1)
    {
        foreach ((string id, int count) in Pairs(pairs)) player.TakeItem(id, checked(count * times));
    }

    public static void GiveItems(this PlayerWriter player, IReadOnlyList<string> pairs)
    {
        foreach ((string id, int count) in Pairs(pairs)) player.GiveItem(id, count);
    }

    public static IEnumerable<(string Id, int Count)> Pairs(IReadOnlyList<string> list)
    {
        for (int i = 0; i + 1 < list.Count; i += 2) yield return (list[i], int.Parse(list[i + 1]));
    }

    private static bool IsItem(PlayerWriter player, string uid, string id) => player.Text($"items.{uid}.id") == id;
}
