namespace Dravo.Client;

/// <summary>The choice of a region.</summary>
public static class UIRegionSelect
{
    public static void Show(List<JsonTree> regions, Action<JsonTree> chosen) => chosen(regions[0]);
}
