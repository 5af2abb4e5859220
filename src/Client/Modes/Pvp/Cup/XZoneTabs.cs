namespace Dravo.Client;

/// <summary>The zones of the Grand Cup as tabs. A touch on another one than the lit one loads it.</summary>
public sealed class XZoneTabs : XUIBehaviour
{
    private string m_shown = "";

    public void Build(Action<string> load)
    {
        List<string> zones = ConfigManager.tables.Table<WorldRankMatchRow>().GetKeys();
        Object.GetWidget<XList>("zones")!.Fill(zones, (tab, zone) =>
        {
            tab.Object.Name = zone;
            tab.GetWidget<Label>("Label")!.Text = WorldRankMatchController.NameOfZone(zone);
            tab.Object.SetListener(() =>
            {
                if (zone != m_shown) load(zone);
            });
        });
    }

    public void Light(string zone)
    {
        m_shown = zone;
        foreach (Widget tab in Object.GetWidget<XList>("zones")!) tab.IsSelected = tab.Object.Name == zone;
    }
}
