/*
 * Draws the right side of the workshop for the target gem and starts the making. UpdateDetail
 * shows the gem, its gain and its price, and hands the text of what is missing to the button. Make
 * then either shows that text or sends the order. Since the text is fixed when the detail is
 * drawn, UpdateDetail has to run again whenever items, resources or the target change.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>The chosen gem and what it takes.</summary>
public sealed partial class UIUpgradeGem
{
    private void UpdateDetail()
    {
        int quality = m_target_gem.As<ItemRecord>().Quality;
        SceneObject info = xSubObject("info")!;
        XViewBox box = info.GetWidget<XViewBox>("vb")!;
        box.showTip = false;
        box.SetItem(m_target_gem);
        // Grade 1 has no lower gem to be compared with, so it gets no comparison.
        if (quality > 1) box.SetListener(m_target_gem, UIGemUpgrade.Compare);
        info.GetWidget<Label>("name")!.SetItemName(m_target_gem);
        info.GetWidget<Label>("desc")!.SetQualityTextKey(m_target_gem.As<ItemRecord>().Desc, quality);
        ShowGain(info);

        SceneObject need = xSubObject("need")!;
        need.SetActive(quality > 1);
        // A grade 1 gem has no price: the block is hidden and nothing is reported missing.
        string missing = quality > 1 ? ShowNeeds(need) : "";
        bool isReady = Gems.IsReadyFor(m_hero, quality, ConfigManager.tables);
        Label tip = xLabel("tip")!;
        tip.Text = Localization.Get("s_gem_need_quality_not_enough2", quality, HeroController.QualityLevelToName(Gems.NeededStep(quality, ConfigManager.tables), true));
        Button make = xButton("btn")!;
        // Missing goods don't disable the button. It stays pressable so that Make can say what is
        // lacking; only the hero's quality and grade 1 block it.
        make.IsInteractable = isReady && quality > 1;
        make.SetListener(() => Make(missing));
    }

    private void ShowGain(SceneObject info)
    {
        JsonTree after = m_target_gem.As<ItemRecord>().NCp ?? JsonTree.Empty;
        // Without a row for the lower gem the gain is drawn against an empty tree.
        JsonTree before = ConfigManager.tables.Row<ItemRow>(Gems.Below(m_target_gem))?.NCp ?? JsonTree.Empty;
        string name = after.GetKeysArray().FirstOrDefault("");
        info.GetWidget<XChange>("gain")!.SetProperty(name, before.GetFloat(name), after.GetFloat(name));
    }

    /// <returns>The text of the last thing that is missing; empty when all is there.</returns>
    private string ShowNeeds(SceneObject need)
    {
        string missing = "";
        string below = Gems.Below(m_target_gem);
        (int have, int count) = (m_gemCtrl.CountFor(m_target_gem, m_hero, m_slot_group, m_gem_slot), Gems.NeededCount(ConfigManager.tables));
        SceneObject item = need.FindSubObjectRecursive("needItem")!;
        item.GetComponentInChildren<XViewBox>()!.SetItem(below);
        Label value = item.GetWidget<Label>("value")!;
        value.Text = WidgetEx.Share(have, count);
        value.TextColour = have < count ? SKColors.Red : SKColors.White;
        // Later checks overwrite earlier ones. With too few gems and too little water, the water
        // text is returned.
        if (have < count) missing = Goods.Lack(below, count - have);
        // Runs through all resources even after one is missing, because ShowResource also draws
        // the amount and price.
        foreach (string resource in s_resources)
            if (!ShowResource(need, resource)) missing = resource == "money" ? "s_not_enough_money" : "s_no_enough_" + resource;
        return missing;
    }

    private bool ShowResource(SceneObject need, string resource)
    {
        (int have, int price) = (m_propCtrl.GetInt(resource), m_target_gem.GetInt("need_" + resource));
        Label label = need.GetWidget<Label>("need_" + resource)!;
        bool isEnough = have >= price;
        label.Text = $"{LocalizationMgr.FormatNumberByResource(have)}/{LocalizationMgr.FormatPrice(price)}";
        label.TextColour = isEnough ? SKColors.White : SKColors.Red;
        SceneObject place = label.Object.Parent!;
        // A resource that costs nothing is hidden.
        place.SetActive(price > 0);
        // The click keeps the answer from this drawing; a change of the resource redraws the
        // detail and so replaces it.
        place.SetListener(() =>
        {
            if (!isEnough) UIBuyResource.Show(resource);
        });
        return isEnough;
    }

    private void Make(string missing)
    {
        if (missing.Length > 0)
        {
            UIMgr.instance.ShowMessage(missing);
            return;
        }
        (string line, int quality) = (m_target_gem.As<ItemRecord>().Category, m_target_gem.As<ItemRecord>().Quality);
        // Selects the same gem again after the reply, with new counts, and ignores the value
        // passed in.
        Action<bool> done = WhileShown<bool>(_ => UpdateLines(line, quality));
        m_gemCtrl.UpgradeGem(m_target_gem.As<ItemRecord>().Id, m_hero.As<HeroRecord>().Id, m_slot_group, m_gem_slot, () => done(true));
    }
}
