/*
 * Lists the portraits of the category whose tab is open. The name of the tab's object is the
 * category and is compared with Cat in the table rows; OnShow restores the last category and
 * UpdateUI rebuilds the list. A click on a picture opens UIChangePP for it.
 */
namespace Dravo.Client;

/// <summary>All portraits, by kind.</summary>
[Screen("PPUI")]
public sealed class UIPP : XUI
{
    internal const string Mask = "texture/mask/head_circle_mask";

    private string m_cat = "free";
    private UIToggleEx m_tab = null!;

    public static void Show() => UIMgr.instance.ShowUI("PPUI", new JsonTree());

    public override void OnStart()
    {
        base.OnStart();
        m_tab = xWidget<UIToggleEx>("tab")!.SetListener(() =>
        {
            m_cat = m_tab.currentTab!.Object.Name;
            UpdateUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_tab.SetTab(m_cat, false);
        UpdateUI();
    }

    public void UpdateUI()
    {
        List<ActorIconRow> rows = [.. ConfigManager.tables.Rows<ActorIconRow>().Where(row => row.Cat == m_cat)];
        XList list = xWidget<XList>("pp_list")!;
        list.Resize(rows.Count);
        list.ResetScroll();
        for (int i = 0; i < rows.Count; i++)
        {
            XTextureWithMask picture = list[i].Object.GetComponentInChildren<XTextureWithMask>()!;
            picture.SetMaskTexture(Mask);
            picture.SetTextureBySpriteName(rows[i].Res);
            // A copy for each turn: the click handlers would otherwise share i, which equals
            // rows.Count once the loop is over.
            string id = rows[i].Id;
            list[i].Object.SetListener(() => UIChangePP.Show(id));
        }
    }
}
