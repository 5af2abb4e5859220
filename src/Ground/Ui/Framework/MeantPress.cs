namespace Dravo.Client;

/// <summary>Tells a press on a button that pays from the last of many that only hurried what came before it.</summary>
public sealed class MeantPress
{
    /// <summary>Whoever clicks to hurry has not yet seen that his next click would pay.</summary>
    private const float SecondsToSee = 0.8f;

    /// <summary>Whoever clicks on and on never waits longer, though a slow machine hears one of his clicks late.</summary>
    private const float LongestGap = 0.75f;

    private double m_hurried = double.NegativeInfinity, m_last = double.NegativeInfinity;

    private static double Now => World.Current.Clock.UnscaledTime;

    /// <summary>A click has shown everything at once.</summary>
    public void Hurry() => m_hurried = m_last = Now;

    /// <summary>The button has come.</summary>
    public void Offer()
    {
        if (Now - m_hurried < SecondsToSee) m_hurried = Now;
    }

    /// <summary>To be asked once for each press of the button.</summary>
    public bool IsMeant()
    {
        bool goesOn = Now - m_last < LongestGap;
        m_last = Now;
        return !goesOn && Now - m_hurried >= SecondsToSee;
    }
}
