namespace Dravo.Client;

/// <summary>What something takes: items, each with have and need.</summary>
[Element("needrow", Base = "wrap", Template = nameof(box))]
public sealed class XItemNeeds : XBoxRow
{
    /// <returns>Whether the player has all of it.</returns>
    public bool SetNeeds(List<ID_Count> needs)
    {
        Fill(needs.Count, (shown, i) =>
        {
            XItemNeed need = shown.GetComponent<XItemNeed>()!;
            need.item_id = needs[i].id;
            need.need_count = needs[i].count;
        });
        return GlobalManager.main_actor?.GetItemController()?.HaveAllItem(needs) == true;
    }
}
