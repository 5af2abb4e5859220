namespace Dravo.Client;

/// <summary>Screens that nobody asked for, such as a new level's.</summary>
public sealed partial class UIMgr
{
    /// <summary>Whoever was about to press something when news opened over it has seen that by then.</summary>
    private const float SecondsToSee = 0.6f;

    /// <summary>Whoever was about to press something else on his way to a page has stopped by then.</summary>
    private const float SecondsToStop = 0.4f;

    /// <summary>Who pauses for longer has written what he wanted to.</summary>
    private const float SecondsToThink = 3;

    private double m_typed = double.NegativeInfinity;

    /// <summary>What opens in this picture or in the next one does so by itself.</summary>
    private int m_quietFrame = -2;

    /// <summary>What opens next was asked for a while ago.</summary>
    private bool m_awaitsPage;

    private XUI? m_unseen;

    /// <summary>Nothing is fought, loaded, asked or told just now.</summary>
    public bool IsQuiet => !(GlobalManager.instance.currentState is { isBattle: true } || IsUIActive("SceneLoadingUI") || IsUIActive(MessageBoxName) || IsNewsHeld());

    /// <summary>The player writes, draws or holds something.</summary>
    private bool IsHandBusy => World.Current.Input.TouchCount > 0 || World.Current.Clock.UnscaledTime - m_typed < SecondsToThink;

    /// <summary>What lies over everything shows that only in its first picture, for which a slow machine needs a while.</summary>
    private bool IsFrontUnseen => m_unseen.IsAlive() && m_unseen is { IsUnseen: true, Object.ActiveInHierarchy: true };

    /// <summary>Whoever presses Escape as a page opens that he has asked for has thought better of it.</summary>
    private bool IsUnseenPage => !IsNews(m_unseen!) && m_unseen!.IsInitOver();

    /// <summary>Ends when news may open: after a battle, after the screens that show what it has brought, one by one, and not under a busy hand.</summary>
    /// <param name="isRight">What else must be so just then.</param>
    public IEnumerator WaitForQuiet(Func<bool>? isRight = null)
    {
        do yield return null;
        while (isRight?.Invoke() == false || !IsQuiet || IsHandBusy);
        m_quietFrame = World.Current.Clock.FrameCount;
    }

    /// <summary>On the way to the page that opens next, the hand may have gone on to something else.</summary>
    public void AwaitPage() => m_awaitsPage = true;

    private void NoteUnseen(XUI screen)
    {
        bool isNews = World.Current.Clock.FrameCount - m_quietFrame <= 1 && IsNews(screen);
        if (!isNews && !(m_awaitsPage && screen.TakesOver)) return;
        m_awaitsPage &= isNews;
        if (screen.TakesOver) m_unseen = screen;
        screen.UnseenUntil = double.PositiveInfinity;
        StartRoutine(Show());

        // A slow machine needs a while for the first picture.
        IEnumerator Show()
        {
            do yield return null;
            while (screen.IsAlive() && !screen.IsInitOver());
            yield return null;
            screen.UnseenUntil = World.Current.Clock.UnscaledTime + (isNews ? SecondsToSee : SecondsToStop);
        }
    }

    private static bool IsNews(XUI screen) => screen.holdsNews || screen is PassingUI || screen.uiName == MessageBoxName;

    /// <summary>A field that is empty again has been sent.</summary>
    private void NoteTyping(InputField? field)
    {
        if (field is not { Text.Length: > 0 }) m_typed = double.NegativeInfinity;
        else if (World.Current.Input.Events.Any(static e => e.Kind == InputKind.Text)) m_typed = World.Current.Clock.UnscaledTime;
    }

    private bool IsNewsHeld()
    {
        foreach (SceneObject ui in m_uiMap.Values)
            if (ui is { IsDestroyed: false, ActiveSelf: true } && ui.GetComponent<XUI>() is { holdsNews: true }) return true;
        return false;
    }
}
