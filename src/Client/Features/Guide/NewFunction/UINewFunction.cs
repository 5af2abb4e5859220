/*
 * Shows a page for each feature id it is given. ShowNewFunctionTip starts a routine on the guide
 * controller that waits for quiet and then opens the screen with the ids. OnShow reads them from
 * the event and shows the first, and each press of OK moves on until the list is used up and the
 * screen closes.
 */
namespace Dravo.Client;

/// <summary>Announces features that have just opened, one page for each.</summary>
[Screen("NewFunctionUI")]
public sealed class UINewFunction : XUI
{
    private List<string> ids = [];
    /// <summary>
    /// Points at the id after the page in view: with two ids it is 1 on the first page and 2 on the
    /// last, where OK closes.
    /// </summary>
    private int index;

    public UINewFunction() => holdsNews = true;

    public static void ShowNewFunctionTip(List<string> ids) => GlobalManager.main_actor?.GetGuideController()?.StartRoutine(ShowInTurn(ids));

    private static IEnumerator ShowInTurn(List<string> ids)
    {
        yield return UIMgr.instance.WaitForQuiet();
        yield return UIMgr.instance.WaitForQuiet(); // the new level that has opened them comes first
        UIMgr.instance.ShowUI("NewFunctionUI", JsonTree.Create("ids", ids));
    }

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("NewFunctionUI", JsonTree.Create("ids", new List<string> { "RankUI" }));

    public override void OnStart()
    {
        base.OnStart();
        xButton("OK").SetListener(() =>
        {
            if (index < ids.Count) ShowNext();
            else CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        ids = e.ps.GetStringList("ids");
        // An index left from an earlier, longer list would skip pages or run past the end.
        index = 0;
        if (ids.Count > 0) ShowNext();
    }

    private void ShowNext()
    {
        // Callers check the index against the count first, as it moves on here. An id without a
        // row still gets a page, from an empty FeatureRow.
        FeatureRow feature = ConfigManager.tables.Row<FeatureRow>(ids[index++]) ?? new();
        XLayout content = xWidget<XLayout>("Content")!;
        // Without this the panel of the previous feature would stay beside the new one.
        content.Clear();
        content.auto_adjust_size = true;
        content.AddHorizontal().AddStyleWidget("FunctionInfoPanel", out Widget? panel);
        panel?.Object.GetWidget<Label>("Name")!.SetTextKey(feature.Name);
        panel?.Object.GetWidget<SpriteWidget>("Icon")!.SetSpriteName(feature.Icon);
        content.Layout();
    }
}
