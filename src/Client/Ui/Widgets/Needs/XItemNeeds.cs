namespace Dravo.Client;

/// <summary>What something takes: a row of items, each with have and need.</summary>
public sealed class XItemNeeds : XUIBehaviour
{
    /// <summary>Whether the player has all of it.</summary>
    public bool SetNeeds(List<ID_Count> needs)
    {
        XList list = Object.GetComponent<XList>()!;
        list.Resize(needs.Count);
        for (int i = 0; i < needs.Count; i++)
        {
            XItemNeed shown = list[i].Object.GetComponent<XItemNeed>()!;
            shown.item_id = needs[i].id;
            shown.need_count = needs[i].count;
        }
        return GlobalManager.main_actor?.GetItemController()?.HaveAllItem(needs) == true;
    }
}
