namespace Dravo.Client;

/// <summary>The dots below a pager; one of them stands for the page in view.</summary>
public sealed class XScrollViewPoint : XUIBehaviour
{
    public void UpdatePointList(int count, int index)
    {
        if (Object.GetComponent<XList>() is not { } list) return;
        list.Resize(count);
        for (int i = 0; i < list.count; i++)
        {
            list[i].Object.Find("Point")?.SetActive(i == index);
            list[i].Object.Find("PointSlot")?.SetActive(i != index);
        }
    }
}
