namespace Dravo.Client;

/// <summary>A line of text, spoken by the player's side or by the guide.</summary>
[Screen("GuideDialogUI")]
public sealed class UIGuideDialog : GuideTalk
{
    public UIGuideDialog() => modal = MODAL_TYPE.MODAL;

    /// <summary>In a fight the hand is busy, and the words come unexpected.</summary>
    protected override float ReactionTime => GlobalManager.instance.currentBattleState is null ? base.ReactionTime : 1;

    /// <param name="cfg">"words", and "camp": "1" is the player's side.</param>
    /// <param name="cb">Called when the player has read it.</param>
    public static void ShowGuideDialog(JsonTree cfg, CsCallbackFunc? cb) => UIMgr.instance.ShowUI("GuideDialogUI", JsonTree.Create("cfg", cfg, "cb", cb));

    [Sample]
    private static void OpenSample() => ShowGuideDialog(ConfigManager.tables.Row<GuideListRow>("11")!, null);

    /// <summary>The guide's hand points at these words; a player may click anywhere.</summary>
    public override void OnStart()
    {
        base.OnStart();
        xSubObject("GoOn")!.SetListener(GoOn);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        PlaceWords();
        bool isOwn = m_cfg.GetString("camp") == "1";
        xSubObject("MyHero")!.SetActive(isOwn);
        xSubObject("OtherHero")!.SetActive(!isOwn);
        XModelPreviewer guide = xSubObject("Hero2")!.GetComponent<XModelPreviewer>()!;
        guide.Object.SetActive(!isOwn);
        if (!isOwn) guide.PreviewModel(UIGuideClick.SpeakerModel, 1, "");
        xLabel(isOwn ? "MyHero/Words" : "OtherHero/Words")!.SetTextKey(m_cfg.GetString("words"));
    }

    /// <summary>In a fight all that a hand can do lies at the lower edge, and the words speak of it.</summary>
    private void PlaceWords()
    {
        bool isFight = GlobalManager.instance.currentBattleState is not null;
        Widget area = xWidget<Widget>("SayArea")!;
        (area.Place, area.Margin) = isFight ? (Pivot.Top, new Edges(0, 10, 0, 0)) : (Pivot.Bottom, new Edges(0, 0, 0, 50));
        area.InvalidateLayout();
    }
}
