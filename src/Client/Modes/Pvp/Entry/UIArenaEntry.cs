/*
 * Shows the contests as cards in a list that can be paged sideways. OnStart makes one card per
 * mode and names it after the mode; that name later leads to the card and to its feature row.
 * OnShow fetches the controllers, draws through UpdateUI, decides whether the list can move and
 * centres the wanted page. UpdateUI can also come as a message, as TwmController sends it after a
 * placement, and relies on the controllers from OnShow.
 */
namespace Dravo.Client;

/// <summary>The door to all contests: a card for each, with its condition, the player's state and the way in.</summary>
[Screen("ArenaEntryUI")]
public sealed partial class UIArenaEntry : XUI
{
    /// <summary>
    /// Gives the order of the cards. Each name must match a feature row and the names used in
    /// UpdateUI.
    /// </summary>
    private static readonly string[] s_modes = ["twm", "ArenaUI", "BloodBattleUI", "WorldRankMatchUI"];

    private NobilityArenaController m_arenaCtrl = null!;
    private TwmController m_twmCtrl = null!;
    private FeatureController m_featureCtrl = null!;
    private WorldRankMatchController m_matchCtrl = null!;
    private SceneObject? m_preBtn;
    private SceneObject? m_nextBtn;
    private UICenterXListOnScrollView? m_center;

    public UIArenaEntry()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
        modal = MODAL_TYPE.MODAL_WITH_BLUR;
    }

    private SceneObject preBtn => m_preBtn ??= xSubObject("prevLevelBtn")!;

    private SceneObject nextBtn => m_nextBtn ??= xSubObject("nextLevelBtn")!;

    /// <summary>
    /// Looked up again on each use until it is found; callers do nothing while it is null.
    /// </summary>
    private UICenterXListOnScrollView? m_centerXlist => m_center ??= xSubObject("mode_panel")?.GetComponentInChildren<UICenterXListOnScrollView>();

    private ScrollView? Pages => ScrollView.At(xSubObject("mode_list"));

    public override void OnStart()
    {
        base.OnStart();
        XList cards = Object.GetWidget<XList>("mode_list")!;
        cards.Fill(s_modes, static (card, mode) => card.Object.Name = mode);
        preBtn.SetListener(() => m_centerXlist?.CenterPre());
        nextBtn.SetListener(() => m_centerXlist?.CenterNext());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UISystemBar.ShowSystemBar("s_entry_title");
        // Without an actor the controllers stay unset, so nothing may be drawn.
        if (GlobalManager.main_actor is not { } actor) return;
        m_arenaCtrl = actor.GetArenaController()!;
        m_twmCtrl = actor.GetTwmController()!;
        m_featureCtrl = actor.GetFeatureController()!;
        m_matchCtrl = actor.GetWorldRankMatchController()!;
        // Comes before the width check, because it removes the cards of closed modes and so
        // changes how much there is to scroll.
        UpdateUI();
        // On a wide screen all cards are there at once.
        if (Pages is { } pages) pages.CanMoveHorizontally = pages.Progress(isHorizontal: true).Share < 1;
        // Set before Recenter, so that the first centring can already reach OnPage.
        m_centerXlist?.SetListener(OnPage);
        Recenter(e.ps.GetString("param_1"));
    }

    [Message]
    public void UpdateUI()
    {
        CheckUIState();
        Draw("twm", UpdateLadder);
        Draw("ArenaUI", UpdateNoble);
        Draw("BloodBattleUI", UpdateMarch);
        Draw("WorldRankMatchUI", UpdateCup);
    }

    /// <summary>For the guide.</summary>
    [Message]
    public void ScrollUIOnCenter(object? info)
    {
        if (info is JsonTree ps) m_centerXlist?.Recenter(ps.GetInt("param_1"));
    }

    /// <summary>{"desc": what the Grand Cup is doing, "time": until when}.</summary>
    public JsonTree GetWorldRankMatchTimeDesc()
    {
        (string text, DateTimeOffset end) = m_matchCtrl.PhaseAt(GlobalManager.serverLocalTime);
        // Stored as UTC; UpdateCup reads it back with GetTime for its countdown.
        return JsonTree.Create("desc", Localization.Get(text), "time", end.UtcDateTime);
    }

    /// <summary>
    /// No page given means -1. Text that isn't a whole number throws.
    /// </summary>
    private void Recenter(string page) => m_centerXlist?.Recenter(page.Length > 0 ? int.Parse(page, CultureInfo.InvariantCulture) : -1);

    /// <summary>
    /// With a count of 6, "next" is hidden at index 4 and "previous" at 0 and 1. Both are hidden
    /// when the list can't move.
    /// </summary>
    private void OnPage(SceneObject? centered, int count, int index)
    {
        bool canTurn = Pages?.CanMoveHorizontally == true;
        nextBtn.SetActive(canTurn && index != count - 2);
        preBtn.SetActive(canTurn && index > 1);
    }

    /// <summary>A closed mode has no card.</summary>
    private void CheckUIState()
    {
        XList cards = Object.GetWidget<XList>("mode_list")!;
        // Goes backwards, because a removal shifts the cards behind it: if card 1 goes, card 2
        // takes its place, and that one was already checked. A mode without a feature row keeps
        // its card.
        for (int i = cards.count - 1; i >= 0; i--)
            if (ConfigManager.tables.Row<FeatureRow>(cards[i].Object.Name)?.IsClose == true) cards.RemoveElementBySceneObject(cards[i].Object);
    }
}
