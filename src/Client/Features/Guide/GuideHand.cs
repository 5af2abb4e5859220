namespace Dravo.Client;

/// <summary>
/// Between lessons a new player who hesitates gets the hand without words. Whoever goes his own way is left alone for longer. <see cref="NextClick"/>
/// says where it points.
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

    /// <summary>After so many presses at home the hand leads to the next fight, as soon as it is done with a page or a hero. What is left can wait.</summary>
    private const int Portion = 20;

    /// <summary>So much more power than in the lost fight wins it, as a rule.</summary>
    private const float Stronger = 1.08f;

    private XUI? m_front, m_page;
    private double m_frontSince, m_handClicked = double.NegativeInfinity;
    private float m_patience;

    /// <summary>Presses on the hand since the last fight.</summary>
    private int m_presses;

    /// <summary>Behind the first lands everybody finds his way.</summary>
    private bool m_isPupil;

    /// <summary>An old level was fought or swept since the last new one.</summary>
    internal bool HasPractised { get; private set; }

    /// <summary>The player has come home since the last fight. Whoever leaves for the next one from there means it, unless the hand has called him back from it.</summary>
    private bool m_wasHome;

    /// <summary>The power of the team that has lost and not won since; 0 if there is none, or if a foe was after one of them: without him it is another fight.</summary>
    private int m_lostWith;

    internal bool IsBeaten => m_lostWith > 0;

    /// <summary>What the team has to be worth before the next try.</summary>
    internal float PowerToTryAgain => m_lostWith * Stronger;

    /// <summary>Enough presses for once.</summary>
    internal bool HadItsPortion => m_presses >= Portion;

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
    }

    public override void SmartUpdate()
    {
        base.SmartUpdate();
        if (Guide.isMuted || TestManager.instance.isTesting) return;
        XUI? front = UIMgr.instance.FrontUI;
        // The way to a page doesn't take longer because a place has to be built, or because the server thinks.
        bool isWaiting = UINetworkLoading.IsVisible() || UIMgr.instance.IsUIActive("SceneLoadingUI");
        if (isWaiting && Seconds - m_handClicked < OpeningTime) m_handClicked = Seconds;
        JsonTree? shown = UIGuideClick.Shown;
        if (shown?.GetString("hint_for") is { Length: > 0 } screen && (screen != front?.uiName || !NextClick.IsDue(screen, shown.GetString("widget_path")))) UIMgr.instance.CloseUI("GuideClickUI");
        if (front != m_front)
        {
            NoteScreen(front?.uiName);
            m_isNews = GlobalManager.instance.currentBattleState is not null || front is { holdsNews: true } or GuideTalk;
            // A page keeps what it was while something lies over it. Words about one come before it, and reading them takes time.
            if (front != m_page && m_front is not GuideTalk) m_isLed = (m_page is null && front is UIMain) || Seconds - m_handClicked < OpeningTime;
            if (!m_isNews) m_page = front;
            m_front = front;
            m_patience = front?.uiName == NextClick.Battlefield ? Overlooked : m_isNews ? Hesitation : m_isLed ? Opening
                : front is not null && NextClick.IsOnTheWay(front.uiName) ? OwnWay : float.PositiveInfinity;
        }
        else if (shown is null)
        {
            // The time counts from when there is something to press.
            if (isWaiting || (front?.uiName == NextClick.Battlefield && NextClick.On(front.uiName) is null)) m_frontSince = Seconds;
            if (!GuideManager.IsPressing && front is not null && Seconds - m_frontSince > m_patience && (m_isNews || !Guide.HasLesson) && m_isPupil) ShowNextClick(front.uiName);
            return;
        }
        m_frontSince = Seconds;
    }

    /// <summary>Another role may begin. Whoever has just come in hasn't chosen a way of his own yet.</summary>
    public void ForgetPlayer() => (m_presses, m_lostWith, m_isPupil, HasPractised, m_page) = (0, 0, false, false, null);

    private void NoteScreen(string? screen)
    {
        m_isPupil = NextClick.IsInFirstLands;
        switch (screen)
        {
            case NextClick.Battlefield:
                (m_presses, m_wasHome, HasPractised) = (0, false, NextClick.IsOldFight);
                break;
            case "LevelCombatSuccessUI" when !HasPractised:
                m_lostWith = 0;
                break;
            case "LevelCombatFailUI" when !HasPractised:
                m_lostWith = NextClick.HasAngered ? 0 : NextClick.TeamPower;
                break;
            case "SweepsLevelRewardUI":
                (HasPractised, m_wasHome) = (true, false); // with new meals
                break;
            case "MainUI":
                m_wasHome = true;
                break;
        }
    }

    internal bool IsTeaching => !Guide.isMuted && m_isPupil;

    /// <summary>The hand shows a new player the way home before the next fight.</summary>
    internal bool LeadsHome => IsTeaching && !m_wasHome && NextClick.IsHomeDue;

    /// <summary>The hand tells a new player to begin the fight whose page is open; nothing there may frighten him away.</summary>
    internal bool LeadsIntoFight => IsTeaching && NextClick.IsFightDue;

    /// <summary>The hand without words, if there is anything to be clicked on a screen.</summary>
    public void ShowNextClick(string screen)
    {
        if (NextClick.On(screen) is { } next)
            UIGuideClick.ShowGuideClickUI(JsonTree.Create("ui", next.Screen, "widget_path", next.Widget, "hint_for", screen), result => NoteClick(next.Screen, result));
    }

    /// <summary>The hand was pressed, or went. A lesson's hand leads on, too.</summary>
    internal void NoteClick(string screen, JsonTree result)
    {
        if (result.GetBool("cancel")) return;
        if (screen == "SimpleLevelUpUI") NextClick.FeedOn();
        Follow(screen);
    }

    /// <summary>What the hand is about to show on the page in front.</summary>
    private SceneObject? Coming => IsTeaching && !Guide.HasLesson && m_patience <= Hesitation && m_front is not null && m_front == UIMgr.instance.FrontUI && UIGuideClick.Shown is null
        && NextClick.On(m_front.uiName) is { } next ? UIGuideClick.FindTarget(next.Screen, next.Widget) : null;

    /// <summary>Whoever presses what the hand is about to show needs no hand, and is led on all the same. With anything else he goes his own way.</summary>
    private void NoteQuickClick(SceneObject clicked)
    {
        if (m_handClicked < Seconds && Coming == clicked) Follow(m_front!.uiName);
        else if (Seconds - m_handClicked > SameWish) m_handClicked = double.NegativeInfinity;
    }

    /// <summary>Who follows the hand by the Enter key alone means what it is about to show, and not another button that happens to be bright.</summary>
    private bool HurryInsteadOf(SceneObject bright)
    {
        if (m_front != UIMgr.instance.FrontUI) SmartUpdate(); // what lay over the page has gone since the last look
        if (Coming is not { } coming || coming == bright) return false;
        ShowNextClick(m_front!.uiName);
        return true;
    }

    private void Follow(string screen)
    {
        if (screen == "LevelInfoUI" && !LeadsIntoFight) m_wasHome = false;
        m_patience = Hesitation;
        // From a fight that he has found himself the player comes back to a page of his own choice.
        if (GlobalManager.instance.currentBattleState is null or { name: GlobalManager.SN_MAINLINE }) m_handClicked = Seconds;
        if (screen != NextClick.Battlefield) m_presses++;
    }
}
