/*
 * Crafts an item from its parts and lets the player walk down into parts that are crafted
 * themselves. m_itemStack holds that walk: OnShow puts the wanted item in, a click on a part adds
 * to it, the header row and the back button shorten it, and UpdateUI draws whatever is last.
 * CurItem needs at least one entry, so UpdateUI may run only once the stack is filled. Compound
 * asks where needed, sends the order and plays an animation, at whose end the page goes up one
 * step.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>
/// Makes equipment of other things. A part that can be made itself is one click deeper; the row on top leads back up. Where
/// plain materials come from tells the window of their sources.
/// </summary>
[Screen("EquipCompoundUI")]
public sealed class UIEquipCompound : XUI
{
    private const float FlyTime = 0.5f;

    /// <summary>The way from the wanted item down to the one that is shown.</summary>
    private readonly List<JsonTree> m_itemStack = [];

    private static SceneObject Actor => GlobalManager.main_actor!;

    private ItemRecord CurItem => m_itemStack[^1];

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("EquipCompoundUI", JsonTree.Create("item", ConfigManager.tables.Row<ItemRow>("harbour_armour")));

    public override void OnStart()
    {
        base.OnStart();
        xButton("CompoundBtn").SetListener(Compound);
        xButton("GoBackBtn").SetListener(() =>
        {
            // With one entry left there is nothing to go back to, so the button closes the window.
            if (m_itemStack.Count < 2) CloseUI();
            else BackToLastItem();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (e.ps.GetSubJsonTree("item")?.As<ItemRecord>() is not { } item) return;
        m_itemStack.Clear();
        // The table's row is preferred; the passed item serves only when the table lacks its id.
        m_itemStack.Add(ConfigManager.tables.Row<ItemRow>(item.Id) ?? item);
        UpdateUI();
    }

    public override void OnForeground()
    {
        base.OnForeground();
        // Counts in the bag may have changed while another window was in front.
        if (m_itemStack.Count > 0) UpdateUI();
    }

    private void BackToLastItem()
    {
        if (m_itemStack.Count > 1) m_itemStack.RemoveAt(m_itemStack.Count - 1);
        UpdateUI();
    }

    private void UpdateUI()
    {
        xWidget<XList>("HeaderItemList")!.Fill([.. Enumerable.Range(0, m_itemStack.Count)], (element, depth) =>
        {
            XViewBox box = element.Object.GetComponentInChildren<XViewBox>()!;
            box.showTip = false;
            box.SetItem(m_itemStack[depth]);
            box.SetSelected(depth == m_itemStack.Count - 1);
            box.SetListener(null, _ =>
            {
                // Cuts everything below the clicked entry: with three on the stack, depth 0
                // removes two from index 1 on, while a click on the last removes none.
                m_itemStack.RemoveRange(depth + 1, m_itemStack.Count - depth - 1);
                UpdateUI();
            });
        });
        xLabel("Name")!.SetItemName(CurItem);
        xWidget<XViewBox>("Equip")!.SetItem(CurItem);
        xLabel("Gain")!.Text = GemTexts.GainOf(CurItem);
        List<(string Id, int Need, int Shown, bool IsEnough)> parts = PartsOf(CurItem);
        xWidget<SpriteWidget>("TreeLine")!.SetSpriteName($"equip_craft_{parts.Count}");
        xWidget<XList>("MaterialItemList")!.Fill(parts, (element, part) => ShowPart(element, part.Id, WidgetEx.Share(part.Shown, part.Need), part.IsEnough));
        // Parts that are made on the way cost, too.
        int price = WholeRecipe?.Money ?? CurItem.NeedMoney;
        Label money = xLabel("Price")!;
        money.SetInt(price);
        money.TextColour = XColorTable.NameToColor(Actor.GetMainActorController()!.money < price ? "red" : "white");
        // Missing parts don't block the button, as Compound can have them made on the way.
        xButton("CompoundBtn")!.IsInteractable = parts.Count > 0;
    }

    /// <summary>
    /// Reckoned anew from the bag at each read. When it is null, UpdateUI shows the item's own
    /// price and Compound goes on without its question about extra parts.
    /// </summary>
    private Recipe? WholeRecipe => Recipe.Of(CurItem.Id, Actor.GetItemController()!.GetItemCount, ConfigManager.tables);

    /// <summary>Parts with what there is of them. What an earlier line takes is not there for a later one of the same kind.</summary>
    private static List<(string Id, int Need, int Shown, bool IsEnough)> PartsOf(ItemRow item)
    {
        List<ID_Count> needs = [.. JsonTree.ToID_CountArray(item.NeedItem)];
        Dictionary<string, int> claimed = [];
        List<(string, int, int, bool)> parts = [];
        for (int i = 0; i < needs.Count; i++)
        {
            (string id, int need) = (needs[i].id, needs[i].count);
            // Example: the item needs 2 and then 3 of the same id, with 4 in the bag. The first
            // line sees 4, the second 4 - 2 = 2, which is too few.
            int have = Actor.GetItemController()!.GetItemCount(id) - claimed.GetValueOrDefault(id);
            claimed[id] = claimed.GetValueOrDefault(id) + need;
            bool comesAgain = needs.FindIndex(i + 1, later => later.id == id) >= 0;
            // A line with plenty shows just its own need if the id comes again, so the example
            // gives 2 of 2 and then 2 of 3. Earlier claims can push the rest below zero, which is
            // shown as 0.
            parts.Add((id, need, have > need && comesAgain ? need : Math.Max(0, have), have >= need));
        }
        return parts;
    }

    private void ShowPart(Widget element, string id, string count, bool isEnough)
    {
        ItemRow row = ConfigManager.tables.Row<ItemRow>(id)!;
        XViewBox box = element.Object.GetComponentInChildren<XViewBox>()!;
        box.showTip = false;
        box.SetItem(row.Tree);
        Label number = element.GetWidget<Label>("num")!;
        number.Text = count;
        number.TextColour = isEnough ? SKColors.White : SKColors.Red;
        element.GetWidget<Label>("name")!.SetItemName(row);
        box.SetListener(row, _ =>
        {
            // Fewer than two entries in NeedItem counts as a plain material: its sources are shown
            // instead of going deeper.
            if (row.NeedItem.Count < 2)
            {
                UIItemOutput.ShowItemOutputUI(row);
                return;
            }
            m_itemStack.Add(row);
            UpdateUI();
        });
    }

    private void Compound()
    {
        ItemController items = Actor.GetItemController()!;
        // Read once, so that the question and the list of things to use up rest on the same
        // recipe.
        Recipe? whole = WholeRecipe;
        // Parts that are made on the way use up others, which the page doesn't show.
        if (whole is null || PartsOf(CurItem).TrueForAll(static part => part.IsEnough)) Make();
        else UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_craft_on_the_way", Goods.ListOf(whole.Parts.Select(static part => new ID_Count(part.Key, part.Value)).Append(new ID_Count("money", whole.Money)))), Make, null);

        // Without a recipe the list to use up is empty. The order itself goes out only from the
        // callback of AskToUseUp.
        void Make() => ItemController.AskToUseUp((whole?.Parts ?? []).SelectMany(part => items.FirstToGo(part.Key, part.Value)),
            () => items.OnCompound(CurItem, WhileShown<JsonTree>(_ => PlayCompoundAnimation())));
    }

    private void PlayCompoundAnimation()
    {
        // Whoever clicks twice wants one: the page shows what is left only when the parts have arrived.
        xButton("CompoundBtn")!.IsInteractable = false;
        // BackToLastItem removes the finished item unless it is the wanted one at the bottom, and
        // its UpdateUI sets the button's state again.
        Action<bool> end = WhileShown<bool>(_ =>
        {
            BackToLastItem();
            UIMgr.instance.ShowMessage("s_compound_success");
        });
        // The flight starts from the boxes on the page, so they are gathered before BackToLastItem
        // redraws the list.
        IEnumerable<SceneObject> parts = xWidget<XList>("MaterialItemList")!.children.Select(static element => element.Object.GetComponentInChildren<XViewBox>()!.Object);
        UIFlySceneObject.FlyToClone([.. parts], xWidget<XViewBox>("Equip")!.Object.Position, FlyTime, 0, 1, () => end(true));
    }
}
