namespace Dravo.Client;

/// <summary>
/// Between lessons a new player who hesitates gets the hand without words. Whoever goes his own way is left alone for longer.
/// </summary>
public sealed partial class GuideManager
{
    /// <summary>Seconds before a screen to which the hand has led, and before one that the player has found himself.</summary>
    private const float Hesitation = 1, OwnWay = 8;

    /// <summary>Seconds for which a hero stands ready in a battle.</summary>
    private const float Overlooked = 4;

    /// <summary>A screen that opens within so many seconds of a click on the hand is where it has led.</summary>
    private const float OpeningTime = 4;

    /// <summary>From this level on everybody finds his way.</summary>
    private const int Experienced = 12;

    /// <summary>After so many presses that make heroes stronger the hand leads on, as soon as it is done with a hero.</summary>
    private const int Portion = 15;

    /// <summary>So much more power than in the lost fight wins it, as a rule.</summary>
    private const float Stronger = 1.15f;

    private XUI? m_front;
    private double m_frontSince, m_handClicked;
    private float m_patience;

    /// <summary>Presses on pages of heroes since the last fight.</summary>
    private int m_growth;

    /// <summary>The player has come home since the last fight. Whoever leaves for the next one from there means it.</summary>
    internal bool WasHome { get; private set; }

    /// <summary>The power of the team that lost the last fight; 0 if it won, or if a foe was after one of them: without him it is another fight.</summary>
    private int m_lostWith;

    internal bool IsBeaten => m_lostWith > 0;

    /// <summary>Enough for once: a portion, or as much as the next try needs.</summary>
    internal bool HasGrown => IsBeaten ? NextClick.TeamPower >= m_lostWith * Stronger : m_growth >= Portion;

    /// <summary>The screen in front tells something that a running lesson waits for the player to read.</summary>
    private bool m_isNews;

    /// <summary>A hand that came between a press and its release would take the click.</summary>
    private static bool IsPressing => World.Current.Input.TouchCount > 0;

    private static double Seconds => World.Current.Clock.UnscaledTime;

    public override void OnStart()
    {
        base.OnStart();
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        base.SmartUpdate();
        if (isMuted || TestManager.instance.isTesting) return;
        XUI? front = UIMgr.instance.FrontUI;
        JsonTree? shown = UIGuideClick.Shown;
        if (shown?.GetString("hint_for") is { Length: > 0 } screen && (screen != front?.uiName || !NextClick.IsDue(screen, shown.GetString("widget_path")))) UIMgr.instance.CloseUI("GuideClickUI");
        if (front != m_front)
        {
            if (front?.uiName == NextClick.Battlefield) (m_growth, m_lostWith, WasHome) = (0, 0, false);
            else if (front?.uiName == "MainUI") WasHome = true;
            else if (front?.uiName == "LevelCombatFailUI") m_lostWith = NextClick.HasAngered ? 0 : NextClick.TeamPower;
            m_isNews = Battle is not null || front is { holdsNews: true } or GuideTalk;
            bool isOnTheWay = front is not null && NextClick.IsOnTheWay(front.uiName);
            // Words about a page that the player has opened himself don't show him out of it.
            bool isLed = m_isNews || (Seconds - m_handClicked < OpeningTime && (isOnTheWay || m_front is not GuideTalk));
            (m_front, m_patience) = (front, front?.uiName == NextClick.Battlefield ? Overlooked : isLed ? Hesitation : isOnTheWay ? OwnWay : float.PositiveInfinity);
        }
        else if (shown is null)
        {
            // In a battle the time counts from when there is something to press.
            if (front?.uiName == NextClick.Battlefield && NextClick.On(front.uiName) is null) m_frontSince = Seconds;
            if (!IsPressing && front is not null && Seconds - m_frontSince > m_patience && (m_isNews || state == STATE.IDLE) && IsNewPlayer) ShowNextClick(front.uiName);
            return;
        }
        m_frontSince = Seconds;
    }

    private static bool IsNewPlayer => GlobalManager.main_actor?.GetPropController()?.GetInt("level") is > 0 and < Experienced;

    /// <summary>The hand shows a new player the way home before the next fight.</summary>
    internal bool LeadsHome => !isMuted && IsNewPlayer && !WasHome && NextClick.IsHomeDue;

    /// <summary>The hand without words, if there is anything to be clicked on a screen.</summary>
    public void ShowNextClick(string screen)
    {
        if (NextClick.On(screen) is { } next)
            UIGuideClick.ShowGuideClickUI(JsonTree.Create("ui", next.Screen, "widget_path", next.Widget, "hint_for", screen), NoteClick);
    }

    private void NoteClick(JsonTree result)
    {
        if (result.GetBool("cancel")) return;
        m_patience = Hesitation;
        // From a fight that he has found himself the player comes back to a page of his own choice.
        if (Battle is null or { name: GlobalManager.SN_MAINLINE }) m_handClicked = Seconds;
        if (UIMgr.instance.IsUIActive("HeroListUI")) m_growth++;
    }
}
