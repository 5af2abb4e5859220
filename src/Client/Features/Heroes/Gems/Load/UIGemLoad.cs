/*
 * Lists the gems that fit one slot of a hero and sets the chosen one. OnShow stores hero, group
 * and slot in fields, ShowGems fills the list from the item table and the player's counts, and
 * Load sends the order through GemController. A change of the player's items runs ShowGems again
 * with the same fields.
 */
namespace Dravo.Client;

/// <summary>The gems that fit a slot: the player's own first, then those he could get.</summary>
[Screen("GemLoadUI")]
public sealed class UIGemLoad : XUI
{
    private string m_hero_id = "", m_slot_group = "";
    private HeroRecord m_hero = JsonTree.Empty;
    private int m_slot;

    private static SceneObject Actor => GlobalManager.main_actor!;

    public static void Show(string hero_id, string slot_group, int index) =>
        UIMgr.instance.ShowUI("GemLoadUI", JsonTree.Create("hero_id", hero_id, "slot_group", slot_group, "index", index));

    [Sample]
    private static void OpenSample() => Show(Actor.GetHeroController()!.First().GetString("id"), Gems.Attack, 1);

    public override void OnStart()
    {
        base.OnStart();
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["items"], this, ShowGems);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_hero_id, m_slot_group, m_slot) = (e.ps.GetString("hero_id"), e.ps.GetString("slot_group"), e.ps.GetInt("index"));
        // Without a known hero the screen stops here, and the list is not filled anew.
        if (m_hero_id.Length == 0 || Actor.GetHeroController()!.GetHeroByID(m_hero_id)?.As<HeroRecord>() is not { } hero) return;
        m_hero = hero;
        ShowGems();
        // Done only on opening, so a refill after a change of items doesn't ask for a jump to the
        // top.
        ScrollView.At(xWidget<XList>("list")!.Object)?.ResetPosition();
    }

    private void ShowGems()
    {
        // One sort key does both orders: minus the grade for owned gems, plus the grade for the
        // rest. Owned grades 3 and 5 with unowned 1 and 2 give -3, -5, 1 and 2, so the list reads
        // 5, 3, 1, 2.
        ItemController items = Actor.GetItemController()!;
        // Owned ones, the best first; then the others, the cheapest first.
        List<(JsonTree Gem, int Count)> gems = [.. ConfigManager.tables.Rows<ItemRow>().Where(row => Gems.Fits(m_hero, m_slot_group, row, ConfigManager.tables))
            .Select(row => (row, items.GetItemCount(row.Id)))
            .OrderBy(static pair => pair.Item2 > 0 ? -pair.row.Quality : pair.row.Quality)];
        xWidget<XList>("list")!.Fill(gems, ShowGem);
    }

    private void ShowGem(Widget row, (JsonTree Gem, int Count) offer)
    {
        (JsonTree gem, int count) = offer;
        int quality = gem.As<ItemRecord>().Quality;
        XViewBox box = row.GetWidget<XViewBox>("vb")!;
        box.SetItem(gem);
        box.SetRbText(WidgetEx.Digits(count));
        row.GetWidget<Label>("name")!.SetItemName(gem);
        row.GetWidget<Label>("desc")!.SetQualityText(GemTexts.GainOf(gem), quality);
        // What the hero can't wear yet stands in its place by worth, but steps back.
        row.Alpha = Gems.IsReadyFor(m_hero, quality, ConfigManager.tables) ? 1 : 0.6f;
        Button button = row.GetWidget<Button>("btn")!;
        // Depends on the count alone. A gem that is owned but too good for the hero can still be
        // pressed, and Load then tells why it can't be worn.
        button.IsInteractable = count > 0;
        button.SetListener(() => Load(gem));
    }

    /// <summary>
    /// Asks again whether the hero is ready, as the dimmed rows stay clickable. The screen closes
    /// only through the callback of the order, not at the press.
    /// </summary>
    private void Load(ItemRow gem)
    {
        int quality = gem.Quality;
        if (Gems.IsReadyFor(m_hero, quality, ConfigManager.tables))
            Actor.GetGemController()!.LoadGem(m_hero_id, m_slot_group, gem.Id, m_slot, CloseUI);
        else
            UIMgr.instance.ShowMessage(Localization.Get("s_gem_need_quality_not_enough", quality,
                HeroController.QualityLevelToName(Gems.NeededStep(quality, ConfigManager.tables), true)));
    }
}
