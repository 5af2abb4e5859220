/*
 * Shows one localized text in a modal window, looked up by the key that ShowDetailTipUI puts into
 * the event. A click closes it, and so does a key that has no text.
 */
namespace Dravo.Client;

/// <summary>One text to read; a click anywhere closes it.</summary>
[Screen("HeroDetailTipUI")]
public sealed class UIHeroDetailTip : XUI
{
    public UIHeroDetailTip()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        m_clickThrough = true;
    }

    public static void ShowDetailTipUI(string key, bool needSplit) =>
        UIMgr.instance.ShowUI("HeroDetailTipUI", JsonTree.Create("key", key, "needSplit", needSplit));

    [Sample]
    private static void OpenSample() => ShowDetailTipUI("s_detail_desc", true);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        string key = e.ps.GetString("key");
        string text = key.Length > 0 ? Localization.Get(key) : "";
        xLabel("Text")!.Text = text;
        // An empty key leaves an empty window open; only a key that yields no text is logged and
        // closes it.
        if (text.Length > 0 || key.Length == 0) return;
        Log.Error($"the key:{key} of {LocalizationMgr.language} is not translate");
        CloseUI();
    }

    public override void OnClickScreen() => CloseUI();
}
