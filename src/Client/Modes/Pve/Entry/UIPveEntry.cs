/*
 * Offers a card for each challenge mode and keeps its record, level condition and join button up
 * to date. OnStart makes the cards and names each card's object after its feature; that name is
 * the key by which the other methods find it again. OnShow first removes the cards of closed
 * modes, then sets the figures and texts and asks the server for a sync. ShowCards runs again on a
 * slow sync, on a new day and when the game returns to the foreground.
 */
namespace Dravo.Client;

/// <summary>The doors to the challenges, a card for each with the player's record.</summary>
[Screen("PveEntryUI")]
public sealed class UIPveEntry : XUI
{
    private const string Tower = "Babel";
    private const string Watch = "Endless";
    private const string WorldBoss = "WorldBossMainUI";

    /// <summary>Each door with somebody who waits behind it.</summary>
    private static readonly (string Feature, string Figure, float Scale)[] s_cards =
        [(Tower, "empty_chair", 1.3f), (Watch, "proud_baker", 1), (WorldBoss, "ember_drake", 0.85f)];

    private UICenterXListOnScrollView? m_centerXlist;
    private SceneObject? preBtn, nextBtn;

    public UIPveEntry()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        modal = MODAL_TYPE.MODAL_WITH_BLUR;
        isNeedGoBack = true;
    }

    private XList Cards => xWidget<XList>("mode_list")!;

    [Road("PveEntryUI", Feature = Tower)]
    public static void Show() => UIMgr.instance.ShowUI("PveEntryUI");

    public override void OnStart()
    {
        base.OnStart();
        m_centerXlist = xWidget<UICenterXListOnScrollView>("mode_panel");
        preBtn = xSubObject("prevLevelBtn");
        nextBtn = xSubObject("nextLevelBtn");
        preBtn?.SetListener(() => m_centerXlist?.CenterPre());
        nextBtn?.SetListener(() => m_centerXlist?.CenterNext());
        Cards.Fill(s_cards, static (card, mode) =>
        {
            // CheckUIState reads this name as a key of FeatureRow, and Find uses it to reach the
            // card, so it must stay equal to the feature's id.
            card.Object.Name = mode.Feature;
            card.GetWidget<Label>("name")!.SetTextKey(ConfigManager.tables.Row<FeatureRow>(mode.Feature)?.Name);
        });
        // The listener outlives a single showing, so it checks IsActive and leaves a hidden screen
        // alone; OnShow draws the cards anyway.
        GlobalManager.main_actor?.GetSyncController()?.SetSlowSyncListener(this, _ => { if (IsActive()) ShowCards(); });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UISystemBar.ShowSystemBar("s_hub_challenges");
        if (GlobalManager.main_actor is null) return;
        // Comes before the previews and texts, so that no work goes into cards that are about to
        // be removed.
        CheckUIState();
        foreach (var (feature, figure, scale) in s_cards)
            Cards.Object.Find(feature)?.GetWidget<XModelPreviewer>("host")!.PreviewModel("preview_whole", figure, scale, "", false);
        ShowCards();
        GlobalManager.main_actor.GetSyncController()?.Sync(); // the boss may have come or left meanwhile
        m_centerXlist?.SetListener(ShowArrows);
        // The caller may name a page in "param_1"; text that is missing or not a number gives -1.
        m_centerXlist?.Recenter(int.TryParse(e.ps.GetString("param_1"), out int page) ? page : -1);
    }

    public override void OnNewDay() => ShowCards();

    public override void OnForeground()
    {
        base.OnForeground();
        if (GlobalManager.main_actor is not null) ShowCards();
    }

    private void ShowCards()
    {
        SceneObject actor = GlobalManager.main_actor!;
        string floor = WidgetEx.Digits(actor.GetBabelController()!.CurLevel);
        ShowCard(Tower, Localization.Get("s_pve_tower_record", floor), UIBabel.Show);
        ShowCard(Watch, Localization.Get("s_endless_enter_max_wave_desc", actor.GetPropController()!.GetInt("endless.wave_max")), UIEndlessForest.Show);
        ShowCard(WorldBoss, "", static () => Roads.Open(WorldBoss));
    }

    /// <summary>Centres a card at once; lessons call it.</summary>
    [Message]
    public void ScrollUIOnCenter(JsonTree info) => m_centerXlist?.CenterPageIndex(info.GetInt("param_1"), true);

    /// <summary>Modes that are switched off have no card.</summary>
    private void CheckUIState()
    {
        XList cards = Cards;
        // Counts down because a removal moves the later cards forward: going up, the card after a
        // removed one would be skipped.
        for (int i = cards.count - 1; i >= 0; i--)
            if (ConfigManager.tables.Row<FeatureRow>(cards[i].Object.Name)?.IsClose == true) cards.RemoveElementBySceneObject(cards[i].Object);
    }

    private void ShowCard(string feature, string record, Action join)
    {
        // A mode whose card CheckUIState removed is passed over here, so ShowCards can name all
        // modes without asking which are closed.
        if (Cards.Object.Find(feature) is not { } card) return;
        // The first entry of LimitLevel is the level shown; a missing row or an empty list gives
        // 0.
        int level = ConfigManager.tables.Row<FeatureRow>(feature)?.LimitLevel.FirstOrDefault() ?? 0;
        card.GetWidget<Label>("condition")!.Text = Localization.Get("s_arena_cond_simple_2", level);
        card.GetWidget<Label>("detail_desc")!.Text = record;
        card.ShowToday(feature);
        Button button = card.GetWidget<Button>("join")!;
        button.IsInteractable = GlobalManager.main_actor!.GetFeatureController()!.IsFeatureOpen(feature);
        button.SetListener(join);
    }

    private void ShowArrows(SceneObject? centered, int pages, int page)
    {
        // Both arrows stay hidden when the cards fit into the view or there is no scroll view.
        // Otherwise the limits lie one page inside the ends: with five pages, the next arrow is
        // hidden on page 3 and the previous one on pages 0 and 1.
        bool isLonger = ScrollView.At(Cards.Object) is { IsLonger: true };
        nextBtn?.SetActive(isLonger && page != pages - 2);
        preBtn?.SetActive(isLonger && page > 1);
    }
}
