/*
 * Fills one panel of the daily gift, with a "common" face for a single good and a "year" face for
 * a list. The owner sets vip, and yearInfo for the yearly gift, then calls SetItem or SetYearItem,
 * which turns the right face up through ShowFace. The yearly face also has a button to the page
 * where memberships are sold.
 */
namespace Dravo.Client;

/// <summary>One thing of the daily gift, or the extra gift of those who are members for a whole year.</summary>
public sealed class XYellowDiamondPanel : XUIBehaviour
{
    /// <summary>Where the platform sells memberships, below the address in the settings.</summary>
    private const string PayPage = "/qzone/index.shtml?aid=";

    /// <summary>
    /// Read only while a face is being filled; a later change does not move the lock.
    /// </summary>
    public bool vip;
    public JsonTree yearInfo = JsonTree.Empty;

    public void SetSubscripts(int page) => xLabel("Subscripts")!.SetInt(page);

    /// <returns>How many diamonds it is worth.</returns>
    public int SetItem(string id, int count)
    {
        ShowFace("common");
        SceneObject face = xSubObject("common")!;
        face.GetWidget<XViewBox>("vb")!.SetItem(id);
        face.GetWidget<Label>("Count")!.Text = $"X {count}";
        // The label gives the worth of a single piece, the return value that of the whole count.
        face.GetWidget<Label>("Price")!.SetInt(YellowDiamondPage.WorthOf(id, 1));
        xSubObject("lock")!.SetActive(!vip);
        return YellowDiamondPage.WorthOf(id, count);
    }

    /// <inheritdoc cref="SetItem"/>
    public int SetYearItem(bool openYear)
    {
        ShowFace("year");
        List<string> reward = yearInfo.GetStringList("rewards");
        SceneObject face = xSubObject("year")!;
        face.GetWidget<XList>("list")!.Fill(JsonTree.ToID_CountArray(reward), static (row, good) => row.Object.GetComponent<XViewBox>()!.SetItem(good.id, good.count));
        int worth = YellowDiamondPage.WorthOf(reward);
        face.GetWidget<Label>("price")!.Text = Localization.Get("s_total_price_diamond", worth);
        SceneObject buy = face.FindSubObjectRecursive("btn")!;
        // Yearly members have nothing left to buy here.
        buy.SetActive(!openYear);
        buy.SetListener(OpenPayPage);
        // The yearly gift needs both, membership and a whole year; either one alone leaves the
        // lock on.
        xSubObject("lock")!.SetActive(!(vip && openYear));
        return worth;
    }

    private void ShowFace(string name)
    {
        // Both faces are set each time, so a panel that is used again does not keep the other one.
        foreach (string face in (string[])["common", "year"]) xSubObject(face)!.SetActive(face == name);
        Object.GetComponent<Widget>()!.IsSelected = name == "year";
    }

    private static void OpenPayPage()
    {
        JsonTree settings = ResourceManager.serverConfig;
        // The aid is encoded because it ends up in the query of the address. Without an address in
        // the settings a message appears and no page is opened.
        if (settings.GetString("yellow_diamond_pay_url") is { Length: > 0 } site) WebPages.Open(site + PayPage + XUtil.UrlEncode(settings.GetString("yellow_diamond_aid")));
        else UIMgr.instance.ShowMessage("s_yellow_diamond_no_host");
    }
}
