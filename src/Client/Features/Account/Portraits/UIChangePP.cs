/*
 * Shows one portrait's price and demands and asks the server to activate it. Show passes the ID in
 * the event, OnShow stores it, and Fill works out price, demands and button state from the table
 * and the player's properties. Fill runs again when the diamond property changes, so the button
 * follows the balance. The click handler uses the ID and the price that the last OnShow and Fill
 * left in the fields.
 */
namespace Dravo.Client;

/// <summary>One portrait: what it costs and asks for, and the button that puts it on.</summary>
[Screen("ChangePPUI")]
public sealed class UIChangePP : XUI
{
    private string m_pp_id = "";
    private int m_need_diamond;
    private bool m_req_ok;
    private Button m_ok = null!;

    private static PropController? Player => GlobalManager.main_actor?.GetPropController();

    private static int Diamond => Player?.GetInt("diamond") ?? 0;

    public static void Show(string pp_id) => UIMgr.instance.ShowUI("ChangePPUI", JsonTree.Create("pp_id", pp_id));

    public static void ActivatePP(string pp_id, Action<JsonTree> callback) =>
        Server.Ask("/avatar/activate_pp", JsonTree.Create("pp_id", pp_id), reply => callback(reply));

    [Sample]
    private static void OpenSample() => Show("101");

    public override void OnStart()
    {
        base.OnStart();
        m_ok = xButton("sure")!;
        m_ok.SetListener(() =>
        {
            // An owned portrait needs 0 diamonds, so this check lets it pass.
            if (Diamond < m_need_diamond) UIMgr.instance.ShowMessage("s_no_enough_diamond");
            else ActivatePP(m_pp_id, _ => CloseUI());
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_pp_id = e.ps.GetString("pp_id");
        Player?.SetPropertyChangeEventListener("diamond", this, _ => Fill());
        Fill();
    }

    private void Fill()
    {
        // An ID that isn't in the table gets a blank row instead of null; the count check below
        // guards the picture against a row without data.
        ActorIconRow row = ConfigManager.tables.Row<ActorIconRow>(m_pp_id) ?? new();
        bool isOwned = Player?.GetBool("portraits." + m_pp_id) == true;
        m_need_diamond = isOwned ? 0 : row.Diamond;
        xSubObject("price")!.SetActive(!isOwned);
        Label price = xLabel("consume_value")!;
        price.SetInt(m_need_diamond);
        price.TextColour = XColorTable.NameToColor(Diamond < m_need_diamond ? "red" : "green");
        XTextureWithMask picture = xWidget<XTextureWithMask>("pp_panel")!;
        picture.SetMaskTexture(UIPP.Mask);
        if (row.Tree.Count > 0) picture.SetTextureBySpriteName(row.Res);
        Label demand = xLabel("req_text")!;
        // Must run before m_req_ok is read: DescribeDemand sets it along with the text.
        demand.Text = DescribeDemand(row);
        demand.TextColour = XColorTable.NameToColor(m_req_ok ? "green" : "red");
        m_ok.IsInteractable = Diamond >= m_need_diamond && m_req_ok;
    }

    /// <summary>The last demand that the portrait makes; all of them have to be met.</summary>
    private string DescribeDemand(ActorIconRow row)
    {
        string text = "";
        m_req_ok = true;
        MainActorController? actor = GlobalManager.main_actor?.GetMainActorController();
        if (row.NeedSkin is { Length: > 0 } skin)
        {
            text = Localization.Get("s_pp_need_skin_prompt");
            m_req_ok &= GlobalManager.main_actor?.GetSkinController()?.IsSkinActivate(skin) ?? false;
        }
        Demand("need_vip_level", actor?.vip_level ?? 0);
        Demand("need_babel_level", actor?.BabelLevel ?? 0);
        Demand("need_level", actor?.level ?? 0);
        return text;

        // A demand of 0 or less doesn't count. The text is overwritten while the result is
        // combined: VIP 3 needed with 5 reached, then level 30 needed with 20 reached, ends with
        // the level text and m_req_ok false.
        void Demand(string key, int reached)
        {
            int needed = row.Tree.GetInt(key);
            if (needed <= 0) return;
            text = Localization.Get($"s_pp_{key}_prompt", needed);
            m_req_ok &= reached >= needed;
        }
    }
}
