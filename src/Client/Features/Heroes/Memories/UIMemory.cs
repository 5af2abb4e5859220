using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>The page of the hero list where a hero takes his next step of quality.</summary>
[Screen("MemoryUI")]
public sealed class UIMemory : XUI
{
    private JsonTree m_hero = JsonTree.Empty;
    private JsonTree? m_memory;
    private Button m_activateBtn = null!;

    public UIMemory() => m_mutexGroup = "Hero";

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("MemoryUI", GlobalManager.main_actor!.GetHeroController()!.First());

    public override void OnStart()
    {
        base.OnStart();
        m_activateBtn = xButton("activate")!;
        m_activateBtn.SetListener(() => GlobalManager.main_actor!.GetComponent<MemoryController>()!.ActivateMemory(m_hero, m_memory!.GetString("id"), () =>
        {
            UpdateUI();
            UIMgr.instance.OnEvent("HeroListUI", "UpdateHeroView", null);
        }));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_hero = e.ps;
        if (m_hero.Count == 0 || GlobalManager.main_actor is not { } actor) return;
        actor.GetPropController()!.SetPropertyChangeEventListener("money", this, OnMoneyChanged);
        UpdateUI();
    }

    private void OnMoneyChanged(XEvent e) => UpdateCost();

    private void UpdateUI()
    {
        try
        {
            UpdateSteps();
            m_memory = MemoryController.GetNextMemoryNeedActivate(m_hero);
            JsonTree after = m_hero.GetSubJsonTree("next_cp") ?? JsonTree.Empty;
            GainTable.Fill(xWidget<XLayout>("grow_info")!, after.GetKeys().OrderByDescending(WeightOf), HeroController.GetCombatProps(m_hero), after);
            UpdateCost();
        }
        catch (Exception e)
        {
            GlobalManager.LogException(e);
        }
    }

    /// <summary>What matters most stands first.</summary>
    private static float WeightOf(string property) =>
        PropertyFormatMgr.GetPropertyDescriptor(property)?.GetFloat("combat_power_conversion") ?? float.MaxValue;

    private void UpdateSteps()
    {
        int number = MemoryController.GetQualitySN(m_hero);
        bool hasNext = MemoryController.GetNextQuality(m_hero, out int quality, out int sub);
        GainTable.ShowStep(xLabel("lbl_cur_quality")!, m_hero.GetInt("quality"), m_hero.GetInt("sub_quality"));
        GainTable.ShowStep(xLabel("lbl_next_quality")!, quality, sub);
        foreach ((string name, int border) in (ReadOnlySpan<(string, int)>)[("cur_quality", number), ("next_quality", hasNext ? number + 1 : number)])
        {
            XViewBox box = xWidget<XViewBox>(name)!;
            box.SetHero(m_hero);
            box.SetBorder(XViewBox.GetHeroQualityBorder(border));
        }
    }

    private void UpdateCost()
    {
        XLayout cost = xWidget<XLayout>("consume_layout")!;
        cost.Clear();
        cost.SetCSSTag("memory/consume").auto_adjust_size = true;
        xSubObject("max")!.SetActive(m_memory is null);
        int price = m_memory?.GetInt("need_money") ?? 0;
        xWidget<XMoneyNeed>("activateNeedMoney")!.SetMoneyCount(price);
        bool hasAll = m_memory is not null && cost.AddHorizontal().SetCSSTag("memory/item_need").AddItemNeedList(MemoryController.NeedsOf(m_hero, m_memory));
        cost.Layout();
        m_activateBtn.IsInteractable = hasAll && GlobalManager.main_actor!.GetMainActorController()!.money >= price;
    }
}
