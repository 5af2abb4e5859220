/*
 * Two price displays that look at what the player has on each rendered frame, so they need no
 * property listener. XMoneyNeed takes the property by name and shows the price alone or as have
 * and need. XStaminaNeed remembers the pair it drew last and writes its label only when that pair
 * changes.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>A price; red while the player can't pay it.</summary>
public sealed class XMoneyNeed : XUIBehaviour
{
    /// <summary>
    /// Amount last written by ShowOwned, so that frames without a change leave the text alone.
    /// </summary>
    private int m_last_count;
    private bool m_show_cur_count;
    private Label? m_lbl;

    /// <summary>A property of the player.</summary>
    public string moneyType { get; set; } = "money";

    public int needCount { get; set; }

    /// <summary>
    /// Looked up at first use and again once the label is no longer alive; without one named
    /// "value", a Label among the children is taken.
    /// </summary>
    private Label? Value => m_lbl.IsAlive() ? m_lbl : m_lbl = xLabel("value") ?? Object.GetComponentInChildren<Label>();

    public void SetMoneyCount(int money) => SetMoneyCount("money", money, false);

    public void SetMoneyCount(string type, int need_count, bool show_cur_count)
    {
        (moneyType, needCount, m_show_cur_count) = (type, need_count, show_cur_count);
        // Only the text is set here; the colour follows with the next frame update.
        if (!show_cur_count) Value!.SetInt(need_count);
        else if (GlobalManager.main_actor?.GetPropController() is { } player) ShowOwned(player.GetInt(type));
    }

    public override void OnRenderFrameUpdate()
    {
        if (GlobalManager.main_actor?.GetPropController() is not { } player || Value is not { } label) return;
        int owned = player.GetInt(moneyType);
        // Having exactly the price is enough: 50 for 50 is white, 49 is red.
        label.TextColour = owned < needCount ? SKColors.Red : SKColors.White;
        if (m_show_cur_count && owned != m_last_count) ShowOwned(owned);
    }

    private void ShowOwned(int owned)
    {
        Value!.Text = WidgetEx.Share(owned, needCount);
        m_last_count = owned;
    }
}

/// <summary>A price in stamina, beside what the player has.</summary>
public sealed class XStaminaNeed : XUIBehaviour
{
    private (int Owned, int Need) m_shown = (-1, -1);

    public string staminaType { get; set; } = "stamina";

    public int needCount { get; set; }

    public override void OnStart() { }

    public void SetStaminaCount(int stamina) => SetStaminaCount("stamina", stamina);

    public void SetStaminaCount(string type, int stamina)
    {
        (staminaType, needCount) = (type, stamina);
        Object.GetComponentInChildren<Label>()!.SetInt(stamina);
        // Makes the next frame draw even if owned and needed are the same as before; otherwise the
        // bare number could stay.
        m_shown = (-1, -1);
    }

    public override void OnRenderFrameUpdate()
    {
        if (GlobalManager.main_actor?.GetMainActorController() is not { } player || xLabel("value") is not { } label) return;
        if (m_shown == (player.stamina, needCount)) return;
        m_shown = (player.stamina, needCount);
        label.TextColour = m_shown.Owned < needCount ? SKColors.Red : SKColors.White;
        label.Text = $"({WidgetEx.Share(m_shown.Owned, needCount)})";
    }
}
