/*
 * Lets the player pick a tab and sends the choice to the hero list as a "talent" filter. The
 * choice stays in m_curName, so the next showing marks the same tab.
 */
namespace Dravo.Client;

/// <summary>Narrows the hero list to one class.</summary>
[Screen("HeroFilterUI")]
public sealed class UIHeroFilter : XUI
{
    private const string All = "All";

    private string m_curName = All;
    private UIToggleEx m_talentTab = null!;

    public static void Show() => UIMgr.instance.ShowUI("HeroFilterUI");

    public override void OnStart()
    {
        base.OnStart();
        m_talentTab = xWidget<UIToggleEx>("talent")!;
        m_talentTab.SetListener(Choose);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_talentTab.SetTab(m_curName, false);
    }

    private void Choose()
    {
        // Tabs other than "All" must be named with an integer, since the name is parsed; "All"
        // sends an empty filter.
        m_curName = m_talentTab.currentTab!.Name;
        JsonTree filter = m_curName == All ? new JsonTree() : JsonTree.Create("talent", int.Parse(m_curName, CultureInfo.InvariantCulture));
        UIMgr.instance.OnEvent("HeroListUI", "notify_filter_hero", filter);
        CloseUI();
    }
}
