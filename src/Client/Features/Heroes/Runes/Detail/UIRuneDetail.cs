/*
 * Shows one rune with its gains and the number owned, and lets the player make more of it or grind
 * spare ones to dust. OnShow takes the rune's id, and UpdateUI loads its table row and then sets
 * up both halves through OfferMaking and OfferGrinding. The buttons read the number from their
 * picker and ask the server. After the reply Finish refreshes MakeRuneUI and this page, since
 * stock, dust and coins have changed, and then shows what was won.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>One rune: making some of it from dust and coins, and grinding spare ones.</summary>
[Screen("RuneDetailUI")]
public sealed class UIRuneDetail : XUI
{
    /// <summary>
    /// The layout must have a label for each number below this, "rune_attr0" and "rune_attr1".
    /// Gains beyond them are not shown.
    /// </summary>
    private const int MostLines = 2;

    private static readonly SKColor s_enough = new(20, 191, 194);

    private string m_runeID = "";
    private ItemRow m_runeInfo = new();

    private static RuneController Rune => GlobalManager.main_actor!.GetRuneController()!;

    public static void Show(ItemRow rune) => UIMgr.instance.ShowUI("RuneDetailUI", rune);

    [Sample]
    private static void OpenSample() => Show(ConfigManager.tables.Row<ItemRow>("rune_bite_2")!);

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn_compose").SetListener(Compose);
        xButton("btn_decompose").SetListener(Decompose);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_runeID = e.ps.GetString("id");
        Guard.Run(this, static screen => screen.UpdateUI());
    }

    private void UpdateUI()
    {
        // With an unknown id the page stays as it was, and m_runeInfo keeps the row it had.
        if (RuneController.GetCfgItemByID(m_runeID) is not { } rune) return;
        m_runeInfo = rune;
        xWidget<SpriteWidget>("rune_icon")!.SetSpriteName(rune.Icon);
        xLabel("rune_name")!.SetItemName(rune);
        JsonTree gains = rune.NCp ?? JsonTree.Empty;
        string[] names = gains.GetKeysArray();
        for (int i = 0; i < MostLines; i++)
        {
            Label line = xSubObject("rune_attr" + i)!.GetComponent<Label>()!;
            // Labels are reused from rune to rune, so one without a gain has to be hidden or it
            // would keep the text of the rune before.
            line.Object.SetActive(i < names.Length);
            if (i < names.Length) line.Text = $"{Localization.Get(names[i])} +{PropertyFormatMgr.FormatPropValue(names[i], gains.GetFloat(names[i]))}";
        }
        xLabel("rune_have")!.Text = $"{Localization.Get("s_rune_have")} {Rune.GetPropItemCount(m_runeID)}";
        foreach (string side in (ReadOnlySpan<string>)["compose_desc", "decompose_desc"]) xSubObject(side)!.GetWidget<XViewBox>("icon")!.SetItem(Runes.Dust);
        OfferMaking();
        OfferGrinding();
    }

    private void OfferMaking()
    {
        (int dust, int coins) = (m_runeInfo.ComposeNeedCrystal, m_runeInfo.ComposeNeedMoney);
        (bool hasDust, bool hasCoins) = (Rune.Crystal >= dust, Rune.Money >= coins);
        SceneObject panel = xSubObject("compose_desc")!;
        (Label dustLabel, Label coinLabel) = (panel.GetWidget<Label>("crystal_price")!, panel.GetWidget<Label>("money_price")!);
        dustLabel.TextColour = hasDust ? s_enough : SKColors.Red;
        // Coins turn red only when there is enough dust, so just one shortage is marked at a time.
        // With too little of both, only the dust is red.
        coinLabel.TextColour = hasCoins || !hasDust ? s_enough : SKColors.Red;
        xButton("btn_compose")!.IsInteractable = hasDust && hasCoins;
        XSelectNumWidget picker = xWidget<XSelectNumWidget>("ComposeSelectNum")!;
        // The scarcer of the two sets the limit. With 1000 coins at 300 each and 50 dust at 20
        // each, the coins allow 3 and the dust 2, so 2 can be made. Math.Max keeps a price of 0
        // from dividing by zero.
        if (hasDust && hasCoins) picker.SetSelectNumWidget(1, Math.Min(Rune.Money / Math.Max(1, coins), Rune.Crystal / Math.Max(1, dust)), chosen => ShowPrice(chosen.GetInt("num")));
        else picker.SetSelectNumWidget(0, 0, null);
        // The picker has no callback in this case, so the price of a single rune is written here
        // to show what is needed.
        if (!hasDust || !hasCoins) ShowPrice(1);

        void ShowPrice(int count)
        {
            dustLabel.SetInt(count * dust);
            coinLabel.SetInt(count * coins);
        }
    }

    private void OfferGrinding()
    {
        int owned = Rune.GetPropItemCount(m_runeID);
        xButton("btn_decompose")!.IsInteractable = owned > 0;
        Label gain = xSubObject("decompose_desc")!.GetWidget<Label>("crystal_price")!;
        // With 4 owned the picker gets 1 and 4. With none it gets 0 and 0, and the button above is
        // disabled.
        xWidget<XSelectNumWidget>("DecomposeSelectNum")!.SetSelectNumWidget(Math.Min(1, owned), owned,
            chosen => gain.SetInt(chosen.GetInt("num") * m_runeInfo.DecomposeCrystal));
    }

    private void Compose()
    {
        int count = xWidget<XSelectNumWidget>("ComposeSelectNum")!.GetNum();
        // The row is held in a local because m_runeInfo may belong to another rune by the time the
        // server answers.
        ItemRow rune = m_runeInfo;
        Ask("/rune/akeyCompose", JsonTree.Create("rune_id", m_runeID, "count", count), () => Finish(rune, count));
    }

    private void Decompose()
    {
        int count = xWidget<XSelectNumWidget>("DecomposeSelectNum")!.GetNum();
        // Worked out before the request for the same reason: the page's rune may have changed when
        // the reply comes. Grinding 3 runes worth 5 dust each shows 15.
        int dust = count * m_runeInfo.DecomposeCrystal;
        Ask("/rune/akeyDecompose", JsonTree.Create("rune_id", m_runeID, "count", count), () => Finish(ConfigManager.tables.Row<ItemRow>(Runes.Dust)!, dust));
    }

    private void Finish(ItemRow won, int count)
    {
        UIMgr.instance.OnEvent("MakeRuneUI", "UpdateUI", null);
        UpdateUI();
        FlowWon(won, count);
    }

    /// <summary>
    /// Builds a record only for display. It gets its table row as prototype and changes nothing in
    /// the player's stock.
    /// </summary>
    internal static void FlowWon(ItemRow row, int count)
    {
        ItemRecord item = JsonTree.Create("id", row.Id, "count", count);
        item.Tree.prototype = row;
        UIFlowTip.FlowItem(Vector3.Zero, item, "flow_item", "");
    }
}
