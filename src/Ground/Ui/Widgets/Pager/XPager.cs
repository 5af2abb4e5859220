namespace Dravo.Client;

/// <summary>Leafs through pages that are numbered from 1; an empty list has one page, too.</summary>
public sealed class XPager : XPart
{
    private int m_page = 1;
    private int m_pageCount = 1;
    private Action<int>? m_turned;

    public int page => m_page;

    /// <param name="turned">Called with the new page when the player leafs.</param>
    public void SetListener(Action<int> turned) => m_turned = turned;

    /// <summary>A page that there isn't becomes the nearest one.</summary>
    public void SetPages(int page, int pageCount)
    {
        m_pageCount = Math.Max(1, pageCount);
        m_page = Math.Clamp(page, 1, m_pageCount);
        Part<Label>("cur").SetInt(m_page);
        Part<Label>("max").SetInt(m_pageCount);
        Part<Button>("pageLeft").IsInteractable = m_page > 1;
        Part<Button>("pageRight").IsInteractable = m_page < m_pageCount;
    }

    public override void OnStart()
    {
        base.OnStart();
        Part<Button>("pageLeft").SetListener(() => Turn(-1));
        Part<Button>("pageRight").SetListener(() => Turn(1));
        SetPages(m_page, m_pageCount);
    }

    private void Turn(int by)
    {
        int before = m_page;
        SetPages(m_page + by, m_pageCount);
        if (m_page != before) m_turned?.Invoke(m_page);
    }
}
