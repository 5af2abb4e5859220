namespace Dravo.Client;

/// <summary>
/// Something that takes its time in the castle: a bar, the time that is left and what it costs to have it now, or a button to
/// end it when that costs nothing. When the time is over it lets the server finish the job.
/// </summary>
public sealed class XTownJob : XPart
{
    /// <summary>Seconds between two looks at the price.</summary>
    private const int PriceInterval = 10;

    private DateTime m_end;
    private Func<int, int> m_priceOf = static _ => 0;

    public int price { get; private set; }

    private int Remaining => XDateEx.SecondsTo(m_end);

    /// <param name="priceOf">Diamonds for the seconds that are left.</param>
    /// <param name="check">Asks the server to finish the job and draws the screen again.</param>
    public void Run(DateTime start, DateTime end, Func<int, int> priceOf, Action check)
    {
        (m_end, m_priceOf) = (end, priceOf);
        // What ended while nobody looked has one more second: then it is checked like all others, and no faster than that.
        int remaining = Math.Max(1, Remaining);
        Part<XCountDownSlideBar>("upgrade_progress").StartCountDown(remaining, (int)(end - start).TotalSeconds, false);
        Part<XCastleCountDown>("cd").StartCountdownAndIntervalUpdate(remaining, XCountdown.GetModeBySeconds(remaining), check, PriceInterval, UpdatePrice);
        UpdatePrice();
    }

    /// <param name="hurry">Opens what makes it faster.</param>
    /// <param name="free">Ends it while that costs nothing; none for jobs that always cost something.</param>
    public void SetButtons(Action hurry, Action? free = null)
    {
        Part<Button>("accelerateBtn").SetListener(hurry);
        if (free is not null) Part<Button>("freeBtn").SetListener(free);
    }

    public void UpdatePrice()
    {
        price = m_priceOf(Remaining);
        Part<Label>("need_diamond").SetPrice("diamond", price);
        xSubObject("accelerateBtn")!.SetActive(price != 0);
        xSubObject("freeBtn")!.SetActive(price == 0);
    }
}
