namespace Dravo.Client;

/// <summary>Points at slots for which the bag holds something better.</summary>
public sealed partial class EquipController
{
    /// <summary>The bag is read once for all heroes, and the kinds of a slot once for each class.</summary>
    public void CheckIsEquipNeedHandle()
    {
        if (m_guideCtrl is null || m_itemCtrl is null) return;
        ILookup<string, JsonTree> bag = m_itemCtrl.GetItems(ITEM_TYPE.EQUIP).ToLookup(static item => item.GetString("category"));
        Dictionary<(string Talent, int Slot), List<JsonTree>> offers = [];
        foreach (JsonTree hero in Heroes)
        {
            (string uid, string talent, int level) = (hero.GetString("uid"), hero.GetString("talent"), hero.GetInt("level"));
            for (int slot = 1; slot <= Equipment.Slots; slot++)
            {
                if (!offers.TryGetValue((talent, slot), out List<JsonTree>? fitting))
                    offers[(talent, slot)] = fitting = [.. GetEquipType(hero, slot).SelectMany(category => bag[category])];
                JsonTree worn = GetEquip(hero, slot);
                m_guideCtrl.SetRedPromptState($"actor.hero.{uid}.equips.{slot}",
                    fitting.Exists(item => item.GetInt("limit_level") <= level && CompaerEquip(item, worn) > 0));
            }
        }
    }
}
