namespace Dravo.Client;

/// <summary>
/// Between lessons a new player who hesitates gets the hand without words. Whoever goes his own way is left alone for longer. It points at whatever
/// serves the first of the <see cref="Errands"/> that is due.
/// </summary>
public sealed class GuideHand : XSmartBehaviour
{
    private static GuideHand? s_instance;

    public static GuideHand instance => s_instance ?? throw new InvalidOperationException("the client is not running");

    protected override void OnCreated() => s_instance = this;

    /// <summary>Seconds before the next press on a page to which the hand has led, and before the first on one that the player has found himself.</summary>
    private const float Hesitation = 1, OwnWay = 8;

    /// <summary>Where the hand leads, it waits already: whoever is quick would take the bright button for its advice.</summary>
    private const float Opening = 0.2f;

    /// <summary>Seconds for which a hero stands ready in a battle.</summary>
    private const float Overlooked = 4;

    /// <summary>A screen that opens within so many seconds of a click on the hand is where it has led, unless the player has pressed something else meanwhile.</summary>
    private const float OpeningTime = 5;

    /// <summary>Another press so soon is the same wish.</summary>
    private const float SameWish = 0.4f;

    private XUI? m_front, m_page;
    private double m_frontSince, m_handClicked = double.NegativeInfinity;
    private float m_patience;

    /// <summary>Behind the first lands everybody finds his way.</summary>
    private bool m_isPupil;

    /// <summary>Another role may begin.</summary>
    private Pupil m_pupil = new();

    /// <summary>The hand has led to the screen in front, and not the player's own way.</summary>
    private bool m_isLed;

    /// <summary>The screen in front tells something that a running lesson waits for the player to read.</summary>
    private bool m_isNews;

    private static GuideManager Guide => GuideManager.instance;

    private static double Seconds => World.Current.Clock.UnscaledTime;

    public override void OnStart()
    {
        base.OnStart();
        StartSmartUpdate();
        UiInput.Clicking = NoteQuickClick;
        XUI.ShowsBetter = HurryInsteadOf;
        MainlineController.Advise = Advise;
    }

    public override void SmartUpdate()
    {
        base.SmartUpdate();
        if (Guide.isMuted || TestManager.instance.isTesting) return;
        XUI? front = UIMgr.instance.FrontUI;
        // The way to a page doesn't take longer because a place has to be built, because the server thinks, or because it leads to a house.
        bool isWaiting = UINetworkLoading.IsVisible() || UIMgr.instance.IsUIActive("SceneLoadingUI") || CameraBuildingState.IsUnderWay;
        if (isWaiting && Seconds - m_handClicked < OpeningTime) m_handClicked = Seconds;
        JsonTree? shown = UIGuideClick.Shown;
        if (shown?.GetString("hint_for") is { Length: > 0 } screen && (screen != front?.uiName || !IsDue(screen, shown.GetString("widget_path")))) UIMgr.instance.CloseUI("GuideClickUI");
        if (front != m_front) Arrive(front);
        else if (shown is null)
        {
            // The time counts from when there is something to press.
            if (isWaiting || (front?.uiName == Answers.Battlefield && !Answers.ReadyHeroes().Any())) m_frontSince = Seconds;
            if (!GuideManager.IsPressing && front is not null && Seconds - m_frontSince > m_patience && (m_isNews || !Guide.HasLesson) && m_isPupil) ShowNextClick(front.uiName);
            return;
        }
        m_frontSince = Seconds;
    }

    /// <summary>How long the hand stays away from a screen hangs on how the player has come there.</summary>
    private void Arrive(XUI? front)
    {
        m_isPupil = IsInFirstLands;
        m_pupil.NoteScreen(front?.uiName);
        m_isNews = front is { holdsNews: true } or GuideTalk || (GlobalManager.instance.currentBattleState is not null && (front is null || Answers.Has(front.uiName)));
        // A page keeps what it was while something lies over it. Words about one come before it, and reading them takes time.
        if (front != m_page && m_front is not GuideTalk) m_isLed = (m_page is null && front is UIMain) || Seconds - m_handClicked < OpeningTime;
        if (!m_isNews) m_page = front;
        m_front = front;
        m_patience = front?.uiName == Answers.Battlefield ? Overlooked : m_isNews ? Hesitation : m_isLed ? Opening
            : front is not null && Signpost.IsOnTheWay(front.uiName) ? OwnWay : float.PositiveInfinity;
    }

    /// <summary>Whoever has just come in hasn't chosen a way of his own yet.</summary>
    public void ForgetPlayer() => (m_pupil, m_isPupil, m_page) = (new Pupil(), false, null);

    internal void NoteEnd(bool isWon, LevelsRow level) => m_pupil.NoteEnd(isWon, level, Campaign!.GetTeamHeros());

    private static MainlineController? Campaign => GlobalManager.main_actor?.GetMainlineController();

    private static bool IsInFirstLands => Campaign?.NewLevel is { } next && next.AreaId == ConfigManager.tables.Rows<LevelsRow>().First().AreaId;

    internal bool IsTeaching => !Guide.isMuted && m_isPupil;

    private Signpost Now => new(m_pupil);

    /// <summary>The hand shows a new player the way home before the next fight.</summary>
    internal bool LeadsHome => IsTeaching && Now.Next is { Level: null };

    /// <summary>The hand tells a new player to begin the fight whose page is open; nothing there may frighten him away.</summary>
    internal bool LeadsIntoFight => IsTeaching && Now.On("LevelInfoUI") is { Widget: "Combat" };

    /// <summary>What the campaign's maps mark. While the hand leads home, another sign would contradict it.</summary>
    private LevelsRow? Advise(LevelsRow? level) => IsTeaching && Now is { Next: not null } now ? now.NextLevel : level;

    /// <summary>The hand without words, if there is anything to be clicked on a screen.</summary>
    public void ShowNextClick(string screen)
    {
        if (Now.On(screen) is var next && next != Spot.None)
            UIGuideClick.ShowGuideClickUI(JsonTree.Create("ui", next.Screen, "widget_path", next.Widget, "hint_for", screen), result => NoteClick(screen, result));
    }

    /// <summary>Whether the hand still points at what comes next: a hero may fall meanwhile, or the server's answer be late.</summary>
    private bool IsDue(string screen, string widget) => screen == Answers.Battlefield ? Answers.ReadyHeroes().Contains(widget) : Now.On(screen).Widget == widget;

    /// <summary>The hand was pressed, or went. A lesson's hand leads on, too.</summary>
    internal void NoteClick(string screen, JsonTree result)
    {
        if (result.GetBool("cancel")) return;
        if (screen == "SimpleLevelUpUI") Answers.FeedOn(new Outlook(m_pupil).Care);
        Follow(screen);
    }

    /// <summary>What the hand is about to show on the page in front.</summary>
    private SceneObject? Coming => IsTeaching && m_patience <= Hesitation && m_front is not null && m_front == UIMgr.instance.FrontUI && UIGuideClick.Shown is null
        && Now.On(m_front.uiName) is var next && next != Spot.None ? UIGuideClick.FindTarget(next.Screen!, next.Widget) : null;

    /// <summary>Whoever presses what the hand is about to show needs no hand, and is led on all the same. With anything else he goes his own way.</summary>
    private void NoteQuickClick(SceneObject clicked)
    {
        if (m_handClicked < Seconds && !Guide.HasLesson && Coming == clicked) Follow(m_front!.uiName);
        else if (Seconds - m_handClicked > SameWish) m_handClicked = double.NegativeInfinity;
    }

    /// <summary>
    /// Who follows the hand by the Enter key alone means what it is about to show, and not another button that happens to be bright. That is so, too,
    /// while a lesson takes breath: nobody begins a boss's fight with the wrong team because the boss is about to speak.
    /// </summary>
    private bool HurryInsteadOf(SceneObject bright)
    {
        if (m_front != UIMgr.instance.FrontUI) SmartUpdate(); // what lay over the page has gone since the last look
        if (Coming is not { } coming || coming == bright) return false;
        ShowNextClick(m_front!.uiName);
        return true;
    }

    private void Follow(string screen)
    {
        Signpost now = Now;
        if (screen == "MainUI" && now.Next is { Level: null } errand) m_pupil.LeaveFor(errand);
        if (now.IsThrough(screen)) m_pupil.Finish(now.Next!);
        m_patience = Hesitation;
        // From a fight that he has found himself the player comes back to a page of his own choice.
        if (GlobalManager.instance.currentBattleState is null or { name: GlobalManager.SN_MAINLINE }) m_handClicked = Seconds;
        if (screen != Answers.Battlefield) m_pupil.NotePress();
    }
}
