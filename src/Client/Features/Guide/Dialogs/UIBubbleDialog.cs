/*
 * Shows one text over the full screen and closes at the first click or Enter; unlike GuideTalk it
 * has no reaction time and calls nobody back.
 */
namespace Dravo.Client;

/// <summary>A bubble with a text that goes at the next click.</summary>
[Screen("BubbleDialogUI")]
public sealed class UIBubbleDialog : XUI
{
    public UIBubbleDialog()
    {
        modal = MODAL_TYPE.MODAL;
        uiType = UI_TYPE.FULL_SCREEN;
        m_clickThrough = true;
    }

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("BubbleDialogUI", JsonTree.Create("words", "s_ok"));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // "words" holds a text key, such as the sample's "s_ok".
        xLabel("words")!.SetTextKey(e.ps.GetString("words"));
    }

    public override void OnEnter() => CloseUI();

    public override void OnClickScreen()
    {
        base.OnClickScreen();
        CloseUI();
    }
}
