using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>
/// The lower part of every screen on which heroes grow: now, next, price and one button. The power it promises is the power
/// that the server sends, since both reckon by the same rules.
/// </summary>
public sealed class XGrowth : XPart
{
    private GrowthStep? m_step;

    public void Show(GrowthStep step, Action take)
    {
        m_step = step;
        bool isLast = step.After is null;
        JsonTree now = HeroStrength.Of(step.Hero, ConfigManager.tables).Whole();
        JsonTree after = step.After?.Invoke() ?? step.Hero;
        Part<XList>("gains").FillGains(now, isLast ? now : HeroStrength.Of(after, ConfigManager.tables).Whole());
        Part<XChange>("power").SetChange(HeroStrength.PowerOf(step.Hero, ConfigManager.tables), HeroStrength.PowerOf(after, ConfigManager.tables));
        Part<XGivesNow>("gives_now").Show(step.Road, step.Hero);
        foreach (string next in (ReadOnlySpan<string>)["gives", "power", "gains"]) xSubObject(next)!.SetActive(!isLast);
        Label missing = Part<Label>("missing");
        missing.Text = step.Missing.Length > 0 ? step.Missing : step.Besides;
        missing.TextColour = step.Missing.Length > 0 ? Palette.Bad : null;
        missing.Object.SetActive(missing.Text.Length > 0);
        ShowNeeds();
        xSubObject("complete")!.SetActive(isLast);
        xSubObject("take")!.SetActive(!isLast);
        xSubObject("more")?.SetActive(!isLast);
        xSubObject("Cost")!.SetActive(step.Price > 0);
        if (step.Text.Length > 0) Object.GetWidget<Label>("take/Text")!.SetTextKey(step.Text);
        Part<XPriceButton>("take").SetPrice(step.Good, step.Price, () => IfPossible(take));
    }

    public override void OnStart()
    {
        base.OnStart();
        // Who went to get what was missing finds it here when he comes back.
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["items", .. MainActorController.c_resource], this, ShowNeeds);
    }

    /// <summary>Does it, or tells the player what is missing.</summary>
    public void IfPossible(Action take)
    {
        if ((m_step?.WhyNot ?? "s_growth_complete") is { Length: > 0 } reason) UIMgr.instance.ShowMessage(reason);
        else take();
    }

    /// <summary>Takes the step and tells what it has brought: each property that grew, and the power.</summary>
    /// <param name="ask">Sends the request and calls back when the server has agreed.</param>
    public void Take(Action<Action> ask, Action done)
    {
        HeroRecord hero = m_step!.Hero;
        (int before, JsonTree old) = (HeroController.GetCombatPower(hero), HeroController.GetCombatProps(hero).Clone());
        ask(() =>
        {
            UIMgr.instance.PlaySound("sound/ui_equip_success");
            UIFlowTip.FlowAddProp(Vector3.Zero, JsonTree.Create("n_cp", GainRows.Between(old, HeroController.GetCombatProps(hero))), "flow_tip", "");
            int gain = HeroController.GetCombatPower(hero) - before;
            // The hero list tells of it by itself, except while it shows the pages of "Strengthen".
            if (gain > 0 && (!UIMgr.instance.IsUIActive("HeroListUI") || UIMgr.instance.IsUIActive("StrengthenUI")))
                UIFlowTip.FlowPowerTip(Vector3.Zero, WidgetEx.Digits(before + gain), $"+{WidgetEx.Digits(gain)}", "flow_power_tip", "");
            UIMgr.instance.OnEvent("HeroListUI", "UpdateHeroView", null);
            if (Object.IsAlive() && Object.ActiveInHierarchy) done();
        });
    }

    private void ShowNeeds()
    {
        if (m_step is not { } step) return;
        bool isLast = step.After is null;
        string scarce = isLast ? "" : step.Scarce;
        xSubObject("cost")!.SetActive(!isLast && (step.Needs.Count > 0 || step.Missing.Length > 0 || scarce.Length > 0));
        Part<XItemNeeds>("needs").SetNeeds(isLast ? [] : step.Needs);
        xSubObject("find")!.SetActive(scarce.Length > 0);
        xButton("sources")!.SetListener(() =>
        {
            if (MainActorController.c_resource.Contains(scarce)) XResourceNeed.Buy(scarce);
            else UIItemOutput.ShowItemOutputUI(scarce);
        });
    }
}
