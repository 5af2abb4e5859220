namespace Dravo.Client;

/// <summary>Equipment that is used up: which pieces go, and a question before a good one does.</summary>
public sealed partial class ItemController
{
    /// <summary>The pieces that the server takes when so many of an item go. Of other things there are no pieces.</summary>
    public IEnumerable<ItemRecord> FirstToGo(string id, int count) =>
        GetItems(ITEM_TYPE.EQUIP).Select(static item => item.As<ItemRecord>()).Where(item => item.Id == id).OrderBy(Equipment.Worth).Take(count);

    /// <summary>Asks before something enchanted is used up. Whatever takes equipment goes through here.</summary>
    /// <param name="goodFrom">The quality from which plain pieces are good, too.</param>
    public static void AskToUseUp(IEnumerable<ItemRecord> pieces, Action go, int goodFrom = int.MaxValue)
    {
        List<ItemRecord> good = [.. pieces.Where(piece => piece.EnhanceLevel > 0 || piece.Quality >= goodFrom)];
        if (good.Count == 0) go();
        else UIMgr.instance.ShowOKCancelMessageBox(good.Exists(static piece => Gems.In(piece).Count > 0) ? "s_treasure_with_gems" : "s_enchant_eats_treasure", go, null);
    }
}
