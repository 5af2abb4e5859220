/*
 * Offers one draw or ten for a festival, in one of two kinds whose number decides the title and
 * the currency. Show packs its arguments into the tree that OnShow reads back into the fields.
 * UpdateFree then sets both price buttons, and does so again when a message or a new day brings
 * another free count.
 */
namespace Dravo.Client;

/// <summary>One draw or ten. Free draws are single ones.</summary>
[Screen("CultureUI")]
public sealed class UICulture : XUI
{
    private const int High = 2;

    private int m_type, oncePrice;
    private string m_id = "";

    public UICulture() => modal = MODAL_TYPE.MODAL;

    protected override bool HasSubject => RunningActivity.IsOn(m_id);

    public static void Show(int type, string id, int onceNeedPrice, int freeCount) =>
        UIMgr.instance.ShowUI("CultureUI", JsonTree.Create("type", type, "id", id, "oncePrice", onceNeedPrice, "freeCount", freeCount));

    [Sample]
    private static void OpenSample() => Show(High, "tent_1", 30, 1);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_type, m_id, oncePrice) = (e.ps.GetInt("type"), e.ps.GetString("id"), e.ps.GetInt("oncePrice"));
        xLabel("Title")!.SetTextKey(m_type == High ? "s_high_culture" : "s_common_culture");
        UpdateFree(e.ps);
    }

    /// <summary>
    /// Reads the count from the controller's record under the key of this kind, such as
    /// free_times_2 for the high one; without a record it is 0.
    /// </summary>
    public override void OnNewDay() =>
        UpdateFree(JsonTree.Create("freeCount", GlobalManager.main_actor!.GetActivityController()!.GetActivity(m_id)?.GetInt($"free_times_{m_type}") ?? 0));

    [Message]
    public void UpdateFree(JsonTree info)
    {
        int free = info.GetInt("freeCount");
        xSubObject("freeArea")!.SetActive(free > 0);
        xLabel("free_times")!.SetInt(free);
        string currency = m_type == High ? "diamond" : "money";
        // A free draw lowers only the single price: with oncePrice 30 and one free draw, the
        // buttons stand at 0 and 300.
        xWidget<XPriceButton>("buy")!.SetPrice(currency, free > 0 ? 0 : oncePrice, () => Draw(isTen: false));
        xWidget<XPriceButton>("buy_ten")!.SetPrice(currency, oncePrice * 10, () => Draw(isTen: true));
    }

    private void Draw(bool isTen) => GlobalManager.main_actor!.GetActivityController()!.StarCulture(m_id, m_type, isTen, oncePrice);
}
