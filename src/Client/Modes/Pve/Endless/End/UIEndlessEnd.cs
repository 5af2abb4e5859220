namespace Dravo.Client;

/// <summary>What a watch has brought, piece by piece.</summary>
[Screen("EndlessEndUI")]
public sealed class UIEndlessEnd : XUI
{
    private const float Step = 0.2f;
    private const string Crumbs = "15";

    public UIEndlessEnd()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        holdsNews = true;
    }

    /// <param name="result">The server's reply at the end of the watch.</param>
    public static void ShowEndlessUI(JsonTree result) => UIMgr.instance.ShowUI("EndlessEndUI", result);

    [Sample]
    private static void OpenSample() => ShowEndlessUI(JsonTree.Create("wave", 12, "wave_max", 17,
        "rewards", JsonTree.Create("drop_score", 84, "drop_items", JsonTree.Create("GHP1", 2, "5040", 1))));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        foreach (string part in (ReadOnlySpan<string>)["Score", "FuncBtns"]) xSubObject(part)!.SetActive(false);
        xLabel("cur_wave")!.Text = Localization.Get("s_endless_cur_wave", e.ps.GetString("wave"));
        xLabel("hightest_wave")!.Text = Localization.Get("s_endless_hestory_highest_wave", e.ps.GetString("wave_max"));
        JsonTree rewards = e.ps.GetSubJsonTree("rewards") ?? JsonTree.Empty;
        TimeSequence sequence = Object.CheckAddComponent<TimeSequence>();
        sequence.Clear();
        At(sequence, Step, () => ShowScore(rewards.GetInt("drop_score")));
        List<string> pieces = [.. JsonTree.ToID_CountArray(rewards.GetSubJsonTree("drop_items") ?? JsonTree.Empty).SelectMany(static item => Enumerable.Repeat(item.id, Math.Max(0, item.count)))];
        XList list = xWidget<XList>("rewardList")!;
        list.Resize(pieces.Count);
        ScrollView.At(xSubObject("ItemListScrollView"))?.ResetPosition();
        for (int i = 0; i < pieces.Count; i++)
        {
            (SceneObject box, string id) = (list[i].Object, pieces[i]);
            box.SetActive(false);
            At(sequence, (i + 2) * Step, () => Reveal(box, id));
        }
        At(sequence, (pieces.Count + 2) * Step, ShowFunctions);
        sequence.Begin();
    }

    // The way back is a button.
    public override void OnClickScreen() { }

    /// <summary>Not before the player has seen what he brings home.</summary>
    public override void OnEscape()
    {
        if (xSubObject("FuncBtns")!.ActiveSelf) Leave();
    }

    private void Leave()
    {
        CloseUI();
        GlobalManager.instance.currentState?.ReturnToLastUI();
    }

    private void ShowScore(int score)
    {
        SceneObject shown = xSubObject("Score")!;
        shown.SetActive(true);
        shown.GetWidget<SpriteWidget>("Sprite")!.SetSpriteName(ConfigManager.tables.Row<CurrencyRow>(Crumbs)?.Icon ?? "wujinjifen_1");
        shown.GetWidget<Label>("value")!.Text = WidgetEx.Times(score);
    }

    private void Reveal(SceneObject slot, string id)
    {
        slot.SetActive(true);
        XViewBox box = slot.GetComponentInChildren<XViewBox>()!;
        box.showCanUseHero = true;
        box.SetItem(id, 1);
        ScrollView.At(xSubObject("ItemListScrollView"))?.SetSceneObjectOnView(slot, false);
        NextFrame(_ => PopIn.Begin(box.Object, 2));
    }

    private void ShowFunctions()
    {
        xSubObject("FuncBtns")!.SetActive(true);
        xButton("Back").SetListener(Leave);
        EndlessController watch = GlobalManager.main_actor!.GetEndlessController()!;
        xButton("Retry")!.IsInteractable = watch.canCombat;
        xButton("Retry").SetListener(() => watch.EnterLevel(watch.levelID));
    }

    private static void At(TimeSequence sequence, float seconds, Action step) => sequence.AddDelayedAction(seconds, null, (_, _) => Guard.Run(step, static s => s()));
}
