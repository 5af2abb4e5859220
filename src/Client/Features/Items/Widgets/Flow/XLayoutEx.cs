/*
 * Adds an actor's name or the contents of a reward to a layout. AddRewards reads amounts from the
 * reward's tree by key and passes them to the matching Add method.
 */
namespace Dravo.Client;

/// <summary>Blocks that several screens add to a layout.</summary>
public static partial class XLayoutEx
{
    public static XLayout AddActorName(this XLayout l, string name) => l.AddText(name, "lbl_actor_name_fixed");

    /// <summary>Everything in a reward, currencies and items.</summary>
    public static void AddRewards(this XLayout l, JsonTree? cfg)
    {
        // A missing reward adds nothing. The order of the calls below is the order in which the
        // blocks are added.
        if (cfg is null) return;
        Add("exp", l.AddExp);
        Add("money", l.AddMoney);
        Add("diamond", count => l.AddDiamond(count));
        Add("ti", l.AddTi);
        Add("alu", l.AddAlu);
        Add("oil", l.AddOil);
        Add("steel", l.AddSteel);
        Add("honor", l.AddHonor);
        Add("energy", l.AddEnergy);
        Add("stamina", l.AddStamina);
        Add("e_medal", l.AddEMedal);
        // Both lists use 0 columns; "ig_id" names a group that ItemGroupMgr turns into its items.
        if (cfg.GetStringList("item_list") is { Count: > 0 } items) l.AddItemList(items, 0);
        if (cfg.GetString("ig_id") is { Length: > 0 } group) l.AddItemList(ItemGroupMgr.GetItemList(group), 0);
        Add("union_score", l.AddUnionScore);
        Add("wood", l.AddWood);
        Add("water", l.AddWater);
        Add("crystal", l.AddCrystal);

        // Absent or zero amounts are skipped, assuming nothing about sign: a negative amount is
        // still passed on.
        void Add(string key, Action<int> add)
        {
            if (cfg.GetInt(key) is not 0 and var count) add(count);
        }
    }
}
