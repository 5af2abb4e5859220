/*
 * Shows a tip at a given position: Show packs the position and text key into the parameters that
 * OnShow reads back.
 */
namespace Dravo.Client;

/// <summary>One line that explains what is under the pointer.</summary>
[Screen("HoverTipUI")]
public sealed class UIHoverTip : XUI
{
    public UIHoverTip()
    {
        uiType = UI_TYPE.TOP;
        m_clickThrough = true;
    }

    /// <param name="desc">A text key.</param>
    public static void Show(float pos_x, float pos_y, string desc) =>
        UIMgr.instance.ShowUI("HoverTipUI", JsonTree.Create("pos", new Vector2(pos_x, pos_y), "desc", desc));

    public static void Close() => UIMgr.instance.CloseUI("HoverTipUI");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Without a Vector2 under "pos" this move is skipped.
        if (e.ps.GetObject("pos") is Vector2 pos) MoveTo(new Vector3(pos, 0));
        xLabel("desc")!.SetTextKey(e.ps.GetString("desc"));
        // Must follow MoveTo, which could otherwise put the tip outside again.
        UIMgr.EnsureUIInDesktop(topFrame!);
    }
}
