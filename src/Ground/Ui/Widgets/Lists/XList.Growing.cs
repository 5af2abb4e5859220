namespace Dravo.Client;

/// <summary>Few cards on a large page: their rows grow until they fill the view, and the picture on each card with them.</summary>
public sealed partial class XList
{
    private const float MostGrowth = 1.6f;

    /// <summary>What a page keeps free around its list.</summary>
    private const int ViewPadding = 8;

    /// <summary>Name of that picture; without one nothing grows.</summary>
    [Layout] public string m_growingPicture = "";
    private Widget? m_view;

    private void WatchView()
    {
        m_view = m_growingPicture.Length > 0 ? Object.GetComponentInParent<ScrollLayout>()?.Object.GetComponent<Widget>() : null;
        if (m_view is not null) m_view.Resized += FollowContainer;
    }

    private void ForgetView()
    {
        if (m_view is not null) m_view.Resized -= FollowContainer;
        m_view = null;
    }

    private void GrowRows(List<Widget> elements, int columns)
    {
        if (m_view is null || elements.Count == 0 || m_element?.GetComponent<Widget>() is not { FixedHeight: { } least }) return;
        int rows = (elements.Count + columns - 1) / columns;
        float room = (m_view.Height - 2 * ViewPadding - (rows - 1) * y_padding) / rows;
        float growth = Math.Clamp(room / least, 1, MostGrowth);
        foreach (Widget element in elements)
        {
            element.Height = (int)(least * growth);
            element.Object.FindSubObjectRecursive(m_growingPicture)!.LocalScale = new Vector3(growth);
        }
    }
}
