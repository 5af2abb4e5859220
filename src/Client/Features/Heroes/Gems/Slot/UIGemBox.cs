/*
 * Shows one gem slot of a hero and offers to fill, empty or upgrade it. OnShow copies the
 * parameters into fields, and UpdateUI switches the parts of the screen by whether the gem id has
 * a row. The buttons get their listeners once in OnStart and read the fields when pressed, so they
 * act on the slot shown last. Loading and upgrading are passed on to other screens; unloading is
 * asked about and then ordered here.
 */
namespace Dravo.Client;

/// <summary>One gem slot: the gem in it, and what can be done.</summary>
[Screen("GemBoxUI")]
public sealed class UIGemBox : XUI
{
    private HeroRecord m_hero = JsonTree.Empty;
    private string m_gem_id = "", m_slot_group = "";
    private int m_gem_slot;

    public static void Show(HeroRecord hero, string gem_id, string slot_group, int index) =>
        UIMgr.instance.ShowUI("GemBoxUI", JsonTree.Create("hero", hero, "gem_id", gem_id, "slot_group", slot_group, "index", index));

    [Sample]
    private static void OpenSample() => Show(GlobalManager.main_actor!.GetHeroController()!.First(), "GATK3", "2", 1);

    public override void OnStart()
    {
        base.OnStart();
        xButton("upgrade").SetListener(() =>
        {
            UIUpgradeGem.Show(m_gem_id, m_hero, m_slot_group, m_gem_slot);
            CloseUI();
        });
        xButton("load").SetListener(() =>
        {
            CloseUI();
            UIGemLoad.Show(m_hero.Id, m_slot_group, m_gem_slot);
        });
        xButton("unload").SetListener(AskToUnload);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_hero = e.ps.GetSubJsonTree("hero") ?? JsonTree.Empty;
        (m_gem_id, m_slot_group, m_gem_slot) = (e.ps.GetString("gem_id"), e.ps.GetString("slot_group"), e.ps.GetInt("index"));
        UpdateUI();
    }

    private void UpdateUI()
    {
        // Null for an empty slot and for an unknown id alike; both show the load button and the
        // tip.
        ItemRow? gem = ConfigManager.tables.Row<ItemRow>(m_gem_id);
        xSubObject("load")!.SetActive(gem is null);
        xSubObject("unload")!.SetActive(gem is not null);
        // Comparing null with a number gives false, so an empty slot never counts as best. If the
        // highest grade were 5, a grade 4 gem would show the upgrade button, and a grade 5 gem the
        // "highest" sign in its place.
        bool isBest = gem?.Quality >= ConfigManager.misc.GemMaxQuality;
        xSubObject("upgrade")!.SetActive(gem is not null && !isBest);
        xSubObject("highest")!.SetActive(isBest);
        xSubObject("tip")!.SetActive(gem is null);
        xWidget<XGivesNow>("gives_now")!.Show(m_slot_group is Gems.Attack or Gems.Defence ? nameof(Dravo.Rules.Gems) : "", m_hero); // a gem in armour belongs to the gear
        SceneObject info = xSubObject("info")!;
        info.SetActive(gem is not null);
        // The part for the gem is already hidden by now, so its old contents may stay.
        if (gem is null) return;
        int quality = gem.Quality;
        XViewBox box = info.GetWidget<XViewBox>("gem")!;
        box.showTip = false;
        box.SetItem(m_gem_id, 1);
        info.GetWidget<Label>("name")!.SetItemName(gem);
        info.GetWidget<Label>("desc")!.SetQualityTextKey(gem.Desc, quality);
        info.GetWidget<Label>("gain")!.Text = GemTexts.GainOf(gem);
    }

    private void AskToUnload()
    {
        // The question names the price from the gem's row, or 0 when the row is missing. Nothing
        // is sent until the player confirms, and the screen closes through the order's callback.
        string question = Localization.Get("s_make_sure_unload_gem", ConfigManager.tables.Row<ItemRow>(m_gem_id)?.UninstallNeedMoney ?? 0);
        UIMgr.instance.ShowOKCancelMessageBox(question, () =>
            GlobalManager.main_actor!.GetGemController()!.UnloadGem(m_hero.Id, m_slot_group, m_gem_slot, CloseUI), null);
    }
}
