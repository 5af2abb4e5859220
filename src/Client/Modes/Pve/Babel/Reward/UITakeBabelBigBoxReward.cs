/*
 * Displays the contents of a reward box with a button to take it. Title, state, rewards and
 * callback arrive as parameters of Show, and the button only runs the callback: neither the taking
 * nor the closing happens here.
 */
namespace Dravo.Client;

/// <summary>What is in a box, and a button to take it. Whoever shows it says whether it may be taken, and closes it then.</summary>
[Screen("TakeBabelBigBoxRewardUI")]
public sealed class UITakeBabelBigBoxReward : XUI
{
    /// <summary>
    /// The state travels through the parameters as a number and is turned back in OnShow.
    /// </summary>
    public enum State { DontTake = 0, CanTake = 1, AlreadyTake = 2 }

    private State m_state;
    private Action? m_cb;

    /// <param name="rewards">Id, count, id, count …</param>
    public static void Show(string tittle, State state, List<string> rewards, Action cb, bool show_herd) =>
        UIMgr.instance.ShowUI("TakeBabelBigBoxRewardUI",
            JsonTree.Create("tittle", tittle, "state", (int)state, "rewards", rewards, "ok_cb", cb, "show_head", show_herd));

    [Sample]
    private static void OpenSample() => Show(Localization.Get("s_mainline_area_box_rewards"), State.CanTake, ["5021", "5"], static () => { }, true);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_state = e.ps.GetEnum<State>("state");
        // Without a callback this is null, and pressing the button does nothing.
        m_cb = e.ps.GetObject("ok_cb") as Action;
        xSubObject("Head")!.SetActive(e.ps.GetBool("show_head"));
        xSubObject("HeadLabel")!.GetComponent<Label>()!.Text = e.ps.GetString("tittle");
        xSubObject("Light")!.SetActive(m_state == State.CanTake);
        Button ok = xButton("OK")!;
        ok.IsInteractable = m_state == State.CanTake;
        ok.SetListener(() => m_cb?.Invoke());
        UpdateItemList(e.ps.GetStringList("rewards"));
    }

    public void UpdateItemList(List<string> list)
    {
        XList items = xWidget<XList>("ItemList")!;
        // Two entries make one box, so five entries give two boxes and the last entry is ignored.
        items.Resize(list.Count / 2);
        for (int i = 0; i < items.count; i++)
        {
            XViewBox box = items[i].Object.GetComponentInChildren<XViewBox>()!;
            box.showCount = true;
            // Box 1 reads entries 2 and 3. A count that is not a whole number throws.
            box.SetItem(list[i * 2], int.Parse(list[i * 2 + 1], CultureInfo.InvariantCulture));
            box.Object.Find("Text/RbBg")?.SetActive(false);
        }
    }
}
