using Dravo.Server.Accounts;

namespace Dravo.Server;

/// <summary>The items of a role. Equal items lie on one stack; each piece of equipment is a record of its own.</summary>
internal sealed partial class PlayerCall
{
    /// <summary>Stands for diamonds wherever rewards are listed as items.</summary>
    public const string DiamondItem = "5019";

    private const string MoneyItem = "G";
    private const string ExperienceItem = "EXP";
    private const int Equipment = 2;

    /// <summary>How many of an item the role has, worn ones included.</summary>
    public int CountItem(string id) => Player.Keys("items").Where(uid => IsItem(uid, id)).Sum(uid => Player.Int($"items.{uid}.count"));

    public void GiveItem(string id, int count)
    {
        if (count <= 0) return;
        switch (id)
        {
            case DiamondItem: Player.Add("diamond", count); return;
            case MoneyItem: Player.Add("money", count); return;
            case ExperienceItem: GainExperience(count); return;
        }
        var isEquipment = Tables.Row("item", id)?.GetInt("type", 0) == Equipment;
        if (!isEquipment && Player.Keys("items").Find(uid => IsItem(uid, id)) is { } stack)
        {
            Player.Add($"items.{stack}.count", count);
            return;
        }
        for (var piece = 0; piece < (isEquipment ? count : 1); piece++)
        {
            var uid = $"i{Secrets.NewReadable(9)}";
            Player.Set($"items.{uid}", Trees.Of(("uid", uid), ("id", id), ("count", isEquipment ? 1 : count)));
        }
    }

    /// <summary>Takes items away, or refuses the request when there are too few. Worn pieces stay; the least enhanced go first.</summary>
    public void TakeItem(string id, int count)
    {
        if (count < 0) throw new ArgumentOutOfRangeException(nameof(count), count, $"items {id} to take");
        HashSet<string> worn = WornItems();
        List<string> free = Player.Keys("items").Where(uid => IsItem(uid, id) && !worn.Contains(uid))
            .OrderBy(uid => Player.Int($"items.{uid}.enhance_level")).ThenBy(uid => Player.Int($"items.{uid}.enhance_exp")).ToList();
        Refusal.When(free.Sum(uid => (long)Player.Int($"items.{uid}.count")) < count, "s_error_no_enough_items");
        foreach (var uid in free)
        {
            var taken = Math.Min(count, Player.Int($"items.{uid}.count"));
            if (taken == 0) break;
            if (Player.Add($"items.{uid}.count", -taken) == 0) Player.Remove($"items.{uid}");
            count -= taken;
        }
    }

    /// <summary>Pays with a list of item ids and counts in turn, as the tables write them.</summary>
    public void TakeItems(IReadOnlyList<string> pairs, int times = 1)
    {
        foreach (var (id, count) in Pairs(pairs)) TakeItem(id, checked(count * times));
    }

    public void GiveItems(IReadOnlyList<string> pairs)
    {
        foreach (var (id, count) in Pairs(pairs)) GiveItem(id, count);
    }

    public static IEnumerable<(string Id, int Count)> Pairs(IReadOnlyList<string> list)
    {
        for (var i = 0; i + 1 < list.Count; i += 2) yield return (list[i], int.Parse(list[i + 1]));
    }

    private bool IsItem(string uid, string id) => Player.Text($"items.{uid}.id") == id;

    private HashSet<string> WornItems() => Player.Keys("hero")
        .SelectMany(hero => Player.Keys($"hero.{hero}.equip").Select(slot => Player.Text($"hero.{hero}.equip.{slot}.uid")))
        .ToHashSet();
}
